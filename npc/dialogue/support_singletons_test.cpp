/*
 * Runs the cache, the sounds and the change of scenes in headless worlds. Frames are stepped by
 * hand, because new objects, the clearing of loops and the new scene all come later than the call
 * that asks for them.
 */
#include "npc/dialogue/support_singletons.h"

#include "engine/audio/sound_clip.h"
#include "engine/audio/sound_source.h"
#include "engine/headless_scene.h"
#include "game/flow/testing/played_game.h"
#include "game/testing/game_content.h"

#include <gtest/gtest.h>

TEST(SupportSingletons, TheCacheGivesBackWhatItWasGivenOrMakesACopy) {
    LoadGameContent();
    engine::HeadlessScene scene;
    auto& cache = scene.Add<CorvalaSupport::CachePool>();
    EXPECT_EQ(&CorvalaSupport::CachePool::GetInstance(), &cache);

    const std::string key = "UiFramework/Pieces/Card";
    std::vector<engine::SceneObject*> got;
    const auto take = [&](engine::SceneObject* object) { got.push_back(object); };
    cache.GetObject(key, take);
    cache.GetObject("No/Such/Thing", take);
    scene.Frames(2);
    ASSERT_EQ(got.size(), 2);
    // A key that does not exist still calls back, with null, and in the order of the requests.
    EXPECT_EQ(got[1], nullptr);

    cache.PutObject(key, *got[0]);
    EXPECT_FALSE(got[0]->Active());
    cache.GetObject(key, take);
    // No frame has passed since the request: a waiting object comes at once, and it is the same
    // one.
    EXPECT_EQ(got.back(), got[0]);
    EXPECT_TRUE(got[0]->Active() && !got[0]->Parent());
}

TEST(SupportSingletons, OnlyLoopsAreOwnedAndTheyGoWhenTheyHaveStopped) {
    engine::HeadlessScene scene;
    engine::SoundClip clip({.seconds = 0.1f});
    auto& audio = CorvalaSupport::AudioMgr::GetInstance();
    engine::Ref<engine::SoundSource> loop, once;
    audio.PlayAudio(clip, 0.8f, true, [&](auto& source) { loop = &source; });
    audio.PlayAudio(clip, 0.8f, false, [&](auto& source) { once = &source; });
    audio.ChangeAllAudioVolumeByRatio(0.5f);
    scene.Run(1);
    // The clip lasts 0.1 seconds, so after a whole second only its looping keeps the source alive.
    // The ratio made 0.8 * 0.5 = 0.4 of it.
    EXPECT_EQ(loop->Volume(), 0.4f);
    // The shared source is not in the list of loops, so the ratio has passed it by.
    EXPECT_EQ(once->Volume(), 1);

    loop->Stop();
    scene.Frames(2);
    EXPECT_TRUE(!loop && once);
}

TEST(SupportSingletons, OutliveTheSceneThatTheyLoad) {
    PlayedGame game;
    const std::string next = GameScenes().at(1).name;
    std::string stood;
    CorvalaSupport::ScenesMgr::GetInstance().LoadScene(next,
                                                       [&] { stood = game.world.SceneName(); });
    game.Frames(1);
    EXPECT_EQ(stood, next);
    // The service waits for the new scene, so its own object must not go with the old one.
    EXPECT_TRUE(game.world.FindObject("Corvala.CorvalaSupport.ScenesMgr"));
}
