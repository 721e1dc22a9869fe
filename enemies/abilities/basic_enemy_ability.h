#pragma once

#include "enemies/abilities/behav_ability.h"

// A move of an enemy. Most need no class of their own: a clip and a list of actions make them.
class BasicEnemyAbility : public BehavAbility {
public:
    using StateOfEnAb = StateOfAb;

    static void Describe(engine::Fields<BasicEnemyAbility>& fields);

    StateOfEnAb EnemyAbState() const { return AbState(); }
    const ActionList& Actions() const final { return EnemyAbActionList; }

    void AssignRelativeObj(const AbilityOwner& owner) override;

    ActionList EnemyAbActionList;

    // For owners with several animators: which one plays these clips, or -1.
    int TargetAnimContIndex = -1;
    std::string TargetClipNameOnExe;
    std::string TargetClipNameOnEnd = "Idle";
    std::string TargetClipNameOnIdle = "Idle"; // when it is suspended

protected:
    void OnRunBegan() override;
    void OnRunOver(bool wasSuspended) override;
};
