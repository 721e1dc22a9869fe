#pragma once

#include "abilities/ability_action.h"

#include <string>

// Puts its armor or engine into a state of its animation.
class Act_BodyEqPlayTargetAnim : public BodyEqAbAction {
public:
    static void Describe(engine::Fields<Act_BodyEqPlayTargetAnim>& fields);

protected:
    void ExecuteAction() override;

private:
    std::string BodyAnimStateName;
    float BodyAnimStateProcess = 0;  // where the clip begins, 0 to 1
    std::string IndiePAnimStateName; // plays on the body as well, and wins
    float IndiePAnimStateProcess = 0;
};

// The same for the part that moves by itself, which may also be given a flag.
class AbActPlayBEIndiePartAnim : public BodyEqAbAction {
public:
    enum class TypeOfPlay { PlayStateAnim, SetBoolCondition };

    static void Describe(engine::Fields<AbActPlayBEIndiePartAnim>& fields);

protected:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

private:
    TypeOfPlay PlayType = TypeOfPlay::PlayStateAnim;
    std::string TargetAnimSName;
    float TargetStateProcess = 0;
    std::string TargetBoolName;
    bool TargetBool = false;
};
