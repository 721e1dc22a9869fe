/*
 * Checks how engines move, protect and look on a test mecha. A test wears an engine by its id,
 * walks or stands for a set time, and reads the speed, the damage reduction, the animation state
 * or the trail. Several waits lie close to a threshold, so small changes of timing in the engines
 * show up here.
 */
#include "engine/animation/animator.h"
#include "engine/collision/body.h"
#include "engine/drawing/particle_emitter.h"
#include "equipment/independent_part.h"
#include "equipment/testing/mecha_test.h"

struct EngineTest : MechaTest {};

TEST_F(EngineTest, AnyPushIsFullSpeedAlongAnAxisAndLessOnASlant) {
    // The strength of a push does not matter: -0.2 gives the same 5.03 as 1. On the slant the
    // speed is 5.03 / 1.414, about 3.56.
    const std::pair<engine::Vec2, float> pushes[] = {
        {{1, 0}, 5.03f}, {{-0.2f, 0}, 5.03f}, {{1, 1}, 3.56f}, {{0, 0}, 0}};
    for (const auto& [push, speed] : pushes) {
        Mecha().Move(push);
        EXPECT_NEAR(Length(Mecha().m_rigid->Velocity()), speed, 0.01f);
    }
    // The last push with a direction was {1, 1}. The empty one after it must not turn the engine.
    EXPECT_EQ(Legs().EngineToward(), TowardOfEngine::Right);
}

TEST_F(EngineTest, HorseshoeProtectsOnceItHasStoodForAMoment) {
    Wear(3000310);
    game.Run(0.8);
    EXPECT_FLOAT_EQ(Mecha().CurDamageVoidRate, 0.15f);

    // Each step starts the wait anew. Three halts of 0.6 seconds must not add up, but the last one
    // reaches 0.8 with the run below.
    for (int halt = 0; halt < 3; halt++) {
        Walk({1, 0}, 0.1);
        game.Run(0.6);
        EXPECT_EQ(Mecha().CurDamageVoidRate, 0);
    }
    game.Run(0.2);
    EXPECT_FLOAT_EQ(Mecha().CurDamageVoidRate, 0.15f);
}

TEST_F(EngineTest, ProtectionOfTheStrongboxComesOnTopOfTheHorseshoesAndGoesAlone) {
    Wear(2000610);
    Wear(3000310);
    game.Run(0.8);
    Hurt(10, TypeOfDmgOrHeal::OnlyStruct);
    Hurt(10, TypeOfDmgOrHeal::OnlyStruct);
    // The two reductions are added: 0.15 + 0.25 = 0.4. The later check finds 0.15 left.
    EXPECT_FLOAT_EQ(Mecha().CurDamageVoidRate, 0.4f);
    game.Run(3.2);
    EXPECT_FLOAT_EQ(Mecha().CurDamageVoidRate, 0.15f);
}

TEST_F(EngineTest, LegsStandStillWhenTheRunEndsDuringAScriptedWalk) {
    Mecha().AutoMove({3, 0}, 2, CharacterToward::Right);
    game.Run(0.2);
    ASSERT_EQ(Legs().EquipmentAnim()->State().name, "Run");
    Mecha().ActionBeforeRespawn();
    EXPECT_FALSE(Legs().EquipmentAnim()->GetBool("Run"));
    EXPECT_FALSE(Armor().EquipmentAnim()->GetBool("Run"));
}

TEST_F(EngineTest, SaucerSlowsDownNowAndThen) {
    Wear(3000710);
    const float fast = Mecha().CurMoveSpeed;
    int slowSeconds = 0;
    for (int second = 0; second < 60; second++) {
        game.Run(1);
        slowSeconds += Mecha().CurMoveSpeed < fast;
    }
    EXPECT_GT(slowSeconds, 0);
    EXPECT_LT(slowSeconds, 15);
}

TEST_F(EngineTest, EnginesThatRollLeaveATrailOnlyWhileTheyGo) {
    // The first engine comes round again to show that its trail also behaves after it has been
    // taken off.
    for (const uint32_t engine : {3000510, 3000710, 3000510}) {
        Wear(engine);
        const auto* trail = Legs().Object().Child("Trail")->Find<engine::ParticleEmitter>();
        // Showing an engine may start its trail, but not while the mecha stands.
        Mecha().HideCharacter();
        Mecha().ShowCharacter();
        game.Run(0.5);
        EXPECT_FALSE(trail->HasParticles());
        Walk({1, 0}, 0.5);
        EXPECT_TRUE(trail->HasParticles());
        game.Run(1);
        EXPECT_FALSE(trail->HasParticles());
    }
}

TEST_F(EngineTest, LampOfTheWheelbarrowFollowsTheStick) {
    Wear(3000810);
    // Each way has length 1, so the lamp's direction can be compared with it directly.
    for (const engine::Vec2 way : {engine::Vec2{0, 1}, {1, 0}, {-0.6f, -0.8f}}) {
        Walk(way, 0.6);
        EXPECT_LT(Distance(Legs().IndiePartObj()->CurTowardVec, way), 0.01f);
    }
}

TEST_F(EngineTest, LampOfTheWheelbarrowFlickersWhenItIsHit) {
    Wear(3000810);
    game.Run(0.5);
    const engine::Animator& lamp = *Legs().IndiePartObj()->MyAnimator;
    Hurt(5);
    EXPECT_EQ(lamp.State().name, "Flicker");
    game.Run(0.7);
    EXPECT_EQ(lamp.State().name, "Idle");
}
