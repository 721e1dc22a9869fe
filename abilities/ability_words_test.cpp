// What the words of each ability say, seen on the real mecha.

#include "abilities/gear_skill.h"
#include "abilities/testing/ability_range.h"
#include "abilities/weapon_fire.h"
#include "data/tables/mecha_data.h"
#include "equipment/basic_engine.h"
#include "projectiles/basic_projectile.h"

#include <gmock/gmock.h>

namespace {

// Shared steps for the tests below. They give an ability by its number, stage a small scene and
// compare damage, buffs or rates; several first take a reading that the ability should leave
// alone.
struct AbilityWordsTest : AbilityRangeTest {
    // The buff's name picks the template, so the same call with "Chill" makes the target cold
    // instead of burning. The strength, the 4 seconds and the limit of 3 layers stay the same.
    void Ignite(Enemy& target, const char* buff = "PlayerFlames") {
        const auto& buffPre = Template(std::string("BuffGroup/Shared/") + buff);
        target.PlaceBuff(buffPre, mecha,
                         {.effectValue = 0.3f, .hops = {{10, 1}}, .duration = 4, .maxLayers = 3});
    }
    static BasicProjectile& EnemyBulletAt(engine::Vec2 place) {
        const auto& bullet = Template("Projectiles/Base/EnemyBullet");
        engine::Pool& pool = MainLevelScene::Instance()->EnemyProjectilePool();
        return pool.Spawn(*bullet.Find<BasicProjectile>(), place);
    }
    // The hit is judged at once and the bullet need not fly: it starts at (0, 9) only to have a
    // place it came from. The damage is 10, which tests of blocking and of power rely on.
    void ShootAtMecha() { mecha.GetHittedJudgement(EnemyBulletAt({0, 9}), {.damage = 10}); }
    // The legs tell of it 0.75 s after the last step.
    void StandStill() {
        mecha.Move({});
        mecha.StopOnKeepStaticPAb();
        mecha.StartOnKeepStaticPAb();
    }
    void Walk() {
        for (int i = 0; i < 5; i++) mecha.Move({0, 1}), Frames(1);
    }
    // Shield and structure together, so a test of a blocked hit need not know which of the two
    // would have paid.
    int Points() const { return mecha.ShieldValue() + mecha.StructValue(); }
    float DamageRate() const { return mecha.GlobalDamageRate; }
};

// ---- Cool

TEST_F(AbilityWordsTest, ShiftChangeCoolsTheWeaponThatIsPutAway) {
    Give(210101);
    // Held by reference from before the switch, since CurrentWeapon names the other weapon
    // afterwards.
    BasicWeapon& rifle = *mecha.CurrentWeapon();
    rifle.IncreaseHeat(50);
    mecha.SwitchWeapon();
    Frames(3);
    // Three frames after the switch about 20 of the 50 are gone.
    EXPECT_NEAR(rifle.CurHeatValue(), 30, 2);
}

TEST_F(AbilityWordsTest, DraughtChillsOnlyWhileTheWeaponIsCool) {
    Give(210200);
    Enemy& target = TargetAt({3, 0});
    Shoot(1.5);
    EXPECT_FALSE(target.ColdSlowBuffList.IsEmpty());
    mecha.CurrentWeapon()->IncreaseHeat(120);
    Shoot(1);
    // After a second of hot shooting the earlier chill has run out and no hot shot has renewed it.
    EXPECT_TRUE(target.ColdSlowBuffList.IsEmpty());
}

TEST_F(AbilityWordsTest, ActiveCoolingFreezesLeavesAMistAndPutsTheLightsOut) {
    for (uint32_t id : {210202, 211100, 211203}) Give(id);
    // One target within reach and one beyond it, so the test shows the range as well as the
    // effect.
    Enemy &near = TargetAt({-2, 0}), &far = TargetAt({6, 0});
    CoolActively();
    Run(0.5);
    EXPECT_FALSE(near.FreezeBuffList.IsEmpty());
    EXPECT_FALSE(near.ColdSlowBuffList.IsEmpty());
    EXPECT_TRUE(far.FreezeBuffList.IsEmpty());
    // The freeze itself does no damage.
    EXPECT_EQ(Lost(near), 0);

    Run(1.8);
    EXPECT_TRUE(near.FreezeBuffList.IsEmpty());
    EXPECT_EQ(mecha.SuperCoolState(), SUPER_COOL_STATE::IN_SUPER_COOL);
    // By now the freeze is over, and the far target was out of reach when it struck. Its chill can
    // only come from what is still lying there.
    far.AssignNewPosition({2, 0});
    Run(0.4);
    EXPECT_FALSE(far.ColdSlowBuffList.IsEmpty());
    // The dark lasts past 2.3 seconds and is over at 2.7.
    EXPECT_EQ(mecha.SuperCoolState(), SUPER_COOL_STATE::NORMAL_HEATING);
}

TEST_F(AbilityWordsTest, GoodMorningFreezesWhoIsNearWhenTheLightsComeOn) {
    for (uint32_t id : {211100, 211108}) Give(id);
    Enemy &near = TargetAt({-2, 0}), &far = TargetAt({6, 0});
    CoolActively();
    Run(2.3);
    // Still dark after 2.3 seconds and nobody is frozen, so the freeze found half a second later
    // belongs to the end of the dark and not to its beginning.
    EXPECT_EQ(mecha.SuperCoolState(), SUPER_COOL_STATE::IN_SUPER_COOL);
    EXPECT_TRUE(near.FreezeBuffList.IsEmpty());
    Run(0.5);
    EXPECT_FALSE(near.FreezeBuffList.IsEmpty());
    EXPECT_TRUE(far.FreezeBuffList.IsEmpty());
    Run(1);
    EXPECT_TRUE(near.FreezeBuffList.IsEmpty());
}

TEST_F(AbilityWordsTest, ColdChainPassesOnTheChillOfTheFallen) {
    Give(211201);
    Enemy &warm = TargetAt({3, 2}), &cold = TargetAt({3, -2}), &between = TargetAt({4, 0});
    // The control: an enemy that falls without a chill passes nothing on.
    Kill(warm);
    Run(0.3);
    EXPECT_TRUE(between.ColdSlowBuffList.IsEmpty());
    Ignite(cold, "Chill");
    Kill(cold);
    Run(0.3);
    EXPECT_FALSE(between.ColdSlowBuffList.IsEmpty());
}

TEST_F(AbilityWordsTest, RevolvingDoorTurnsAwayOneShot) {
    Give(211102);
    ChangeWeapons();
    const int whole = Points();
    ShootAtMecha();
    // The first hit costs nothing and the second gets through, so a change of weapons pays for one
    // shot.
    EXPECT_EQ(Points(), whole);
    ShootAtMecha();
    EXPECT_LT(Points(), whole);
}

TEST_F(AbilityWordsTest, AFightBeginsWithChillHatAndLampAndEndsWithSoup) {
    for (uint32_t id : {211202, 251110, 241102, 251111}) Give(id);
    mecha.AdjustCurStructV(50);
    Order("fight");
    Run(1);
    // Called up a second after the fight began, so the chill must also reach those who come late.
    Enemy& latecomer = *Room().CallUp(2101, {9, 4});
    Run(0.5);
    EXPECT_EQ(latecomer.ColdSlowBuffList.Count(), 1);
    EXPECT_EQ(mecha.MyAutomataList.Count(), 1);
    const int whole = Points();
    // Two hits of 30 cost nothing and the next of 10 does: the protection is used up in between.
    Order("hurt 30; hurt 30");
    EXPECT_EQ(Points(), whole);
    Order("hurt 10");
    EXPECT_LT(Points(), whole);

    Run(2.7);
    // 3.2 seconds after the call-up the chill has passed.
    EXPECT_TRUE(latecomer.ColdSlowBuffList.IsEmpty());
    // Read after the hits and before the last kill, so that the 10 points can only come from the
    // end of the fight.
    const int structure = mecha.StructValue();
    Kill(latecomer);
    Run(8);
    EXPECT_EQ(mecha.StructValue(), structure + 10);
}

TEST_F(AbilityWordsTest, InTheDarkShotsLeaveMarksAndKillsRepair) {
    for (uint32_t id : {211100, 211104, 231102}) Give(id);
    Enemy &target = TargetAt({3, 0}), &first = TargetAt({3, 3}), &second = TargetAt({3, -3});
    mecha.AdjustCurStructV(50);
    // The same shot and kill with the lights on: no mark, and the structure stays at 50.
    Shoot();
    Kill(first);
    EXPECT_TRUE(target.PropertyDebuffList.IsEmpty());
    EXPECT_EQ(mecha.StructValue(), 50);

    CoolActively();
    Run(0.2);
    Shoot();
    Kill(second);
    EXPECT_FALSE(target.PropertyDebuffList.IsEmpty());
    // 50 and 3 for the one kill in the dark.
    EXPECT_EQ(mecha.StructValue(), 53);
}

TEST_F(AbilityWordsTest, HandFanCoolsTheWeaponUntilItIsOverheated) {
    TargetAt({3, 0});
    // Measures the net change over 0.3 seconds, the heat of the shot less what cools meanwhile.
    // Both readings contain the same cooling, so their difference is the ability's 10.
    const auto heatOfAShot = [&] {
        const float before = mecha.CurrentWeapon()->CurHeatValue();
        Shoot(0.3);
        return mecha.CurrentWeapon()->CurHeatValue() - before;
    };
    // Begins at 50 so that there is heat to take away.
    mecha.CurrentWeapon()->IncreaseHeat(50);
    const float usual = heatOfAShot();
    Give(211105);
    EXPECT_NEAR(heatOfAShot(), usual - 10, 0.5);
    Run(1);
    Overheat();
    EXPECT_GT(heatOfAShot(), -5);
}

TEST_F(AbilityWordsTest, WindowDownWorksOnTheMove) {
    Give(211106);
    mecha.Move({0, 1});
    Frames(2);
    // 12 percent less heat on the move, and back to 1 two frames after stopping.
    EXPECT_FLOAT_EQ(mecha.GlobalHeatIncreaseRate, 0.88f);
    mecha.Move({});
    Frames(2);
    EXPECT_FLOAT_EQ(mecha.GlobalHeatIncreaseRate, 1);
}

TEST_F(AbilityWordsTest, TwoCoolWeaponsAreADayWithoutAnAccident) {
    Give(211107);
    // Two frames pass before the reading, so that the rate can follow the state of the weapons.
    const auto rate = [this] {
        Frames(2);
        return DamageRate();
    };
    EXPECT_FLOAT_EQ(rate(), 1.12f);
    Overheat();
    EXPECT_EQ(rate(), 1);
    ChangeWeapons();
    EXPECT_EQ(rate(), 1) << "the other one is still hot";
}

TEST_F(AbilityWordsTest, ASnowmanThrowsUntilAWeaponOverheats) {
    Give(211204);
    Order("go 2 4.6"); // it stands against the wall
    Enemy& target = TargetAt({-1, 2});
    // Counts the whole pool, so no other gizmo may be about in this test.
    const auto snowmen = [] { return engine::Pool::Find("Gizmos")->Spawned().size(); };
    CoolActively();
    Run(2.9);
    EXPECT_EQ(snowmen(), 1u);
    // Two hits of 8 in 2.9 seconds. The same sum after the overheating shows that nothing was
    // thrown since.
    EXPECT_EQ(Lost(target), 2 * 8);
    EXPECT_FALSE(target.ColdSlowBuffList.IsEmpty());

    Overheat();
    Run(0.6);
    EXPECT_EQ(snowmen(), 0u);
    EXPECT_EQ(Lost(target), 2 * 8);
}

TEST_F(AbilityWordsTest, AnAdBlockerKnowsAPopUpFromAMite) {
    Give(211205);
    mecha.CurrentWeapon()->IncreaseHeat(100);
    // The heat adds up over the loop: the first kill takes nothing off the 100, the other two take
    // 30 each, to 70 and to 40.
    for (const auto& [enemy, heat] : {std::pair{1101, 100}, {1405, 70}, {1402, 40}}) {
        Kill(*Room().CallUp(enemy, {6, 0}));
        EXPECT_NEAR(mecha.CurrentWeapon()->CurHeatValue(), heat, 1) << enemy;
    }
}

// ---- Heat

TEST_F(AbilityWordsTest, OverheatingAddsDamageFireballsAndOneRingOfFire) {
    for (uint32_t id : {220100, 220202, 221102}) Give(id);
    Enemy &behind = TargetAt({-2.5f, 0}), &ahead = TargetAt({5, 0});
    Overheat();
    Shoot(0.8);
    EXPECT_NEAR(DamageRate(), 1.2, 0.001);
    // 40 is certain; 8 and 10 may each have landed by now or not, which gives 40, 48, 50 or 58.
    EXPECT_THAT(Lost(behind), testing::AnyOf(40, 48, 50, 58));
    EXPECT_TRUE(behind.FlameDotBuff);
    // 14 is the shot of 12 at a rate of 1.2, rounded down from 14.4; 17 comes on top of it.
    EXPECT_EQ(Lost(ahead), 14 + 17);
    Run(5);
    EXPECT_EQ(DamageRate(), 1);
}

TEST_F(AbilityWordsTest, OvenDoorBlowsEnemiesAwayAndBothBurnersFollow) {
    Give(221103);
    Give(221100);
    Enemy& near = TargetAt({-1.5f, 0});
    ChangeWeapons();
    // The control: a change with a cool weapon does nothing to the enemy.
    EXPECT_EQ(Lost(near), 0);
    Overheat();
    Run(1);
    ChangeWeapons();
    EXPECT_EQ(Lost(near), 30);
    // Pushed from -1.5 to beyond -2.5, away from the mecha.
    EXPECT_LT(near.Position().x, -2.5f);

    // The weapon now in hand is overheated as well, which the rate of 1.6 goes with. It is back to
    // 1 within 6.1 seconds.
    EXPECT_EQ(mecha.CurrentWeapon()->HeatState(), StateOfHeat::OverHeat);
    EXPECT_FLOAT_EQ(DamageRate(), 1.6f);
    Run(6.1);
    EXPECT_EQ(DamageRate(), 1);
}

TEST_F(AbilityWordsTest, SlowCookerGrowsWhileTheFireLasts) {
    Give(221101);
    Give(211100);
    Give(211101);
    CoolActively(); // or the rifle would overheat first
    const auto fireFor = [&](int frames) {
        while (frames-- > 0) mecha.CurrentWeapon()->HoldNormalKeyAction(), Frames(1);
    };
    fireFor(170);
    EXPECT_NEAR(DamageRate(), 1.15, 0.02);
    fireFor(200);
    // 170 frames gave about 0.15. At an even pace 370 would give about 0.33, so exactly 0.3 is the
    // ceiling.
    EXPECT_FLOAT_EQ(DamageRate(), 1.3f);
    mecha.CurrentWeapon()->ReleaseNormalKeyAction();
    Run(2);
    EXPECT_EQ(DamageRate(), 1);
}

TEST_F(AbilityWordsTest, SparksStackToFiveWithOneMoreLogAndSpreadAsAHazard) {
    for (uint32_t id : {220200, 221201}) Give(id);
    Enemy &target = TargetAt({3, 0}), &beside = TargetAt({3, 2.2f});
    for (int i = 0; i < 7; i++) Shoot(0.25);
    // Seven shots but five layers: the limit holds.
    EXPECT_EQ(target.FlameDotLayers, 5);
    // The neighbour stays unburnt until the next ability is given, so the spreading is that one's
    // work.
    EXPECT_FALSE(beside.FlameDotBuff);
    Give(221105);
    Run(1.3);
    EXPECT_TRUE(beside.FlameDotBuff);
}

TEST_F(AbilityWordsTest, BurnsGoOffByAnOverheatedHitAndByActiveCooling) {
    Give(221200);
    Give(221202);
    // The third target is never lit. It shows that active cooling hurts only those who burn.
    Enemy &ahead = TargetAt({3, 0}), &behind = TargetAt({-4, 0}), &cold = TargetAt({0, 3});
    Ignite(behind);
    CoolActively();
    Run(0.5);
    EXPECT_FALSE(behind.FlameDotBuff);
    EXPECT_EQ(Lost(behind), 40);
    EXPECT_EQ(Lost(cold), 0);

    Ignite(ahead);
    Shoot(0.3);
    // A shot from a weapon that is not overheated leaves the fire burning.
    EXPECT_TRUE(ahead.FlameDotBuff);
    Overheat();
    Shoot();
    EXPECT_FALSE(ahead.FlameDotBuff);
    // Two shots of 12 and the same 40 that active cooling set off on the other target.
    EXPECT_EQ(Lost(ahead), 12 + 12 + 40);
}

TEST_F(AbilityWordsTest, FullScuttleBurnsByTheTon) {
    Give(221204);
    Enemy& target = TargetAt({3, 0});
    Shoot(5);
    // The shot and about four times 11 from the fire. The mass is printed at a failure because the
    // burn depends on it.
    EXPECT_NEAR(Lost(target), 12 + 4 * 11, 4) << mecha.TotalMass();
}

TEST_F(AbilityWordsTest, AKillScattersEmbersPaysPowerAndTeaches) {
    for (uint32_t id : {221203, 230201, 231202}) Give(id);
    Enemy &victim = TargetAt({4, 0}), &beside = TargetAt({5.2f, 0});
    mecha.AdjustCurElecV(5);
    Kill(victim);
    // 5 and 1.5 for the kill.
    EXPECT_EQ(mecha.ElectricityValue(), 6.5f);
    EXPECT_EQ(mecha.CurAAbStrength, 2);
    Run(2);
    EXPECT_GT(Lost(beside), 0);
    // How many embers hit is left open, but each that does takes 8, so the sum is a multiple of
    // it.
    EXPECT_EQ(Lost(beside) % 8, 0);

    // Set by hand, so the next kill is number 121. At 2 for each kill that would be 242; the 200
    // shows a ceiling.
    mecha.KilledEnemyCount = 120;
    Kill(beside);
    EXPECT_EQ(mecha.CurAAbStrength, 200);
    EXPECT_EQ(mecha.CurAAbLevel(), LevelOfAAb::Lv3);
}

TEST_F(AbilityWordsTest, HotShotsCrackTheColdAndABreakFollows) {
    Give(221104);
    Give(221205);
    Enemy& target = TargetAt({3, 0});
    Ignite(target, "Chill");
    Shoot();
    // The target is cold, but the weapon is not yet hot: the shot does its plain 12 and nothing
    // cracks.
    EXPECT_EQ(Lost(target), 12);
    Overheat();
    Shoot();
    // Two shots of 12, and 25 for the crack.
    EXPECT_EQ(Lost(target), 2 * 12 + 25);

    // Waits for a state instead of a fixed time. The assertions on it end the test if the state
    // never comes, since the rates below would then mean nothing.
    const auto becomes = [&](StateOfHeat state) {
        return RunUntil([&] { return mecha.CurrentWeapon()->HeatState() == state; }, 20);
    };
    ASSERT_TRUE(becomes(StateOfHeat::Recovering));
    Frames(2);
    EXPECT_FLOAT_EQ(mecha.CurDamageVoidRate, 0.3f);
    ASSERT_TRUE(becomes(StateOfHeat::Normal));
    Frames(2);
    EXPECT_FLOAT_EQ(mecha.CurDamageVoidRate, 0);
    Shoot();
    EXPECT_EQ(Lost(target), 3 * 12 + 25) << "neither of them is in its state any more";
}

TEST_F(AbilityWordsTest, APreheatedWeaponIsChargedSooner) {
    Order("give 1000610");
    Run(1);
    // Times the hold from the first frame to the full charge. The release and the 3 seconds after
    // it let the next measurement start from an empty charge.
    const auto secondsToFull = [&] {
        const double begin = engine::Now();
        const auto isFull = [&] {
            mecha.CurrentWeapon()->HoldNormalKeyAction();
            return mecha.CurrentWeapon()->MyFireAb()->CurChargeLvState() == StateOfChargeLv::Max;
        };
        EXPECT_TRUE(RunUntil(isFull, 5));
        const double seconds = engine::Now() - begin;
        mecha.CurrentWeapon()->ReleaseNormalKeyAction();
        Run(3);
        return seconds;
    };
    EXPECT_NEAR(secondsToFull(), 1.2, 0.03);
    Give(221106);
    // 30 percent faster: 1.2 / 1.3 is about 0.92 seconds.
    EXPECT_NEAR(secondsToFull(), 1.2 / 1.3, 0.03);
}

// ---- Electric

TEST_F(AbilityWordsTest, WasteHeatPaysForAHotWeaponThatIsPutAway) {
    Give(231212);
    // Heat when put away and the power it pays: nothing for a cold weapon, about half for 14, and
    // 5 for 70.
    const std::pair<float, float> heatAndPower[] = {{0, 0}, {14, 2.5f}, {70, 5}};
    for (const auto& [heat, power] : heatAndPower) {
        // The wait lets the ability rest between payments. The power is set to 0 only after it, or
        // the recovery of those seconds would count too.
        Run(3);
        mecha.AdjustCurElecV(0);
        mecha.CurrentWeapon()->IncreaseHeat(heat);
        ChangeWeapons();
        EXPECT_NEAR(mecha.ElectricityValue(), power, 0.4f) << heat; // it recovers by itself, too
    }
    mecha.CurrentWeapon()->IncreaseHeat(70);
    ChangeWeapons(); // too soon
    // A second payment of 5 would bring it near 10.
    EXPECT_LT(mecha.ElectricityValue(), 6);
}

TEST_F(AbilityWordsTest, MarksExposeWithHighVoltageAndGrowAnAlternator) {
    Give(230100);
    Give(230109);
    Enemy &target = TargetAt({3, 0}), &beside = TargetAt({3, 2});
    for (int i = 0; i < 4; i++) Shoot(0.25);
    // Negative means that the target takes more: 15 percent after four shots, and nothing 7
    // seconds later.
    EXPECT_FLOAT_EQ(target.CurDamageVoidRate, -0.15f);
    Run(7);
    EXPECT_EQ(target.CurDamageVoidRate, 0);
    // Nothing has reached the neighbour so far, so the 24 points it loses below come from the
    // ability given next.
    EXPECT_EQ(Lost(beside), 0);

    Give(231104);
    for (int i = 0; i < 3; i++) Shoot(0.25);
    Run(1.7);
    EXPECT_EQ(Lost(beside), 4 * 6);
}

TEST_F(AbilityWordsTest, EarthingMarksAllNearbyUntilTheirAlternatorsGoOff) {
    Give(231101);
    Enemy &a = TargetAt({3, 0}), &b = TargetAt({3, 1.5f}), &c = TargetAt({4, 0.7f});
    UseSkill();
    Run(0.6);
    // One use of the skill hits all three for 20.
    EXPECT_THAT((std::array{Lost(a), Lost(b), Lost(c)}), testing::Each(20));

    Give(231104);
    Give(231105);
    for (int i = 0; i < 2; i++) UseSkill(), Run(0.6);
    // Three uses by now, at 20 each, and three discharges of 60. It is a lower bound, since more
    // of them may go off.
    EXPECT_GE(Lost(a), 3 * 20 + 3 * 60);
    // The marks are spent when the discharges are over.
    EXPECT_TRUE(a.PropertyDebuffList.IsEmpty());
}

TEST_F(AbilityWordsTest, FullPowerAddsDamageAndArcsUntilItIsSpent) {
    Enemy& near = TargetAt({-3, 0});
    Give(230200);
    Give(231203);
    Run(1.3);
    EXPECT_FLOAT_EQ(DamageRate(), 1.18f);
    // Three arcs of 8 in 1.3 seconds at full power. After the cost of 10 the sum stays, so no
    // further one was thrown.
    EXPECT_EQ(Lost(near), 3 * 8);
    mecha.CostElectricity(10);
    Run(1);
    EXPECT_EQ(DamageRate(), 1);
    EXPECT_EQ(Lost(near), 3 * 8);
}

TEST_F(AbilityWordsTest, LightningTakesATenthAndOfABossAHundredth) {
    Give(231204);
    Enemy& target = TargetAt({3, 0});
    Shoot(0.4);
    Shoot(1);
    // Two shots of 12 and 100 for the tenth, which means a target of 1000 points.
    EXPECT_EQ(Lost(target), 2 * 12 + 100);

    Give(251109);
    // The same target is made a boss, so only its class differs. The lightning then takes 10, a
    // hundredth.
    target.EnemyTotalClass = Enemy::TotalClassOfEnemy::Boss;
    Shoot();
    EXPECT_EQ(Lost(target), 3 * 12 + 100 + 10);
    // The count stands at 1 although this test has killed nobody; the target has lost just 146
    // points.
    EXPECT_EQ(mecha.KilledEnemyCount, 1);
}

TEST_F(AbilityWordsTest, GentleReminderFindsItsWayFromNearAndFar) {
    Give(231205);
    Enemy& target = TargetAt({2, 0});
    for (float distance : {2.0f, 4.0f, 8.0f}) {
        target.AssignNewPosition({distance, 0});
        // The losses add up over the loop, so each distance is measured from its own start: 12 for
        // the shot and 6 for the reminder.
        const int before = Lost(target);
        Shoot(2);
        EXPECT_EQ(Lost(target) - before, 12 + 6) << distance;
    }
}

TEST_F(AbilityWordsTest, BulletsSplitOnceAndTheDashThrowsSparks) {
    const auto shots = [] {
        return MainLevelScene::Instance()->PlayerProjectilePool().Spawned().size();
    };
    Give(231206);
    Give(231207);
    Enemy& target = TargetAt({3, 0});
    Shoot(0);
    RunUntil([&] { return Lost(target) != 0; }, 1);
    EXPECT_EQ(shots(), 3u);
    Run(3);
    // Three seconds later the target has still lost only the first 12, so the pieces do not hit it
    // again.
    EXPECT_EQ(Lost(target), 12);

    mecha.TriggerOnActiveEngineSkillPAb(*mecha.EngineMode(), 0);
    EXPECT_EQ(shots(), 6u);
}

TEST_F(AbilityWordsTest, PowerRecoversFasterAtItsEndAndTakesSmallHits) {
    Give(231208);
    Give(231209);
    const int whole = Points();
    ShootAtMecha();
    EXPECT_EQ(Points(), whole);
    // Power paid for the hit of 10 in place of points, and 20 of it are left.
    EXPECT_NEAR(mecha.ElectricityValue(), 20, 0.1);
    ShootAtMecha();
    EXPECT_LT(Points(), whole) << "it works once every 5 seconds";

    EXPECT_FLOAT_EQ(mecha.CurElecRecover, 0.5f);
    // Just past the 5 seconds, so the refusal below cannot be put down to the rest.
    Run(5.1);
    mecha.AdjustCurElecV(7);
    Frames(2);
    EXPECT_FLOAT_EQ(mecha.CurElecRecover, 1.3f);
    const int before = Points();
    // The hit is 10 and the power 7, too little to take it.
    ShootAtMecha();
    EXPECT_LT(Points(), before) << "the hit was larger than what is left";
}

TEST_F(AbilityWordsTest, DoNotRestartShutsDownWhoIsNearAndHitsHimHarder) {
    Give(231200);
    Enemy &near = TargetAt({2, 0}), &far = TargetAt({6, 0});
    UseSkill();
    Run(0.5);
    EXPECT_TRUE(near.IsShutDown());
    EXPECT_FALSE(far.IsShutDown());
    Shoot();
    // 18 instead of 12, half as much again for a target that is shut down.
    EXPECT_EQ(Lost(near), 18);
}

TEST_F(AbilityWordsTest, LuckyDipHoldsThreeSurprises) {
    Give(231210);
    std::set<std::string> drawn;
    // Were the three equally likely, one would be missing after 30 draws about once in 64,000
    // runs.
    for (int i = 0; i < 30; i++) {
        UseSkill();
        const auto shots = MainLevelScene::Instance()->PlayerProjectilePool().Spawned();
        // The 0.7 seconds at the end of a round must clear the pool, or the first shot in it could
        // be an old one.
        ASSERT_EQ(shots.size(), 1u);
        drawn.insert(shots[0]->Name());
        Run(0.7);
    }
    // The set sorts the names, so this is the order of the alphabet and not of the draw.
    EXPECT_THAT(drawn, testing::ElementsAre("FireRing", "FrostRing", "HeatWave"));
}

TEST_F(AbilityWordsTest, PulledPunchesCountAsHitsAndHurtNobody) {
    Give(231211);
    Give(230100);
    Enemy &near = TargetAt({2, 0}), &far = TargetAt({7, 0});
    UseSkill();
    Run(0.6);
    // The mark needs a hit, so it proves that the punch counted, while the loss of 0 proves that
    // it did no harm.
    EXPECT_FALSE(near.PropertyDebuffList.IsEmpty());
    EXPECT_TRUE(far.PropertyDebuffList.IsEmpty());
    EXPECT_EQ(Lost(near), 0);
}

// ---- Helpers

TEST_F(AbilityWordsTest, InternsFireAlongTakeTheBlameAndComeBack) {
    for (uint32_t id : {241100, 241101, 241105, 241106}) Give(id);
    Run(1.5);
    ASSERT_EQ(mecha.MyAutomataList.Count(), 2);
    Shoot(0.1);
    const auto shots = MainLevelScene::Instance()->PlayerProjectilePool().Spawned();
    EXPECT_EQ(std::ranges::count(shots, std::string("Second"), &engine::SceneObject::Name), 2);

    Order("hurt 500");
    Run(1);
    EXPECT_TRUE(mecha.IsAlive());
    // The mecha outlives a deadly hit with at least 42 points, at the price of one of its two
    // helpers.
    EXPECT_GE(mecha.StructValue(), 42);
    EXPECT_EQ(mecha.MyAutomataList.Count(), 1);
    Run(6);
    EXPECT_EQ(mecha.MyAutomataList.Count(), 2);
    // Both helpers are back, yet the rescue does not come a second time so soon.
    Order("hurt 500");
    EXPECT_FALSE(mecha.IsAlive());
}

TEST_F(AbilityWordsTest, AnAbilityRestsOnWhileItIsTakenOff) {
    for (uint32_t id : {241100, 241101, 241106}) Give(id);
    Run(1.5);
    // Used up by the hit, then taken off and given again 6 seconds later. Were the rest forgotten
    // with the removal, the second hit would not kill.
    Order("hurt 500; take 241106");
    Run(6);
    Give(241106);
    ASSERT_EQ(mecha.MyAutomataList.Count(), 2);
    Order("hurt 500");
    EXPECT_FALSE(mecha.IsAlive());
}

TEST_F(AbilityWordsTest, AnOnlyChildIsStrongUntilItGetsASibling) {
    Give(241110);
    EXPECT_FLOAT_EQ(mecha.CurAmDmgRate, 1);
    // The rate is 1 without a helper, 1.8 with a single one, and falls back to 1 when the second
    // arrives.
    for (const auto& [intern, rate] : {std::pair{241100u, 1.8f}, {241101u, 1.0f}}) {
        Give(intern);
        Run(1.5);
        EXPECT_FLOAT_EQ(mecha.CurAmDmgRate, rate);
    }
}

TEST_F(AbilityWordsTest, TeamBonusCountsUpToFiveHelpers) {
    Give(241112);
    EXPECT_FLOAT_EQ(DamageRate(), 1);
    // At 5 percent for a helper the rates stand for 1, 4 and 5 helpers; the last gift adds more,
    // but the bonus stays at 25 percent.
    for (const auto& [helpers, rate] :
         {std::pair{241100u, 1.05f}, {241151u, 1.2f}, {241101u, 1.25f}, {241150u, 1.25f}}) {
        Give(helpers);
        Run(1.5);
        EXPECT_FLOAT_EQ(DamageRate(), rate) << helpers;
    }
}

TEST_F(AbilityWordsTest, StickingPlasterMendsOnlyInAFight) {
    Order("targets off");
    Give(241111);
    mecha.AdjustCurStructV(50);
    // Without targets there is no fight, and 10 seconds mend nothing. With them, 40 seconds mend
    // about 10 points.
    Run(10);
    EXPECT_EQ(mecha.StructValue(), 50);
    Order("targets on");
    Run(40);
    EXPECT_NEAR(mecha.StructValue(), 60, 1);
}

TEST_F(AbilityWordsTest, BackSeatDriverSwingsTheBladeThatIsPutAway) {
    Give(241107);
    Enemy& target = TargetAt({2, 0});
    Shoot();
    Shoot(1.5);
    // Two shots of 12 from the weapon in hand; the 30 is the blade's.
    EXPECT_EQ(Lost(target), 2 * 12 + 30);
}

TEST_F(AbilityWordsTest, BackSeatDriverHoldsABeamAndCallsItsColumnDownOnTheEnemy) {
    MainLevelScene::Instance()->SetAutoAim(true);
    Enemy& target = TargetAt({4, 0});
    Give(241107);
    // The stored weapon and the least damage it must add in 2.5 seconds: 66 for the first and 48
    // for the second.
    for (const auto& [stored, damage] : {std::pair(1000710u, 6 * 11), {1001710u, 2 * 24}}) {
        mecha.InstallWeapon({}, stored);
        Run(1);
        const int before = Lost(target);
        Shoot(2.5);
        EXPECT_GE(Lost(target) - before, 12 + damage) << stored;
    }
}

TEST_F(AbilityWordsTest, GoodForPartsRepairsTheMechaAndNobodyElse) {
    Give(241108);
    Enemy &victim = TargetAt({1, 0}), &beside = TargetAt({1, 1});
    mecha.AdjustCurStructV(50);
    // Hurt beforehand so that a repair would show: its loss must still be 100 at the end.
    Hurt(beside, 100);
    Kill(victim);
    Run(2.2);
    // The mecha steps away for 2 seconds and returns, and the repair still comes to about 8
    // points.
    mecha.AssignNewPosition({-5, 0});
    Run(2);
    mecha.AssignNewPosition({0, 0});
    Run(4);
    EXPECT_NEAR(mecha.StructValue(), 58, 1);
    EXPECT_EQ(Lost(beside), 100);
}

// ---- Fortress

TEST_F(AbilityWordsTest, WhatPassesThroughAnEnemyDoesNotTurnRoundToHitHimAgain) {
    Order("give 1000810");
    Run(1);
    Give(251105);
    Enemy& target = TargetAt({3, 0});
    Shoot(3);
    // 27 points in three hits of 9. A shot that turned round for the same target would add to
    // them.
    EXPECT_EQ(Lost(target), 3 * 9);
}

TEST_F(AbilityWordsTest, StubbedToeNeedsATenthOfAllPoints) {
    Give(251112);
    Order("hurt 19");
    // A loss of 19 is below the tenth, so the rate stays at 1.
    EXPECT_EQ(DamageRate(), 1);
    Order("hurt 30"); // of which the shield of the armor keeps some off
    EXPECT_FLOAT_EQ(DamageRate(), 1.3f);
    Run(5.1);
    EXPECT_EQ(DamageRate(), 1);
}

TEST_F(AbilityWordsTest, SeniorityCountsTheLevelOfTheMecha) {
    Give(251114);
    EXPECT_FLOAT_EQ(DamageRate(), 1.08f);
    // Taken off and given anew after the experience, so the rate is worked out for the new level.
    mecha.AbilityComponent().TryUninstall(251114);
    ZoDirovu::Data::MechaData::Instance().AddExp(1e9f);
    Give(251114);
    EXPECT_NEAR(DamageRate(), 1.2, 0.001);
}

TEST_F(AbilityWordsTest, HoldingItInNeedsAFullChargeAndEndsWithTheShot) {
    Give(251113);
    // Returns the highest rate seen during the hold, not the last one, and does not release the
    // key: the caller decides when the shot leaves.
    const auto holdFor = [&](double seconds) {
        float most = 0;
        for (double end = engine::Now() + seconds; engine::Now() < end; Frames(1)) {
            mecha.CurrentWeapon()->HoldNormalKeyAction();
            most = std::max(most, mecha.CurDamageVoidRate);
        }
        return most;
    };
    Order("give 1000410");
    Run(1);
    EXPECT_EQ(holdFor(0.5), 0) << "what fires on as soon as it can holds nothing in";
    mecha.CurrentWeapon()->ReleaseNormalKeyAction();
    Run(1);

    Order("give 1001210");
    Run(1);
    EXPECT_EQ(holdFor(0.5), 0);
    // The key is still down from the line above, so the charge has had 2 seconds in total.
    EXPECT_FLOAT_EQ(holdFor(1.5), 0.35f);
    mecha.CurrentWeapon()->ReleaseNormalKeyAction();
    Run(1);
    EXPECT_FLOAT_EQ(mecha.CurDamageVoidRate, 0);
}

TEST_F(AbilityWordsTest, OnlyTheInquisitorIsObjectedTo) {
    Give(251115);
    Enemy& target = TargetAt({3, 0});
    const auto damageOfAShot = [&] {
        const int before = Lost(target);
        Shoot();
        return Lost(target) - before;
    };
    EXPECT_EQ(damageOfAShot(), 12);
    // Only the number of the target changes. The 25 on top can therefore only depend on it.
    target.EnemyId = 3401;
    EXPECT_EQ(damageOfAShot(), 12 + 25);
    EXPECT_EQ(damageOfAShot(), 12) << "it works once a second";
}

TEST_F(AbilityWordsTest, StandingStillProtectsAndRaisesAFence) {
    Give(251100);
    Give(251107);
    StandStill();
    Enemy& inside = TargetAt({-1.2f, 0.6f});
    EXPECT_FLOAT_EQ(mecha.CurDamageVoidRate, 0.2f);
    Run(1.45);
    // Two hits of 10 within 1.45 seconds; two more follow when the target comes back, 40 in total.
    EXPECT_EQ(Lost(inside), 2 * 10);

    inside.AssignNewPosition({-6, 0});
    Run(1);
    inside.AssignNewPosition({-1.2f, 0.6f});
    Run(1.2);
    EXPECT_EQ(Lost(inside), 4 * 10) << "who comes back is hurt again";

    // The fence may send the bullet back to its pool, so it is held by a reference that can become
    // empty. Gone or no longer working, either will do.
    const engine::SpawnRef<BasicProjectile> bullet = &EnemyBulletAt({0, -1.5f});
    Run(0.1);
    EXPECT_FALSE(bullet && bullet->IsWorking());

    Walk();
    EXPECT_FLOAT_EQ(mecha.CurDamageVoidRate, 0);
    // Read after the first steps. Nearly a second passes without another hit, so walking has taken
    // the fence down.
    const int lost = Lost(inside);
    Run(0.9);
    EXPECT_EQ(Lost(inside), lost);
}

TEST_F(AbilityWordsTest, ReplyAllShowsItsGuardUntilItHasAnsweredOrTheMechaMoves) {
    const auto rings = [] {
        return std::ranges::count(EffectPool().Spawned(), std::string("HeldGuard"),
                                  &engine::SceneObject::Name);
    };
    Give(251106);
    Enemy& target = TargetAt({5, -0.4f});
    // Seconds of standing and the guards then shown: 0.6 are too short, and after 5 it is still up
    // because nothing has hit the mecha.
    for (auto [stop, shown] : {std::pair{0.6, 0}, {5.0, 1}}) {
        StandStill();
        Run(stop);
        EXPECT_EQ(rings(), shown);
        Walk();
        EXPECT_EQ(rings(), 0);
    }

    mecha.AssignNewPosition({0, 0});
    StandStill();
    Run(1.6);
    const int whole = Points();
    ShootAtMecha();
    Run(1);
    EXPECT_EQ(Points(), whole);
    // The hit is answered with 18 and costs no points. The guard goes with it, so the next hit
    // gets through.
    EXPECT_EQ(Lost(target), 18);
    EXPECT_EQ(rings(), 0);
    ShootAtMecha();
    EXPECT_LT(Points(), whole);
}

TEST_F(AbilityWordsTest, HolePunchLetsTheBulletsOfGunsThrough) {
    Give(251105);
    // Stands in the line of fire, so that a bullet must pass it to reach the one behind.
    TargetAt({2.5f, 0});
    Enemy& behind = TargetAt({4, 0});
    for (int gun : {1000210, 1000410, 1000610}) {
        Order(fmt::format("give {}", gun));
        Run(1);
        mecha.AssignCurWeaponRotation(0);
        const int before = Lost(behind);
        // 40 frames of holding give guns that have to charge or fire in a row their time before
        // the last shot.
        for (int i = 0; i < 40; i++) mecha.CurrentWeapon()->HoldNormalKeyAction(), Frames(1);
        Shoot();
        EXPECT_GT(Lost(behind), before) << gun;
    }
}

TEST_F(AbilityWordsTest, BallastCountsTheTenthsOfTheLimitAsTheyChange) {
    Give(251104);
    EXPECT_FLOAT_EQ(DamageRate(), 1.12f);
    Order("give 1001410"); // a heavier weapon
    // The rate follows the mass up, and below the limit down, although the ability is given just
    // once.
    EXPECT_FLOAT_EQ(DamageRate(), 1.16f);
    Give(251103); // a higher limit
    EXPECT_FLOAT_EQ(DamageRate(), 1.12f);
}

TEST_F(AbilityWordsTest, ExcessBaggageCountsAboveFourFifthsOfTheLimit) {
    Give(251108);
    Frames(2);
    EXPECT_EQ(DamageRate(), 1);
    // The usual load stays under four fifths; this pushes it over, and the 25 percent come in one
    // step.
    mecha.AddMassFromTalentPool(800);
    Frames(2);
    EXPECT_EQ(DamageRate(), 1.25f);
}

} // namespace
