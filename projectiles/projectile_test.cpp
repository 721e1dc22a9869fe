/*
 * Flies shots over a small stage of actors, walls and bunkers and checks whom they hurt, where
 * they end and what they carry into their next life from the pool. A test puts up its stage, sets
 * the template, launches from it, lets time run and then reads the losses. Settings made on the
 * template come before the launch; what is set on the shot itself comes after. Since shots go back
 * to a pool, a test that asks whether one still flies holds it in a SpawnRef. EitherShotTest runs
 * its cases once by contacts and once by rays.
 */
#include "actors/avatar/self_coll_detecter.h"
#include "game/testing/walls.h"
#include "projectiles/actions/buff_actions.h"
#include "projectiles/actions/damage_actions.h"
#include "projectiles/common_projectile_check.h"
#include "projectiles/testing/shot_stage.h"
#include "world/breakable_obj.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Adds up damage and never breaks, as both break calls are empty. It stays in the way, so a second
// hit by the same shot would show in the sum.
struct Cover : Component, IBreakableObj {
    TypeOfDmgSourceLim limit = TypeOfDmgSourceLim::Unlim;
    TotalTypeOfGiz type = TotalTypeOfGiz::BreakableObstacle;
    int taken = 0;

    TypeOfDmgSourceLim CurDmgSourceLim() const override { return limit; }
    TotalTypeOfGiz CurGizmosTotalType() const override { return type; }
    void TakeDamage(int damage) override { taken += damage; }
    void BreakActionByDmg(int) override {}
    void BrokenOnce() override {}
};

struct ShotTest : testing::Test, ShotStage {
    using ShotStage::Run;

    // Gives an actor one more place to be hit, at a position in the world and not relative to the
    // actor. The detecter ties the box to its actor, so hits on several boxes count for one
    // victim.
    void AddHitBox(BasicAvatar& actor, Vec2 at, float thickness) {
        auto& box = SceneObject::Create("Hit box", &actor.Object());
        box.SetPosition(at);
        auto& collider = box.Add<BoxCollider>();
        collider.SetSize({thickness, 1, 1});
        collider.SetIsTrigger(true);
        box.Add<AvaSelfCollDetecter>().InitData(actor);
    }

    Cover& Bunker(Vec2 at, TypeOfDmgSourceLim limit) {
        SceneObject& wall = AddWall(at, {1, 1});
        wall.SetTag("Bunker");
        wall.Add<Cover>().limit = limit;
        return *wall.Find<Cover>();
    }

    // Where it is when it goes back to its pool.
    static std::shared_ptr<Vec3> EndOf(BasicProjectile& shot) {
        // No shot here ends at -99, so one that never despawned fails the check. The place is read
        // during the despawn, before the object can be used again.
        auto end = std::make_shared<Vec3>(-99, -99);
        shot.OnDespawnRR.Connect([end](AbstractProjectile& it) { *end = it.Object().Position(); });
        return end;
    }
};

// What holds for shots that find their way by contacts and by rays alike.
struct EitherShotTest : ShotTest, testing::WithParamInterface<bool> {
    // The number is the speed in units a second: within Run(1) such a shot gets 10 units far.
    BasicProjectile& kind = GetParam() ? RayShot(10) : Bullet(10);
};
INSTANTIATE_TEST_SUITE_P(ByRayOrNot, EitherShotTest, testing::Bool());

} // namespace

TEST_P(EitherShotTest, HurtsTheFirstEnemyAndEnds) {
    TestActor& friendly = Foe({2, 0}, TypeOfClass::Player);
    TestActor &first = Foe({4, 0}), &second = Foe({6, 0});
    Launch(kind, {0, 0});
    Run(1);
    EXPECT_EQ(Lost(friendly), 0);
    EXPECT_EQ(Lost(first), 10);
    // Six units take 0.6 seconds, so a shot that had not ended at the first enemy would have hurt
    // this one too.
    EXPECT_EQ(Lost(second), 0);
    EXPECT_EQ(ShotsOut(), 0);
}

TEST_P(EitherShotTest, PassesTheDeadTheIgnoredAndTheUntouchable) {
    TestActor &dead = Foe({2, 0}), &ignored = Foe({4, 0}), &ghost = Foe({6, 0}),
              &last = Foe({8, 0});
    dead.Death();
    ghost.IgnoreAllPro = true;
    Launch(kind, {0, 0}).SetIgnoredAva(&ignored);
    Run(1);
    EXPECT_EQ(Lost(ignored) + Lost(ghost), 0);
    // The shot doesn't pierce, so it can only get here if none of the three before has used it up.
    EXPECT_EQ(Lost(last), 10);
}

// The way is 5 units to the first wall and about 8 back to the second, 1.3 seconds of the 2. It
// has to pierce to get past the enemy at all. The second hit counts because a ray shot remembers
// only what it crossed in this step and the one before, and it has long left the enemy when it
// returns.
TEST_P(EitherShotTest, BouncesOnceHitsTheSameEnemyAgainAndEndsAtTheSecondWall) {
    AddWall({5.5f, 0});
    AddWall({-3.5f, 0});
    TestActor& enemy = Foe({3, 0});
    kind.CanThrough = kind.CanBounce = true;
    const auto end = EndOf(Launch(kind, {0, 0}));
    Run(2);
    EXPECT_EQ(Lost(enemy), 20);
    EXPECT_NEAR(end->x, -3, 0.3f);
}

// The wall is 25 pieces of height 1, and the starts, 0.07 apart, move the meeting point over
// nearly a whole piece, seams included. A seam must not act as an edge: a heading of 45 degrees
// has to become 135 wherever it hits.
TEST_P(EitherShotTest, IsMirroredByAWallOfManyPiecesWhereverItMeetsIt) {
    for (int i = -12; i <= 12; i++) AddWall({3.5f, float(i)}, {1, 1});
    kind.CanBounce = true;
    for (float y = 0; y < 1; y += 0.07f) {
        const SpawnRef<BasicProjectile> shot = &Launch(kind, {0, y}, {1, 1});
        Run(0.7);
        ASSERT_TRUE(shot) << y;
        EXPECT_NEAR(shot->Object().Angle(), 135, 0.5f) << y;
    }
}

// Slightly different starts decide which wall comes first, and at 0 both come together. Each wall
// mirrors one axis, so 45 degrees must end as 225 in either order, which takes two bounces.
TEST_P(EitherShotTest, ComesBackOutOfACorner) {
    AddWall({3.5f, 0});
    AddWall({0, 3.5f}, {10, 1});
    kind.CanBounce = true;
    kind.OriMaxBounceTimes = 2;
    for (const float y : {-0.1f, -0.03f, 0.0f, 0.03f, 0.1f}) {
        const SpawnRef<BasicProjectile> shot = &Launch(kind, {0, y}, {1, 1});
        Run(0.8);
        ASSERT_TRUE(shot) << y;
        EXPECT_NEAR(shot->Object().Angle(), 225, 0.5f) << y;
    }
}

TEST_P(EitherShotTest, DamagesTheBunkerThatItsMuzzleSticksIn) {
    Cover& bunker = Bunker({3, 0}, TypeOfDmgSourceLim::Unlim);
    Launch(kind, {3, 0});
    Run(1);
    EXPECT_EQ(bunker.taken, 10);
}

TEST_P(EitherShotTest, DamagesOnlyBunkersThatAdmitItsSide) {
    Cover& bunker = Bunker({3, 0}, TypeOfDmgSourceLim::OnlyPlayer);
    TestActor& behind = Foe({6, 0}, TypeOfClass::Player);
    Launch(kind, {0, 0}, {1, 0}, Camp::EnemyPro);
    Run(1);
    EXPECT_EQ(bunker.taken, 0);
    EXPECT_EQ(Lost(behind), GetParam() ? 0 : 10); // only a ray shot is stopped all the same

    // The first shot did no damage, so the 10 below come from this one alone.
    Launch(kind, {0, 0});
    Run(1);
    EXPECT_EQ(bunker.taken, 10);
    EXPECT_EQ(ShotsOut(), 0);
}

TEST_P(EitherShotTest, BreaksAGizmoOnceAndFliesOn) {
    Cover& lamp = Bunker({3, 0}, TypeOfDmgSourceLim::Unlim);
    lamp.type = TotalTypeOfGiz::BreakableVirtual;
    lamp.Object().SetLayer(20);
    TestActor& behind = Foe({6, 0});
    Launch(kind, {0, 0});
    Run(1);
    EXPECT_EQ(lamp.taken, 10);
    EXPECT_EQ(Lost(behind), 10);
}

TEST_P(EitherShotTest, ShootsDownAHostileBulletAndNoFriendlyOne) {
    kind.HurtHostileProLv = BasicProjectile::LvOfHurtToHostilePro::Lv1;
    BasicProjectile& orb = Like("Projectiles/Base/EnemyBullet");
    // Orbs of speed 0 stay where they are put, so the shot passes the friendly one before it meets
    // the hostile one.
    orb.ExtraOriProSpd = 0;
    const SpawnRef<BasicProjectile> friendly = &Launch(orb, {2, 0});
    const SpawnRef<BasicProjectile> hostile = &Launch(orb, {4, 0}, {1, 0}, Camp::EnemyPro);
    const SpawnRef<BasicProjectile> shot = &Launch(kind, {0, 0});
    Run(0.6);
    EXPECT_TRUE(friendly);
    EXPECT_FALSE(hostile);
    EXPECT_FALSE(shot);
}

// The farther enemy stands at y 9, off the line, and is met only by its two boxes, which must
// count as one hit. The list of the hurt grows with each change of value, so it shows both a wrong
// order and a double hit. The wall is 0.2 thick around 5.8, so its near face, where the shot has
// to end, is at 5.7.
TEST_F(ShotTest, FastPiercingShotHurtsEachOnceInOrderAndEndsAtTheWall) {
    TestActor &nearer = Foe({3, 0}), &corpse = Foe({4.2f, 0}), &farther = Foe({5.2f, 9});
    AddHitBox(nearer, {3.6f, 0}, 0.9f);
    AddHitBox(farther, {5.2f, 0}, 0.2f);
    AddHitBox(farther, {5.5f, 0}, 0.2f);
    corpse.Death();
    AddWall({5.8f, 0}, {0.2f, 4});
    TestActor& sheltered = Foe({6.5f, 0});
    std::vector<BasicAvatar*> hurt;
    for (TestActor* actor : {&nearer, &farther})
        actor->ListenableStructValue.OnValueChanged.Connect(
            [&, actor](int, int) { hurt.push_back(actor); });

    BasicProjectile& kind = RayShot(60);
    kind.CanThrough = true;
    const auto end = EndOf(Launch(kind, {0, 0}));
    Run(0.5);
    EXPECT_EQ(hurt, (std::vector<BasicAvatar*>{&nearer, &farther}));
    EXPECT_EQ(Lost(sheltered), 0);
    EXPECT_NEAR(end->x, 5.7f, 0.02f);
}

TEST_F(ShotTest, RayShotFromInsideAnEnemyKnocksItTheWayItIsAimedAfterTheBinding) {
    TestActor& enemy = Foe({0, 0});
    BasicProjectile& kind = RayShot(60);
    kind.HitBehavLimLevel = BasicProjectile::LevelOfHitBehavLim::Lv1;
    kind.ExtraOriHitForceV = 8;
    kind.ExtraOriHitTime = 0.2f;
    const SpawnRef<BasicProjectile> shot = &Launch(kind, {0, 0});
    // Launched to the right and turned to the left before its first step: the enemy must be
    // knocked along the new heading. In 0.3 seconds at speed 60 the shot gets 18 units far, hence
    // the -15 below.
    shot->SetTowardVec({-1, 0});
    shot->SetIfCanThrough(true);
    Run(0.3);
    EXPECT_EQ(Lost(enemy), 10);
    EXPECT_LT(enemy.Position().x, -0.3f);
    ASSERT_TRUE(shot);
    EXPECT_LT(shot->Object().Position().x, -15);
}

TEST_F(ShotTest, MeleeRangeHitsEachOnceAndCutsBullets) {
    TestActor& enemy = Foe({1, 0});
    AddHitBox(enemy, {2, 0}, 0.5f);
    AddWall({-1, 0});
    BasicProjectile& ring = Like("Projectiles/Base/PlayerRing");
    ring.HurtHostileProLv = BasicProjectile::LvOfHurtToHostilePro::Lv1;
    const SpawnRef<BasicProjectile> bullet =
        &Launch(Like("Projectiles/Base/EnemyBullet"), {0, 3}, {0, -1}, Camp::EnemyPro);
    Launch(ring, {0, 0});
    Run(0.3);
    EXPECT_FALSE(bullet);
    Run(0.3);
    EXPECT_EQ(Lost(enemy), 20);
    EXPECT_EQ(ShotsOut(), 0);
}

TEST_F(ShotTest, PulsesHitOnceInEachOpenWindowAndNotTheNextLifeOfTheirVictim) {
    for (BasicProjectile* kind : {&Bullet(0), &RayShot(0)}) {
        kind->CanThrough = true;
        kind->TriggerOnUpdateBegin = {&kind->Object().Add<ProActBreakDmg>()};
        TestActor& victim = Foe({0, 0});
        Launch(*kind, {0, 0});
        Run(1.9);
        EXPECT_EQ(Lost(victim), 40);

        Despawn(victim.Object());
        TestActor& reborn = Foe({8, 0});
        Run(3.5);
        // It has to be the same object again, or the next check would prove nothing: a shot that
        // remembered its victim by address alone would take the newcomer for the old one.
        EXPECT_EQ(&reborn, &victim);
        EXPECT_EQ(Lost(reborn), 0);
    }
}

TEST_F(ShotTest, ShotThatJudgesByBasePointsHitsWhereItsFoesStand) {
    TestActor &grazed = AddActor({.place = {2, -0.9f}}), &standing = AddActor({.place = {4, 0}});
    TestActor& friendly = AddActor({.place = {3, 0}, .side = TypeOfClass::Player});
    BasicProjectile& kind = Bullet(10);
    kind.IfJudgeByBasePoint = true;
    Launch(kind, {0, 0});
    Run(1);
    EXPECT_EQ(Lost(grazed) + Lost(friendly), 0);
    EXPECT_EQ(Lost(standing), 10);
}

TEST_F(ShotTest, UnalliedShotHurtsEnemiesTwiceAsMuch) {
    TestActor &player = Foe({2, 0}, TypeOfClass::Player), &enemy = Foe({4, 0});
    BasicProjectile& kind = Bullet(10);
    kind.CanThrough = true;
    Launch(kind, {0, 0}, {1, 0}, Camp::Unallied);
    Run(1);
    EXPECT_EQ(Lost(player), 10);
    EXPECT_EQ(Lost(enemy), 20);
}

// The hit ends the shot, yet the heal listed after it must still run. The handler looks during the
// despawn, when the healed actor must still know the shot. Of 10 damage 7 are healed, and the
// shield is left alone.
TEST_F(ShotTest, ActionsAfterTheOneThatEndsItStillRunAndKnowTheShot) {
    TestActor& enemy = AddActor({.place = {3, -0.55f}, .structure = 45, .shield = 20});
    BasicProjectile& kind = Bullet(10);
    kind.DamageType = BasicProjectile::TypeOfDamage::ToStruct;
    auto& heal = kind.Object().Add<ProActHeal>();
    heal.IsHealValuePercent = true;
    heal.HealValue = 0.1f;
    kind.TriggerByHitTargetAndSelfLayerList = {&heal};
    bool healedByTheShot = false;
    Launch(kind, {0, 0}).OnDespawnRR.Connect([&](auto&) {
        healedByTheShot = bool(enemy.ProHealMeThisTime);
    });
    Run(1);
    EXPECT_TRUE(healedByTheShot);
    EXPECT_EQ(enemy.ShieldValue(), 20);
    EXPECT_EQ(Lost(enemy), 10 - 7);
}

TEST_F(ShotTest, RatesCompound) {
    BasicProjectile& kind = Bullet(10);
    kind.ExtraOriDmg = 100;
    BasicProjectile& shot = Launch(kind, {0, 0});
    // 168 is 120 times 1.4: the second call applies both rates of 0.2 together, and to damage that
    // is already raised. Two plain raises by 0.2 would give 144.
    for (const int expected : {120, 168}) {
        shot.UpdateProDmgByRate(BasicProjectile::TypeOfProExtraRate::Increase, 0.2f);
        EXPECT_EQ(shot.CurProDmg(), expected);
    }
}

// After the delay half a second is left, which at 120 degrees a second makes about 60. The target
// lies at about 90, so the shot is still turning when it dies, and any further turn would show.
TEST_F(ShotTest, HomesAfterItsDelayAndFliesStraightOnceItsTargetIsDead) {
    TestActor& target = Foe({0, 30});
    BasicProjectile& kind = Bullet(2);
    kind.CanTrack = true;
    BasicProjectile& shot = Launch(kind, {0, 0});
    shot.AssignTrackData(target.Object(), 120, 0.5f);
    Run(0.45);
    EXPECT_EQ(shot.Object().Angle(), 0);
    Run(0.55);
    const float angle = shot.Object().Angle();
    EXPECT_NEAR(angle, 63, 4);
    target.Death();
    Run(0.5);
    EXPECT_EQ(shot.Object().Angle(), angle);
}

// The target is a little off the line, so the shot does turn. In 0.8 seconds it gets 8 units far;
// one that circled back to the pierced target would not be beyond 6.
TEST_F(ShotTest, FliesStraightOnBehindTheTargetThatItHasPierced) {
    TestActor& target = Foe({3, 0.2f});
    BasicProjectile& kind = Bullet(10);
    kind.CanTrack = kind.CanThrough = kind.MoveOnlyWhenTrack = true;
    BasicProjectile& shot = Launch(kind, {0, 0});
    shot.AssignTrackData(target.Object(), 400, 0);
    Run(0.8);
    EXPECT_EQ(Lost(target), 10);
    EXPECT_GT(shot.Object().Position().x, 6);
}

TEST_F(ShotTest, BulletBornInAWallStandsStillAndEnds) {
    AddWall({0, 0});
    Bunker({5, 0}, TypeOfDmgSourceLim::Unlim);
    const auto isBlocked = [](Vec2 at) {
        return CommonProjectileCheck::CheckProSpawnPosObs(at, {0.1f, 0.1f, 1}, 0, 1 << 11);
    };
    // The two places are 0.1 apart and enclose the point where the wall begins to matter to a box
    // of this size. A bunker doesn't block a spawn.
    EXPECT_TRUE(isBlocked({0.55f, 0}));
    EXPECT_FALSE(isBlocked({0.65f, 0}));
    EXPECT_FALSE(isBlocked({5, 0}));

    BasicProjectile& shot = Launch(RayShot(60), {0, 0});
    shot.SetAsSpawnInObs();
    const auto end = EndOf(shot);
    Frames(4);
    EXPECT_EQ(*end, Vec3(0, 0));
}

// The first life is cut short after 0.8 of its 1 second. If its timer lived on, it would end the
// second life after 0.2 seconds, so still working at 0.9 shows that it doesn't. Likewise a
// leftover target would turn the second shot away from 0.
TEST_F(ShotTest, NothingOfALifeThatWasCutShortReachesTheNext) {
    TestActor& target = Foe({0, 30});
    BasicProjectile& kind = Bullet(2);
    kind.ExtraOriProLifeTime = 1;
    kind.CanTrack = kind.HasTrailRender = true;
    kind.TrailParticleObj = &Catalogue::Get().LoadTemplate("Projectiles/Effects/BeamSmoke");
    BasicProjectile& first = Launch(kind, {0, 0});
    first.AssignTrackData(target.Object(), 120, 0);
    first.SetIgnoredAva(&target);
    Run(0.8);
    EXPECT_EQ(EffectPool().Spawned().size(), 1);
    level->PlayerProjectilePool().DespawnAll();
    EXPECT_TRUE(EffectPool().Spawned().empty());

    const SpawnRef<BasicProjectile> second = &Launch(kind, {0, 0});
    EXPECT_EQ(second.Get(), &first);
    Run(0.9);
    ASSERT_TRUE(second && second->IsWorking());
    EXPECT_FALSE(second->CurTrackObj() || second->IgnoredAva());
    EXPECT_EQ(second->Object().Angle(), 0);
}

TEST_F(ShotTest, EndsWhenWhatItRidesOnIsDespawned) {
    TestActor& carrier = Foe({0, 5});
    Launch(Bullet(0), {0, 0}).Object().SetParent(&carrier.Object());
    Despawn(carrier.Object());
    Frames(2);
    EXPECT_EQ(ShotsOut(), 0);
}
