#pragma once

#include "abilities/trigger_types.h"
#include "engine/component.h"
#include "engine/signal.h"
#include "foundation/persistence/midrun.h"
#include "foundation/values/global_values.h"

class BasicAbAction;
class BasicAbility;
class BasicArmor;
class BasicBEActiveAb;
class BasicEnemyAbility;
class BasicEngine;
class BasicGizmos;
class BasicPassiveAbility;
class BasicTrap;
class BasicWeaponFireAb;
class EffectAnimObj;
class Player;

namespace AbActCondt {

// A question that must be answered with yes for an action to run. It is asked anew each time.
class AbActCondition : public engine::Component {
public:
    virtual void Init(BasicAbAction& action);
    virtual bool CheckCondition() = 0;

protected:
    // One that no action has bound sees the scene's player, and an event in which nothing happened.
    Player* MyPlayer() const;
    const TriggerEvent& Event() const;

    engine::Ref<BasicAbAction> MyAbAct;
    engine::Ref<BasicPassiveAbility> MyPAb;
};

} // namespace AbActCondt
using AbActCondt::AbActCondition;

// One step of an ability or a gizmo: launch, buff, move, show. A new kind says what it does in
// ExecuteAction, and as far as it needs them:
//     CheckSpecificExtraCond  whether it can run now
//     StopWork                how what is still going on ends, at a failure or a suspension
//     Undo                    how a failure takes back what it did
// No frame hook is overridden here, so that idle actions cost nothing: use a routine.
class BasicAbAction : public engine::Component, public IMidwaySaveable {
public:
    enum class StateOfAbAction { Inactived, ReadyOrFinished, Running };
    enum class TypeOfEffectRenderSort { AtTop, AtBottom, CoverOwner, CoverCoverOwner };
    enum class Anchor { Top, Center, Bottom }; // of an actor, for effects

    struct BasicAbActionSaveData {
        bool IsMainAction = true;
        bool IfHasExeChance = false;
        float ExecuteChance = 1;
        bool IfPassExeChance = true;
        bool IfNeedAvaOwner = true;
        bool IfNeedPlayerOwner = true;
        bool IfNeedOwnerAlive = true;
        bool ConditionOfExe = true;
        StateOfAbAction AbActionState = StateOfAbAction::Inactived;

        static void Describe(engine::Fields<BasicAbActionSaveData>& fields);
    };

    static void Describe(engine::Fields<BasicAbAction>& fields);

    // Both lose their listeners at a despawn.
    engine::Signal<> OnActExeEvent; // after each attempt, also one that was refused
    engine::Signal<> OnActCompletedEvent;

    virtual void TotalInitAbAction(BasicAbility& ability);
    void TotalInitForGizmos(BasicGizmos& gizmos);
    void BindLike(const BasicAbAction& other); // for an action that another one runs

    bool IsRunning() const { return AbActionState == StateOfAbAction::Running; }
    const TriggerEvent& Event() const; // of its passive; without one nothing has happened
    bool IsTriggeredBy(std::initializer_list<TypeOfTriggerAction> triggers) const; // any of them

    void ReadyToExeAction(); // the one way to run it
    // A check that has passed counts for the next ReadyToExeAction: no chance is drawn twice.
    bool CheckExeCondition();
    void ResetCondCheckFlag() { m_CheckAndPass = false; }

    virtual void FailureAction(); // StopWork, then UndoOnce
    virtual void SuspendAction(); // StopWork
    virtual void CompleteAction();

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer& container) override;
    void RedoMidway(const ZoDirovu::SaveDataContainer&) override {}

    void OnDespawned() override;

    std::vector<engine::Ref<AbActCondition>> ConditionsList;
    bool IfHasExeChance = false; // only actions of passives draw
    float ExecuteChance = 1;
    bool IfNeedAvaOwner = true;
    bool IfNeedPlayerOwner = true; // each binding decides anew
    bool IfNeedOwnerAlive = true;

    engine::Ref<BasicAbility> RelativeAb; // and the same as its kind:
    engine::Ref<BasicPassiveAbility> RelativePAb;
    engine::Ref<BasicWeaponFireAb> RelativeWeaponFireAb;
    engine::Ref<BasicBEActiveAb> RelativeBEAAb;
    engine::Ref<BasicEnemyAbility> RelativeEnemyAb;

    engine::SpawnRef<BasicAvatar> MyAvaOwner;
    engine::SpawnRef<Player> MyPlayer; // also of an automaton's action
    engine::SpawnRef<Enemy> MyEnemy;
    engine::SpawnRef<Automata> MyAutomata;
    engine::SpawnRef<BodyEquipment> RelativeBodyEq;
    engine::SpawnRef<BasicWeapon> RelativeWeapon;
    engine::SpawnRef<BasicGizmos> RelativeGizmos;
    engine::SpawnRef<BasicTrap> RelativeTrap;

    TypeOfTriggerAction TriggerTypeActWillDirectCause = TypeOfTriggerAction::Null;
    StateOfAbAction AbActionState = StateOfAbAction::Inactived;
    bool IsMainAction = true;
    bool ConditionOfExe = true; // the result of the last check

protected:
    // At each binding, in this order, when all owners are known.
    virtual void InitAbActionProperty() {}
    virtual TypeOfTriggerAction CheckDirectCauseTriggerType() const {
        return TypeOfTriggerAction::Null; // the trigger that running it fires
    }

    virtual bool CheckSpecificExtraCond() { return true; }
    virtual void OnDidntPassExeCondition() {}
    virtual void ExecuteAction() {}
    virtual void StopWork() {} // also reaches an action that never ran
    virtual void Undo() {}
    // Calls Undo if the action has run since the last time. One that also takes back at a
    // suspension calls this in its StopWork.
    void UndoOnce();
    bool HasSomethingToUndo() const { return m_hasSomethingToUndo; }
    // An ability checks all its actions, then runs them one by one: it may be suspended before it
    // comes to this one, and must not take back what an earlier run of it did.
    bool HasRunSinceCheck() const { return m_hasRunSinceCheck; }

    engine::Pool& ProPool() const; // the player's shots or the enemies'
    static engine::Pool& GizmosPool();
    static engine::Pool& BuffPool();
    static engine::Pool& GPComponentPool();

    static engine::SceneObject& AnchorOf(const BasicAvatar& avatar, Anchor anchor);
    static EffectAnimObj& SpawnEffectAttachtoAvaPos(const engine::SceneObject& effectPre,
                                                    BasicAvatar& target, Anchor anchor,
                                                    TypeOfEffectRenderSort sort);
    EffectAnimObj& SpawnEffectAtSpecPos(const engine::SceneObject& effectPre, engine::Vec3 position,
                                        TypeOfEffectRenderSort sort) const;
    static EffectAnimObj& SpawnEffectAtSpecPos(const engine::SceneObject& effectPre,
                                               engine::Vec3 position, TypeOfEffectRenderSort sort,
                                               const BasicAvatar* owner);

private:
    void ForgetOwners();
    void FinishBinding();
    float ChanceToExecute() const;
    bool HasTheOwnerItNeeds() const;
    bool CheckIfCauseCircleTrigger() const;
    bool CheckBaseExtraCondition();

    bool m_EffectByLvExtraChance = false; // the following add to the chance
    std::vector<Kelvane::GlobalFloatLocator> m_extraDataChances;
    bool m_AffectLvChanceByCondData = false;
    Kelvane::GlobalBoolLocator m_affectLvChanceByGlobalBool;
    float m_ExtraExeChanceInLv1 = 0;
    float m_ExtraExeChanceInLv2 = 0;
    float m_ExtraExeChanceInLv3 = 0;

    bool IfPassExeChance = true;
    bool m_CheckAndPass = false;
    bool m_hasSomethingToUndo = false;
    bool m_hasRunSinceCheck = false;
    bool m_isBinding = false; // actions that bind each other may form a ring
};

// An action of an armor or an engine: of its skill, or of a passive that came with it.
class BodyEqAbAction : public BasicAbAction {
public:
    void TotalInitAbAction(BasicAbility& ability) override;

protected:
    engine::SpawnRef<BasicArmor> MyArmor;
    engine::SpawnRef<BasicEngine> MyEngine;
    engine::Ref<BasicBEActiveAb> m_RelBEActiveAb;
};
