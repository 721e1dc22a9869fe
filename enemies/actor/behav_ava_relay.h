#pragma once

#include "engine/component.h"

#include <vector>

class BasicAbAction;
class BehavAbility;
class BehavAvatar;

// Stands beside the animator of an actor's body or weapon, and passes on what the clips call.
// Numbers beyond their lists are ignored.
class BehavAvaRelay : public engine::Component {
public:
    static void Describe(engine::Fields<BehavAvaRelay>& fields);

    virtual void BindTo(BehavAvatar& owner) = 0;

    void ExeAbActByIndex(int actIndex);
    void FailureAbActByIndex(int actIndex);
    void EndAbilityByAbIndex(int abIndex);

    std::vector<engine::Ref<BasicAbAction>> AbActListRelatedWithAnimEvent;

private:
    virtual const BehavAvatar& BoundActor() const = 0;
    void TellAbility(void (BehavAbility::*what)(BasicAbAction&), int actIndex) const;
};
