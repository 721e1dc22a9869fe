/*
 * Plays a mecha through simulated game time and checks how its weapons heat up, fire, take turns
 * in its hand and carry passives. A test presses or holds the fire key, lets the game run for some
 * fractions of a second and then reads the weapon, the mecha or the pool of shots in the air. The
 * lengths of the runs matter: 0.2 s after a switch it is still under way, 0.5 s after it the new
 * weapon fires. Weapon() gives whatever is in hand at the moment of the call, so a test that
 * follows one weapon through a switch keeps its own reference.
 */
#include "abilities/passives/long_term.h"
#include "abilities/weapon_fire.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/pool.h"
#include "equipment/testing/mecha_test.h"
#include "projectiles/abstract_projectile.h"

struct HeldWeapon : MechaTest {
    using enum StateOfHeat;
    // Picked for how they fire: the arc blade strikes in combos, the drawing pin charges while the
    // key is held, and say-cheese shoots once for each press.
    static constexpr uint32_t k_longtooth = 1000210, k_arcBlade = 1000310;
    static constexpr uint32_t k_doorbell = 1000510, k_drawingPin = 1000610, k_sayCheese = 1001610;
    static constexpr uint32_t k_closingBell = 1001510;

    // Of all that is in the air.
    static int StrongestShot() {
        // An empty pool gives 0, which the charge tests read as "nothing was fired". Find is
        // dereferenced at once, so whatever is spawned in this pool must carry an
        // AbstractProjectile.
        int damage = 0;
        for (auto* shot : MainLevelScene::Instance()->PlayerProjectilePool().Spawned())
            damage = std::max(damage, shot->Find<AbstractProjectile>()->ExtraOriDmg);
        return damage;
    }
    static bool IsFiring() {
        return Weapon().MyFireAb()->FireWorkState() == WorkStateOfFire::Working;
    }
};

// ---- Heat

TEST_F(HeldWeapon, FullWeaponFiresOnThenFallsSilentThenStartsCold) {
    std::vector<StateOfHeat> announced;
    Mecha().OnCurrentWeaponChangedHeatState.Connect(
        [&](BasicWeapon& weapon) { announced.push_back(weapon.HeatState()); });

    // Leaves 5 below the 140 at which this weapon is full. Overheating then begins during the
    // hold, and the weapon still shoots in that state for a while before it falls silent.
    Weapon().IncreaseHeat(135);
    EXPECT_EQ(Weapon().HeatState(), Normal);
    HoldFire(2.9);
    EXPECT_EQ(Weapon().HeatState(), OverHeat);
    EXPECT_TRUE(Weapon().AbleToFire());
    HoldFire(2);
    EXPECT_FALSE(IsFiring());
    EXPECT_EQ(Weapon().CurHeatValue(), 140);
    ReleaseFire();
    game.Run(0.2);
    EXPECT_EQ(Weapon().CurHeatValue(), 0);
    // Connected before the first shot, so the list holds the whole cycle; a state announced twice
    // or skipped would show here.
    EXPECT_EQ(announced, (std::vector{OverHeat, Recovering, Normal}));
}

TEST_F(HeldWeapon, CoolsOnlyAfterTheKeyHasRestedAndTellsOfItNowAndThen) {
    Fire(1); // six shots
    // 33 for six shots is 5.5 a shot.
    EXPECT_EQ(Weapon().CurHeatValue(), 33);
    int reports = 0;
    // Connected after the shots, so that only the reports of the cooling are counted.
    Mecha().OnCurrentWeaponChangedHeatValue.Connect([&](BasicWeapon&) { reports++; });

    game.Run(0.3);
    EXPECT_EQ(Weapon().CurHeatValue(), 33);
    game.Run(0.3);
    EXPECT_LT(Weapon().CurHeatValue(), 30);
    game.Run(4);
    // With the heat gone, the lost heat equals the full 140. At most four reports for the whole
    // way down show that they don't come with each frame.
    EXPECT_EQ(Mecha().CurLostHeatValue, 140);
    EXPECT_LE(reports, 4);
}

TEST_F(HeldWeapon, ShotThatLeavesAColdWeaponAfterTheReleaseIsCooledAway) {
    Wield(k_drawingPin);
    // A charging weapon shoots on the release, so its heat arrives when the key is already up.
    // Cooling must still start from there.
    Fire(1);
    game.Run(0.2);
    EXPECT_GT(Weapon().CurHeatValue(), 0);
    game.Run(5);
    EXPECT_EQ(Weapon().CurHeatValue(), 0);
}

TEST_F(HeldWeapon, ActiveCoolingTakesAShareAndThenWaits) {
    Weapon().IncreaseHeat(100);
    for (int press = 0; press < 2; press++) {
        Mecha().ClickSpecialKeyFunc();
        // The first click takes 42 away, from 100 to 58. No game time passes before the second
        // one, which therefore finds the cooling still waiting and changes nothing.
        EXPECT_FLOAT_EQ(Weapon().CurHeatValue(), 58);
    }
}

TEST_F(HeldWeapon, RestoredInOverheatItNeverFallsSilent) {
    // Read before the overheating, so that a turning speed which the recovery fails to give back
    // would be noticed.
    const float turning = Mecha().CurWRotateSpeed;
    Weapon().GetExtraHeatToOH();
    game.Run(1);
    Mecha().RecoverToBestState(true);
    EXPECT_EQ(Mecha().CurWRotateSpeed, turning);
    // Looks from 0 to 5.5 s after the recovery, since a countdown left over from the overheating
    // would strike only later.
    for (int look = 0; look < 12; look++) {
        EXPECT_EQ(Weapon().HeatState(), Normal);
        game.Run(0.5);
    }
}

TEST_F(HeldWeapon, StoredWeaponIsFilledWithoutOverheating) {
    BasicWeapon& stored = *Mecha().UnuseWeapon();
    stored.GetExtraHeatToOH();
    EXPECT_EQ(stored.CurHeatRate(), 1);
    EXPECT_EQ(stored.HeatState(), Normal);
}

// ---- The key

TEST_F(HeldWeapon, NoShotHeatsItWhileTheLightsAreOut) {
    Wield(k_closingBell); // its last shot before it is full leaves it overheated
    game.Run(1);
    for (auto [state, heat] : {std::pair{SUPER_COOL_STATE::IN_SUPER_COOL, Normal},
                               std::pair{SUPER_COOL_STATE::NORMAL_HEATING, OverHeat}}) {
        // The pass without heating comes first because it leaves the weapon in its normal state;
        // the second one ends overheated.
        Mecha().ChangeSuperCoolState(state);
        // One below full, so that a single heating shot decides the outcome.
        Weapon().GetExtraHeat(Weapon().MaxHeat() - 1, true, false);
        // The forecast made before the shot must agree with the state found after it.
        EXPECT_EQ(Weapon().ProCheckHeatState(), heat);
        Fire(2);
        game.Run(0.2);
        EXPECT_EQ(Weapon().HeatState(), heat);
    }
}

TEST_F(HeldWeapon, SemiAutomaticWeaponFiresOnceForEachPress) {
    Wield(k_sayCheese);
    HoldFire(2);
    // One shot makes 12, however long the key is held; the second press brings it to 24.
    EXPECT_EQ(Weapon().CurHeatValue(), 12);
    ReleaseFire();
    HoldFire(0.1);
    EXPECT_EQ(Weapon().CurHeatValue(), 24);
}

TEST_F(HeldWeapon, ChargeFiresAtItsReleaseWithTheLevelThatItHasReached) {
    Wield(k_drawingPin);
    const std::pair<double, StateOfChargeLv> holds[] = {{0.02, StateOfChargeLv::Null},
                                                        {0.5, StateOfChargeLv::Lv1},
                                                        {1, StateOfChargeLv::Lv2},
                                                        {3, StateOfChargeLv::Max}};
    // Below the 0 of a hold too short to fire, so that the first comparison passes as well.
    int weaker = -1;
    for (const auto& [seconds, level] : holds) {
        HoldFire(seconds);
        EXPECT_EQ(Weapon().MyFireAb()->CurChargeLvState(), level);
        // Holding alone must put nothing in the air. This also needs the shot of the previous
        // round to be gone, which the three seconds at the end of the loop see to.
        EXPECT_EQ(StrongestShot(), 0);
        ReleaseFire();
        game.Frames(1);
        EXPECT_EQ(StrongestShot() > 0, level != StateOfChargeLv::Null);
        EXPECT_GT(StrongestShot(), weaker);
        weaker = StrongestShot();
        game.Run(3);
        EXPECT_FALSE(IsFiring());
    }
}

TEST_F(HeldWeapon, ReleaseWhileThePlayerTakesNoOrdersDropsTheCharge) {
    Wield(k_drawingPin);
    // Longer than the 1 s that gives Lv2 in the test above, so there is a charge to lose.
    HoldFire(1.2);
    // Must come before the release, or the shot would leave as usual.
    Mecha().TogglePlayerActionPermit(false, Mecha().Object());
    ReleaseFire();
    game.Frames(2);
    EXPECT_FALSE(IsFiring());
    EXPECT_EQ(StrongestShot(), 0);
}

TEST_F(HeldWeapon, ComboGoesOnWithinItsWindowsAndBeginsAnewAfterAPause) {
    Mecha().InstallWeapon(k_arcBlade, k_longtooth);
    const auto strike = [&](double pause) {
        Fire(0.05);
        // Read before the pause, while the strike still plays. It is a view and not a copy, so the
        // name has to outlive the comparisons below.
        const std::string_view clip = Weapon().EquipmentAnim()->State().name;
        game.Run(pause);
        return clip;
    };
    // The initializers run from left to right: the second strike comes 0.35 s after the first and
    // goes on with the combo, and the full second after it lets the combo lapse.
    const std::string_view first = strike(0.35), second = strike(1);
    EXPECT_NE(second, first);
    EXPECT_EQ(strike(0), first);
    EXPECT_EQ(strike(1), first); // too early for the next step
    EXPECT_TRUE(IsFree());
}

// ---- Switching

TEST_F(HeldWeapon, SwitchEndsTheFireAndIsToldOnce) {
    // Keeps hold of the first weapon, which Weapon() no longer gives after the switch.
    BasicWeapon& rifle = Weapon();
    int switches = 0;
    Mecha().OnSwitchedWeapon.Connect([&](BasicWeapon&) { switches++; });
    HoldFire(0.3);
    EXPECT_EQ(rifle.WeaponWorkState(), StateOfWeaponWork::Firing);

    EXPECT_TRUE(Mecha().SwitchWeapon());
    EXPECT_FALSE(IsFiring());
    game.Run(0.2);
    // A switch asked for during another one is refused and, as the count of 1 below shows, not
    // announced either.
    EXPECT_FALSE(Mecha().SwitchWeapon());
    EXPECT_FALSE(Weapon().AbleToFire());
    game.Run(0.3);

    EXPECT_EQ(switches, 1);
    EXPECT_EQ(Weapon().EquipmentID(), k_arcBlade);
    EXPECT_TRUE(Weapon().AbleToFire());
    EXPECT_TRUE(Weapon().MySprite().Active());
    EXPECT_FALSE(rifle.MySprite().Active());
    EXPECT_EQ(Mecha().OriWRotateSpeed, 4);
}

TEST_F(HeldWeapon, WeaponDrawnByAHiddenMechaAppearsWithIt) {
    Mecha().SwitchWeapon();
    // Hidden while the switch is under way, so the new weapon comes to hand when nothing may be
    // seen of it.
    Mecha().HideCharacter();
    game.Run(0.5);
    EXPECT_EQ(Weapon().EquipmentID(), k_arcBlade);
    EXPECT_FALSE(Weapon().MySpriteRender().Enabled());
    Mecha().ShowCharacter();
    EXPECT_TRUE(Weapon().MySpriteRender().Enabled());
}

TEST_F(HeldWeapon, LosingAWeaponAtAnyMomentOfASwitchLeavesOneThatFires) {
    // The moments lie at the start of a switch and within it. Each is tried with the loss of the
    // weapon being put away and of the one being drawn, which makes six cases.
    for (const double moment : {0.0, 0.1, 0.2})
        for (const uint32_t lost : {k_longtooth, k_doorbell}) {
            SCOPED_TRACE(fmt::format("{} after {} s", lost, moment));
            // Clears the weapons of the previous case and the arc blade, so that each case starts
            // from the same pair.
            Mecha().UninstallEquipment({k_longtooth, k_doorbell, k_arcBlade});
            Mecha().InstallWeapon(k_longtooth, k_doorbell);
            ASSERT_TRUE(Mecha().SwitchWeapon());
            game.Run(moment);
            Mecha().UninstallEquipment({lost});
            // When the loss leaves the hand empty, the remaining weapon has to be drawn by a
            // switch of its own.
            if (!Mecha().CurrentWeapon()) Mecha().SwitchWeapon();
            game.Run(0.5);

            Fire(0.1);
            EXPECT_GT(Weapon().CurHeatValue(), 0);
            EXPECT_TRUE(Weapon().MySprite().Active());
        }
}

TEST_F(HeldWeapon, LocalPassivesWorkOnlyWhileTheirWeaponIsInHand) {
    auto& sight = engine::SceneObject::CreateTemplate("Sight").Add<LTWPropertyPAb>();
    sight.PassiveTotalType = TotalTypeOfPassive::LongTermWork;
    sight.TriggerArea = AreaOfTrigger::LocalTrigger;
    sight.RelativeBuffPreList = {
        &engine::Catalogue::Get().LoadTemplate("EquipmentGroup/Buffs/Damage")};
    // The share added to a damage rate of 1, hence the 1.5 expected below.
    sight.EffectValueList = {0.5f};
    Weapon().ActiveAssignedPAb(sight.Object());

    // In hand, put away, in hand again: the passive must withdraw its effect and then apply it
    // once, not twice.
    for (const float rate : {1.5f, 1.0f, 1.5f}) {
        EXPECT_EQ(float(Mecha().GlobalDamageRate), rate);
        Mecha().SwitchWeapon();
        game.Run(0.5);
    }
}
