// The abilities of the table, each on the real mecha: it goes without leaving anything behind.

#include "abilities/pab_container.h"
#include "abilities/testing/ability_range.h"
#include "data/tables/ability_data.h"
#include "data/tables/buff_prefab_base.h"
#include "data/tables/equipment_data.h"
#include "enemies/automata/automata.h"
#include "equipment/basic_engine.h"

#include <gmock/gmock.h>

namespace {

using ZoDirovu::Data::AbilityData;

struct EveryAbilityTest : AbilityRangeTest {
    using Values = std::map<std::string, float>;

    // Puts what abilities may change into one map from name to number, so that two moments can be
    // compared as a whole and a difference shows under its name. Yes-or-no values become 0 or 1.
    Values ValuesNow() const {
        const Player& p = mecha;
        Values values{
            {"damage", p.GlobalDamageRate},
            {"damage taken", p.CurDamageVoidRate},
            {"against chilled", p.CurDmgRateToColdSlowObj},
            {"against frozen", p.CurDmgRateToFreezeObj},
            {"against shut down", p.CurDmgRateToShutDownObj},
            {"flames", p.CurFlameDotDmgRate},
            {"flame layers", ZoDirovu::Data::BuffPrefabBase::Instance().PlayerHotDotCurMaxSupNum()},
            {"cooling", p.CurActDissHeatRate},
            {"cooling wait", p.CurActDissHeatCD},
            {"overheat time", p.GlobalOverHeatTimeRate},
            {"recovery time", p.GlobalHeatRecoveringTimeRate},
            {"lights out", p.AdditSuperCoolTimeValue},
            {"in lights out", p.SuperCoolState() == SUPER_COOL_STATE::IN_SUPER_COOL},
            {"power", p.CurElecMaxLim},
            {"power recovery", p.CurElecRecover},
            {"strength", p.CurAAbStrength},
            {"cooldowns", p.GlobalPassiveAbCDRate},
            {"helpers' damage", p.CurAmDmgRate},
            {"shield", p.CurMaxShieldV},
            {"structure", p.CurMaxStructV},
            {"carry weight", p.CurMaxCarryWeight},
            {"pierces", p.ProThroughPAbList.Count()},
            {"time", engine::TimeScale()},
        };
        // The global flags join under their own names, which is how a test can ask for
        // "IsEnable231104" as it asks for "power".
        for (const auto& value : Kelvane::GlobalBool::Instance().Values())
            values[value.Name] = value.Value();
        return values;
    }

    // Counts spawned objects where ValuesNow reads numbers. An ability that restores each value
    // but leaves a buff or a shot in its pool shows up here.
    Values ThingsNow() const {
        const MainLevelScene& level = *MainLevelScene::Instance();
        return {{"passives", level.AbilityPool().Spawned().size()},
                {"buffs", level.BuffPool().Spawned().size()},
                {"shots", level.PlayerProjectilePool().Spawned().size()},
                {"helpers", mecha.MyAutomataList.Count()}};
    }

    // Something of everything that an ability may wait for.
    void LiveThroughAFight() {
        Order("heal; fight; explore; enemy 2101 3 0.5; enemy 1101 -4 2; enemy 1102 4 3");
        Run(1);
        for (int i = 0; i < 4; i++) Shoot(0.2);
        // From here to the static trigger, the events that passives wait for are set off one after
        // the other. The engine trigger is called directly with a cost of 0, so it does not depend
        // on a skill being released.
        CoolActively();
        UseSkill();
        mecha.TriggerOnActiveEngineSkillPAb(*mecha.EngineMode(), 0);
        mecha.StartOnKeepStaticPAb();
        Overheat();
        for (int i = 0; i < 4; i++) Shoot(0.2);
        // The weapon is switched twice in this method, so both get to overheat and the fight ends
        // with the one it began with.
        mecha.SwitchWeapon();
        Run(0.6);
        Overheat();
        mecha.SwitchWeapon();
        // Killing comes last, so that what waits for a kill still gets its event, and the run
        // after it lets the effects play.
        for (Enemy& enemy : Room().CurRoomAliveEnemyList) Kill(enemy);
        Run(0.7);
    }
};

TEST_F(EveryAbilityTest, LeavesNothingBehindWhenItIsTakenOffRightAfterAFight) {
    const auto calmDown = [&] {
        Order("heal");
        // Effects that run on time need to expire before the comparison, or they would look like
        // something left behind.
        Run(9);
        // Turrets and mines serve their time.
        for (Automata& helper : mecha.MyAutomataList)
            if (helper.Object().Name().find("Intern") == std::string::npos) helper.Suicide();
        // Gives the helpers that were just told to end themselves time to leave the pools.
        Run(2);
    };
    LiveThroughAFight();
    calmDown();
    // The yardstick is taken after a fight without the ability. What a fight changes by itself is
    // thus on both sides of the comparison, and only the ability's share can differ.
    const Values values = ValuesNow(), things = ThingsNow();

    for (const auto& [id, row] : AbilityData::Instance().Fixed()) {
        SCOPED_TRACE(id);
        ASSERT_TRUE(row->container);
        Give(id);
        LiveThroughAFight();
        // The ability is taken off before things calm down, while its buffs, shots and helpers may
        // still be active. Removing it has to cope with that.
        ASSERT_TRUE(mecha.AbilityComponent().TryUninstall(id));
        calmDown();
        // ContainerEq compares exactly, so a rate that comes back as 0.9999 instead of 1 fails.
        // The assertion ends the test at the first such ability, because those after it would
        // start from changed values.
        ASSERT_THAT(ValuesNow(), testing::ContainerEq(values));
        ASSERT_THAT(ThingsNow(), testing::ContainerEq(things));
    }
}

TEST_F(EveryAbilityTest, AllTogetherGetAlongWithEveryWeaponAndCore) {
    Order("invincible");
    std::vector<BasicPassiveAbility*> all; // more than any mecha has slots for
    for (const auto& [id, row] : AbilityData::Instance().Fixed())
        for (const auto& passivePre :
             dynamic_cast<const PAbContainer&>(*row->container).RelativePAbPreList) {
            // Installing straight on the mecha goes past the ability component. The pointers are
            // kept because these passives must later be uninstalled the same way.
            all.push_back(&passivePre->Find<BasicPassiveAbility>()->InstallOn(mecha));
            all.back()->UpdatePAbToLvEffect(1);
        }

    for (const auto& [id, row] : ZoDirovu::Data::EquipmentData::Instance().Fixed()) {
        // The leading digit of a seven-digit id tells the kind of equipment: 1203001 / 1000000
        // gives 1, a weapon, and 4100002 gives 4, a core.
        const bool isWeapon = id / 1000000 == 1, isCore = id / 1000000 == 4;
        if (!isWeapon && !isCore) continue;
        SCOPED_TRACE(id);
        Order(fmt::format("give {}", id));
        LiveThroughAFight();
        mecha.SwitchWeapon(); // the new one stays, as the weapon that is put away
        Run(0.6);
    }

    for (BasicPassiveAbility* passive : all) passive->Uninstall();
    // Here all helpers go, those with "Intern" in their name included.
    for (Automata& helper : mecha.MyAutomataList) helper.Suicide();
    Run(10);
    // Each shot that is still in the pool after ten seconds is reported by name. ADD_FAILURE does
    // not stop the loop, so one run lists them all.
    for (const auto* shot : MainLevelScene::Instance()->PlayerProjectilePool().Spawned())
        ADD_FAILURE() << shot->Name() << " never ends";
}

TEST_F(EveryAbilityTest, NothingOfThemComesHomeWithTheMecha) {
    // Taken before the abilities are given, since here the way home has to undo them: the test
    // never uninstalls one itself.
    const Values values = ValuesNow(), things = ThingsNow();
    for (uint32_t id : {230100, 220100, 221201, 231104, 231201, 231203, 241100, 251101, 251107})
        Give(id);
    LiveThroughAFight();

    MainLevelScene::Instance()->BackToBornPlace(LeaveDungeonReason::Manually);
    // The way home takes time, and the values are compared only after it.
    Run(8);
    EXPECT_THAT(ValuesNow(), testing::ContainerEq(values));
    EXPECT_THAT(ThingsNow(), testing::ContainerEq(things));
}

TEST_F(EveryAbilityTest, ThoseThatKeepAValueChangeThatOneAlone) {
    // A row gives an ability, the one value it may change and the number that value must reach.
    // For 210100 "cooling" has to read 0.45, and each other entry has to stay as it was.
    const struct {
        uint32_t id;
        const char* value;
        float becomes;
    } rows[] = {
        {210100, "cooling", 0.45f},
        {210102, "cooling wait", 3.75f},
        {210201, "against chilled", 1.2f},
        {211101, "lights out", 2},
        {211103, "cooldowns", 0.7f},
        {211200, "against frozen", 1.6f},
        {220101, "overheat time", 1.4f},
        {220102, "recovery time", 0.75f},
        {220201, "flames", 1.3f},
        {221201, "flame layers", 5},
        {230101, "power", 35},
        {230102, "power recovery", 0.9f},
        {231104, "IsEnable231104", 1},
        {231105, "IsEnable231105", 1},
        {231200, "against shut down", 1.5f},
        {231201, "strength", 100},
        {241104, "helpers' damage", 1.35f},
        {251101, "shield", 78},
        {251102, "structure", 175},
        {251103, "carry weight", 4320},
        {251104, "damage", 1.12f},
        {251105, "pierces", 1},
    };
    const Values before = ValuesNow();
    for (const auto& [id, value, becomes] : rows) {
        Give(id);
        // The lookup with at() throws for a name that was missing at the start, so a flag must
        // already be among the global values before its ability is given.
        for (const auto& [name, now] : ValuesNow())
            EXPECT_FLOAT_EQ(now, name == value ? becomes : before.at(name)) << id << ": " << name;
        // The next row is compared with the same starting values, so this ability must be gone by
        // then. Something it left would fail under the id of the next row.
        mecha.AbilityComponent().TryUninstall(id);
    }
}

} // namespace
