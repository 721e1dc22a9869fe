#pragma once

#include "abilities/ability_action.h"
#include "abilities/buffs/buff_types.h"

namespace engine {
class Curve;
}

class Buff;
class SoundEffectObj;

// Puts a timed buff of any kind on one actor. Its buffs merge with those of the same template.
class AbActAddOneBuff : public BasicAbAction {
public:
    enum class TypeOfAddToAva { ToBeConfirmed, AddToOwner, AddToAtkedTarget, AddToTargetOfEnemy };
    enum class TypeOfAddedBuff {
        PropertyNoSup,
        PropertyWithSup,
        DurationNoSup,
        DurationWithSup,
        SpecialState,
        BehavLimit,
        ExtraShield
    };

    static void Describe(engine::Fields<AbActAddOneBuff>& fields);

    void GetTargetAvaFromOutside(BasicAvatar* ava); // with ToBeConfirmed
    void CheckValue();                              // brings the numbers of layers into range
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override;

    void FailureAction() override;
    void SuspendAction() override;
    void OnDespawned() override;

    TypeOfAddToAva AddToAvaType = TypeOfAddToAva::ToBeConfirmed;
    TypeOfAddedBuff AddedBuffType = TypeOfAddedBuff::PropertyNoSup;
    engine::Ref<engine::SceneObject> RelativeBuffPre;
    engine::Ref<engine::SceneObject> m_LoadedBuffPre; // counts in its place
    float EffectTime = 0;                             // seconds
    float PropertyEffectValue = 0;
    float ValuePerHop = 0, HopBreakTime = 0;
    int SuperposMaxLayers = 2, SuperposLayersPerTime = 1;
    TypeOfSpecialState SsBuffType = TypeOfSpecialState::Invincible;
    TypeOfBehavLimit BehavLimLv = TypeOfBehavLimit::Lv1;
    DMG_CALC_TYPE DmgCalcType = DMG_CALC_TYPE::COUNT;
    int ExShieldValue = 0;
    float ExShieldExistTime = 0;
    bool IfRemoveBuffWhenFailureAct = false, IfRemoveBuffWhenSuspend = false;
    engine::Ref<engine::SceneObject> EffectPreOnAdd;
    engine::Ref<SoundEffectObj> SFXPreOnAdd;
    bool SyncEffect = false; // the effect goes with the target

    engine::SpawnRef<BasicAvatar> TargetAva;
    engine::SpawnRef<Buff> SpawnedBuffThisTime; // which the target carries for it

protected:
    void InitAbActionProperty() override { CheckValue(); }
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

private:
    const engine::SceneObject* BuffPre() const;
    BuffValues Values() const;
};

// ... for an enemy, with an effect at some place of its body.
class AbActEnemyAddBuff : public AbActAddOneBuff {
public:
    static void Describe(engine::Fields<AbActEnemyAddBuff>& fields);

protected:
    void ExecuteAction() override;

private:
    engine::Ref<EffectAnimObj> AddEffect;
    engine::Ref<engine::SceneObject> EffectSpawnPos;
};

// Each time it replaces its last buff by one whose value is read from a curve.
class AbActAddOneBuffByCurveValue : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActAddOneBuffByCurveValue>& fields);

protected:
    virtual float PlaceOnCurve() const { return 0; }

    void InitAbActionProperty() override;
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override;
    bool CheckSpecificExtraCond() override { return MyAddBuffAction && BuffValueCurve; }
    void ExecuteAction() override;
    void Undo() override;

private:
    engine::Ref<AbActAddOneBuff> MyAddBuffAction;
    engine::Ref<const engine::Curve> BuffValueCurve;
    float MaxValueOfBuff = 0;
    engine::SpawnRef<Buff> m_lastTimeAddedBuff;
};

// ... at the time for which its passive has been working.
class AbActBuffValueByContiTime : public AbActAddOneBuffByCurveValue {
public:
    static void Describe(engine::Fields<AbActBuffValueByContiTime>& fields);

protected:
    float PlaceOnCurve() const override;
    bool CheckSpecificExtraCond() override;

private:
    float MaxContinueTime = 1; // seconds until the end of the curve
};

// Keeps a buff on one actor for as long as the action holds it. Its buffs never merge.
class AbActAddTimelessBuff : public BasicAbAction {
public:
    enum class TargetTypeOfAvatar { ToBeConfirmed, ToOwner, ToAtkedTarget, AddToTargetOfEnemy };
    enum class TypeOfAddedBuff { Property, SpecialState, BehavLimit, EXTRA_SHIELD };

    static void Describe(engine::Fields<AbActAddTimelessBuff>& fields);

    void GetTargetAvaFromOutside(BasicAvatar* ava); // with ToBeConfirmed
    void DespawnMyTimelessBuff();

    TargetTypeOfAvatar TargetType = TargetTypeOfAvatar::ToBeConfirmed;
    engine::Ref<engine::SceneObject> PropBuffPre;
    TypeOfAddedBuff AddedBuffType = TypeOfAddedBuff::Property; // unless the template tells
    float BuffEffectValue = 0;                                 // also what a shield holds
    TypeOfSpecialState SStateType = TypeOfSpecialState::Invincible;
    TypeOfBehavLimit BehavLimLv = TypeOfBehavLimit::Lv1;
    DMG_CALC_TYPE m_ShieldCalcType = DMG_CALC_TYPE::COUNT;
    bool IfRemoveBuffOnSuspend = false; // and at a failure
    bool IsSingleton = false;           // no second one while it holds one

    engine::SpawnRef<BasicAvatar> TargetAva;
    engine::SpawnRef<Buff> SpawnedBuffThisTime;

    void OnSpawned(engine::Pool&) override { SpawnedBuffThisTime = nullptr; }

protected:
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override;
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    void StopWork() override;

private:
    TypeOfAddedBuff Kind() const;
    BuffValues Values() const;
};
