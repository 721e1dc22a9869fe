#pragma once

#include "actors/player/player_types.h"
#include "foundation/flow/timers.h"

#include <memory>
#include <vector>

class Player;

// What the heat button does: active cooling, until cores and abilities lay other functions over it.
// Those share one cooldown; active cooling has its own.
class SpecialKey {
public:
    static constexpr auto k_baseSpecialFuncType = SPECIAL_KEY_FUNC_TYPE::ACTIVE_COOL;

    SPECIAL_KEY_FUNC_TYPE Function() const { return m_specialKeyFuncTypes.back(); }
    float Cooldown() const; // of the present function, in seconds
    float CooldownPassed() const;
    float SecondsLeft() const;

    void Override(SPECIAL_KEY_FUNC_TYPE type);
    bool Remove(SPECIAL_KEY_FUNC_TYPE type); // never the base function
    bool TryToUse();                         // begins the cooldown, unless it runs

private:
    std::vector<SPECIAL_KEY_FUNC_TYPE> m_specialKeyFuncTypes{k_baseSpecialFuncType};
    Kelvane::Timer m_passedSpecialKeyCDTimer;
};

// The same functions as objects, which know nothing of the player until they are invoked.
class SpecialKeyFunctionBase {
public:
    virtual ~SpecialKeyFunctionBase() = default;
    virtual Kelvane::Timer* CDTimer() = 0;
    virtual void InvokeOnce(Player& player) = 0;
    virtual void InvokeRepeatedly(Player& player) = 0;
};

class ActiveCoolingFunction final : public SpecialKeyFunctionBase {
public:
    static ActiveCoolingFunction Default;

    Kelvane::Timer* CDTimer() override { return nullptr; }
    void InvokeOnce(Player& player) override;
    void InvokeRepeatedly(Player& player) override { InvokeOnce(player); } // minds its cooldown
};

class OverHeatDirectlyFunction final : public SpecialKeyFunctionBase {
public:
    static OverHeatDirectlyFunction Default;

    Kelvane::Timer* CDTimer() override { return &m_cdTimer; }
    void InvokeOnce(Player& player) override;
    void InvokeRepeatedly(Player&) override {}

private:
    Kelvane::Timer m_cdTimer{1, false};
};

class SpecialKeyFunctionController final {
public:
    bool IsInitialized() const { return bool(m_owner); }
    Player* Owner() const { return m_owner.Get(); }

    void Init(Player& owner);
    void AddFunction(SpecialKeyFunctionBase& func);
    void FunctionOnce() { InvokeAll(&SpecialKeyFunctionBase::InvokeOnce); }
    void FunctionRepeatedly() { InvokeAll(&SpecialKeyFunctionBase::InvokeRepeatedly); }

private:
    void InvokeAll(void (SpecialKeyFunctionBase::*invoke)(Player&));

    engine::Ref<Player> m_owner;
    ActiveCoolingFunction baseFunc;
    std::vector<SpecialKeyFunctionBase*> m_modifiableFuncitons;
};
