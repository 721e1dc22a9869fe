#pragma once

#include "abilities/passive_ability.h"
#include "foundation/values/global_values.h"

#include <optional>

class Buff;

// Keeps buffs on its owner for as long as it is installed.
class LTWPropertyPAb : public BasicPassiveAbility {
public:
    struct LTWPropertyPAbSaveData;

    static void Describe(engine::Fields<LTWPropertyPAb>& fields);

    void AttachToOwner(bool needReparent = true,
                       engine::SceneObject* parentNode = nullptr) override;
    void OnEquipedFunc() override;
    void TotalFailureAbility() override;
    void DetachFromOwner() override;
    void UpdatePAbToLvEffect(int level) override { TakeValuesOf(level); } // for its next work

    bool CheckConditionOfWork() override;
    void PAbActualWork() override;
    void FailurePAb() override;

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer& container) override;

    std::vector<engine::Ref<engine::SceneObject>> RelativeBuffPreList;
    std::vector<float> EffectValueList;               // one for each buff
    Kelvane::GlobalFloatLocator m_globalValueLocator; // added to each
    bool IsCoreElecLTW = false; // the values are the core's extra power and its extra recovery
    engine::Ref<engine::Picture> BuffIcon;

protected:
    void InitOriginProp() override;
    bool RespondToTrigger() override;
    virtual void TakeValuesOf(int level);

    // Afterwards the owner has each buff once, with its value and this bonus.
    void KeepBuffs(float bonus);
    void ShowIcon(bool isShown);

    engine::SpawnRef<PlayerBuffStateNode> m_SpawnedBuffNode;

private:
    struct KeptBuff {
        engine::SpawnRef<Buff> buff;
        float value = 0;

        bool IsWorking() const;
    };

    bool HasValueForEachBuff() const;

    std::vector<KeptBuff> m_SpawnedBuffList; // in the order of their templates
    bool m_isChangingBuffs = false;
};

class LTWProp_MaxShieldV : public LTWPropertyPAb {};

// Its buffs grow with something that it counts on the player, who fires it when that has changed.
class LTWPropByCountLayers : public LTWPropertyPAb {
public:
    using TypeOfLTWPropWork = ::TypeOfLTWPropWork;

    static void Describe(engine::Fields<LTWPropByCountLayers>& fields);

    void AttachToOwner(bool needReparent = true,
                       engine::SceneObject* parentNode = nullptr) override;
    void DetachFromOwner() override;
    void UpdatePAbToLvEffect(int level) override;

    bool CheckConditionOfWork() override;
    void PAbActualWork() override;
    virtual void CalculateEffectVByStage(int count);
    static bool CanGrowByLayers(const engine::SceneObject& buffPre);

    TypeOfLTWPropWork LTWPropWorkType = TypeOfLTWPropWork::AssignedValue;
    int NumOfPerLayer = 1;
    std::vector<float> PerLayerValueList; // one for each buff
    bool IfHasMaxLayer = false;
    int MaxLayerLim = 0;

    int CurLayerIndex = 0;

private:
    void TakeValuesOf(int level) override;
    std::optional<int> Count() const;
};

// Reacts to a count of one, and leaves its buffs as they are at any other.
class LTWPropByWeaponNum : public LTWPropByCountLayers {
public:
    void CalculateEffectVByStage(int count) override;
};

// Scales the cooldowns of its owner's passives.
class LTWReducePAbCDPAb : public BasicPassiveAbility {
public:
    enum class TypeOfEffect { Reduce, Increase };
    struct LTWReducePAbCDPAbSaveData;

    static void Describe(engine::Fields<LTWReducePAbCDPAb>& fields);

    void InitPAbData(TypeOfEffect effectType, float effectCDRate);

    void TotalFailureAbility() override;
    void FailurePAb() override;

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer& container) override;

    TypeOfEffect EffectType = TypeOfEffect::Reduce;
    float EffectRate = 0;
    float ActualEffectRate = 1; // the factor

private:
    bool RespondToTrigger() override;
    void UpdateValueOfAllOwnerPAb();

    Kelvane::FloatMultiplicationModifier m_factor;
};
