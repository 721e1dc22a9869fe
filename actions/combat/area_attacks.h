#pragma once

#include "abilities/ability_action.h"
#include "actors/avatar/avatar_types.h"
#include "actors/radar_detecter.h"

class SoundEffectObj;

// Works on whatever its radar finds, from its execution to its failure.
class AbActAutoEffectObjInArea : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActAutoEffectObjInArea>& fields);

    engine::Ref<RadarDetecter> SearchHelper;

protected:
    void InitAbActionProperty() override;
    bool CheckSpecificExtraCond() override { return bool(SearchHelper); }
    void ExecuteAction() override;
    void Undo() override;

    virtual void WhenUpdateTargetListFromHelper(RadarDetecter::Targets targets);
    virtual void WhenFirstTimeGetTargetList() {} // after a search that found nobody

    std::vector<engine::SpawnRef<engine::SceneObject>> TargetObjList;

private:
    int GetTargetListTimes = 0; // searches in a row that have found somebody
};

// Hurts the enemies that it finds, without any shot: as they come, or again and again.
class AbActP2PAtkEnermyInArea : public AbActAutoEffectObjInArea {
public:
    enum class TypeOfAtk { ContinueBreakAtk, OnceAtk };
    static void Describe(engine::Fields<AbActP2PAtkEnermyInArea>& fields);

    int DmgPerHit = 0;
    TypeOfDmgOrHeal DmgValueType = TypeOfDmgOrHeal::Normal;
    TypeOfAtk AtkType = TypeOfAtk::ContinueBreakAtk;
    float AtkBreakTime = 0;
    std::vector<engine::Ref<BasicPassiveAbility>> m_DmgTriggerPAb; // fired before each hit

protected:
    void InitAbActionProperty() override;
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override {
        return TypeOfTriggerAction::OnOwnerDmgAva;
    }
    void Undo() override;
    void WhenFirstTimeGetTargetList() override;

    virtual int UpdatePerDmg() const { return DmgPerHit; }
    static Enemy* LivingEnemy(const engine::SpawnRef<engine::SceneObject>& target);

private:
    engine::Routine AttackAfterEachBreak();
    void EffectElementOfTargetList();
    void TriggerLoacalDmgPAb(Enemy& enemy);

    engine::RoutineHandle m_attacking;
};

// The same with a humming arc to each of them.
class AbActElecWrath : public AbActP2PAtkEnermyInArea {
public:
    enum class EFFECT_ATTACH_TYPE { PLAYER, TRANSFORM };
    static void Describe(engine::Fields<AbActElecWrath>& fields);

    void OnDespawned() override;

    engine::Ref<engine::SceneObject> CycleCurrentPre; // points along its y, its sprite along x
    engine::Ref<engine::SceneObject> CurrentHitEffectPre;
    engine::Ref<SoundEffectObj> m_SFXWhenElecExist;
    EFFECT_ATTACH_TYPE EffectAttachType = EFFECT_ATTACH_TYPE::PLAYER;
    bool NeedAtMaxElec = true; // for the arcs; the damage doesn't ask
    bool m_EffectByPlayerHighVoltageDmgRate = false;

private:
    struct Arc {
        engine::SpawnRef<engine::SceneObject> target;
        engine::SpawnRef<EffectAnimObj> current;
        engine::SpawnRef<EffectAnimObj> hit;

        void Stretch() const;
        void End() const;
    };

    void Undo() override;
    void WhenUpdateTargetListFromHelper(RadarDetecter::Targets targets) override;
    int UpdatePerDmg() const override;

    void SpawnCurrentEffect();
    void ShowArc(Arc& arc);
    engine::Routine FollowTargets();
    void ClearAllCurrentEffect();

    std::vector<Arc> m_arcs;
    engine::RoutineHandle m_following;
    engine::SpawnRef<SoundEffectObj> m_SpawnedElecObj;
};
