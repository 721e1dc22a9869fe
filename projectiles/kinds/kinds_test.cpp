/*
 * Launches projectiles of several kinds on a small stage, lets simulated time run and compares
 * damage, lengths, positions and survivors with expected numbers. The shared fixture supplies the
 * parts: beams are launched, sized and laid at once, while area kinds are built as prototypes
 * below an inactive node and act only when a test launches them. A test then places foes or walls,
 * advances the clock with Run and reads the result. References to shots that may end meanwhile are
 * kept as SpawnRef, which reads as empty once the shot has gone.
 */
#include "engine/drawing/particle_emitter.h"
#include "game/testing/walls.h"
#include "projectiles/actions/damage_actions.h"
#include "projectiles/actions/moving_actions.h"
#include "projectiles/kinds/areas.h"
#include "projectiles/kinds/laser_ray_pro.h"
#include "projectiles/kinds/melee_ranges.h"
#include "projectiles/kinds/orbital_attack_area.h"
#include "projectiles/kinds/strikes.h"
#include "projectiles/testing/shot_stage.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// testing::Test has a Run of its own, so without the using line below the calls in the tests would
// be ambiguous.
struct ShotKindTest : testing::Test, ShotStage {
    using ShotStage::Run;

    // The size must be set before the ray is laid, because the search for its end reads the width
    // and the greatest length.
    LaserRayPro& Beam(Vec2 from, Vec2 toward, Vec3 lastImpact = LaserRayPro::k_noImpact) {
        LaserRayPro& beam = Launch(Like<LaserRayPro>("Projectiles/Base/EnemyBeam"), from);
        beam.SetRaySizeProperty(50, 0.25f, 0.5f);
        beam.SetRay(from, toward, lastImpact);
        return beam;
    }
    // Passing on the centre of the wall lets the new beam leave the wall that it starts at,
    // instead of ending there at once.
    LaserRayPro& BeamBehind(const LaserRayPro& beam) {
        const auto& end = beam.CurrentImpactInfor();
        return Beam(end.EndPosition.XY(), end.NextJumpOrient, end.LastImpactCenter);
    }

    // Two units around the origin, and 10 points a hit.
    template <class Kind> Kind& Area() {
        // The prototype stays below the inactive node, so a test may still change its fields and
        // actions before launching it.
        auto& root = SceneObject::Create("Area", &MainLevelScene::UnactiveNode());
        root.SetLayer(8);
        auto& collider = root.Add<SphereCollider>();
        collider.SetRadius(2);
        collider.SetIsTrigger(true);
        Kind& area = root.Add<Kind>();
        area.ProjectileType = BasicProjectile::TypeOfProjectile::MeleeRange;
        area.ProjCollList = {&collider};
        area.TriggerByHitTargetLayerList = {&root.Add<ProActOnHit>()};
        area.ExtraOriDmg = 10;
        area.ExtraOriProLifeTime = 10;
        return area;
    }
};

} // namespace

TEST_F(ShotKindTest, BeamEndsAtAWallAtAnEnemyOrAtItsFullLength) {
    // With nothing in the way the length is capped at the maximum, so the bite of 0.1 isn't added
    // to the 50.
    EXPECT_EQ(Beam({0, 0}, {-1, 0}).Length(), 50);

    // The wall's near face is at x = 10, and the beam bites 0.1 into it, which gives 10.1.
    AddWall({10.5f, 0});
    const LaserRayPro& beam = Beam({0, 0}, {1, 0});
    EXPECT_NEAR(beam.Length(), 10.1f, 0.001f);
    EXPECT_TRUE(beam.CurrentImpactInfor().ContinueBouncy);
    EXPECT_EQ(beam.CurrentImpactInfor().NextJumpOrient, Vec2(-1, 0));

    // The beam's upper edge runs at y = 0.25 and meets the foe at x = 6, so the length is 6.1. The
    // foe is nearer than the wall, so there is no bounce.
    Foe({6.45f, 0.75f}); // only the beam's edge meets it
    const LaserRayPro& stopped = Beam({0, 0}, {1, 0});
    EXPECT_NEAR(stopped.Length(), 6.1f, 0.01f);
    EXPECT_FALSE(stopped.CurrentImpactInfor().ContinueBouncy);
    // This beam starts inside the foe. Its end is then set to 0.1 and the bite adds another 0.1.
    EXPECT_NEAR(Beam({6.45f, 0.75f}, {1, 0}).Length(), 0.2f, 0.001f);
}

TEST_F(ShotKindTest, PiercingBeamHurtsAllInLineOnceAndEndsByItsClip) {
    TestActor &first = Foe({3, 0}), &second = Foe({6, 0}), &sheltered = Foe({12, 0});
    AddWall({10.5f, 0});
    LaserRayPro& beam = Beam({0, 0}, {1, 0});
    beam.SetIfCanThrough(true);
    // The beam was laid up to the first foe before it could pierce, so it has to be aimed again to
    // reach the wall.
    beam.SetTowardVec({1, 0});
    Run(1);
    EXPECT_EQ(Lost(first), 12);
    EXPECT_EQ(Lost(second), 12);
    EXPECT_EQ(Lost(sheltered), 0);
    EXPECT_EQ(ShotsOut(), 0);
    EXPECT_TRUE(EffectPool().Spawned().empty());
}

// The two pieces meet at y = 5. From these starting heights the middle and the edges of the beam
// strike on both sides of that seam, and the bounced beam must still get away to its full 50. The
// centres of the pieces lie 10 apart, too far to count as neighbours in a row, so the check for
// seams has to do it.
TEST_F(ShotKindTest, SlantedBeamLeavesAWallOfLongPiecesAtTheirSeam) {
    AddWall({5.5f, 0}, {1, 10});
    AddWall({5.5f, 10}, {1, 10});
    for (float y = -0.6f; y < 0.3f; y += 0.05f)
        EXPECT_EQ(BeamBehind(Beam({0, y}, {1, 1})).Length(), 50) << y;
}

TEST_F(ShotKindTest, BeamThatHasBouncedStillEndsAtAnUpperWall) {
    AddWall({5.5f, 0}, {1, 10});
    AddWall({0, 10.5f}, {10, 1});
    // The foot fills the space right below the upper wall, so the point just before the hit lies
    // within it. If it counted as a wall there, the hit would pass for a seam and the beam would
    // fly on.
    AddWall({0, 9.5f}, {10, 1}).SetTag({}); // its foot, which stops bodies only
    // The leading edge of the first beam strikes at 6.82, which ends it at about (4.82, 4.82).
    // From there the leading edge of the second needs 7.07 to reach y = 10, and the bite makes it
    // 7.17.
    EXPECT_NEAR(BeamBehind(Beam({0, 0}, {1, 1})).Length(), 7.2f, 0.1f);
}

TEST_F(ShotKindTest, ChainFollowsItsHeadAndLosesItsRaysWhenAnEnemyStepsIn) {
    AddWall({10.5f, 0}, {1, 40});
    LaserRayPro& head = Beam({0, 0}, {1, 0});
    const SpawnRef<LaserRayPro> derived = &BeamBehind(head);
    // The head has to be named first, since a ray that isn't one takes nothing into its chain.
    head.AssignAsHeadRay();
    head.GetMyDerivedBounceRay(*derived);
    head.SetTowardVec({1, 1});
    // The heading (1, 1) is mirrored by the upright wall to (-1, 1), which is 135 degrees.
    EXPECT_NEAR(derived->Object().Angle(), 135, 0.01f);

    // The foe stands before the wall on the slanted way, so the head no longer bounces and its
    // chain is cut to nothing.
    Foe({3, 3});
    head.SetTowardVec({1, 1});
    EXPECT_TRUE(head.DerivedBounceRayList().empty());
    EXPECT_FALSE(derived && derived->IsWorking());
}

TEST_F(ShotKindTest, RangeEffectActsOnceForEachEntry) {
    TestActor& enemy = Foe({0, 0});
    Launch(Area<CastedRangeEffectPro>(), {0, 0});
    // The rows build on each other: entering costs 10, moving about inside and leaving cost
    // nothing, and coming back costs 10 more.
    for (const auto& [x, lost] : {std::pair{0.0f, 10}, {1.0f, 10}, {9.0f, 10}, {0.0f, 20}}) {
        enemy.AssignNewPosition({x, 0});
        Run(0.3);
        EXPECT_EQ(Lost(enemy), lost);
    }
}

TEST_F(ShotKindTest, StandingAreasHitAtIntervalsAndForgetWhoCanNoLongerBeTouched) {
    for (const BasicProjectile* kind :
         std::array<BasicProjectile*, 2>{&Area<DelyDmgProjectile>(), &Area<FixedMeleeRange>()}) {
        SCOPED_TRACE(kind->Class().name);
        TestActor &frail = Foe({1, 0}), &stays = Foe({-1, 0}), &vanishes = Foe({0, 1.2f});
        // With 5 points it dies of the first hit of 10, and a second hit on it would show as a
        // second death.
        frail.SetStructValue(5);
        Launch(*kind, {0, 0});
        Run(0.4);
        EXPECT_EQ(Lost(stays), 0);
        Run(0.3);
        // No exit is reported for it, so the area has to notice by itself, or the next hit would
        // bring its loss to 20.
        vanishes.ToggleSelfLogicCollider(false); // which tells nobody
        Run(0.5);
        EXPECT_EQ(frail.deaths, 1);
        EXPECT_EQ(Lost(stays), 20);
        EXPECT_EQ(Lost(vanishes), 10);

        // The counts are cleared before the actors go back to their pool, so that one used again
        // brings no old death into the next round.
        frail.deaths = stays.deaths = vanishes.deaths = 0;
        level->PlayerProjectilePool().DespawnAll();
        level->EnemyPool().DespawnAll();
    }
}

TEST_F(ShotKindTest, FireRingThrowsNoMoreEmbersOnceItFadesAndTheLastOnesGlowOut) {
    const SpawnRef ring = &Launch(Like<TctTypeFEffectArea>("Skills/Shots/FireRing"), {0, 0});
    const ParticleEmitter& embers = *ring->ParticleSystemObj;
    Run(2);
    EXPECT_TRUE(embers.HasParticles());
    ring->EnterTheEndOfPro(BasicProjectile::TypeOfProEndLife::Naturally);
    // It holds what was seen just before the latest step, because the embers can't be read once
    // the ring has gone. Starting with true makes the test fail if the ring vanishes at once.
    bool stillGlows = true;
    while (ring) {
        stillGlows = embers.HasParticles();
        Run(0.02);
    }
    EXPECT_FALSE(stillGlows);
}

TEST_F(ShotKindTest, FenceStopsHostileBullets) {
    Launch(Area<FixedMeleeRange>(), {0, 0});
    const BasicProjectile& orb = Like("Projectiles/Base/EnemyBullet");
    const SpawnRef<BasicProjectile> hostile = &Launch(orb, {-3, 0}, {1, 0}, Camp::EnemyPro);
    const SpawnRef<BasicProjectile> friendly = &Launch(orb, {-3, 1});
    Run(0.5);
    EXPECT_FALSE(hostile);
    EXPECT_TRUE(friendly);
}

TEST_F(ShotKindTest, FenceHurtsInItsRhythmAlsoWhenAPulseClosesItForAFrame) {
    // The pulse falls shortly before, at and shortly after half a second. A hit lost or doubled by
    // it would show as 20 or 40 instead of 30.
    for (float untilPulse : {0.48f, 0.5f, 0.52f}) {
        auto& area = Area<FixedMeleeRange>();
        auto& pulses = area.Object().Add<ProActBreakDmg>();
        pulses.OpenContiTime = untilPulse;
        pulses.CloseContiTime = 0;
        area.TriggerOnUpdateBegin = {&pulses};
        TestActor& inside = Foe({1, 0});
        Launch(area, {0, 0});
        Run(1.7);
        EXPECT_EQ(Lost(inside), 3 * 10) << untilPulse;
        level->PlayerProjectilePool().DespawnAll();
        level->EnemyPool().DespawnAll();
    }
}

TEST_F(ShotKindTest, BlowingAreaPushesAllButTheNearest) {
    TestActor& far = AddActor({.place = {1.5f, 0}});
    TestActor& near = AddActor({.place = {-0.5f, 0}});
    auto& area = Area<BasicProjectile>();
    auto& blow = area.Object().Add<ProAct_KeepSuckOrBlow>();
    blow.ForceMoveType = ProAct_KeepSuckOrBlow::TypeOfForceMove::Blow;
    blow.ForceMoveSpd = 10;
    area.TriggerByHitTargetLayerList = {&blow};
    Launch(area, {0, 0});
    Run(0.5);
    // The way is reckoned with 8 units a second, somewhat less than the set speed of 10, so 4 in
    // half a second, with half a unit to spare either way.
    EXPECT_NEAR(far.Position().x, 1.5f + 8 * 0.5f, 0.5f);
    EXPECT_EQ(near.Position().x, -0.5f);
}

TEST_F(ShotKindTest, CapturingShotCarriesItsVictimAndSetsItDownAtItsEnd) {
    TestActor& victim = Foe({2.5f, 0});
    auto& saw = Area<BasicProjectile>();
    saw.ExtraOriProSpd = 5;
    saw.ExtraOriProLifeTime = 1;
    saw.TriggerByHitTargetLayerList = {&saw.Object().Add<ProAct_OnHitCaptureAva>()};
    Launch(saw, {0, 0});
    Run(2);
    // The saw flies 5 units in its one second and catches the victim almost at the start, so the
    // victim goes along for about 4.9 of them, from 2.5 to 7.4. The second half of the run shows
    // that it stays there.
    EXPECT_NEAR(victim.Position().x, 7.4f, 0.3f);
}

TEST_F(ShotKindTest, OrbitalMarkFadesWhileItOpensAndLeavesOneRemnantLater) {
    const auto& kind = Like<OrbitalAttackArea>("Projectiles/Whole/Skylight");
    const auto remnants = [] {
        return std::ranges::count(EffectPool().Spawned(), "Scorch", &SceneObject::Name);
    };
    TestActor& enemy = Foe({0, 0});
    // The enemy isn't replaced between the rounds, so the loss is a running total. The short round
    // has to come first, as its check expects no remnant at all.
    for (const auto& [heldFor, lost] : {std::pair{0.3, 0}, {1.0, 72}}) {
        OrbitalAttackArea& area = Launch(kind, {0, 0});
        Run(heldFor);
        area.EndOrbitalLaser();
        area.EnterTheEndOfPro(BasicProjectile::TypeOfProEndLife::Naturally);
        Run(0.8);
        EXPECT_EQ(Lost(enemy), lost);
        EXPECT_EQ(remnants(), lost > 0);
        EXPECT_EQ(ShotsOut(), 0);
    }
}

TEST_F(ShotKindTest, MissileFallsOntoItsMarkAndGoesBackUp) {
    auto& mark = Area<BasicProjectile>();
    auto& relay = mark.Object().Add<MonitorProAnimEvent>();
    relay.Missile = &SceneObject::Create("Missile", &mark.Object());
    relay.MissileParticle = &SceneObject::Create("Smoke", &mark.Object());
    // One assignment sets both the place and the remembered start, so the missile has the right
    // height to return to.
    relay.Missile->SetLocalPosition(relay.MissileLocalPos = {0, 10});
    relay.MissileMaxSpd = 20;
    relay.MissielAcc = 30;

    // The launched object has its own relay and missile, so they are looked up there and not taken
    // from the prototype.
    auto& falling = *Launch(mark, {0, 0}).Object().Find<MonitorProAnimEvent>();
    falling.ResetLayer();
    falling.CallMissile();
    Run(0.45);
    EXPECT_TRUE(falling.Missile->Active());
    EXPECT_NEAR(falling.Missile->LocalPosition().y, 4.5f, 1);
    Run(0.5);
    EXPECT_FALSE(falling.Missile->Active());
    EXPECT_EQ(falling.Missile->LocalPosition(), Vec3(0, 10));
}
