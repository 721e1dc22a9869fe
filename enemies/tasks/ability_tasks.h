#pragma once

#include "enemies/tasks/task_bases.h"

// Runs one of the actor's abilities: success when that has ended, failure when it was refused or
// suspended. No ability works on without its task.
class BtActExeAbility : public BtActBehavAvaAction {
public:
    static void Describe(engine::Fields<BtActExeAbility>& fields);

    void OnAbilityEnd();
    void OnAbilitySuspended();

    void OnLoad() override;
    void OnStart() override;
    TaskStatus OnTick() override;
    void OnEnd() override;

    int TargetAbilityIndex = 0;

private:
    BehavAbility* Ability() const { return MyBehavAva->AbilityAt(TargetAbilityIndex); }
    void InitData();
    void Execute(BehavAbility& ability);
};

class ExeEnemyAbility : public BtActExeAbility {};
class ExeAmAbility : public BtActExeAbility {};

// Whether one of the actor's abilities cools down.
class BtCdtCheckAbCD : public BtCdtBehavAvaCondt {
public:
    enum class TargetOfCheck { AbNotInCD, AbInCD };

    static void Describe(engine::Fields<BtCdtCheckAbCD>& fields);

    TaskStatus OnTick() override;

protected:
    int m_abIndex = 0; // each kind has its own name for it

private:
    TargetOfCheck CheckTarget = TargetOfCheck::AbNotInCD;
};

class BtCdtCheckEnemyAbCD : public BtCdtCheckAbCD {
public:
    static void Describe(engine::Fields<BtCdtCheckEnemyAbCD>& fields);
};

class BtCdtCheckAmAbCD : public BtCdtCheckAbCD {
public:
    static void Describe(engine::Fields<BtCdtCheckAmAbCD>& fields);
};
