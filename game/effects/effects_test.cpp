/*
 * Spawns effects from templates built in code, lets a headless scene run for a set time and checks
 * what has become of them. The fixture's Template sets up the source, Spawn takes a live effect
 * from the pool, and Run counts in seconds while Frames counts in sixtieths. The pool hands used
 * objects out again, so several tests spawn twice to show that nothing of the first life reaches
 * the next. Level plays the partner that effects follow, sort by or bring enemies for, and keeps a
 * log of the enemies asked for.
 */
#include "actors/testing/actor_stage.h"
#include "engine/animation/animator.h"
#include "engine/content/json.h"
#include "engine/drawing/particle_emitter.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/headless_scene.h"
#include "engine/pool.h"
#include "game/audio/audio_manager.h"
#include "game/audio/sound_effect_obj.h"
#include "game/effects/effect_anim_event.h"
#include "game/effects/owned_effects.h"
#include "game/effects/skill_area_effect.h"
#include "game/effects/special_effects.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace engine;
using testing::ElementsAre;

namespace {

// Whatever effects meet in a level, with a note of all that they ask for.
struct Level : BasicObj, EnemyWave {
    std::vector<std::string> log;
    int order = 120;

    // Sets the order in the late frame, where effects read it too. An effect that ran before this
    // would be one frame behind.
    void OnLateFrame() override { BaseSprite()->SetOrder(order); }

    bool IsSpawningLastOne() const override { return true; }
    // The "last" comes from the effect and not from the level, which shows that the effect kept
    // the answer it got when it was assigned.
    void SpawnEnemyAtEndOfEffect(EnemySpawnEffect& effect, uint32_t id, SceneObject&) override {
        log.push_back("enemy " + std::to_string(id) + (effect.IsThisWaveLastOne() ? " last" : ""));
    }
};

struct Effects : testing::Test {
    // The scene stands first because members are built in order and the level is added to it.
    HeadlessScene scene;
    Level& level = scene.Add<Level>();
    SceneObject& source = SceneObject::CreateTemplate("Effect");

    Effects() { level.SetBaseSprite(&level.Object().Add<SpriteRenderer>()); }

    // The template, to be changed before it is spawned.
    template <class T> T& Template() {
        // Call it once in a test, as each call adds one more T and one more sprite to the same
        // source.
        auto& effect = source.Add<T>();
        effect.MySprite = &source.Add<SpriteRenderer>();
        return effect;
    }
    // The tests of following and of the wire count on the place (1, 2).
    template <class T = EffectAnimObj> T& Spawn() {
        return *EffectPool().Spawn(source, {1, 2}).template Find<T>();
    }
};

} // namespace

TEST_F(Effects, EndAfterTheirTimeOrByTheirClip) {
    auto& effect = Template<EffectAnimObj>();
    // LastTime stays at 1 second, so the effect lives at 0.95 and is gone at 1.05.
    effect.IfEndByFixTime = true;
    auto& timed = Spawn();
    scene.Run(0.95);
    EXPECT_TRUE(timed.IsSpawned());
    scene.Run(0.1);
    EXPECT_FALSE(timed.IsSpawned());
    EXPECT_EQ(timed.Object().Parent(), EffectPool().Node());
    EXPECT_EQ(timed.Object().LocalPosition(), Vec3());

    AnimationController clips(ParseJson(R"({"states": { "Play": {},
        "Leave": { "clip": { "events": { "0.5": "OnAnimEnd" } } } }})",
                                        "test"));
    // The time limit still holds but now starts the clip "Leave", whose event comes half a second
    // in. The end is due at 1 + 0.5 = 1.5 seconds, between the checks at 1.4 and 1.6.
    effect.DisappearClipName = "Leave";
    effect.MyEffectAnimEvent = &source.Add<EffectAnimEvent>();
    effect.MyAnimator = &source.Add<Animator>();
    effect.MyAnimator->SetController(&clips);
    auto& clipped = Spawn();
    scene.Run(1.4);
    EXPECT_TRUE(clipped.IsSpawned());
    scene.Run(0.2);
    EXPECT_FALSE(clipped.IsSpawned());
}

TEST_F(Effects, ALateEndNeverCutsTheNextLifeShort) {
    auto& particles = SceneObject::Create("Smoke", &source).Add<ParticleEmitter>();
    Template<EffectAnimObj>().ParticleSysList = {&particles};
    auto& effect = Spawn();
    effect.DisappearSelf();
    scene.Run(0.5);
    // A second request must not start the delay anew: the end stays due 1 second after the first,
    // and the check comes at 1.1.
    effect.DisappearSelf();
    scene.Run(0.6);
    ASSERT_FALSE(effect.IsSpawned()) << "a second after it was first asked";

    ASSERT_EQ(&Spawn(), &effect);
    // An end left over from the second request would fall 0.4 seconds into this life, well within
    // the two seconds run here.
    scene.Run(2);
    EXPECT_TRUE(effect.IsSpawned());

    effect.DisappearSelf();
    scene.Run(0.5);
    // Detaching ends the effect at once, with half of the particle delay still to go. That wait
    // has to be dropped, or it would end the next life after 0.5 seconds.
    effect.DetachFromTargetAva();
    ASSERT_EQ(&Spawn(), &effect);
    scene.Run(1);
    EXPECT_TRUE(effect.IsSpawned());
}

TEST_F(Effects, FadeOrBounceTheirSprite) {
    auto& effect = Template<EffectAnimObj>();
    effect.IfDespawnByFade = true;
    effect.IfDoAlphaBounceInLife = true;
    // The checks expect a fall of 0.1 seconds, longer than the 0.05 set here: lowest at 0.1, back
    // at 1 by 0.85 and lowest again at 0.95.
    effect.AlphaDownTime = 0.05f;
    auto& bouncing = Spawn();
    scene.Frames(6);
    EXPECT_NEAR(bouncing.MySprite->Color().a, 0.2f, 0.001f) << "after a tenth of a second";
    scene.Run(0.75);
    EXPECT_NEAR(bouncing.MySprite->Color().a, 1, 0.001f);
    scene.Run(0.1);
    EXPECT_NEAR(bouncing.MySprite->Color().a, 0.2f, 0.001f);

    effect.IfDoAlphaBounceInLife = false;
    auto& fading = Spawn();
    fading.DisappearSelf();
    scene.Run(0.5);
    // Halfway through the fade alpha is 0.25 and not 0.5, so the fade is eased: (1 - 0.5) squared.
    EXPECT_NEAR(fading.MySprite->Color().a, 0.25f, 0.01f);
    scene.Run(0.6);
    EXPECT_FALSE(fading.IsSpawned());
    // A sprite from the pool must not keep the alpha at which its last fade ended.
    EXPECT_EQ(Spawn().MySprite->Color().a, 1);
}

TEST_F(Effects, FollowPlaceFacingAndDrawingOrder) {
    auto& particles = source.Add<ParticleEmitter>();
    Template<EffectAnimObj>().MyParticle = &particles;
    auto& effect = Spawn();
    scene.Frames(1);
    EXPECT_FALSE(effect.ActiveAndEnabled()) << "an effect that only plays needs no frames";

    level.Object().SetPosition({7, 8});
    level.Object().SetAngle(135);
    effect.StarttoFollowTrans(level.Object());
    effect.StartToSyncTowardWithTrans(level.Object());
    effect.SyncRenderSortWithAnObj(level);
    scene.Frames(1);
    EXPECT_EQ(effect.Object().Position(), Vec3(7, 8));
    EXPECT_NEAR(effect.Object().Angle(), 135, 0.01f);
    // CoverTarget adds the default of 5 to the level's 120, for the sprite and the particles
    // alike.
    EXPECT_EQ(effect.MySprite->Order(), 125);
    EXPECT_EQ(effect.MyParticle->Order(), 125);
    // UnderTarget subtracts instead: 200 - 2 = 198.
    effect.SyncRenderSortWithAnObj(level, EffectAnimObj::TypeOfSyncWithObjSort::UnderTarget, 2);
    level.order = 200; // sorted anew in the same frame
    scene.Frames(1);
    EXPECT_EQ(effect.MySprite->Order(), 198);

    // Goes straight to the pool, past DisappearSelf, so the links have to be dropped by the
    // despawn itself. Otherwise the next effect would jump to (7, 8).
    EffectPool().Despawn(effect.Object());
    auto& next = Spawn();
    scene.Frames(2);
    EXPECT_EQ(next.Object().Position(), Vec3(1, 2));
}

TEST_F(Effects, FlipAndStretch) {
    auto& effect = Template<EffectAnimObj>();
    effect.IfKeepStretchOneAxis = true;
    effect.StretchAxis = EffectAnimObj::AxisOfStretch::StretchY;
    auto& spawned = Spawn();
    // The stretched axis starts at StretchAxisOriValue already in the spawn, before a frame has
    // run.
    EXPECT_EQ(spawned.Object().LocalScale(), Vec3(1, 0.05f, 1));
    scene.Run(1);
    EXPECT_EQ(spawned.Object().LocalScale(), Vec3(1, 1, 1));
    spawned.Object().SetLocalScale({2, 3, 4});
    spawned.FlipOnXAxis(2);
    // A flip keeps the size of x and only sets its sign, while y and z go back to 1.
    EXPECT_EQ(spawned.Object().LocalScale(), Vec3(-2, 1, 1));
    spawned.FlipOnXAxis(7);
    spawned.FlipOnXAxis(1);
    EXPECT_EQ(spawned.Object().LocalScale(), Vec3(2, 1, 1));
}

TEST(AttachedEffects, LeaveTheirCarrierWhenTheyEnd) {
    ActorStage stage;
    const auto& source = SceneObject::CreateTemplate("Effect").Add<EffectAnimObj>();
    TestActor& carrier = stage.AddActor();
    EffectAnimObj& effect = EffectPool().Spawn(source, {});
    effect.AttachToAvatar(carrier);
    EXPECT_EQ(effect.Object().Parent(), carrier.AttachedStuffTrans.Get());
    // Without particles or a fade the end is immediate, so no frame has to run before the check.
    effect.DisappearSelf();
    EXPECT_TRUE(carrier.AttachedStuffTrans->Children().empty());
}

TEST(EffectSounds, EndWithTheirEffectWhoeverEndsIt) {
    ActorStage stage;
    auto& source = SceneObject::CreateTemplate("Effect").Add<EffectAnimObj>();
    source.LifeTimeSFXPre = stage.Template("sounds/Effects/LabWorking").Find<SoundEffectObj>();
    // Both ways out are tried, since detaching doesn't pass through the ordinary end. The sound
    // gets a second to fall silent each time.
    for (auto end : {&EffectAnimObj::DisappearSelf, &EffectAnimObj::DetachFromTargetAva}) {
        EffectAnimObj& effect = EffectPool().Spawn(source, {});
        stage.Run(1);
        EXPECT_EQ(AudioManager::Instance()->SEPool().Spawned().size(), 1u);
        (effect.*end)();
        stage.Run(1);
        EXPECT_THAT(AudioManager::Instance()->SEPool().Spawned(), testing::IsEmpty());
    }
}

TEST_F(Effects, AnAreaFillsInItsTimeAndReportsItOnce) {
    auto& area = Template<SkillAreaEffect>();
    area.RectFillSprite = area.MySprite;
    area.RectTargetWidth = 4;
    area.TimeForFill = 2;
    int reports = 0;
    auto& rect = Spawn<SkillAreaEffect>();
    rect.OnFillCompleteEvent.Connect([&] { reports++; });
    scene.Run(1);
    EXPECT_EQ(rect.RectFillSprite->Size().x, 0) << "it waits to be started";
    rect.StartToFillArea();
    scene.Run(1);
    // One of two seconds has passed, so half of the width of 4 is filled.
    EXPECT_NEAR(rect.RectFillSprite->Size().x, 2, 0.001f);
    // Together with the second before, this makes 119 of 120 frames. The next one completes the
    // fill.
    scene.Frames(59);
    EXPECT_TRUE(rect.IsSpawned());
    scene.Frames(1);
    EXPECT_FALSE(rect.IsSpawned());
    EXPECT_EQ(reports, 1);

    // The listener belonged to the first life, so the count has to stay at 1.
    Spawn<SkillAreaEffect>().StartToFillArea(); // nobody listens to this life
    scene.Run(3);
    EXPECT_EQ(reports, 1);

    // A fill without duration has to complete in its first frame.
    area.TimeForFill = 0;
    auto& full = Spawn<SkillAreaEffect>();
    full.StartToFillArea();
    scene.Frames(1);
    EXPECT_FALSE(full.IsSpawned());
}

TEST_F(Effects, ACircleGrowsToItsRadiusAndStandsStillWithTime) {
    auto& area = Template<SkillAreaEffect>();
    area.SkillAreaType = SkillAreaEffect::TypeOfSkillArea::Circle;
    area.CircleFillSprite = &SceneObject::Create("Fill", &source).Add<SpriteRenderer>();
    auto& circle = Spawn<SkillAreaEffect>();
    EXPECT_FALSE(circle.CircleFillSprite->Object().Active());
    circle.StartToFillArea();
    scene.Frames(59);
    EXPECT_NEAR(circle.CircleFillSprite->Object().LocalScale().x, 0.25f * 59 / 60, 0.001f);
    EXPECT_NEAR(circle.CircleFillSprite->Color().a, 0.17f, 0.001f);
    // One frame is missing to the full second. Three seconds at a time scale of 0 must not supply
    // it.
    SetTimeScale(0);
    scene.Run(3);
    EXPECT_TRUE(circle.IsSpawned());
    SetTimeScale(1);
    scene.Frames(2);
    EXPECT_FALSE(circle.IsSpawned());
}

TEST_F(Effects, AWireReachesItsTarget) {
    Template<WireScaleEffect>();
    auto& wire = Spawn<WireScaleEffect>();
    level.Object().SetPosition({1, 5});
    wire.GetWireData(level.Object());
    scene.Frames(1);
    // From (1, 2) to (1, 5) the wire is 3 long and points straight up.
    EXPECT_EQ(wire.MySprite->Size().x, 3);
    EXPECT_EQ(wire.Object().Angle(), 90);
    level.Object().SetPosition({1, 2}); // exactly on it: no length, the same facing
    scene.Frames(1);
    EXPECT_EQ(wire.MySprite->Size().x, 0);
    EXPECT_EQ(wire.Object().Angle(), 90);
}

TEST_F(Effects, AScorchFadesAfterAWhile) {
    Template<ExplosionTrace>();
    auto& trace = Spawn<ExplosionTrace>();
    scene.Run(4.9);
    EXPECT_EQ(trace.MySprite->Color().a, 1);
    // The checks fall at 4.9, 6.4 and 6.6 seconds of its life.
    scene.Run(1.5);
    EXPECT_LT(trace.MySprite->Color().a, 0.1f);
    scene.Run(0.2);
    EXPECT_FALSE(trace.IsSpawned());
}

TEST_F(Effects, SomebodyArrivesAtTheKeyFrame) {
    Template<EnemySpawnEffect>();
    auto& effect = Spawn<EnemySpawnEffect>();
    effect.NoneParaFun01(); // nobody was announced
    effect.AssignRelativeObj(level, 1001);
    effect.NoneParaFun01();
    EXPECT_THAT(level.log, ElementsAre("enemy 1001 last"));
    effect.DisappearSelf();
    // The object outlives its despawn in the pool, so the cleared flag can still be read.
    EXPECT_FALSE(effect.IsThisWaveLastOne());
}
