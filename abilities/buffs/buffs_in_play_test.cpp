// Buffs between the real mecha and real enemies.

#include "abilities/ability_action.h"
#include "abilities/buffs/duration_buff.h"
#include "abilities/buffs/electric_mark.h"
#include "abilities/buffs/state_buffs.h"
#include "abilities/passive_ability.h"
#include "actions/buffs/add_buff.h"
#include "actions/buffs/buff_enemies.h"
#include "actors/radar_detecter.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "engine/testing/authored.h"
#include "engine/ui/label.h"
#include "game/effects/acting_effects.h"
#include "game/range/testing/played_range.h"
#include "ui/hud/player_buff_state_node.h"
#include "ui/hud/status_widgets.h"

#include <gtest/gtest.h>

namespace {

struct HurtEverybodyInTheRoom : BasicAbAction {
    void ExecuteAction() override {
        for (Enemy& enemy : Range::Room()->CurRoomAliveEnemyList)
            enemy.GetHittedJudgement(*this, {.damage = 9999});
    }
};

// Kills whom the flames have left, and hangs an effect on it.
struct FinishOffTheBurnt : BasicAbAction {
    // Counted so that a test can tell an end that was reported once from one reported twice or not
    // at all.
    int runs = 0;
    // A SpawnRef lets go of an effect that has been returned to the pool, so a test can ask it
    // whether the effect is still there.
    engine::SpawnRef<EffectAnimObj> smoke;

    void ExecuteAction() override {
        runs++;
        // Followed without a check: the action fits only a trigger whose event names the enemy
        // hurt by the flames, such as OnFlameDotEnd.
        Enemy& burnt = *Event().EnemyHurtByDot;
        burnt.GetHittedJudgement(*this, {.damage = 9999});
        smoke = burnt.SpawnEffectAtSpecificPos(
            &engine::Catalogue::Get().LoadTemplate("BuffGroup/Shared/MarkLevel1"), {}, {});
        smoke->AttachToAvatar(burnt);
    }
};

struct BuffsInPlayTest : testing::Test {
    // Has to stand before the player, which is taken from it while the fixture is being built.
    PlayedRange range;
    Player& player = range.Mecha();

    // Tests change the fields of what they get here, so it is a copy kept among the templates, and
    // the catalogue's own stays as it is.
    static engine::SceneObject& CopyOf(const std::string& buff) {
        return engine::Instantiate(
            engine::Catalogue::Get().LoadTemplate("BuffGroup/Shared/" + buff),
            &engine::SceneObject::Templates());
    }

    // The main action and the trigger are set before the ability is initialised, and attaching
    // comes last, when it knows its owner. The action is returned so that a test can fill in its
    // fields or read them later.
    template <class Action> Action& PlayerDoes(TypeOfTriggerAction trigger) {
        auto& pab = range.Add<BasicPassiveAbility>();
        auto& action = pab.Object().Add<Action>();
        pab.MainAction = &action;
        pab.TriggerActionType = trigger;
        pab.TriggerArea = AreaOfTrigger::GlobalTrigger;
        pab.InitAsBehavAvaOriginPAb(player);
        pab.AttachToOwner(false);
        return action;
    }

    // All that a property buff can reach, each by a number that follows from it.
    std::vector<float> Stats() const {
        // Whole numbers are cast, as a braced list of floats does not take an int that would be
        // narrowed. A stat that is missing here would make its property look as if it had no
        // effect in the test below.
        const Player& p = player;
        return {p.CurMoveSpeed, float(p.CurMaxShieldV), float(p.CurMaxStructV), p.CurWRotateSpeed,
                p.CurWExchangeSpdRate, p.CurElecMaxLim, p.CurElecRecover,
                float(p.CurMaxCarryWeight), p.CurFlameDotDmgRate, p.CurDmgRateToDotObj,
                p.CurDmgRateToShutDownObj, p.CurDmgRateToColdSlowObj, p.CurDmgRateToFreezeObj,
                p.CurShutDownTimeRate, p.CurExDmgRate2Shield, p.CurExDmgRate2Struct,
                float(p.CurAAbStrength), p.CurAmDmgRate, p.CurOHSelfDmgRate, p.CurActDissHeatRate,
                p.CurActDissHeatCD, p.AdditSuperCoolTimeValue, p.AdditSuperCoolTimePercent,
                float(p.AdditShieldCount()), p.AdditShieldValuePercent(),
                float(p.CurArmorPAbCDValue()), p.CurArmorPAbCDPercentParam(),
                float(p.CurEnginePAbCDValueParam()), p.CurEnginePAbCDPercentParam(),
                p.ExPassiveDissHeatRate(), p.ExPassiveDissHeatValue(), p.CurHightVoltageDmgRate,
                // Weapon and armor work theirs out from these.
                p.GlobalDamageRate, p.GlobalWDmgRate, p.GlobalDmgVoidDeltaValue,
                p.GlobalAttackSpeedRate, p.GlobalCritChanceDeltaValue, p.GlobalCritDmgDeltaValue,
                p.GlobalAccuracyRate, p.GlobalHeatIncreaseRate, p.GlobalOverHeatTimeRate,
                p.GlobalHeatRecoveringTimeRate, p.GlobalWeaponChargeSpdRate};
    }
};

// Each property goes through the same round: place it, compare all the stats, remove it, compare
// again.
TEST_F(BuffsInPlayTest, EveryPropertyChangesAStatOfItsOwnAndLeavesItAsItWas) {
    using enum TypeOfProperty;
    engine::SceneObject& bonus = CopyOf("Bonus");
    const std::vector<float> before = Stats();
    // It begins with the untouched stats, so the insertion fails for a property that changes
    // nothing, and also for one that has the same effect as an earlier one.
    std::set<std::vector<float>> seen{before};

    // The bound is a property by name, so one that is added behind it in the enum is not covered
    // until the bound moves.
    for (int number = 1; number <= int(DmgRateToHighVoltageShutdownObj); number++) {
        const auto property = bonus.Find<PropertyBuff>()->PropertyType = TypeOfProperty(number);
        SCOPED_TRACE(engine::NameOf(property));
        Buff* buff = player.PlaceBuff(bonus, player, {.effectValue = 1.3f});
        // Just these two are refused, even by the player; for any other a null would be a failure.
        // The assertion stops the test before a missing buff could be used.
        ASSERT_EQ(!buff, property == DmgRateToOHPlayer || property == ElectricMark);
        if (!buff) continue;

        // These two are accepted but move none of the listed numbers, so their stats must already
        // be in the set.
        const bool isNoStat = property == TargetPlayerPAbCD || property == ElecRecoverOnce;
        EXPECT_EQ(seen.insert(Stats()).second, !isNoStat);
        buff->RemoveSelfFromTargetAva();
        // Exact, with no tolerance, and needed for the next round too, which relies on starting
        // from the same stats.
        EXPECT_EQ(Stats(), before);
    }
}

// Each layer is worth 5. Two layers give 10; of the next two only one fits under the limit of 3,
// so 5 more are given and not 10. The end of the buff leaves the 15 alone, as this is a gift and
// no stat.
TEST_F(BuffsInPlayTest, ElectricityIsGivenOnceForEachLayerAndNotTakenBack) {
    engine::SceneObject& charge = CopyOf("Bonus");
    charge.Find<PropertyBuff>()->PropertyType = TypeOfProperty::ElecRecoverOnce;
    player.AdjustCurElecV(0);
    const auto place = [&](int layers) {
        player.PlaceBuff(charge, player, {.effectValue = 0.2f, .duration = 1, .maxLayers = 3},
                         {{.layers = layers}});
    };
    place(2);
    EXPECT_EQ(player.ElectricityValue(), 10);
    place(2); // there is room for one
    EXPECT_EQ(player.ElectricityValue(), 15);
    // The helper drops what PlaceBuff returns, so the buff is reached through the player's note of
    // the last one added.
    player.AddedBuffThisTime->RemoveSelfFromTargetAva();
    EXPECT_EQ(player.ElectricityValue(), 15);
}

TEST_F(BuffsInPlayTest, IconIsInTheRowForAsLongAsItsBuffWorks) {
    // Searched for anew at each call, since the icon comes and goes with the buff and a kept
    // pointer would not tell.
    const auto icons = [&] { return range.world.FindFirst<PlayerBuffStateNode>(); };
    range.Order("buff Chill");
    EXPECT_FALSE(icons());
    range.Order("buff Chill player");
    EXPECT_TRUE(icons());
    range.Run(8.1);
    EXPECT_FALSE(icons());
}

// Three debuffs, two of them equal, make two icons, and the first one carries the count. The short
// run gives the widget time to catch up.
TEST_F(BuffsInPlayTest, EqualDebuffsShareAnIconWithTheirCount) {
    range.Order("passive People/Gifts/Meetings; passive People/Gifts/Curry; "
                "passive People/Gifts/Meetings");
    range.Run(0.2);
    const auto& icons = Kelvane::Widget::Get<BuffStatusWidget>().DebuffIconRoot().Children();
    // Children that are switched off do not count as icons in the row.
    EXPECT_EQ(std::ranges::count_if(icons, &engine::SceneObject::Active), 2);
    EXPECT_EQ(icons[0]->FindBelow<engine::Label>()->Text(), "2");
}

// Here it is one buff with two layers, not two buffs, and the label has to show the layers in the
// same way.
TEST_F(BuffsInPlayTest, DebuffThatStacksShowsItsLayers) {
    engine::SceneObject& malus = CopyOf("Malus");
    auto& debuff = *malus.Find<PropertyBuff>();
    debuff.PropertyType = TypeOfProperty::MoveSpeed;
    debuff.SelfIcon = true;
    debuff.BuffIcon = &engine::Catalogue::Get().Load<engine::Picture>("IconGroup/BuffGroup/Skill");
    player.PlaceBuff(malus, player, {.effectValue = 0.1f, .maxLayers = 3}, {{.layers = 2}});
    range.Run(0.2);
    const auto& icon = *range.world.FindFirst<PlayerBuffStateNode>();
    const auto& layers = *icon.Object().FindBelow<engine::Label>();
    EXPECT_TRUE(layers.Enabled());
    EXPECT_EQ(layers.Text(), "2");
}

// The flames are lit by order and kill in a later hop, with no shot of the player's involved;
// still the kill has to be counted, and once.
TEST_F(BuffsInPlayTest, FlamesThatKillAreThePlayersKill) {
    Enemy& target = range.Target();
    target.AdjustCurStructV(25);
    range.Order("buff PlayerFlames 0; buff PlayerFlames 0");
    EXPECT_EQ(target.FlameDotLayers, 2);
    range.Run(1.2);
    EXPECT_EQ(player.KilledEnemyCount, 1);
    // Time for whatever is seen at the end of the flames, after which no buff may be left out of
    // the pool.
    range.Run(1);
    EXPECT_TRUE(BasicAvatar::BuffPool().Spawned().empty());
}

// One kill sets off the action, which kills the next enemy, which sets it off again while the
// first round is still going on. Three enemies must give 3 and not more, although several rounds
// may come upon the same one.
TEST_F(BuffsInPlayTest, KillsThatSetOffKillsAreEachCreditedOnce) {
    PlayerDoes<HurtEverybodyInTheRoom>(TypeOfTriggerAction::OnPlayerKillEnermy);
    range.Target().GetHittedJudgement(player, {.damage = 9999});
    EXPECT_TRUE(range.Room().Targets().empty());
    EXPECT_EQ(player.KilledEnemyCount, 3);
}

// The target goes back to the pool while it burns, without dying. That ends the flames and runs
// the action, which strikes at an enemy already on its way out and hangs an effect on it. The blow
// may not count as a kill, and the effect may not stay behind.
TEST_F(BuffsInPlayTest, WhoIsTakenOffTheStageBurningIsNotKilledAndTakesNothingAlong) {
    const auto& action = PlayerDoes<FinishOffTheBurnt>(TypeOfTriggerAction::OnFlameDotEnd);
    range.Order("buff PlayerFlames 0");
    engine::Despawn(range.Target().Object());
    EXPECT_EQ(action.runs, 1);
    EXPECT_EQ(player.KilledEnemyCount, 0);
    EXPECT_FALSE(action.smoke);
}

// The action reaches those who are in the room at the moment it runs: the first enemy is slowed to
// 1 - 0.25 = 0.75, while the one called up after the hit keeps its speed. After 0.6 seconds the
// 0.5 of the buff are over.
TEST_F(BuffsInPlayTest, RoomIsChilledForATimeAndWhoComesLaterIsSpared) {
    auto& chill = PlayerDoes<AbActBuffRoomEnemy>(TypeOfTriggerAction::OnOwnerHurt);
    engine::Authored<engine::Ref<engine::SceneObject>>(chill, "RelativeBuffPre") = &CopyOf("Chill");
    engine::Authored<float>(chill, "PropertyEffectRate") = 0.25f;
    engine::Authored<float>(chill, "EffectTime") = 0.5f;

    const Enemy& first = *range.Room().CallUp(1101, {10, 0});
    range.Order("hurt 1");
    const Enemy& latecomer = *range.Room().CallUp(1101, {-10, 3});
    EXPECT_EQ(first.GlobalMoveSpeedRate.Value(), 0.75f);
    EXPECT_TRUE(latecomer.ColdSlowBuffList.IsEmpty());
    range.Run(0.6);
    EXPECT_TRUE(first.ColdSlowBuffList.IsEmpty());
}

TEST_F(BuffsInPlayTest, EnemyChillsWhomItIsAfterWithAnEffectBeforeItself) {
    auto& pab = range.Add<BasicPassiveAbility>();
    auto& chill = pab.Object().Add<AbActEnemyAddBuff>();
    chill.AddToAvaType = AbActAddOneBuff::TypeOfAddToAva::AddToTargetOfEnemy;
    chill.RelativeBuffPre = &CopyOf("Chill");
    engine::Authored<engine::Ref<EffectAnimObj>>(chill, "AddEffect") =
        CopyOf("MarkLevel1").Find<EffectAnimObj>();
    pab.MainAction = &chill;
    pab.InitAsBehavAvaOriginPAb(range.Target());
    // Without a target the ability reports failure; the same call works as soon as the enemy has
    // one.
    EXPECT_FALSE(pab.PAbReadyToWork()); // it is after nobody

    range.Target().TargetAvatar = &player;
    // Compared with the number from before, as other effects may be out of the pool already.
    const size_t effects = EffectPool().Spawned().size();
    pab.PAbReadyToWork();
    EXPECT_EQ(player.ColdSlowBuffList.Count(), 1);
    EXPECT_EQ(EffectPool().Spawned().size(), effects + 1);
}

// The action may run again and again while enemies arrive: who has the buff is passed over, and
// who is new gets it. It has no duration, so the failure has to take it from both.
TEST_F(BuffsInPlayTest, RoomIsChilledOnceForEachEnemyUntilTheActionFails) {
    auto& pab = range.Add<BasicPassiveAbility>();
    auto& chill = pab.Object().Add<AbActAddTimelessBuffRoomEnemy>();
    engine::Authored<engine::Ref<engine::SceneObject>>(chill, "m_BuffPrefab") = &CopyOf("Chill");
    engine::Authored<bool>(chill, "m_IsSingleton") = true;
    pab.MainAction = &chill;
    pab.InitAsBehavAvaOriginPAb(player);
    EXPECT_FALSE(pab.PAbReadyToWork()); // there is no fight

    const Enemy& first = *range.Room().CallUp(1101, {6, 0});
    pab.PAbReadyToWork();
    const Enemy& latecomer = *range.Room().CallUp(1101, {-6, 3});
    pab.PAbReadyToWork();
    EXPECT_EQ(first.ColdSlowBuffList.Count(), 1);
    EXPECT_EQ(latecomer.ColdSlowBuffList.Count(), 1);
    chill.FailureAction();
    EXPECT_TRUE(first.ColdSlowBuffList.IsEmpty() && latecomer.ColdSlowBuffList.IsEmpty());
}

// A limit with a duration is refused by a boss, who can still move. The same Freeze without one is
// accepted and holds beyond the second that the first would have lasted.
TEST_F(BuffsInPlayTest, BossShakesOffALimitThatWouldPassByItself) {
    Enemy& boss = range.Target();
    boss.EnemyTotalClass = Enemy::TotalClassOfEnemy::Boss;
    boss.PlaceBuff(CopyOf("Freeze"), player, {.duration = 1});
    EXPECT_TRUE(boss.CanMove);
    boss.PlaceBuff(CopyOf("Freeze"), player, {});
    range.Run(1.5);
    EXPECT_FALSE(boss.CanMove);
}

// The bonus raises the shield from 1 hit to 4, and two are used. Without the bonus it is back to
// 1, less than it has already taken, yet it stays until the next hit, swallows that whole and only
// then breaks. So the player's own 60 are untouched after three hits.
TEST_F(BuffsInPlayTest, ExtraShieldGrowsWithThePlayersBonusButNeverBreaksWithoutAHit) {
    engine::SceneObject& guard = CopyOf("ShieldByHits");
    guard.Find<AdditShieldBuff>()->EffectByPlayerAdditShieldParam = true;
    player.PlaceBuff(guard, player, {.shield = {{DMG_CALC_TYPE::COUNT, 1}}});
    player.EffectOnAdditShieldCount(3);
    range.Order("hurt 9; hurt 9");
    player.EffectOnAdditShieldCount(-3);
    range.Order("hurt 9");
    EXPECT_EQ(player.ShieldValue(), 60);
    EXPECT_TRUE(player.AdditShieldBuffList.IsEmpty());
}

TEST_F(BuffsInPlayTest, AlternatorsGoOffWhenThreeHaveComeTogether) {
    // Counted by buff and not by layer, so the two marks placed on the player, which merge, are
    // one.
    const auto marks = [&] {
        return std::ranges::count_if(BasicAvatar::BuffPool().Spawned(), [](auto* buff) {
            return buff->template Find<ElectricMark>();
        });
    };
    // The player and two enemies are marked, which is not enough. The mark on a third enemy sets
    // the alternators off, and they take every mark along, the player's included.
    range.Order("give 231104 231105; buff Mark; buff Mark; buff Mark 0; buff Mark 1");
    range.Run(1);
    EXPECT_TRUE(range.world.FindFirst<Alternator>());
    EXPECT_EQ(marks(), 3);

    range.Order("buff Mark 2");
    range.Run(1);
    EXPECT_FALSE(range.world.FindFirst<Alternator>());
    EXPECT_EQ(marks(), 0);
}

TEST_F(BuffsInPlayTest, RadarPicksEnemiesByWhatAilsThem) {
    using enum RadarDetecter::ExtraRuleOfSearch;
    range.Order("buff PlayerFlames 0; buff PlayerFlames 2; buff PlayerFlames 2");
    range.Run(0.1); // the first hop has left them 97, 100 and 99 of a hundred
    // The order matters as much as the choice. Lower health comes first: 97, 99, 100. More layers
    // come first: enemy 2 with two, then enemy 0 with one, while enemy 1 has none and is left out.
    const std::pair<RadarDetecter::ExtraRuleOfSearch, std::vector<size_t>> cases[] = {
        {GetEnemyWithLowerHPRate, {0, 2, 1}},
        {GetEnemyWithDotLayers, {2, 0}},
        {GetEnemyWithShieldValue, {1}}};

    auto& radar = range.Add<RadarDetecter>();
    radar.AssignSearchData({.layers = engine::LayerBits(10, 12), .radius = 20});
    for (const auto& [rule, numbers] : cases) {
        radar.ExtraSearchRule = rule;
        radar.StartSearchingTarget();
        // The search is only started by the call above; its result is read after some time has
        // run.
        range.Run(0.1);
        decltype(radar.FinalTargetObjList) expected;
        for (size_t number : numbers) expected.push_back(&range.Target(number).Object());
        EXPECT_EQ(radar.FinalTargetObjList, expected) << engine::NameOf(rule);
    }
}

TEST_F(BuffsInPlayTest, HopsFollowTheLoadOfTheMecha) {
    using Param = AbstractDurBuffDynParam;
    auto& byLoad = range.Add<DurBuffParamCurWeight>();
    byLoad.BaseValue = 100;
    byLoad.EffectValueInEachRate = 0.01f;
    // 10 above the base of 100 make 10 * 0.01 = 0.1, and 100 * 1.1 = 110. With PLUS, 200 above it
    // add 2 and give 102. Below the base the 7 passed in comes back unchanged, unless lowering is
    // allowed: then 100 * 0.9 = 90.
    const struct {
        int mass;
        Param::EFFECT_TYPE effect;
        bool alsoLowers;
        float value;
    } cases[] = {{110, Param::EFFECT_TYPE::MUL, false, 110},
                 {90, Param::EFFECT_TYPE::MUL, false, 7},
                 {90, Param::EFFECT_TYPE::MUL, true, 90},
                 {300, Param::EFFECT_TYPE::PLUS, false, 102}};
    for (const auto& [mass, effect, alsoLowers, value] : cases) {
        player.ListenableTotalMass.SetValue(mass);
        byLoad.EffectType = effect;
        byLoad.EffectNegativeValue = alsoLowers;
        EXPECT_FLOAT_EQ(byLoad.GetActuEffectValue(7), value);
    }
}

} // namespace
