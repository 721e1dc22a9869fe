#pragma once

#include "abilities/ability_action.h"
#include "engine/routine.h"

class SoundEffectObj;
class SpawnAmUntilNum;

// Calls up automata of one kind for the player: one, one after another, or all at once. They stay
// when it fails.
class AbActSummonAm : public BasicAbAction {
public:
    enum class TypeOfSummon { JustOne, OneByOneUntilNum, SummonAll };
    enum class SpawnPosTypeOfAm {
        AtPlayerPos,
        AtAssignedTrans,
        AtPlayerBEAbOrderPos,
        AverageRoundPlayer
    };
    using Automatons = std::vector<engine::SpawnRef<Automata>>;

    engine::Signal<> EachAmSummonedEvent;

    static void Describe(engine::Fields<AbActSummonAm>& fields);

    void OnSpawnedAmDespawn(Automata& am); // when it dies

    void OnDespawned() override;

    TypeOfSummon SummonType = TypeOfSummon::JustOne;
    engine::Ref<engine::SceneObject> TheAmPrefab;
    int TargetSummonNum = 1;
    float SummonBreakTime = 0.2f;
    bool IfLimitNum = false;
    int MaxNumOfThisAm = 3;

    // Each attempt begins these two anew, also one that is refused.
    engine::SpawnRef<Automata> SpawnedAMThisTime; // the newest
    Automatons SpawnedAmListThisTime;
    Automatons SummonedAndAliveAmList;

protected:
    void InitAbActionProperty() override;
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override {
        return TypeOfTriggerAction::OnSummonAM;
    }
    bool CheckSpecificExtraCond() override;
    void OnDidntPassExeCondition() override { ForgetLastTime(); }
    void ExecuteAction() override;
    void StopWork() override;

private:
    void ForgetLastTime();
    bool HasRoomForMore() const;
    bool CheckCanContinSummon() const;
    engine::Routine SummonOneByOne();
    void SummonAllAm();
    Automata* Spawn();
    void SetToWork(Automata& am);
    void SetAmAtSpawnPos(Automata& am) const;
    void HeatTheWeapon() const;
    void ShowArrival(const Automata& am) const;

    SpawnPosTypeOfAm AmSpawnPosType = SpawnPosTypeOfAm::AtPlayerPos;
    engine::Ref<engine::SceneObject> AssignedBornPos;
    bool IfRandomPosAroundBornPos = false;
    float RadiusAroundBornPos = 2;
    engine::Ref<engine::SceneObject> SummonEffectPre;
    engine::Ref<engine::SceneObject> EffectPos; // at the automaton without one
    bool EffectRotToPosDir = false;
    TypeOfEffectRenderSort RenderSortType = TypeOfEffectRenderSort::CoverOwner;
    engine::Ref<SoundEffectObj> SummonSFXPre;
    engine::Ref<SpawnAmUntilNum> RelEnemyAmSpawnAbil;
};

// Summons for a passive, and takes back whom it has summoned when the passive fails.
class AbActCallAMAndRecycle : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActCallAMAndRecycle>& fields);

protected:
    void InitAbActionProperty() override;
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override {
        return TypeOfTriggerAction::OnSummonAM;
    }
    bool CheckSpecificExtraCond() override { return MyPlayer && SummonAMAction; }
    void ExecuteAction() override { SummonAMAction->ReadyToExeAction(); }
    void Undo() override;

private:
    engine::Ref<AbActSummonAm> SummonAMAction;
};

// One of the player's automata, any, gives its life.
class AbActRecycleAM : public BasicAbAction {
protected:
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override {
        return TypeOfTriggerAction::OnRecycleAM;
    }
    void ExecuteAction() override;
};
