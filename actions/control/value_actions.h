#pragma once

#include "abilities/ability_action.h"

#include <climits>

// Completes at its Max-th execution, and at each one after that.
class AbActCounter : public BasicAbAction {
public:
    struct AbActCounterSaveData;
    static void Describe(engine::Fields<AbActCounter>& fields);

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer& container) override;

    int Counter = 0;
    int Max = INT_MAX;

private:
    void ExecuteAction() override;
};

// Imposes a value on one of the game's global values. Each execution needs a failure of its own.
template <class T> class AbActChangeGlobalValue : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActChangeGlobalValue>& fields);

    void FailureAction() override;

    Kelvane::GlobalValueLocator<T> m_locator;
    T m_TargetValue{};
    bool m_ResetOnFail = false; // without it the value stays for good, also in the next run

private:
    struct Modifier final : Kelvane::IValueModifier<T> {
        explicit Modifier(const T& imposed) : imposed(imposed) {}
        int Priority() const override { return 0; }
        void Modify(T& value) const override { value = imposed; }

        const T& imposed;
    };

    bool CheckSpecificExtraCond() override { return m_locator.AsModifiable(); }
    void ExecuteAction() override { m_locator.AsModifiable()->AddModifier(m_modifier); }

    Modifier m_modifier{m_TargetValue};
};

class AbActChangeGlobalBoolValue final : public AbActChangeGlobalValue<bool> {};
class AbActChangeGlobalFloatValue : public AbActChangeGlobalValue<float> {};

// While it holds, the player's flames stack that high.
class AbActPlayerMaxDotLayer : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActPlayerMaxDotLayer>& fields);

private:
    void ExecuteAction() override;
    void Undo() override;

    int m_maxDotLayer = 0;
};

// Two effects that were planned for abilities and have no rules yet: installing one says so.
class AbActPlayerSpreadDotOnHopChance : public engine::Component {
public:
    static void Describe(engine::Fields<AbActPlayerSpreadDotOnHopChance>& fields);
    void Install();

    std::vector<float> SpreadChanceList;
};

class AbActUavMaxNum : public engine::Component {
public:
    static void Describe(engine::Fields<AbActUavMaxNum>& fields);
    void Install();
    void CanclePAbEffect();

    std::vector<int> LvEffectGroup;
};
