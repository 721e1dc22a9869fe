#pragma once

#include "abilities/basic_ability.h"
#include "engine/routine.h"
#include "engine/signal.h"

#include <span>
#include <string>

class BasicAbAction;
class BehavAvatar;
class BtActExeAbility;
class Buff;

// One move of an enemy or an automaton. Its tree starts it, and it plays a clip. The events of the
// clip run its actions and end it, unless a fixed time does. Then it cools down.
class BehavAbility : public BasicAbility {
public:
    enum class StateOfAb { Ready, Working, InCD };
    using ActionList = std::vector<engine::Ref<BasicAbAction>>;

    static void Describe(engine::Fields<BehavAbility>& fields);

    engine::Signal<> OnAbEndEvent; // also when it is suspended

    StateOfAb AbState() const { return m_state; }
    bool IsWorking() const { return m_state == StateOfAb::Working; }
    virtual const ActionList& Actions() const = 0;

    virtual void CheckAbExeCondition(); // the answer is IfPassExeCondt
    virtual void ReadyToExeAbility();   // checks, and begins if it may
    virtual void ExeAbilityFunc();
    virtual void EndAbility();
    void SuspendAbility() override; // without a cooldown

    // Only its own actions; and it executes none once the run is over.
    virtual void ExecuteAssignedMyAct(BasicAbAction& theAct);
    void FailAssignedMyAct(BasicAbAction& theAct);

    void TriggerOnAbEndEventOnChild() { RaiseEvent(OnAbEndEvent); }

    void EnterCoolDown() override;
    void FinishCoolDown() override;

    void OnDespawned() override;

    // ---- From the template. An empty name of a state means none.

    std::string TargetBodyAnimStateName;
    std::string TargetIndiWeaponAnimStateName;
    bool IfAssignNewAnimStateOnEnd = false; // these two instead of idle:
    std::string NewBodyAnimStateOnEnd;
    std::string NewIndieWAnimStateOnEnd;
    bool IfChangeIdleSNameOnEndAb = false; // these two are idle from then on:
    std::string NewBodyIdleAnimSName;
    std::string NewIndWIdleAnimSName;
    bool IfForceFaceToTarget = false;
    bool NeedStopMoving = true;
    bool UnStoppableDuringAb = false;
    bool InvincibleDuringAb = false;
    bool IfEndByFixedTime = false;
    float DurationTime = 1;
    bool IfEnterCDInOrigin = false;
    bool ClearEndEventAfterExeIt = true;

    // ---- Of this run

    engine::Ref<BtActExeAbility> MyBtTask; // which took it last
    bool IfPassExeCondt = false;
    bool BeFailedFlag = false; // the run has ended or was suspended

protected:
    static constexpr float k_shortestCooldown = 0.1f;

    void InitOriginProp() override;

    BehavAvatar& Owner() const;
    bool OwnerCanPose() const; // alive and not shut down

    template <class... Args> void RaiseEvent(engine::Signal<Args...>& event, auto&... args) const {
        (ClearEndEventAfterExeIt ? std::exchange(event, {}) : event.Copy()).Raise(args...);
    }

    // The last step of binding: ready, its actions bound, and cooling if it begins so.
    void BindActions();

    // What a kind holds for as long as a run lasts.
    virtual void OnRunBegan() {}
    virtual void OnRunOver(bool /*wasSuspended*/) {}

    // The run and the end of an ability that costs its owner's life.
    void DestroyOwner(std::string_view deathClip);
    void EndAfterOwnersDeath();

private:
    void TakeStance();
    void ReturnToIdle();
    void PoseAfterRun();
    void ReleaseBuffs();
    engine::Routine EndAbilityAfterTime();

    StateOfAb m_state = StateOfAb::Ready;
    engine::SpawnRef<Buff> m_UnstoppableBuff;
    engine::SpawnRef<Buff> m_InvincibleBuff;
    engine::RoutineHandle EndAbAfterTimeCoro;
};
