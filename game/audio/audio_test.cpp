/*
 * Checks the audio manager and its sounds in a scene without a display. Most tests use the Audio
 * fixture, which builds a manager from the game's own content beside a disabled level, then raises
 * the level's signals by hand and lets time pass in exact steps. Run times are chosen to fall just
 * before and just after an expected end, so changing a fade or a clip length means recomputing
 * them. The Ears tests run a played game or range instead, since they need a real player.
 */
#include "game/audio/audio_manager.h"

#include "actors/player/player.h"
#include "data/options/gameplay_setting.h"
#include "engine/audio/sound_clip.h"
#include "engine/content/catalogue.h"
#include "engine/headless_scene.h"
#include "engine/templates.h"
#include "game/flow/level/level_dungeon.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/startup/game_settings.h"
#include "game/flow/testing/played_game.h"
#include "game/range/testing/played_range.h"
#include "game/testing/game_content.h"
#include <gmock/gmock.h>

using namespace testing;
using engine::SpawnRef;
using ZoDirovu::DungeonLevel;
using ZoDirovu::ImageClassOfEnemy;
using enum AudioManager::TypeOfBGM;
using enum AudioManager::TypeOfBGMLinkUp;
using PlayType = SoundEffectObj::TypeOfPlay;

namespace {

// The smallest dungeon that can tell which region is present, so that a test can pick the music of
// a region.
struct Regions : engine::Component, LevelDungeon {
    DungeonLevel present = DungeonLevel::Null;

    // Makes this the dungeon that others find; adding the component to the scene is then enough.
    void OnCreate() override { BecomeCurrent(); }
    DungeonLevel CurrentLevel() const override { return present; }
    engine::Task<> Create() override { co_return; }
    void StageOnStartingRoom() override {}
    void Reset() override {}
};

// The members are built in the order of their declaration: the scene and the level must exist
// before the manager is made.
struct Audio : Test {
    using GameTotalState = MainLevelScene::GameTotalState;

    engine::HeadlessScene scene;
    MainLevelScene& level = scene.Add<MainLevelScene>();
    AudioManager& manager;

    explicit Audio(float globalVol = 1, float bgmVol = 1)
        : manager(MakeManager(globalVol, bgmVol)) {
        level.SetEnabled(false); // it would make hall and player in its first frame
        // Without this state the sounds that go through PlayWhileOngoing would stay silent.
        level.SetGameState(GameTotalState::Ongoing);
        // Lets the manager get through its first frame before a test makes demands on it.
        scene.Frames(1);
    }

    // Static because it runs in the initializer list, before the fixture is complete. The settings
    // are stored first and the manager is made last, so it finds the wanted volumes when it
    // starts.
    static AudioManager& MakeManager(float globalVol, float bgmVol) {
        ZoDirovu::GameSettings::Initialize();
        auto& setting = ZoDirovu::GameSettings::Get<ZoDirovu::GameplaySetting>();
        auto options = setting.Value();
        options.globalVol = globalVol;
        options.bgmVol = bgmVol;
        options.seVol = 1;
        setting.SetValue(options);
        LoadGameContent();
        const auto& source = engine::Catalogue::Get().LoadTemplate("sounds/AudioManager");
        return engine::Instantiate(*source.Find<AudioManager>());
    }
    // Returns the template, not a playing sound. Tests rely on getting the same template for the
    // same name, as the manager tells sounds apart by it.
    static SoundEffectObj& Sound(const char* name) {
        return *engine::Catalogue::Get()
                    .LoadTemplate("sounds/Effects/" + std::string(name))
                    .Find<SoundEffectObj>();
    }
    // Cuts the first six characters, the folder, off the clip's key and leaves the name of the
    // piece.
    static std::string_view Piece(const MusicObj* music) {
        return music ? std::string_view(music->Source().Clip()->Key()).substr(6) : "silence";
    }
};

// Allows for rounding, as the volumes are products of floats.
auto Near(float a, float b, float c) {
    return ElementsAre(FloatNear(a, 0.001f), FloatNear(b, 0.001f), FloatNear(c, 0.001f));
}

} // namespace

TEST_F(Audio, SoundThatPlaysOnceEndsInRealTime) {
    const SpawnRef sound = manager.PlaySEWithOverride(&Sound("Explosion"));
    ASSERT_NEAR(sound->Source().ClipLength(), 1.8f, 0.001f);
    // The signal sets the pitch of sounds to 0, and SetTimeScale stops the engine's own time. A
    // life counted in scaled time would never end here.
    level.OnChangedTimeScale.Raise(0);
    engine::SetTimeScale(0);
    scene.Run(2.1); // 1.2 times its length is 2.16
    ASSERT_TRUE(sound);
    // A new pitch must not set a stopped sound going again.
    sound->UpdateSEPitch(1.5f); // such as by an engine that is still dashing
    EXPECT_EQ(sound->Source().Pitch(), 0);
    // Now 2.2 seconds have passed, just over the 2.16 allowed.
    scene.Run(0.1);
    EXPECT_FALSE(sound);
}

TEST_F(Audio, TimeStopsSoundsAndSlowsMusic) {
    manager.PlayAssignedBGM(Title, Immediately);
    const auto& music = manager.CurPlayingBGM()->Source();
    const auto& hum = manager.PlaySEWithOverride(&Sound("LabWorking"))->Source();
    level.OnChangedTimeScale.Raise(0);
    EXPECT_EQ(hum.Pitch(), 0);
    EXPECT_EQ(music.Pitch(), 1);
    level.OnChangedTimeScale.Raise(0.5f);
    EXPECT_EQ(hum.Pitch(), 0.5f);
    EXPECT_EQ(music.Pitch(), 0.5f);
}

TEST_F(Audio, SoundFollowsATargetToTheEndOfItsLifeAndNotIntoTheNext) {
    const auto& robot = engine::SceneObject::CreateTemplate("Robot");
    engine::Pool& robots = engine::Pool::Create("Robots");
    engine::SceneObject& target = robots.Spawn(robot, {1, 0});
    auto& hum = *manager.PlaySEWithOverride(&Sound("LabWorking"));
    hum.StartToFollowTargetObj(target);
    target.SetPosition({2, 0});
    scene.Frames(1);
    EXPECT_EQ(hum.Object().Position().x, 2);

    engine::Despawn(target);
    // The pool has to hand out the same object again, or the test would prove nothing. The hum
    // must then stay at 2 and not jump to 9 with the target's new life.
    ASSERT_EQ(&robots.Spawn(robot, {9, 0}), &target);
    scene.Frames(1);
    EXPECT_EQ(hum.Object().Position().x, 2);
}

TEST_F(Audio, LoopingSoundPlaysUntilItIsStopped) {
    const SpawnRef hum = manager.PlaySEWithOverride(&Sound("LabWorking"));
    int ends = 0;
    hum->OnDespawn.Connect([&] { ends++; });
    scene.Run(20);
    ASSERT_TRUE(hum);
    hum->StopAndDespawnSE();
    // A second stop during the fade must neither start it over nor raise OnDespawn twice.
    hum->StopAndDespawnSE();
    scene.Run(0.2);
    EXPECT_TRUE(hum); // it fades
    // The fade ends somewhere between 0.2 and 0.4 seconds.
    scene.Run(0.2);
    EXPECT_FALSE(hum);
    EXPECT_EQ(ends, 1);

    // The next life of the same object is not cut short by anything of the first.
    const SpawnRef again = manager.PlaySEWithOverride(&Sound("LabWorking"));
    scene.Run(5);
    EXPECT_TRUE(again);
    EXPECT_GT(again->Source().Volume(), 0);
    // A sound that plays once lasts 1.2 times its clip, here 2.4 seconds, so 2.5 are enough.
    again->AssignPlayType(PlayType::Once);
    scene.Run(2.5); // its loop is 2 seconds long
    EXPECT_FALSE(again);
    // Still 1: the listener was connected to the first life and is not carried into the second.
    EXPECT_EQ(ends, 1);
}

// A fade could not advance on an inactive object, so the sound has to go at once or it would stay
// spawned.
TEST_F(Audio, SleepingSoundEndsWithoutAFade) {
    const SpawnRef hum = manager.PlaySEWithOverride(&Sound("LabWorking"));
    hum->Object().SetActive(false);
    hum->StopAndDespawnSE();
    EXPECT_FALSE(hum);
}

// A reach of 0 means heard everywhere. The second request cuts the first and may get the same
// pooled object back, so the reach has to be restored for it.
TEST_F(Audio, ASoundWithoutAPlaceIsHeardEverywhereInThatLifeAlone) {
    const SpawnRef charge = manager.PlaySEWithOverride(&Sound("TerminalCharge"));
    EXPECT_EQ(charge->Source().Reach(), 0);
    EXPECT_GT(manager.PlaySEWithOverride(&Sound("TerminalCharge"), {900, 0})->Source().Reach(), 0);
}

TEST_F(Audio, OneTemplateSoundsOnceAtATime) {
    const SpawnRef first = manager.PlaySEWithOverride(&Sound("Explosion"), {1, 2});
    const SpawnRef second = manager.PlaySEWithOverride(&Sound("Explosion"), {3, 4});
    EXPECT_FALSE(first);
    ASSERT_TRUE(second);
    EXPECT_TRUE(second->Object().Position() == engine::Vec3(3, 4));

    using enum AudioManager::ProTypeOfProHit;
    manager.PlayProHitGeneralSE(GeneralPro, {});
    manager.PlayProHitGeneralSE(GeneralPro, {});
    manager.PlayProHitGeneralSE(Slash, {});
    // One explosion, one general hit and one slash: the repeated general hit replaced the first,
    // while another template does not.
    EXPECT_EQ(manager.SEPool().Spawned().size(), 3u);

    manager.ToggleSEPermission(false);
    EXPECT_EQ(manager.PlaySEWithOverride(&Sound("Explosion")), nullptr);
    EXPECT_EQ(manager.PlaySEWithOverride(nullptr), nullptr);
    // Switching sounds off refuses new ones but leaves the running one alone.
    EXPECT_TRUE(second);
}

TEST_F(Audio, HeavySoundsGiveWayToLighterOnes) {
    manager.PlayAssignedBGM(Title, Immediately);                           // weight 1
    const SpawnRef dash = manager.PlaySEWithOverride(&Sound("Dash"));      // 5
    const SpawnRef hum = manager.PlaySEWithOverride(&Sound("LabWorking")); // 9
    const auto volumes = [&] {
        const MusicObj* music = manager.CurPlayingBGM();
        // Music that has been stopped is gone, so it counts as volume 0.
        return std::array{music ? music->Source().Volume() : 0, dash->Source().Volume(),
                          hum->Source().Volume()};
    };
    EXPECT_THAT(volumes(), Near(1, 0.7f, 0.4f));
    // Has the same weight as the dash, so there are still three groups and no volume changes.
    manager.PlaySEWithOverride(&Sound("Pickup")); // joins the middle group
    EXPECT_THAT(volumes(), Near(1, 0.7f, 0.4f));
    manager.StopCurBGM(MusicObj::TypeOfMusicStop::Immediately);
    // The lightest group is gone, so each of the others moves up one step.
    EXPECT_THAT(volumes(), Near(0, 1, 0.7f));
    manager.SetSEVolRate(0.5f);
    hum->UpdateVolumeByWeight(0.1f, true);
    // The dash is at 1 × 0.5. The hum had 0.7 by weight, gets 0.1 added to it, and ends at 0.8 ×
    // 0.5 = 0.4.
    EXPECT_THAT(volumes(), Near(0, 0.5f, 0.4f));
}

// Hands other stored volumes to the fixture, 0.5 for everything and 0.4 for music. The rate for
// sounds stays at 1.
struct QuietAudio : Audio {
    QuietAudio() : Audio(0.5f, 0.4f) {}
};

TEST_F(QuietAudio, StoredVolumesCountFromTheTitleOn) {
    manager.PlayAssignedBGM(Title, Immediately);
    // 0.4 for music times 0.5 for everything.
    EXPECT_FLOAT_EQ(manager.CurPlayingBGM()->Source().Volume(), 0.2f);
    // Leaves the next sound alone in the weight groups, so that only the settings act on its
    // volume.
    manager.StopCurBGM(MusicObj::TypeOfMusicStop::Immediately);
    const auto* sound = manager.PlaySEWithOverride(&Sound("Press"));
    EXPECT_FLOAT_EQ(sound->Source().Volume(), 0.5f);
    manager.SetGlobalVolRate(1);
    EXPECT_FLOAT_EQ(sound->Source().Volume(), 1);
}

TEST_F(Audio, MusicChangesAtOnceOrWithTheLoop) {
    manager.PlayAssignedBGM(PreHeat, WaitForLoopEnd); // nothing plays, so there is nothing to await
    EXPECT_THAT(Piece(manager.CurPlayingBGM()), StartsWith("Combat")); // no level, no pre-heat
    const SpawnRef combat = manager.CurPlayingBGM();
    manager.PlayAssignedBGM(Combat_Normal, Immediately);
    // The pre-heat fell back to this same combat piece, so asking for combat keeps it playing
    // rather than starting it again.
    EXPECT_EQ(combat, manager.CurPlayingBGM());

    scene.Add<Regions>().present = DungeonLevel::Forest;
    manager.PlayAssignedBGM(PreHeat, Immediately);
    EXPECT_EQ(Piece(manager.CurPlayingBGM()), "PreHeat");
    scene.Run(0.2);
    EXPECT_FALSE(combat); // it has faded

    manager.PlayAssignedBGM(Title, WaitForLoopEnd);
    // The length of the pre-heat piece, which still plays while the title waits.
    const double length = double(manager.CurPlayingBGM()->Source().ClipLength());
    engine::SetTimeScale(0); // a pause, in which music plays on
    // The piece had already played for 0.2 seconds, so this stops 0.2 before its loop ends. The
    // next 0.3 go 0.1 past it.
    scene.Run(length - 0.4);
    EXPECT_EQ(manager.CurBGMType(), PreHeat);
    scene.Run(0.3);
    EXPECT_EQ(Piece(manager.CurPlayingBGM()), "Title");
}

TEST_F(Audio, MusicFadesInAPauseAndWhateverElseIsHeard) {
    manager.PlayAssignedBGM(Title, Immediately);
    const SpawnRef music = manager.CurPlayingBGM();
    engine::SetTimeScale(0);
    manager.StopCurBGM(MusicObj::TypeOfMusicStop::FadeGradually);
    scene.Run(0.9);
    // A new sound makes the manager weigh everything anew in the middle of the fade. The music
    // must stay faded, not jump back to its full rate.
    manager.PlaySEWithOverride(&Sound("Press"));
    EXPECT_LT(music->Source().Volume(), 0.5f);
    scene.Run(0.5);
    EXPECT_FALSE(music);
}

// The fade begins half a second before the title's loop ends and outlasts it. Reaching that end
// while fading must not start the intro that was waiting.
TEST_F(Audio, MusicThatFadesHandsNothingOver) {
    manager.PlayAssignedBGM(Title, Immediately);
    manager.PlayAssignedBGM(Boss_Intro, WaitForLoopEnd);
    scene.Run(double(manager.CurPlayingBGM()->Source().ClipLength()) - 0.5);
    manager.StopCurBGM(MusicObj::TypeOfMusicStop::FadeGradually);
    manager.PlayAssignedBGM(Boss_Loop, Immediately);
    scene.Run(2);
    // Only the boss loop is left: the title has faded, and the intro never started.
    EXPECT_EQ(manager.BGMPool().Spawned().size(), 1u);
}

// The intro ends between 6.2 and 6.5 seconds. The long run after it shows that the loop repeats
// and does not lead back to the intro.
TEST_F(Audio, BossMusicHasAnIntro) {
    manager.PlayAssignedBGM(Title, Immediately);
    manager.PlayBossRoomBGM();
    EXPECT_EQ(Piece(manager.CurPlayingBGM()), "BossIntro");
    scene.Run(6.2);
    EXPECT_EQ(Piece(manager.CurPlayingBGM()), "BossIntro");
    scene.Run(0.3);
    EXPECT_EQ(Piece(manager.CurPlayingBGM()), "BossLoop");
    scene.Run(200);
    EXPECT_EQ(Piece(manager.CurPlayingBGM()), "BossLoop");
    EXPECT_EQ(manager.CurBGMType(), Null);
}

TEST_F(Audio, SidePiecesFollowOneAnotherAtTheBornPlace) {
    manager.PlayAssignedBGM(BornPlace, Immediately);
    const SpawnRef first = manager.CurSubBGM();
    EXPECT_TRUE(first);
    scene.Run(40);
    EXPECT_FALSE(first);
    EXPECT_NE(manager.CurSubBGM(), nullptr);
    // The main piece and one side piece; those that ended went back to the pool.
    EXPECT_EQ(manager.BGMPool().Spawned().size(), 2u);
    // The side piece that plays may finish, but no other follows once the player is in the
    // dungeon. The main piece goes on.
    level.SetGamePart(PartOfGame::InDungeon);
    scene.Run(40);
    EXPECT_EQ(manager.CurSubBGM(), nullptr);
    EXPECT_EQ(Piece(manager.CurPlayingBGM()), "BornPlace");
}

TEST_F(Audio, MusicIsMuffledByTheStateOfTheRoom) {
    manager.SetCurBGMLFPass_TotalPeace(); // without music nothing happens
    manager.PlayAssignedBGM(Combat_Normal, Immediately);
    const MusicObj& music = *manager.CurPlayingBGM();
    const auto& filter = *music.Object().Find<engine::LowPassFilter>();
    EXPECT_FALSE(filter.Enabled());

    manager.SetCurBGMLFPass_TotalPeace();
    scene.Run(2.7);
    EXPECT_TRUE(filter.Enabled());
    EXPECT_FLOAT_EQ(filter.Cutoff(), 800);
    manager.RecoverCurBGMToOrigin();
    scene.Run(1);
    // The filter was on its way out for a second. If that movement were left running, its end
    // would switch the filter off while the new one needs it.
    manager.SetCurBGMLFPass_AfterBattle(); // changes its mind on the way
    scene.Run(3.7);
    EXPECT_TRUE(filter.Enabled());
    EXPECT_FLOAT_EQ(filter.Cutoff(), 1500);
    manager.RecoverCurBGMToOrigin();
    scene.Run(2.6);
    EXPECT_FALSE(filter.Enabled());
}

// Sounds end at once, while music only begins to fade.
TEST_F(Audio, LeavingTheDungeonSilencesEverything) {
    manager.PlayAssignedBGM(Combat_Normal, Immediately);
    const SpawnRef music = manager.CurPlayingBGM();
    const SpawnRef hum = manager.PlaySEWithOverride(&Sound("LabWorking"));
    level.OnLeaveDungeon.Raise(LeaveDungeonReason::Manually);
    EXPECT_FALSE(hum);
    EXPECT_EQ(manager.CurBGMType(), Null);
    EXPECT_TRUE(music);

    // What comes next doesn't wait for the loop of a piece that is already fading.
    manager.PlayAssignedBGM(BornPlace, WaitForLoopEnd);
    EXPECT_EQ(Piece(manager.CurPlayingBGM()), "BornPlace");
    // The piece that now fades is of the same type as the one asked for next. It must not count as
    // already playing, or silence would follow.
    level.OnLeaveDungeon.Raise(LeaveDungeonReason::Manually);
    manager.PlayAssignedBGM(BornPlace, Immediately);
    scene.Run(1.5);
    EXPECT_FALSE(music);
    EXPECT_NE(manager.CurSubBGM(), nullptr);
    EXPECT_EQ(Piece(manager.CurPlayingBGM()), "BornPlace");
    // Leaving silences what is playing but does not forbid new sounds.
    EXPECT_NE(manager.PlaySEWithOverride(&Sound("Explosion")), nullptr);
}

TEST_F(Audio, SomeSoundsBelongToTheRunningLevelAlone) {
    level.SetGameState(GameTotalState::Generating);
    manager.PlayClearRoomSE({});
    manager.PlayGetCurrencySE(ZoDirovu::CurrencyType::SecrectData, {});
    // An enemy without an image makes no sound in any state: the same call with MacAndBio is heard
    // below while the level is still generating.
    manager.PlayEnemyDeathVoice(ImageClassOfEnemy::Null, {});
    EXPECT_THAT(manager.SEPool().Spawned(), IsEmpty());
    manager.PlayTransportAwaySE({});
    manager.PlayEnemyDeathVoice(ImageClassOfEnemy::MacAndBio, {});
    const auto spawned = manager.SEPool().Spawned();
    ASSERT_EQ(spawned.size(), 2u);
    // The second in the order of spawning, after the transport. An enemy that is both machine and
    // creature gets the machine's voice.
    EXPECT_THAT(spawned[1]->Name(), StartsWith("MachineVoice"));
    level.SetGameState(GameTotalState::Ongoing);
    manager.PlayClearRoomSE({});
    EXPECT_EQ(manager.SEPool().Spawned().size(), 3u);
}

TEST(Ears, AreAtThePlayer) {
    PlayedGame game;
    game.ArriveAtHome();
    Player& player = *Player::Current();
    player.AssignNewPosition({2, -1});
    // Gives the listener time to follow the player to the new place.
    game.Frames(2);
    AudioManager& manager = *AudioManager::Instance();
    EXPECT_TRUE(manager.Object().Child("Listener")->Position() == engine::Vec3(2, -1));
    const auto* hit = manager.PlaySEWithOverride(&Audio::Sound("Explosion"), player.Object());
    EXPECT_TRUE(hit->Object().Position() == engine::Vec3(2, -1));
}

TEST(Ears, TellWhetherShieldOrPlatesAreHitAndWhenTheMechaDies) {
    PlayedRange range;
    // Collects the clips that sound at this moment from all sources below the manager, whichever
    // template or pool they came from.
    const auto heard = [] {
        std::vector<std::string> clips;
        for (auto* source : AudioManager::Instance()->Object().FindAllBelow<engine::SoundSource>())
            if (source->IsPlaying()) clips.push_back(source->Clip()->Key());
        return clips;
    };
    range.Hit(range.Mecha(), 1);
    EXPECT_THAT(heard(), AllOf(Contains("sounds/Impacts/MechaShieldHit"),
                               Not(Contains("sounds/Impacts/MechaHit"))));
    range.Run(1);
    // With the shield empty, the next hit lands on the plates.
    range.Mecha().SetShieldValue(0);
    range.Hit(range.Mecha(), 5);
    EXPECT_THAT(heard(), Contains("sounds/Impacts/MechaHit"));
    range.Run(1);
    range.Mecha().Death(); // which first silences the whole dungeon
    range.Run(0.5);
    EXPECT_THAT(heard(), Contains("sounds/Impacts/PlayerDown"));
}

TEST_F(Audio, EverySoundOfTheDatabaseIsThere) {
    ASSERT_NE(manager.AudioDatabase(), nullptr);
    const auto& fields = engine::ClassOf<AudioDatabase>().fields;
    // A guard on the number of described sounds: adding one to the database means raising it here.
    EXPECT_EQ(fields.size(), 31u);
    for (const engine::Field& field : fields) {
        // Reads each field at its raw offset, which holds only as long as every described field of
        // the database is a reference to a sound.
        const auto* sound = reinterpret_cast<const engine::Ref<SoundEffectObj>*>(
            reinterpret_cast<const char*>(manager.AudioDatabase()) + field.offset);
        // Stops the test before the next line would follow an empty reference.
        ASSERT_TRUE(*sound) << field.name;
        EXPECT_NE((*sound)->Object().Find<engine::SoundSource>()->Clip(), nullptr) << field.name;
    }
}

TEST_F(Audio, StartPointsStayWithinTheClip) {
    auto& hum = *manager.PlaySEWithOverride(&Sound("LabWorking"));
    // The clip is 2 seconds long. A rate of 1.5 is held at 0.99 and gives 1.98, -1 is held at 0.01
    // and gives 0.02, and 0.5 gives 1.
    const std::pair<float, float> rateAndTime[] = {{1.5f, 1.98f}, {-1, 0.02f}, {0.5f, 1}};
    for (const auto [rate, time] : rateAndTime) {
        hum.ResetPlayStartPoint(rate);
        EXPECT_NEAR(hum.Source().Time(), time, 0.001f);
    }
}

// The sound's end is reported to the manager, which is gone by then, so that path must cope
// without one.
TEST_F(Audio, ASoundThatOutlastsTheManagerEndsWithoutComplaint) {
    SoundEffectObj* sound = manager.PlaySEWithOverride(&Sound("CageOpen"), {});
    ASSERT_TRUE(sound);
    const SpawnRef playing = sound;
    manager.Destroy();
    scene.Frames(1);
    ASSERT_FALSE(AudioManager::Find());
    ASSERT_TRUE(playing);
    playing->StopAndDespawnDirectly();
}
