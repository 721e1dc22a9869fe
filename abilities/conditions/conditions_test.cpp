/*
 * Checks trigger conditions by making them from a class name and JSON fields, then comparing their
 * answer with the expected one. The fixture owns one action and its passive; a test puts an event
 * into the passive or changes the mecha, then hands a table of cases to Expect. Event and mecha
 * state last through a test, so the order of its steps matters. The last test builds its
 * conditions directly, because they refer to each other.
 */
#include "abilities/conditions/event_conditions.h"
#include "abilities/conditions/other_conditions.h"
#include "abilities/gear_skill.h"
#include "abilities/testing/ability_range.h"
#include "actions/launch/single_launch.h"
#include "engine/content/field_json.h"

#include <nlohmann/json.hpp>

namespace {

using namespace AbActCondt;

struct ConditionTest : AbilityRangeTest {
    // The trigger matters to CheckHurtDmgValue, which answers for the owner only under OnOwnerHurt
    // or OnBeHitted.
    BasicAbAction& action = AddAction<BasicAbAction>(TypeOfTriggerAction::OnOwnerHurt);
    // Must stay below action, since members are initialised in order of declaration and this one
    // is read from it.
    BasicPassiveAbility& passive = *action.RelativePAb;

    struct Case {
        const char* condition;
        const char* fields;
        bool passes;
    };
    void Expect(std::initializer_list<Case> cases) {
        for (const auto& [name, fields, passes] : cases) {
            engine::Component& made = action.Object().Add(*engine::FindClass(name));
            // Unknown fields are refused so that a misspelt name in a case does not quietly test
            // the default value.
            engine::FieldReader(engine::FieldReader::Unknown::Refused)
                .Read(made.Class(), &made, engine::Json::parse(fields));
            auto& condition = *made.As<AbActCondition>();
            condition.Init(action);
            EXPECT_EQ(condition.CheckCondition(), passes) << name << fields;
        }
    }
};

// No event has been given to the passive. Several rows ask the negative form, which a plain
// negation would let pass for a missing target or shot.
TEST_F(ConditionTest, WhatIsMissingInTheEventMeansNoHoweverItIsAsked) {
    Expect({{"AbActCondEnemyType", R"({"m_SameAsTargetType": false})", false},
            {"AbActCondTargetInColdSlow", R"({"NeedTargetInColdSlow": false})", false},
            {"AbActCondTargetInSpecialBuffState", R"({"m_Reversed": true})", false},
            {"AbActCondProFlameout", R"({"NeedFlameout": false})", false},
            {"ProIsCharged", R"({"NeedChargedPro": false})", false},
            {"NotOverheatProHit", "{}", false},
            {"CheckKilledTargetID", "{}", false},
            {"CheckSmallSpiderNum", R"({"MaxNum": 3})", false}});
}

TEST_F(ConditionTest, AskAboutWhoWasHitUnlessSomebodyHasHitTheOwner) {
    Enemy& crawler = *Room().CallUp(1102, {6, 0});
    Order("buff Freeze");
    // Only a hit target is given, so AbActCondEnemyType has no attacker and falls back to the
    // crawler.
    passive.GetParaByProHitAva(&crawler, nullptr, {});
    // The negative question about cold slow, refused without a target, passes here because the
    // target is known and not slowed.
    Expect({{"AbActCondEnemyType", "{}", true},
            {"AbActCondEnemyType", R"({"m_TargetEnemyType": "Boss"})", false},
            {"CheckHitTargetID", R"({"TargetID": 1102})", true},
            {"CheckHitTargetID", R"({"TargetID": 1101})", false},
            {"AbActCondTargetInFreeze", "{}", true},
            {"AbActCondTargetInColdSlow", R"({"NeedTargetInColdSlow": false})", true},
            {"AbActCondTargetInSpecialBuffState", R"({"m_TargetState": "FREEZE"})", true},
            {"AbActCondTargetInSpecialBuffState", R"({"m_TargetState": "COLD_SLOW"})", false},
            {"CheckHittedAvaIsInDot", "{}", false}});

    passive.GetParaByBeHittedTrigger(mecha, 20); // of 200 points, with 25 power
    // The attacker is now the mecha, which is no Enemy, so the type question fails. A rate of 0.1
    // puts the limit at exactly 20, where both Higher and Lower pass; 0.11 raises it to 22.
    // HurtedTarget fails because the trigger is not OnOwnerDmgAva.
    Expect({{"AbActCondEnemyType", "{}", false},
            {"CheckHurtDmgValue", R"({"CompareRate": 0.1})", true},
            {"CheckHurtDmgValue", R"({"CompareRate": 0.11})", false},
            {"CheckHurtDmgValue", R"({"CompareRate": 0.1, "CheckType": "Lower"})", true},
            {"CheckHurtDmgValue", R"({"CheckTarget": "HurtedTarget"})", false},
            {"AbActCompareHurtDmgWithProperty", "{}", false},
            {"AbActCompareHurtDmgWithProperty", R"({"m_CompareType": "SMALLER"})", true},
            {"AbActCompareHurtDmgWithProperty", R"({"m_CompareType": "HIGHER_EUQAL"})", false}});
}

TEST_F(ConditionTest, AskAboutTheMecha) {
    Give(231201);
    mecha.AdjustCurElecV(12.5f);
    // Adding the difference brings the total mass to exactly half the limit, so a threshold of 0.5
    // passes only with m_canEqual.
    mecha.AddMassFromTalentPool(mecha.CurMaxCarryWeight / 2 - mecha.TotalMass());
    // The list with two ids fails although the first is installed: one missing id is enough for a
    // no.
    Expect({{"AbActCondAbilityLv", R"({"m_CondParam": "EUQAL", "TargetAbilityLv": "Lv2"})", true},
            {"AbActCondAbilityLv", R"({"TargetAbilityLv": "Lv2"})", false},
            {"AbActCondAbilityInstallationStatusChecker", R"({"m_targetIds": [231201]})", true},
            {"AbActCondAbilityInstallationStatusChecker", R"({"m_targetIds": [231201, 210100]})",
             false},
            {"ElecValueRateLimit", R"({"RateOfElec": 0.5})", true},
            {"ElecValueRateLimit", R"({"RateOfElec": 0.4, "LimType": "LowerThan"})", false},
            {"CheckPlayerCarryWeightPercent", R"({"m_threshold": 0.5})", false},
            {"CheckPlayerCarryWeightPercent", R"({"m_threshold": 0.5, "m_canEqual": true})", true},
            {"AbActCondUAVNumber", R"({"TargetNum": 1})", true},
            {"AbActCondUAVNumber", R"({"TargetNum": 1, "PassCondition": "SMALL"})", false},
            {"AbActCondPlayerSpecialState", "{}", true},
            {"AbActCondPlayerSpecialState", R"({"TargetState": "IN_ANY_SPECIAL_STATE"})", false},
            {"CheckTrasformEState", "{}", true},
            {"CheckPlayerMovementInputValid", "{}", false}});
}

TEST_F(ConditionTest, AskAboutTheWeapons) {
    Overheat();
    // A weapon in SUPER_HEAT counts as overheated, but not as RECOVERING.
    Expect({{"WeaponMustOverHeat", "{}", true},
            {"WeaponMustNonOH", "{}", false},
            {"AbActCondWeaponHeatCond", R"({"TargetHeatState": "SUPER_HEAT"})", true},
            {"WeaponHeatCond", R"({"NeedBothWeaponInThisState": true})", false},
            {"WeaponHeatCond", R"({"TargetHeatState": "RECOVERING"})", false},
            {"CheckWeaponType", R"({"m_weaponType": "Projector"})", true},
            {"CheckWeaponType", R"({"m_weaponType": "Melee", "m_needEqual": false})", false},
            {"WeaponChargeComplete", "{}", false}});
}

TEST_F(ConditionTest, CombinerBindsItsConditionsAndAChooserNeedsSomethingToChoose) {
    auto& launch = AddAction<AbActLaunchSinglePro>();
    auto& chooser = Add<LaunchActRandomChangePro>();
    chooser.LaunchAct = &launch;
    auto& isBurning = Add<CheckHittedAvaIsInDot>();
    auto& either = Add<AbActCondCombiner>();
    either.Conditions = {&isBurning, &chooser};
    // Only the combiner is initialised here; it has to bind the conditions it holds, or the
    // burning check could not see the event.
    either.Init(action);
    passive.GetParaByProHitAva(&Target(), nullptr, {});
    // Both fail: the target does not burn yet and the chooser has an empty list.
    EXPECT_FALSE(either.CheckCondition());

    Order("buff PlayerFlames");
    // One passing condition is enough, as the chooser still has nothing to choose.
    EXPECT_TRUE(either.CheckCondition());
    chooser.RandomProList = {&Template("AbilityGroup/Shots/Spark")};
    either.m_RevertRes = true;
    // With something to choose both conditions pass, and the reversed result is a no.
    EXPECT_FALSE(either.CheckCondition());
    // The chooser did its work although the burning check before it had already passed, so the
    // combiner must not stop at the first yes. With a single entry the random choice has one
    // outcome.
    EXPECT_EQ(launch.TheProPre, chooser.RandomProList[0]);
}

} // namespace
