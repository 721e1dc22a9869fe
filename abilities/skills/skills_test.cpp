/*
 * Plays armor and engine skills on a simulated range and checks what they do to the mecha, its
 * weapon and its targets. A test puts the gear on with Wear, pushes or taps the stick that belongs
 * to it, lets game time pass with Run and then looks at positions, states or pools of spawned
 * objects. Skill, Stick and Release all go by the id that Wear has stored, so Wear has to come
 * first. The parameterized suite at the end breaks skills off at several moments and expects them
 * to leave nothing over.
 */
#include "abilities/ability_action.h"
#include "abilities/gear_skill.h"
#include "abilities/weapon_fire.h"
#include "actions/launch/weapon_launch.h"
#include "actions/looks/effect_actions.h"
#include "enemies/automata/automata.h"
#include "engine/collision/collider.h"
#include "engine/pool.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_engine.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/range/testing/played_range.h"
#include "game/testing/walls.h"
#include "projectiles/kinds/orbital_attack_area.h"
#include "ui/controls/player_sticks.h"

#include <gtest/gtest.h>

namespace {

constexpr uint32_t k_hauler = 2000210, k_packsaddle = 2000310, k_firebox = 2000410;
constexpr uint32_t k_strider = 3000210, k_flue = 3000410, k_towHook = 3000510;
constexpr uint32_t k_slippers = 3000910, k_flatiron = 3001010, k_stripLight = 1000710;
constexpr uint32_t k_kettle = 1000910;
constexpr uint32_t k_paddedCoat = 2000510, k_apron = 2000910, k_dovecote = 2001010;
constexpr uint32_t k_knifeBlock = 2001110, k_perch = 2000810, k_orbitalStrike = 1001710;
constexpr uint32_t k_plainArmor = 2000610, k_plainEngine = 3000710;

// Goes by the number alone: 3000410 is an engine and 2000510 is not. A weapon such as 1000710 also
// yields false, so ask only about armors and engines.
bool IsEngine(uint32_t id) { return id >= 3000000; }

struct Skills : testing::Test, PlayedRange {
    using PlayedRange::Run;

    Player& mecha = Mecha();
    // Set by Wear alone. Gear that a test gives through Order leaves it unchanged, so Skill and
    // Stick still look at the slot of the last gear worn.
    uint32_t worn = 0;

    void Wear(uint32_t id, int level = 1) {
        worn = id;
        // Levels are reached through strength: level 1 sets 0, level 2 sets 100 and level 3 sets
        // 200. Going to the origin lets tests read the mecha's position directly as the distance
        // covered.
        Order(fmt::format("give {}; go 0 0; heal; strength {}", id, 100 * (level - 1)));
        Run(0.3);
        // Lets a test release the skill at once, also when it wears the same gear several times in
        // a loop.
        Skill().FinishCoolDown();
    }

    BasicBEActiveAb& Skill() const {
        return *(IsEngine(worn) ? mecha.EngineMode()->MyActiveAbility()
                                : mecha.ArmorMode()->MyActiveAbility());
    }

    const Joystick& Stick() const {
        if (IsEngine(worn)) return Joystick::Get<EngineSkillStick>();
        return Joystick::Get<ArmorSkillStick>();
    }

    // Pushes its stick to the right, and lets go unless the skill lasts while it is held.
    void Release() {
        // For EndSkillOnKeyUp finger 1 stays down after the return, because lifting it would end
        // the skill. The test then has to call Lift(1) itself.
        const auto type = Skill().ReleaseSkillActType;
        Hold(1, Stick());
        Slide(1, CenterOf(Stick()) + engine::Vec2(300, 0));
        if (type != TypeOfReleaseSkillAct::EndSkillOnKeyUp) Lift(1);
    }

    void HoldFireToTheLeft() {
        const Joystick& trigger = Joystick::Get<FiringJoystick>();
        Hold(2, trigger);
        Slide(2, CenterOf(trigger) + engine::Vec2(-300, 0));
    }

    // The target that can take the most, moved so that it is the nearest.
    Enemy& BoilerAt(engine::Vec2 place) {
        Target(2).AssignNewPosition(place);
        return Target(2);
    }
    // Reads structure only; what a shield has absorbed does not count as lost.
    static int Lost(const Enemy& enemy) { return enemy.CurMaxStructV - enemy.StructValue(); }

    // The wall is placed by its centre, so half of its width is added: for a face at 3 the centre
    // lies at x = 8 and the wall begins at 3.
    static void AddWallFrom(float face) { AddWall({face + 5, 0}, {10, 10}); }

    // Lets half a second pass between two looks at the position, so that a push or dash left over
    // shows up as movement. Callers that count time must include this half second.
    void ExpectFree() {
        const engine::Vec3 place = mecha.Position();
        Run(0.5);
        EXPECT_LT(Distance(mecha.Position(), place), 0.01f);
        EXPECT_TRUE(mecha.CanMove && mecha.CanFire && mecha.CanFlipBody && mecha.CanRotateWeapon());
        EXPECT_FALSE(mecha.IsInvisible() || mecha.Invincible || mecha.UnStoppable);
        EXPECT_EQ(mecha.CurDamageVoidRate, 0);
        EXPECT_TRUE(mecha.ArmorMode()->CanReleaseSkillByGo());
        EXPECT_TRUE(mecha.EngineMode()->CanReleaseSkillByGo());
    }
};

TEST_F(Skills, AWarpStopsShortOfAWallInWhichItWouldLand) {
    Wear(k_flue);
    AddWallFrom(3);
    Release();
    Run(1);
    EXPECT_NEAR(mecha.Position().x, 3 - mecha.RigiCollider->Radius() - 0.1f, 0.01f);
}

TEST_F(Skills, AWarpLandsOnItsCursorHoweverFarItsStrengthCarriesIt) {
    Order("targets off");
    // Level 2 means strength 100, which carries these two to 9.6 and 6.5. At level 1 the tap test
    // further down expects about 8 and 5 from them.
    for (const auto& [id, reach] : {std::pair(k_flue, 9.6f), {k_slippers, 6.5f}}) {
        Wear(id, 2);
        Release();
        Run(1);
        EXPECT_NEAR(mecha.Position().x, reach, 0.01f);
        EXPECT_NEAR(Skill().SkillArea()->CursorPos()->x, reach, 0.01f);
    }
}

TEST_F(Skills, ASuspendedWarpLeavesTheMechaWhereItWas) {
    Wear(k_flue);
    Release();
    Run(0.12);
    // Makes sure that the suspension meets the warp halfway, while the mecha is hidden; otherwise
    // the test would pass without testing anything.
    ASSERT_TRUE(mecha.IsInvisible());
    Skill().SuspendAbility();
    ExpectFree();
    EXPECT_EQ(mecha.Position().x, 0);
    // ExpectFree has already used 0.5 s, so with CurCDTime less 0.4 s the wait exceeds the
    // cool-down by 0.1 s.
    Run(double(Skill().CurCDTime) - 0.4);
    EXPECT_FALSE(Skill().IsInCD);
}

TEST_F(Skills, AHeldBeamGoesOutInAWarpAndComesBackAfterIt) {
    Order(fmt::format("targets off; give {}", k_stripLight));
    Wear(k_flue);
    HoldFireToTheLeft();
    Run(0.3);
    EXPECT_EQ(Shots().Spawned().size(), 1u);
    Release();
    Run(0.3);
    EXPECT_EQ(Shots().Spawned().size(), 0u);
    Run(1);
    // Finger 2 has held the trigger all along, so the beam has to return without a new press.
    EXPECT_EQ(Shots().Spawned().size(), 1u);
}

TEST_F(Skills, AChargeThatIsFullInAWarpLightsNoBeam) {
    Order(fmt::format("targets off; give {}", k_kettle));
    Wear(k_flue);
    HoldFireToTheLeft();
    Run(0.2);
    Release();
    // Looks after each single frame, since a beam that is lit only briefly would slip through one
    // check at the end.
    for (int frame = 0; frame < 20; frame++) {
        Frames(1);
        EXPECT_TRUE(Shots().Spawned().empty());
    }
}

TEST_F(Skills, TheDashIsFasterFromItsSecondLevel) {
    Order("targets off");
    Wear(k_strider);
    Release();
    Run(1);
    const float plain = Length(mecha.Position());
    Wear(k_strider, 2);
    Release();
    Run(1);
    // Rules out a dash that never started, which would make the ratio below meaningless. The
    // second distance is again measured from the origin, as Wear has taken the mecha back there.
    EXPECT_GT(plain, 4);
    EXPECT_NEAR(Length(mecha.Position()) / plain, 1.2f, 0.03f);
}

TEST_F(Skills, TheHookTakesTheMechaToTheWall) {
    Order("targets off");
    Wear(k_towHook);
    AddWallFrom(6);
    Release();
    Run(1);
    EXPECT_NEAR(mecha.Position().x, 5.2f, 0.4f);
    ExpectFree();
}

TEST_F(Skills, TheBreathEndsWhenTheWeaponIsCold) {
    Wear(k_firebox);
    mecha.CurrentWeapon()->IncreaseHeat(40);
    Release();
    Run(0.4);
    // With 40 heat the breath must still be going after 0.4 s and be over, with the heat used up,
    // after 1.6 s.
    EXPECT_TRUE(Skill().IsReleasing());
    Run(1.2);
    EXPECT_EQ(mecha.CurrentWeapon()->CurHeatValue(), 0);
    EXPECT_FALSE(Skill().IsReleasing());
    EXPECT_TRUE(Shots().Spawned().size() < 8);
}

TEST_F(Skills, AnOverheatedWeaponIsBreathedOutOnlyAtTheThirdLevel) {
    for (const int level : {2, 3}) {
        Wear(k_firebox, level);
        mecha.CurrentWeapon()->GetExtraHeatToOH();
        Release();
        Run(0.3);
        EXPECT_EQ(Skill().IsReleasing(), level == 3);
        // Release may have left the finger down; the next level needs a fresh push.
        Lift(1);
    }
}

TEST_F(Skills, KneelingMendsTheShieldOnlyAtTheThirdLevel) {
    for (const int level : {2, 3}) {
        Wear(k_packsaddle, level);
        Release();
        Run(0.5);
        Order("hurt 60");
        // Taken after the damage, so that the difference holds only what is mended in the 2.1 s
        // that follow.
        const int left = mecha.ShieldValue();
        Run(2.1);
        EXPECT_EQ(mecha.ShieldValue() - left, level == 3 ? 2 : 0);
        // A second release makes the mecha get up, so that the next level starts from a standing
        // one.
        Release();
        Run(0.5);
    }
}

TEST_F(Skills, TheSlippersLendStrengthForAWhile) {
    Wear(k_slippers, 2);
    Release();
    Run(1);
    // Wear has set the strength to 100, so 50 are lent. They must be there after 1 s and gone
    // after 5 s.
    EXPECT_EQ(mecha.CurAAbStrength, 150);
    Run(4);
    EXPECT_EQ(mecha.CurAAbStrength, 100);
}

TEST_F(Skills, TheRingOfFireHurtsWhoStepsIn) {
    Wear(k_flatiron, 3);
    Order("go -6 -6.5");
    Release();
    Run(2);
    Enemy& target = Target();
    const int whole = target.StructValue();
    // Placed next to where the mecha has ended up after its release, not where it started.
    target.AssignNewPosition(mecha.Position().XY() + engine::Vec2(0, 1));
    Run(0.2);
    EXPECT_GE(whole - target.StructValue(), 12);
    EXPECT_FALSE(target.DotDebuffList.IsEmpty());
}

TEST_F(Skills, AKneelingMechaIsGuardedAndStaysUntilItGetsUp) {
    Wear(k_packsaddle, 2);
    Release();
    Run(1);
    EXPECT_NEAR(mecha.CurDamageVoidRate, 0.47f, 0.001f);
    EXPECT_FALSE(mecha.CanMove);
    Release();
    Run(0.5);
    ExpectFree();
}

TEST_F(Skills, AWideBeamNarrowsAgainAlsoWhenItsWeaponWasInstalledHot) {
    Order(fmt::format("give {}", k_stripLight));
    Run(0.6);
    BasicWeapon& weapon = *mecha.CurrentWeapon();
    const auto& beam = *weapon.Object().FindBelow<AbActWeaponLaunchPro>();
    const float narrow = beam.RayWidth;

    weapon.GetExtraHeatToOH();
    EXPECT_GT(beam.RayWidth, narrow);
    // Assigns the weapon a second time while its beam is wide, as happens when a hot weapon is
    // installed. If the wide value were then taken for the normal one, the beam would stay wide
    // after cooling.
    weapon.Object().FindBelow<BasicWeaponFireAb>()->AssignRelativeObj(weapon);
    Run(12);
    EXPECT_EQ(beam.RayWidth, narrow);
}

// ---- Taps

TEST_F(Skills, ATapSendsAnEngineTheWayThatTheMechaWalked) {
    Order("targets off");
    for (const auto& [id, reach] : {std::pair(k_flue, 8.0f), {k_slippers, 5}, {k_towHook, 8.3f}}) {
        Wear(id);
        // A short walk to the left gives the tap its direction. The stick is then released and the
        // mecha given time to stop, so that start is read at rest and the walk is not counted in
        // the reach.
        input.SetStick("Left", {-0.5f, 0});
        Run(0.1);
        input.SetStick("Left", {});
        Run(0.5);
        const float start = mecha.Position().x;
        Tap(Stick());
        Run(1.2);
        EXPECT_NEAR(start - mecha.Position().x, reach, 0.5f) << id;
    }
}

TEST_F(Skills, ATapSendsTheDovesToAnEnemyBeyondTheSightOfTheirFlag) {
    Wear(k_dovecote);
    Order("go -4 0");
    // From the mecha at (-4, 0) this is 7.5 across and 3 down, a distance of about 8.1.
    const Enemy& boiler = BoilerAt({-11.5f, -3});
    Tap(Stick());
    Run(4);
    EXPECT_GT(Lost(boiler), 0);
}

TEST_F(Skills, ATapBreathesOnceAndDrummingDoesNotProlongIt) {
    Wear(k_firebox);
    const Enemy& boiler = BoilerAt({2.5f, -1});
    Run(0.3);
    mecha.CurrentWeapon()->IncreaseHeat(100);
    for (int taps = 0; taps < 5; taps++) {
        Tap(Stick());
        Run(0.1);
    }
    EXPECT_FALSE(Skill().IsReleasing());
    EXPECT_FALSE(boiler.DotDebuffList.IsEmpty());
}

TEST_F(Skills, TheKnifeCutsInEachOfItsRounds) {
    Wear(k_knifeBlock);
    Order("go -6 -2");
    const Enemy& boiler = BoilerAt({-8.3f, -2.5f});
    Tap(Stick());
    Run(1);
    for (int round = 0; round < 4; round++) {
        // Read anew in each round, so that one strong cut cannot make up for a round without any.
        const int before = Lost(boiler);
        Run(1.8);
        EXPECT_GE(Lost(boiler) - before, 12) << round;
    }
}

TEST_F(Skills, TheKnifeCutsShotsInItsWay) {
    engine::SeedChance(1); // where the knife roams, whatever the start of the game has drawn
    Order("targets off");
    Wear(k_knifeBlock);
    Tap(Stick());
    Run(2);
    const engine::Vec3 knife = mecha.MyAutomataList.Items().at(0)->Position();
    const auto& bullet = Template("Projectiles/Base/EnemyBullet");
    const engine::SpawnRef shot = MainLevelScene::Instance()
                                      ->EnemyProjectilePool()
                                      .Spawn(bullet, knife)
                                      .Find<BasicProjectile>();
    shot->InitDataByTrap(AbstractProjectile::CampOfProjectile::EnemyPro, {}, nullptr);
    Run(0.12);
    // A shot counts as cut if its reference has gone null because it was recycled, or if it is
    // still there but no longer working.
    EXPECT_FALSE(shot && shot->IsWorking());
}

// ---- The orbital strike

struct OrbitalStrike : Skills {
    // The strike is a weapon and is aimed with the trigger, so these tests use this stick and not
    // Stick(), which knows only armor and engine.
    const Joystick& stick = Joystick::Get<FiringJoystick>();

    void Arm(bool aimsByItself) {
        MainLevelScene::Instance()->SetAutoAim(aimsByItself);
        Order(fmt::format("give {}", k_orbitalStrike));
        Run(1);
    }
    // Null while no strike is marked, so tests assert it before they follow the pointer.
    static const OrbitalAttackArea* Mark() {
        for (auto* shot : Shots().Spawned())
            if (const auto* mark = shot->Find<OrbitalAttackArea>()) return mark;
        return nullptr;
    }
};

TEST_F(OrbitalStrike, FollowsTheStickAsFarAsItReaches) {
    Arm(false);
    Hold(1, stick);
    Slide(1, CenterOf(stick) + engine::Vec2(-400, 0));
    Run(1.2);
    ASSERT_TRUE(Mark());
    const engine::Vec3 weapon = mecha.CurrentWeapon()->Object().Position();
    EXPECT_LT(Distance(Mark()->Object().Position().XY(), weapon.XY() + engine::Vec2(-6, 0)), 0.5f);

    // The first slide went to the end of the reach, 6 to the left of the weapon. Half of the full
    // drag must give half of that, 3, while the same finger stays down.
    Slide(1, CenterOf(stick) + engine::Vec2(-stick.FullDrag() / 2, 0));
    Run(1);
    ASSERT_TRUE(Mark());
    EXPECT_NEAR(Mark()->Object().Position().x, weapon.x - 3, 0.5f);
}

TEST_F(OrbitalStrike, GoesOnInAWarpAlsoWhenNobodyIsInView) {
    Arm(true);
    Wear(k_flue);
    Hold(2, stick);
    Run(1.2);
    // Takes the targets far out of view after the strike has begun, so that it has to go on
    // without anybody to aim at.
    for (int i = 0; i < 3; i++) Target(i).AssignNewPosition({-60, 0});
    Release();
    Run(0.1);
    // Shows that the warp is under way and forbids firing, which the strike must survive.
    EXPECT_FALSE(mecha.CanFire);
    EXPECT_TRUE(Mark() && Mark()->IsWorking());
}

TEST_F(OrbitalStrike, ReachesNoFurtherTowardsACrateBetweenFights) {
    Order("targets off");
    Arm(false);
    MainLevelScene::Instance()->GizmosPool().Spawn(Template("Regions/Desert/Crate"), {4, 0});
    input.SetStick("Right", {1, 0});
    ASSERT_TRUE(RunUntil([] { return Mark(); }, 2));
    EXPECT_LT(Distance(Mark()->Object().Position(), mecha.Position()), 7.5f);
}

TEST_F(OrbitalStrike, FindsTheLockedEnemyByItselfAndDoesNotFireWithoutOne) {
    Arm(true);
    const Enemy& boiler = BoilerAt({-4, -1});
    Run(0.1);
    // The finger goes down without sliding, so the stick gives no direction and the locked enemy
    // has to supply it.
    Hold(1, stick);
    Run(2.5);
    EXPECT_GT(Lost(boiler), 0);
    Lift(1);

    Order("targets off");
    Run(8);
    Hold(1, stick);
    Run(0.5);
    EXPECT_FALSE(Mark());
}

// ---- Skills that are broken off

struct EverySkill : Skills, testing::WithParamInterface<uint32_t> {};

TEST_P(EverySkill, LeavesNothingBehindHoweverItEnds) {
    Order("targets off");
    Run(2);
    // The count to return to. It is taken after a pause with the targets off, so that passing
    // effects are not part of it.
    const size_t effects = MainLevelScene::EffectPool().Spawned().size();
    for (const int level : {1, 2, 3})
        for (const double moment : {0.02, 0.15, 0.25, 0.5})
            for (const bool suspends : {true, false}) {
                SCOPED_TRACE(fmt::format("level {}, {} after {} s", level,
                                         suspends ? "suspended" : "unloaded", moment));
                Wear(GetParam(), level);
                mecha.CurrentWeapon()->IncreaseHeat(60);
                // Held by reference, because once the plain gear is on, Skill() would return that
                // gear's ability and not the one under test.
                BasicBEActiveAb& skill = Skill();
                Release();
                // The electricity spent proves that the skill was really released; without it all
                // checks below would pass for a skill that never began.
                ASSERT_LT(mecha.ElectricityValue(), mecha.CurElecMaxLim);
                Run(moment);

                const auto expectItOver = [&] {
                    Run(0.25);
                    ExpectFree();
                    for (auto* action : skill.Object().FindAllBelow<BasicAbAction>())
                        EXPECT_FALSE(action->IsRunning()) << action->Object().Name();
                };
                // A short skill can be over before the chosen moment. Then there is nothing to
                // suspend and only the unloading is tested.
                if (suspends && skill.IsReleasing()) {
                    skill.SuspendAbility();
                    expectItOver();
                }
                // Fills the same slot and so pushes the tested gear out, also in the rounds that
                // have suspended it first.
                Order(fmt::format("give {}", IsEngine(worn) ? k_plainEngine : k_plainArmor));
                expectItOver();
                // Only now, after the checks, so that it is not the lifted finger that ends a held
                // skill.
                Lift(1);
            }
    Order("strength 0");
    // What may outlast its skill for a while gets time to run out before the pools are counted.
    Run(25);
    EXPECT_EQ(MainLevelScene::EffectPool().Spawned().size(), effects);
    EXPECT_TRUE(Shots().Spawned().empty());
    EXPECT_TRUE(MainLevelScene::Instance()->AutomataPool().Spawned().empty());
}

TEST_P(EverySkill, EndsWithTheDeathOfTheMecha) {
    Wear(GetParam(), 3);
    mecha.CurrentWeapon()->IncreaseHeat(60);
    Release();
    Run(0.15);
    mecha.Death();
    const engine::Vec3 grave = mecha.Position();
    Run(1);
    EXPECT_FALSE(Skill().IsReleasing());
    EXPECT_FALSE(mecha.IsInvisible());
    EXPECT_FALSE(mecha.IfHasAm());
    EXPECT_LT(Distance(mecha.Position().XY(), grave.XY()), 1.5f); // a dash skids to a halt

    Lift(1);
    // Waits up to 20 s for the room to go away after the death, and stops as soon as it has.
    for (int second = 0; second < 20 && Range::Room(); second++) Run(1);
    Run(2);
    ASSERT_FALSE(Range::Room());
    mecha.Move({}); // it judges whether it may walk only when it is asked to
    ExpectFree();
    EXPECT_FALSE(mecha.IfHasAm());
    EXPECT_TRUE(Shots().Spawned().empty());
}

// Each id needs an active ability, since Wear dereferences it. The orbital strike is missing
// because it is a weapon. The ids themselves serve as names of the test cases.
INSTANTIATE_TEST_SUITE_P(Skills, EverySkill,
                         testing::Values(k_hauler, k_packsaddle, k_firebox, k_paddedCoat, 2000710,
                                         k_perch, k_apron, k_dovecote, k_knifeBlock, 2001210,
                                         k_strider, k_flue, k_towHook, k_slippers, k_flatiron),
                         testing::PrintToStringParamName());

} // namespace
