/*
 * Plays weapons and thrown armor skills on the practice range and checks damage, heat, aim and
 * what is left behind. Input goes through the on-screen sticks as touches, time advances only
 * through Run and WaitUntil, and a listener gathers each damage figure in hits. Most tests take a
 * weapon, place the targets, fire and compare hits with the equipment row or with fixed numbers.
 * The last test instead spawns every projectile there is and waits for all of them to vanish.
 */
#include "abilities/gear_skill.h"
#include "actions/launch/fire_action_utility.h"
#include "data/tables/equipment_data.h"
#include "engine/animation/animator.h"
#include "engine/pool.h"
#include "equipment/basic_armor.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/effects/special_effects.h"
#include "game/range/testing/played_range.h"
#include "game/testing/walls.h"
#include "projectiles/kinds/gravity_device.h"
#include "projectiles/table/projectile_data.h"
#include "ui/controls/player_sticks.h"
#include "ui/hud/heat_views.h"

#include <gmock/gmock.h>
#include <numeric>

using namespace engine;
using testing::ElementsAre;
using ZoDirovu::Data::EquipmentData;

namespace {

constexpr uint32_t k_longtooth = 1000210, k_trio = 1000410, k_drawingPin = 1000610,
                   k_postman = 1001010, k_tinOpener = 1001310, k_bellRinger = 1001410,
                   k_closingBell = 1001510, k_sayCheese = 1001610, k_kettle = 1000910,
                   k_pressureCooker = 1001910, k_popcorn = 1001110, k_stripLight = 1000710;
constexpr uint32_t k_hauler = 2000210, k_apron = 2000910;

// The mecha fires to the right, where the boiler stands; the other targets are out of the way.
struct WeaponTest : testing::Test, PlayedRange {
    using PlayedRange::Run;

    Player& mecha = Mecha();
    Enemy &bucket = Target(0), &barrel = Target(1), &boiler = Target(2);
    std::vector<int> hits;
    // Records damage to any enemy, but refills only the boiler, which therefore lasts through
    // sustained fire. Tests that shoot at another target must heal it themselves.
    ScopedConnection listener = Enemy::OnTookDamage.Connect([this](auto&, int damage) {
        hits.push_back(damage);
        boiler.SetStructValue(boiler.CurMaxStructV);
    });

    WeaponTest() {
        // Without critical hits the damage figures are exact.
        mecha.CritChanceUpperLim = 0;
        bucket.AssignNewPosition({-9, 4});
        barrel.AssignNewPosition({-9, -4});
        boiler.AssignNewPosition({2.9f, 0});
    }

    BasicWeapon& Weapon() const { return *mecha.CurrentWeapon(); }
    void Take(uint32_t id) {
        mecha.PickEquipment(id);
        // The second id must differ from the first: it is 1000210 for other weapons, and 1000211
        // when 1000210 itself is taken.
        mecha.InstallWeapon(id, k_longtooth + (id == k_longtooth));
        Run(0.6);
    }

    // Gives up after 10 seconds. The assertion leaves only this helper, so the test goes on with a
    // failure recorded.
    void WaitUntil(auto holds) { ASSERT_TRUE(RunUntil(holds, 10)); }

    void Press(const Joystick& stick = Joystick::Get<FiringJoystick>()) {
        Hold(1, stick);
        // Sliding to the right of the stick's centre sets the direction; the finger stays down
        // until Lift.
        Slide(1, CenterOf(stick) + Vec2(300, 0));
    }
    // Holds the stick that long, and waits for what comes of it.
    std::vector<int> Fire(double seconds = 0, double wait = 0.7) {
        // Each call returns only its own hits. With zero seconds the press is a mere tap.
        hits.clear();
        Press();
        Run(seconds);
        Lift(1);
        Run(wait);
        return hits;
    }

    void ThrowWith(uint32_t armor) {
        Order(fmt::format("give {}; heal; strength 200", armor));
        Run(0.3);
        // Makes the skill usable at once, whatever was used before.
        mecha.ArmorMode()->MyActiveAbility()->FinishCoolDown();
        Press(Joystick::Get<ArmorSkillStick>());
        Lift(1);
        // Returns with the thrown thing in flight, so callers can take it from the spawned shots.
        WaitUntil([] { return !Shots().Spawned().empty(); });
    }
};

struct Promise {
    uint32_t id;
    double hold; // for one attack with all its strength
};
// Found by the test library through the type's namespace; without it a failing case would be shown
// as raw bytes instead of the weapon's id.
void PrintTo(const Promise& promise, std::ostream* out) { *out << promise.id; }

struct SingleAttackTest : WeaponTest, testing::WithParamInterface<Promise> {};
struct SustainedFireTest : WeaponTest, testing::WithParamInterface<uint32_t> {};

} // namespace

TEST_P(SingleAttackTest, HurtsAndHeatsAsItsRowSays) {
    const auto& row = *EquipmentData::GetWeaponDetailInfo(GetParam().id);
    Take(row.id);
    SeedChance(1); // scattered shot may miss even the boiler
    float heat = 0;
    // Keeps the peak, since the heat may have sunk again by the time the wait is over.
    const ScopedConnection gauge = mecha.OnCurrentWeaponChangedHeatValue.Connect(
        [&](BasicWeapon& weapon) { heat = std::max(heat, weapon.CurHeatValue()); });

    Fire(GetParam().hold, 2.5);
    // The sum is compared, because one attack may land as several hits.
    EXPECT_EQ(std::reduce(hits.begin(), hits.end()), row.maxDmg);
    EXPECT_NEAR(heat, row.heatIncr, 0.01f);
    EXPECT_THAT(Shots().Spawned(), testing::IsEmpty());
}
// The second number is how long the stick is held: 0 for a tap, more for weapons that need it held
// for a full attack.
INSTANTIATE_TEST_SUITE_P(Weapons, SingleAttackTest,
                         testing::ValuesIn(std::vector<Promise>{{1000210, 0},
                                                                {1000211, 0},
                                                                {1000310, 0},
                                                                {1000510, 0},
                                                                {1000610, 2},
                                                                {1000810, 0},
                                                                {1001010, 0},
                                                                {1001110, 0},
                                                                {1001210, 2},
                                                                {1001410, 2},
                                                                {1001510, 2},
                                                                {1001710, 2.95}}));

TEST_P(SustainedFireTest, KeepsThePaceOfItsRowAndEndsWithTheFinger) {
    const auto& row = *EquipmentData::GetWeaponDetailInfo(GetParam());
    Take(row.id);
    Press();
    // Measuring starts at the first hit, so the wind-up and the first flight don't count against
    // the pace.
    WaitUntil([&] { return !hits.empty(); });
    hits.clear();
    const float heatBefore = Weapon().CurHeatValue();
    Run(2);

    // Attacks are counted by the heat they add, which doesn't depend on whether they hit.
    const float attacks = (Weapon().CurHeatValue() - heatBefore) / row.heatIncr;
    // atkSpd is the time between attacks: 0.25 would mean 8 in these two seconds, give or take
    // one.
    EXPECT_NEAR(attacks, 2 / row.atkSpd, 1);
    const float worth = float(std::reduce(hits.begin(), hits.end())) / float(row.maxDmg);
    if (row.id == k_kettle) // flames
        EXPECT_GT(worth, attacks + 1);
    else
        EXPECT_NEAR(worth, attacks, 1.01f);
    // Two seconds without the finger are enough for every shot to be gone; anything still spawned
    // means that the fire went on.
    Lift(1);
    Run(2);
    EXPECT_THAT(Shots().Spawned(), testing::IsEmpty());
}
INSTANTIATE_TEST_SUITE_P(Weapons, SustainedFireTest,
                         testing::Values(1000210, 1000310, 1000410, 1000510, 1000710, 1000810,
                                         1000910, 1001010, 1001110, 1001310, 1001810));

TEST_F(WeaponTest, LongtoothIsOverheatedByItsTwentySixthShotAndPiercesFromThenOn) {
    Take(k_longtooth);
    // Straight behind the boiler, so only a piercing shot can reach it.
    bucket.AssignNewPosition({5, 0.3f});
    Press();
    WaitUntil([&] { return Weapon().HeatState() == StateOfHeat::OverHeat; });
    Lift(1);
    Run(0.4);
    // The parentheses matter: 26 elements of 12, where braces would make a list of two. With the
    // bucket unhurt, each shot ended at the boiler.
    EXPECT_EQ(hits, std::vector(26, 12));
    EXPECT_EQ(bucket.StructValue(), bucket.CurMaxStructV);

    // One tap, two hits: the same shot goes through the boiler and into the bucket.
    EXPECT_THAT(Fire(), ElementsAre(12, 12));
    EXPECT_EQ(bucket.StructValue(), bucket.CurMaxStructV - 12);
}

TEST_F(WeaponTest, OverheatedTrioIsFasterAndClosingBellHarder) {
    Take(k_trio);
    const auto cold = float(Fire(2).size());
    Weapon().GetExtraHeatToOH();
    // The ratio of hits in equal times is the gain in pace. The margin allows for a shot more or
    // less at the ends.
    EXPECT_NEAR(float(Fire(2).size()) / cold, 1.25f, 0.08f);

    Take(k_closingBell);
    Weapon().GetExtraHeatToOH();
    EXPECT_THAT(Fire(2), ElementsAre(480));
}

TEST_F(WeaponTest, ChargeHasThreeLevelsAndTheFullBellShutsDown) {
    Take(k_bellRinger);
    std::set<int> levels;
    // Tries 0.3, 0.6 and so on up to 1.5 seconds, so the levels are found without fixing where
    // each begins.
    for (double hold = 0.3; hold < 1.7; hold += 0.3) {
        EXPECT_TRUE(boiler.CanMove);
        for (const int damage : Fire(hold, 0.5)) levels.insert(damage);
        // Leaves before healing and waiting, so that the boiler is still shut down when it is
        // checked below.
        if (levels.contains(220)) break;
        Order("heal");
        Run(1);
    }
    EXPECT_THAT(levels, ElementsAre(60, 120, 220));
    EXPECT_FALSE(boiler.CanMove);
}

TEST_F(WeaponTest, RaysBulletsAndBeamsHitWhoStandsBesideTheBarrel) {
    boiler.AssignNewPosition({-9, 0});
    for (const uint32_t id : {k_longtooth, k_popcorn, k_stripLight}) {
        Take(id);
        for (const Vec2 place : {Vec2(0.5f, 0), {0.65f, 1.1f}, {0, 0.9f}, {-0.8f, 0.3f}}) {
            bucket.AssignNewPosition(place);
            // The listener refills only the boiler, and the bucket has to survive twelve rounds of
            // fire.
            bucket.SetStructValue(bucket.CurMaxStructV);
            EXPECT_THAT(Fire(2), testing::Not(testing::IsEmpty()))
                << id << " at " << place.x << ", " << place.y;
        }
    }
}

// There the weapon changes sides, and hangs a whole unit further that way.
TEST_F(WeaponTest, AimsAtWhoStandsWhereTheBodyTurns) {
    static constexpr float k_halfAnEnemy = 0.5f;
    boiler.AssignNewPosition({-9, 0});
    mecha.AssignNewPosition({6, -7});
    // Goes up one degree at a time towards straight up, which crosses the angle where the body
    // turns.
    for (float degrees = 60; degrees < 90; degrees++) {
        bucket.AssignNewPosition(Vec2(6, -7) + engine::Rotated({7, 0}, degrees));
        // The first aim gets more time, since the bucket has just jumped there from far away.
        // Later steps are a single degree.
        Run(degrees == 60 ? 2 : 0.3);
        const Vec3 way =
            bucket.VEffectTrans_Center->Position() - mecha.WeaponInstallPos->Position();
        // The product with the aim turned by 90 degrees is how far the target's centre lies beside
        // the line of fire. For a way of (3, 4) and an aim of (1, 0) it is 4; here it must stay
        // within half an enemy.
        EXPECT_LT(std::abs(Dot(way.XY(), Rotated(mecha.WeaponAimDir, 90))), k_halfAnEnemy)
            << degrees;
    }
}

TEST_F(WeaponTest, TinOpenerBitesShieldsHarder) {
    Take(k_tinOpener);
    boiler.AssignNewPosition({-9, 0});
    barrel.AssignNewPosition({2.4f, 0});
    Fire(0.4);
    ASSERT_FALSE(hits.empty());
    // Each hit takes 18 from the shield, so three hits would take 54.
    EXPECT_EQ(barrel.CurMaxShieldV - barrel.ShieldValue(), 18 * int(hits.size()));
}

TEST_F(WeaponTest, SayCheeseHitsHardOnceItHasRestedOnItsTarget) {
    Take(k_sayCheese);
    Run(1.5);
    EXPECT_THAT(Fire(0, 0.5), ElementsAre(110));
    // Comes half a second after the last shot, too soon to have rested again, so it does only 24.
    EXPECT_THAT(Fire(0, 0.3), ElementsAre(24));

    boiler.AssignNewPosition({-9, 0});
    // StopWorking keeps the newcomer where it was put, so the aim can settle on it.
    Room().CallUp(1101, {0.4f, 0})->StopWorking(); // nearer than the muzzle
    Run(1.5);
    EXPECT_THAT(Fire(0, 0.5), ElementsAre(110));
}

TEST_F(WeaponTest, SayCheeseSeesWhoStandsAtAnUpperWall) {
    // Stands at 1.9, in front of the boiler at 2.9. Without a tag it must block neither the aim
    // nor the shot.
    AddWall({1.9f, 0}, {0.2f, 4}).SetTag({}); // the wall's foot, over which shots fly
    Take(k_sayCheese);
    Run(1.5);
    EXPECT_THAT(Fire(0, 0.5), ElementsAre(110));
}

TEST_F(WeaponTest, SayCheeseStaysInFocusWhenItIsPutAwayAndItsLaserShowsIt) {
    Take(k_sayCheese);
    Run(1.5);
    // Two changes put the weapon away and bring it back, so the one in hand is the same again.
    for (int changes = 0; changes < 2; changes++) {
        mecha.SwitchWeapon();
        Run(0.8);
    }
    EXPECT_EQ(Weapon().AimLaserEffect()->MyAnimator->State().name, "Warning");
}

TEST_F(WeaponTest, SayCheeseWantsAPressForEachShotAndTheStickShowsIt) {
    Take(k_sayCheese);
    const Image& icon = *Joystick::Get<FiringJoystick>()
                             .Object()
                             .FindBelow<WeaponInHandIcon>()
                             ->Object()
                             .Find<Image>();
    hits.clear();
    Press();
    Run(0.3);
    EXPECT_EQ(icon.Color(), k_white);
    Run(1.5);
    // The finger has been down for 1.8 seconds, yet one shot is all that came of it.
    EXPECT_THAT(hits, testing::SizeIs(1));
    EXPECT_NE(icon.Color(), k_white);
    Lift(1);
    Run(0.1);
    // Lifting the finger alone brings the colour back.
    EXPECT_EQ(icon.Color(), k_white);
}

TEST_F(WeaponTest, HitForceGrowsWithTheDamageUpToALimit) {
    boiler.AssignNewPosition({-9, 0});
    const auto forceOf = [&](uint32_t id, double hold) {
        Take(id);
        // The force is read from the shot in flight, so the wait is short and the boiler is out of
        // its way.
        Fire(hold, 0.1);
        return Shots().Spawned().at(0)->Find<BasicProjectile>()->CurHitForceV();
    };
    EXPECT_NEAR(forceOf(k_postman, 0), 15, 0.01f);
    // Lets the first shot vanish; otherwise at(0) could still find it in the next call.
    Run(2);
    EXPECT_NEAR(forceOf(k_drawingPin, 2), 40, 0.01f);
}

TEST_F(WeaponTest, BlastIsCriticalExactlyWhenItsRocketIs) {
    mecha.CritChanceUpperLim = 1;
    mecha.CritChanceLowerLim = 0.5f;
    Take(k_postman);
    std::set<std::vector<int>> seen;
    // Both outcomes must turn up. If the odds are even, twelve tries miss one of them about once
    // in 2048 runs.
    for (int i = 0; i < 12; i++) {
        seen.insert(Fire(0, 1.1));
        Order("heal");
    }
    // Each pair is the rocket and its blast, and 45 is 30 times 1.5. A mixed pair such as 30 and
    // 45 would be a third element and fail.
    EXPECT_THAT(seen, ElementsAre(ElementsAre(30, 30), ElementsAre(45, 45)));
}

TEST_F(WeaponTest, PotBurstsIntoBeansAndFireUnlessItIsCutDown) {
    boiler.AssignNewPosition({-9, 0});
    Take(k_pressureCooker);
    Fire(0, 0.1);
    // The reference turns empty when the shot is gone, which is how the burst is noticed.
    const SpawnRef<BasicProjectile> pot = Shots().Spawned().at(0)->Find<BasicProjectile>();
    WaitUntil([&] { return !pot; });
    // A multiset, because equal parts must be counted; a set would merge the six beans into one.
    std::multiset<std::pair<int, float>> left;
    for (const SceneObject* shot : Shots().Spawned()) {
        const auto& part = *shot->Find<BasicProjectile>();
        // What isn't a bullet is entered with speed 0, so the fire compares as {3, 0}.
        left.emplace(part.CurProDmg(), part.IsBullet() ? part.CurProSpd() : 0);
    }
    EXPECT_EQ(left.size(), 7u);
    EXPECT_EQ(left.count({8, 14}), 6u);
    EXPECT_EQ(left.count({3, 0}), 1u);

    // Clears the first pot's parts away, so that at(0) is the second pot.
    Run(5);
    Fire(0, 0.1);
    Shots().Spawned().at(0)->Find<BasicProjectile>()->BeEliminated();
    Run(0.1);
    EXPECT_THAT(Shots().Spawned(), testing::IsEmpty());
}

TEST_F(WeaponTest, HoleFliesAlongAnUpperWall) {
    AddWall({0, 0.9f}, {20, 1}).SetTag({}); // the wall's foot, over which shots fly
    ThrowWith(k_hauler);
    Run(0.2);
    ASSERT_FALSE(Shots().Spawned().empty());
    EXPECT_GT(Shots().Spawned()[0]->Position().x, 2);
}

TEST_F(WeaponTest, HoleReachesWhoStandsAtAnUpperWall) {
    AddWall({0, 1.2f}, {20, 1}).SetTag({}); // the wall's foot, over which shots fly
    boiler.AssignNewPosition({5, 0.3f});
    Order(fmt::format("give {}", k_hauler));
    Run(0.3);
    // A tap gives no direction, unlike ThrowWith, and the hole still has to open near the boiler.
    Tap(Joystick::Get<ArmorSkillStick>());
    WaitUntil([] { return !Shots().Spawned().empty(); });
    const GravityDevice& hole = *Shots().Spawned()[0]->Find<GravityDevice>();
    WaitUntil([&] { return hole.GDState() == GravityDevice::StateOfGD::Blooming; });
    EXPECT_NEAR(hole.Object().Position().x, 5, 0.5f);
}

TEST_F(WeaponTest, HoleHoldsAndCrushesAllButBosses) {
    barrel.AssignNewPosition({6, 1});
    barrel.MaxStructValue = 100;
    barrel.MaxShieldValue = 50;
    boiler.AssignNewPosition({6, -2});
    boiler.EnemyTotalClass = Enemy::TotalClassOfEnemy::Boss;
    ThrowWith(k_hauler);
    WaitUntil([&] { return !barrel.CanMove; });
    EXPECT_TRUE(boiler.CanMove);

    WaitUntil([] { return Shots().Spawned().empty(); });
    Run(1);
    // The single hit is the barrel's; the boss took none.
    EXPECT_THAT(hits, ElementsAre(22));
    EXPECT_TRUE(barrel.CanMove);
    // Compared exactly: a boss isn't pulled even a little.
    EXPECT_EQ(boiler.Position().XY(), Vec2(6, -2));
}

TEST_F(WeaponTest, HoleSwallowsTheBulletsOfEnemiesAndNoOthers) {
    using enum BasicProjectile::CampOfProjectile;
    boiler.AssignNewPosition({-9, 0});
    ThrowWith(k_hauler);
    const GravityDevice& hole = *Shots().Spawned().at(0)->Find<GravityDevice>();
    WaitUntil([&] { return hole.GDState() == GravityDevice::StateOfGD::Blooming; });

    // Puts a motionless shot beside the hole, so whatever happens to it is the hole's doing. The
    // result turns empty once the shot is gone.
    const auto hovering = [&](BasicProjectile::CampOfProjectile camp, Vec2 beside) {
        const auto& orb = Template("Projectiles/Base/EnemyBullet");
        auto& shot = *Shots().Spawn(orb, hole.Object().Position() + beside).Find<BasicProjectile>();
        shot.ExtraOriProSpd = 0;
        shot.InitDataByTrap(camp, {}, nullptr);
        return SpawnRef(&shot);
    };
    // The friendly one hangs nearer, at about 1.4 against 2, so distance can't be what spares it.
    const auto hostile = hovering(EnemyPro, {-2, 0}), friendly = hovering(PlayerPro, {-1, 1});
    Run(1.5);
    EXPECT_FALSE(hostile);
    EXPECT_TRUE(friendly);
}

TEST_F(WeaponTest, SawCarriesItsVictimAlongGrindsItAndComesHome) {
    boiler.AssignNewPosition({7, 0});
    ThrowWith(k_apron);
    const SpawnRef<BasicProjectile> saw = Shots().Spawned().at(0)->Find<BasicProjectile>();
    WaitUntil([&] { return hits.size() >= 5; });
    // Noted on every step while the saw exists, since its place can't be read once it is gone.
    Vec3 last;
    WaitUntil([&] {
        if (saw) last = saw->Object().Position();
        return !saw;
    });
    EXPECT_LT(Distance(last.XY(), mecha.Position().XY()), 2);
    Run(3);
    // The victim must be able to move again after the saw has left.
    EXPECT_TRUE(boiler.CanMove);
}

// What has no clock of its own waits for its launcher; nothing of that kind flies.
TEST_F(WeaponTest, EveryRowAndTemplateEndsAndLeavesNothingBehind) {
    std::map<std::string, const SceneObject*> sources;
    // Rows are assembled into shots first. Their keys are numbers and can't clash with the
    // templates' paths.
    for (const auto& [id, row] : ProjectileData::Instance()->Rows())
        sources[std::to_string(id)] = &FireActionUtility::SpawnProByTemplate(row);
    // An empty list of labels asks for all templates. Those under ProLogic are skipped: rows join
    // them with a shell, so alone they aren't whole shots.
    for (const engine::Template* each : Catalogue::Get().WithLabels<engine::Template>({}))
        if (each->Root().Find<BasicProjectile>() &&
            !each->Key().starts_with("Projectiles/ProLogic"))
            sources[each->Key()] = &each->Root();

    Order("invincible; targets off");
    Run(3);
    // Taken after the range has settled, so that only effects left by the shots can change the
    // count.
    const size_t effects = MainLevelScene::EffectPool().Spawned().size();
    std::map<std::string, SpawnRef<BasicProjectile>> shots;
    for (const auto& [name, source] : sources) {
        auto& shot = *Shots().Spawn(*source, {3, 0}).Find<BasicProjectile>();
        shot.InitDataByTrap(BasicProjectile::CampOfProjectile::PlayerPro, {}, nullptr);
        shots[name] = &shot;
    }
    Run(12);
    for (const auto& [name, shot] : shots) {
        // Shots with a clock of their own have already ended, and their references are empty.
        if (!shot) continue;
        if (!shot->Object().Find<GravityDevice>()) // it stops where its launcher says
            EXPECT_LT(Distance(shot->Object().Position(), Vec3(3, 0, 0)), 20) << name;
        // Stands in for the launcher: what still exists after 12 seconds is told to end, and then
        // has 20 seconds to do so.
        shot->EnterTheEndOfPro(BasicProjectile::TypeOfProEndLife::Naturally);
    }
    Run(20);
    for (const auto& [name, shot] : shots) EXPECT_FALSE(shot) << name;
    EXPECT_THAT(Shots().Spawned(), testing::IsEmpty());
    // Effects have to return to the pool too, not just the shots that made them.
    EXPECT_EQ(MainLevelScene::EffectPool().Spawned().size(), effects);
}
