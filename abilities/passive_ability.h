#pragma once

#include "abilities/basic_ability.h"
#include "abilities/trigger_types.h"

#include <span>

namespace engine {
class Picture;
}

class BasicAbAction;
class Equipment;
class PlayerBuffStateNode;
class SoundEffectObj;
struct SourceRef;

enum class TotalTypeOfPassive { TriggerType, LongTermWork };

enum class AreaOfTrigger {
    Null,
    GlobalTrigger, // waits in a hook list of its owner
    LocalTrigger   // a piece of equipment, a shot or an action fires it
};

// What firing a passive does. All but the first go on until their time is up or their state ends.
enum class TypeOfWorkStyle {
    Once,
    BreakWork,          // works again and again
    PositiveToggleWork, // works, and takes it back at the end
    NegativeToggleWork, // works from its installation; firing it takes that back until the end
    PositiveToggleWorkWithCD,
    NegativeToggleWorkWithCD // but begins only after its first end
};

enum class TypeOfContinueWorkEnd { ByCondition, ByTime };
enum class StateOfInstall { NotInstalled, Installed };

// What a passive is at one of its levels.
class PAbLvEffect : public engine::Component {
public:
    static void Describe(engine::Fields<PAbLvEffect>& fields);

    int PAbLvIndex = 0;
    float OriCDTime = 0;
    float MainActTriggerChance = 1;
    float BreakWorkTime = 0;
    engine::Ref<BasicAbAction> MainAction;
    std::vector<engine::Ref<BasicAbAction>> AddiActionList;
    std::vector<float> LTWBuffValueThisLv;
    int MaxLTWLayers = 0;
};

// An ability without a button. Its owner tells it what has happened (GetParaBy...) and fires it
// (PAbReadyToWork); if chance, cooldown and its main action agree, it runs its actions.
class BasicPassiveAbility : public BasicAbility {
public:
    using TypeOfTriggerAction = ::TypeOfTriggerAction;
    struct BasicPassiveAbilitySaveData;

    static void Describe(engine::Fields<BasicPassiveAbility>& fields);

    // ---- Coming and going

    // On a template: a copy that is bound, attached and at work.
    BasicPassiveAbility& InstallOn(BasicAvatar& owner, Equipment* equipment = nullptr) const;
    void Uninstall(); // takes back what it has done, and leaves

    // The steps of these two.
    BasicPassiveAbility& InstanPAb(BasicAvatar& owner, Equipment* equipment = nullptr) const;
    virtual void AttachToOwner(bool needReparent = true, engine::SceneObject* parentNode = nullptr);
    virtual void OnEquipedFunc();
    void TotalFailureAbility() override;
    virtual void DetachFromOwner();

    // For one that is a part of its owner's template and stays there.
    void InitByEquipmentPrefabBind(Player& player, Equipment& equipment);
    void InitAsBehavAvaOriginPAb(BasicAvatar& behavAva);
    void InitAsLocPAbByPrefab(const AbilityOwner& owner);

    void AssignRelativeObj(const AbilityOwner& owner) override;
    void AddToOwnerGlobalPAbList();
    void RemoveFromOwnerPAbList();
    void DespawnThisPAb();
    virtual void UpdatePAbToLvEffect(int level); // from 1; one that it lacks changes nothing

    // ---- What has happened

    const TriggerEvent& Event() const { return m_event; }
    void GetParaByOwnerAtkTrigger(std::span<const engine::SpawnRef<AbstractProjectile>> launched);
    void GetParaByDmgOtherTrigger(BasicAvatar& victim, int damage, engine::Vec3 position);
    void GetParaByKillOtherTrigger(BasicAvatar& killed);
    void GetParaByProHitAva(BasicAvatar* victim, AbstractProjectile* shot, engine::Vec3 position);
    void GetParaByBeHittedTrigger(const SourceRef& source, int damage);
    void GetParaByWeaponTrigger(BasicWeapon& weapon);
    void GetParaByBodyEquipTrigger(BodyEquipment& equipment, float elecCost);
    void GetParaByPlayersFlameDot(Enemy& burning);
    void GetParaByRelativeAutomata(Automata& automata);
    void GetParaByAmCauseDmg(Automata& automata, BasicAvatar& victim, int damage);

    // ---- Working

    // Fires it, and tells whether it has worked within this call. The chance is drawn once, and
    // passives that fire each other are cut off at a depth of 16.
    bool PAbReadyToWork();
    virtual bool CheckConditionOfWork(); // also kept in ConditionOfWork
    virtual void PAbActualWork();
    virtual void FailurePAb(); // the state that fired it is over

    void FailAllMyActions();
    void SuspendAllActions();
    bool CheckIfAllActIsReady() const;
    // False when one of its actions causes that trigger: the actor's guard against circles asks.
    bool CheckIsNewCauseTriggerType(TypeOfTriggerAction type) const;

    void EnterCoolDown() override;
    void FinishCoolDown() override;
    void RecycleCDIcon();

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer& container) override;
    void RedoMidway(const ZoDirovu::SaveDataContainer& container) override;

    void OnDespawned() override;

    TotalTypeOfPassive PassiveTotalType = TotalTypeOfPassive::TriggerType;
    AreaOfTrigger TriggerArea = AreaOfTrigger::Null;
    TypeOfTriggerAction TriggerActionType = TypeOfTriggerAction::Null;
    float MainActTriggerChance = 1;
    engine::Ref<BasicAbAction> MainAction; // its chance and conditions decide for all
    std::vector<engine::Ref<BasicAbAction>> AddiActionList;
    std::vector<engine::Ref<BasicAbAction>> m_Lv2AdditActionList; // at that skill level alone
    std::vector<engine::Ref<BasicAbAction>> m_Lv3AdditActionList;
    std::vector<engine::Ref<PAbLvEffect>> LvEffectList;

    TypeOfWorkStyle WorkStyleType = TypeOfWorkStyle::Once;
    float BreakWorkTime = 0; // seconds from the end of one work to the next
    bool IfFirstBreakWork = true;
    TypeOfContinueWorkEnd ContinueWorkEndType = TypeOfContinueWorkEnd::ByCondition;
    float ContinueWorkPAbTime = 0;
    bool WhenCondTypeNeedTimer = false; // PassedContiWorkTime counts although it ends nothing

    engine::Ref<engine::Picture> CDIcon;
    engine::Ref<SoundEffectObj> m_SFXOnExecuteAbility;
    bool m_StopSFXWhenFail = true;

    StateOfInstall InstallState = StateOfInstall::NotInstalled;
    engine::SpawnRef<Equipment> PAbRelativeEquipment;
    bool IfOnlyForPlayerOwner = false;
    bool ConditionOfWork = true; // the result of the last check
    bool BreakWorkFlag = false;
    bool IfHasToggledWork = false;
    float PassedContiWorkTime = 0;

protected:
    void InitOriginProp() override;
    void FuncOnUpdate() override;

    virtual bool RespondToTrigger();                                // as its style says
    virtual bool IsBusy() const { return !CheckIfAllActIsReady(); } // the break doesn't count yet

    // A passive that waits for its trigger is switched off and costs nothing.
    virtual bool NeedsFrames() const;
    void UpdateFrames() { SetEnabled(NeedsFrames()); }

    void BindActions();
    const PAbLvEffect* LvEffectOf(int level) const; // absent for one that it lacks

    // In abilities/passives/passive_record.h.
    template <class Record> ZoDirovu::SaveDataContainer ExtractAs();
    template <class Record> void ResetAs(const ZoDirovu::SaveDataContainer& container);

private:
    template <class Call> void ForEachAction(Call call) const {
        if (MainAction) call(*MainAction);
        for (const auto* list : {&AddiActionList, &m_Lv2AdditActionList, &m_Lv3AdditActionList})
            for (const auto& action : *list)
                if (action) call(*action);
    }

    bool IsLongTerm() const { return PassiveTotalType == TotalTypeOfPassive::LongTermWork; }
    bool IsKeptByOwner() const {
        return IsLongTerm() || TriggerArea == AreaOfTrigger::GlobalTrigger;
    }
    TypeOfTriggerAction ListToJoin() const;
    void GetReady();
    void CheckPAbValue();
    void GetAllTriggerTypeCurActionsWillCause();

    bool WorkIfItMay();
    bool StartBreakWork();
    bool SwitchOn();
    bool SwitchOffForAWhile();
    void StopWorking();
    void RunActions();
    void WorkAfterEachBreak();
    void StartContinueWorkClock();
    bool IsClockCounting() const;
    void ContinueWorkTimer();
    void StopSound();

    TriggerEvent m_event;
    std::vector<TypeOfTriggerAction> CurAllTriggerTypeMyActWillCause;
    float m_breakWorkPassTime = 0;
    bool m_contiWorkTimerFlag = false;
    bool m_toldOfNesting = false;
    engine::SpawnRef<PlayerBuffStateNode> m_SpanwedCDNode;
    engine::SpawnRef<SoundEffectObj> m_SpawnedSFXObj;
};
