#pragma once

#include "engine/localization/text_values.h"
#include "equipment/progression/level_enhancement.h"
#include "foundation/values/global_values.h"

class PropertyBuff;

// What one mecha is good at. It grows with the mecha's level, which counts anew a moment after the
// beginning of each run.
class MechaLevelEnhancement : public LevelEnhancement {
public:
    static void Describe(engine::Fields<MechaLevelEnhancement>& fields);

    uint32_t MechaId() const { return m_mechaId; }
    // Also of the sleeping template. Its numbers are for reading: no effect takes them from here.
    virtual std::string GetDesc(int level) const = 0;

    void Apply() override;

protected:
    virtual void AdjustEffectByLevel();

    std::string Words(std::initializer_list<engine::TextValue> values) const;
    // The template itself, and what it has given that still lives.
    std::vector<BasicPassiveAbility*> WithInstances(BasicPassiveAbility& pabPre) const;

private:
    struct PropertyValueAdjuster {
        static void Describe(engine::Fields<PropertyValueAdjuster>& fields);

        engine::Ref<PropertyBuff> m_buff;
        float m_baseValue = 0, m_perLevelDelta = 0;
        std::map<int, float> m_levelToValue; // in place of those two
    };

    void Adjust(const PropertyValueAdjuster& adjuster, int level);

    uint32_t m_mechaId = 0;
    std::vector<PropertyValueAdjuster> m_propertyBuffAdjusters;
};

// Changes a global value for as long as it exists, by a rule that is asked at each reading.
template <class T> class RuleModifier final : public Kelvane::IValueModifier<T> {
public:
    RuleModifier(Kelvane::IModifiable<T>& value, int priority, std::function<T(T)> rule)
        : m_priority(priority), m_rule(std::move(rule)) {
        value.AddModifier(*this);
    }

    int Priority() const override { return m_priority; }
    void Modify(T& value) const override { value = m_rule(value); }

private:
    int m_priority;
    std::function<T(T)> m_rule;
};

class StandardLevelEnhancement final : public MechaLevelEnhancement {
public:
    std::string GetDesc(int) const override { return ""; }
};

// Carries much, and can't dash before its top level.
class HerculesLevelEnhancement final : public MechaLevelEnhancement {
public:
    std::string GetDesc(int level) const override;
    void Apply() override;
    void Unapply() override;

private:
    std::optional<RuleModifier<bool>> m_modifier;
};

// Strong while it travels light.
class NinjaLevelEnhancement final : public MechaLevelEnhancement {
public:
    static void Describe(engine::Fields<NinjaLevelEnhancement>& fields);
    std::string GetDesc(int level) const override;

private:
    void AdjustEffectByLevel() override;

    float m_weightRequestBase = 0.3f, m_weightRequestDelta = 0.01f; // shares of the carry weight
    engine::Ref<BasicPassiveAbility> m_nijaPAb;
};

// Deals more, and takes more.
class SuperHotLevelEnhancement final : public MechaLevelEnhancement {
public:
    static void Describe(engine::Fields<SuperHotLevelEnhancement>& fields);
    std::string GetDesc(int level) const override;

private:
    void AdjustEffectByLevel() override;

    engine::Ref<BasicPassiveAbility> m_takeDamageRatePAb, m_causeDamageRatePAb;
};

// Heals by what it deals, and is sent a melee weapon for each run.
class WarriorLevelEnhancement final : public MechaLevelEnhancement {
public:
    static void Describe(engine::Fields<WarriorLevelEnhancement>& fields);

    // What it has ordered and may still withdraw.
    std::optional<uint32_t> DeliveryId() const { return m_deliveryId; }

    std::string GetDesc(int level) const override;
    void Apply() override;
    void Unapply() override;

private:
    void AdjustEffectByLevel() override;
    void SetRatesFor(int level);
    void ReserveWeaponn();
    void WithdrawWeapon();

    int m_defaultDeliveryWeaponQuality = 1, m_maxLvDeliveryWeaponQuality = 3;
    engine::Ref<BasicPassiveAbility> m_dmgToStructPAb;
    float m_defaultDmgToStructConvertRate = 0.05f, m_preLvDmgToStructConvnertRate = 0.01f,
          m_maxLvDmgToStructConvnertRate = 0.2f;
    engine::Ref<BasicPassiveAbility> m_explosionDmgAvoidRatePAb;
    float m_defaultIgnoreExplosionDmgAvoidRate = 0.5f, m_preLvIgnoreExplosionDmgAvoidRate = 0.04f;

    std::optional<uint32_t> m_deliveryId;
};

// A specialist in one category of abilities: it is offered more of them, and enough bought ones
// raise a global value.
class AcquireRelativeLevelEnhancement : public MechaLevelEnhancement {
public:
    static void Describe(engine::Fields<AcquireRelativeLevelEnhancement>& fields);

    void Apply() override;
    void Unapply() override;

protected:
    static int AbilitiesNeededAt(int level);
    std::string SpecialistWords(int level, float bonus, float topBonus) const;

private:
    float ExtraDropRate() const;
    float ExtraGlobalValue() const;

    ZoDirovu::AbilityCategory m_relativeAbilityCategory = ZoDirovu::AbilityCategory::Cool;
    float m_additDropForEachLv = 0.005f, m_additDropRateWhenInMaxLv = 0.25f;
    Kelvane::GlobalFloatLocator m_extraGlobalValueLocator;
    float m_globalValueIncreaseBase = 0, m_globalValueIncreaseForEachLevel = 0,
          m_globalValueWhenMaxLevel = 0;

    std::optional<RuleModifier<float>> m_dropRateModifier, m_extraGlobalValueModifier;
};

class FlameLevelEnhancement final : public AcquireRelativeLevelEnhancement {
public:
    std::string GetDesc(int level) const override;
};

class FrostLevelEnhancement final : public AcquireRelativeLevelEnhancement {
public:
    std::string GetDesc(int level) const override;
};

// Its global value counts through a passive, which it has while enough abilities are bought.
class ElectricFinderLevelEnhancement final : public AcquireRelativeLevelEnhancement {
public:
    static void Describe(engine::Fields<ElectricFinderLevelEnhancement>& fields);

    std::string GetDesc(int level) const override;
    void Apply() override;

private:
    void HandleOnLeaveNatureAbilityWnd();

    engine::Ref<BasicPassiveAbility> m_pabElectricLim;
};
