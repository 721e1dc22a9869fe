#pragma once

#include "abilities/ability_action.h"

class InquisitorHand_PunchHand;

// Questions about global values, about other conditions, and for the fights of bosses.
namespace AbActCondt {

class AbActCondGlobalBoolChecker : public AbActCondition {
public:
    static void Describe(engine::Fields<AbActCondGlobalBoolChecker>& fields);
    bool CheckCondition() override;

    Kelvane::GlobalBoolLocator m_locator;
    bool m_revertRslt = false;
};

// Any one of its conditions is enough. All of them are asked.
class AbActCondCombiner : public AbActCondition {
public:
    static void Describe(engine::Fields<AbActCondCombiner>& fields);
    void Init(BasicAbAction& action) override;
    bool CheckCondition() override;

    std::vector<engine::Ref<AbActCondition>> Conditions;
    bool m_RevertRes = false;
};

// Chooses what a launch action fires next, and passes if it could.
class LaunchActRandomChangePro : public AbActCondition {
public:
    static void Describe(engine::Fields<LaunchActRandomChangePro>& fields);
    bool CheckCondition() override;

    engine::Ref<BasicAbAction> LaunchAct;
    std::vector<engine::Ref<engine::SceneObject>> RandomProList;
};

// Each of these two takes a place in the brood as it passes, whether or not its action runs.
class CheckSmallSpiderNum : public AbActCondition {
public:
    static void Describe(engine::Fields<CheckSmallSpiderNum>& fields);
    bool CheckCondition() override;

    int MaxNum = 0;
};

class CheckSpawnerNum : public AbActCondition {
public:
    static void Describe(engine::Fields<CheckSpawnerNum>& fields);
    bool CheckCondition() override;

    int MaxNum = 0;
};

// A fist does no harm once it has struck a drill.
class InquisitorHandNotHitDrill : public AbActCondition {
public:
    static void Describe(engine::Fields<InquisitorHandNotHitDrill>& fields);
    bool CheckCondition() override;

    engine::Ref<InquisitorHand_PunchHand> RelHand;
};

} // namespace AbActCondt
