#pragma once

#include "abilities/ability_action.h"
#include "actors/player/player_types.h"
#include "engine/routine.h"

#include <optional>

class SoundEffectObj;

// Actions that put the player's mecha, or the game, into a state, most of them until they fail.

class AbActChangeSpecialKeyFunction : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActChangeSpecialKeyFunction>& fields);

    SPECIAL_KEY_FUNC_TYPE m_specialKeyFuncType = SPECIAL_KEY_FUNC_TYPE::ACTIVE_COOL;

private:
    bool CheckSpecificExtraCond() override { return MyPlayer && !HasSomethingToUndo(); }
    void ExecuteAction() override;
    void StopWork() override { UndoOnce(); }
    void Undo() override;
};

// The whole mecha blazes while its weapon is overheated.
class AbActAbleHeatVFXPermission : public BasicAbAction {
    bool CheckSpecificExtraCond() override { return MyPlayer && !HasSomethingToUndo(); }
    void ExecuteAction() override;
    void Undo() override;
};

class OpenProSpecialPermit : public BasicAbAction {
public:
    static void Describe(engine::Fields<OpenProSpecialPermit>& fields);

    bool BouncePermit = false;
    bool ThroughPermit = false;
    bool WeaponAimLaser = false;
    bool SpdUpAfterClear = false; // faster between fights

private:
    bool CheckSpecificExtraCond() override { return MyPlayer && RelativePAb; }
    void ExecuteAction() override { Permit(true); }
    void Undo() override { Permit(false); }

    void Permit(bool allow);
};

// As soon as the weapon in hand is idle.
class AbActSwitchWeapon : public BasicAbAction {
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override {
        return TypeOfTriggerAction::OnPlayerStoreWeapon;
    }
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

    engine::Routine SwitchWhenIdle();

    engine::RoutineHandle m_OnlineChecker;
};

// The weapon in hand fires with another one of its actions.
class AbActSwitchWFireAbFireAct : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActSwitchWFireAbFireAct>& fields);

    int TargetFireActSortIndex = 0;

private:
    bool CheckSpecificExtraCond() override { return FireAbInHand(); }
    void ExecuteAction() override;
    void Undo() override;

    BasicWeaponFireAb* FireAbInHand() const;

    engine::SpawnRef<BasicWeaponFireAb> EffectedFireAb;
};

// Afterwards the mecha is in the state that it had before the first of several executions.
class AbActChangeSuperCoolState : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActChangeSuperCoolState>& fields);

    SUPER_COOL_STATE TargetFlameoutState = SUPER_COOL_STATE::IN_SUPER_COOL;
    bool WithEffectTime = false;
    float EffectTime = 0;
    bool EffectWithPlayerBaseParam = true; // the player's bonuses lengthen it
    engine::Ref<SoundEffectObj> m_SFXOnChangeToTargetState;

private:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    void StopWork() override;
    void Undo() override;

    engine::Routine EndAfter(float seconds);

    std::optional<SUPER_COOL_STATE> m_OriFlameoutState; // while it has changed it
    engine::RoutineHandle m_CoroTimer;
};

// The engine that is installed has no common dash. After a change of engine it must run again.
class AbActBanCommonEngineDash : public BasicAbAction {
public:
    void OnDespawned() override;

private:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    void Undo() override;

    BasicBEActiveAb* Dash() const;
    AbActCondition& GetSpanwedCondition();

    engine::Ref<AbActCondition> m_SpawnedCondition;
    std::vector<engine::SpawnRef<BasicBEActiveAb>> m_banned;
};

class AbActBulletTime : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActBulletTime>& fields);

    void InitClock(float passiveWorkTime, float effectValue); // in real seconds

    void OnDespawned() override;

private:
    bool CheckSpecificExtraCond() override { return !HasSomethingToUndo(); }
    void ExecuteAction() override;
    void Undo() override;

    engine::Routine FailInTheEnd();

    float m_EffectValue = 1;     // the scale of time
    float m_PassiveWorkTime = 0; // seconds of the slowed game
    engine::RoutineHandle m_timer;
};
