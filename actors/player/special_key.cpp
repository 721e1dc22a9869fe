/*
 * Works the heat button in two forms. SpecialKey keeps a stack of function types, of which the
 * last one laid on rules, and one timer for their cooldown. The controller instead calls function
 * objects with the owner that Init gave it, and does nothing before that.
 */
#include "actors/player/special_key.h"

#include "actors/player/player.h"

float SpecialKey::Cooldown() const {
    // Read by the order of the enum: ACTIVE_COOL 0, DIR_OVER_HEAT 1, SKILL_LV_UP 3. A new function
    // needs its own entry, or the read goes past the end.
    static constexpr float k_seconds[] = {0, 1, 3};
    return k_seconds[int(Function())];
}

float SpecialKey::CooldownPassed() const {
    if (m_passedSpecialKeyCDTimer.Duration() == 0 || Cooldown() == 0) return 1;
    return m_passedSpecialKeyCDTimer.Elapsed() / Cooldown();
}

float SpecialKey::SecondsLeft() const {
    const Kelvane::Timer& timer = m_passedSpecialKeyCDTimer;
    return timer.State() == Kelvane::TimerState::Running ? timer.Duration() - timer.Elapsed() : 0;
}

void SpecialKey::Override(SPECIAL_KEY_FUNC_TYPE type) {
    // The push comes first because Cooldown() reads the last type, so the timer gets the seconds
    // of the new function.
    m_specialKeyFuncTypes.push_back(type);
    m_passedSpecialKeyCDTimer.SetDuration(Cooldown()).Stop();
}

// The function that comes to light goes on with the cooldown of the one that has gone.
bool SpecialKey::Remove(SPECIAL_KEY_FUNC_TYPE type) {
    auto& types = m_specialKeyFuncTypes;
    // The search skips the base type in front, so the list is never empty and Function() can read
    // its back.
    const auto found = std::find(types.begin() + 1, types.end(), type);
    if (found == types.end()) return false;
    types.erase(found);
    return true;
}

bool SpecialKey::TryToUse() {
    if (m_passedSpecialKeyCDTimer.State() == Kelvane::TimerState::Running) return false;
    m_passedSpecialKeyCDTimer.Start();
    return true;
}

// ---- As objects

ActiveCoolingFunction ActiveCoolingFunction::Default;
OverHeatDirectlyFunction OverHeatDirectlyFunction::Default;

void ActiveCoolingFunction::InvokeOnce(Player& player) { player.ActiveDissCurWeaponHeat(); }

void OverHeatDirectlyFunction::InvokeOnce(Player& player) {
    if (m_cdTimer.State() == Kelvane::TimerState::Running) return;
    if (m_cdTimer.State() != Kelvane::TimerState::Pause) m_cdTimer.Start();
    player.OverheatCurWeapon();
}

void SpecialKeyFunctionController::Init(Player& owner) {
    m_owner = &owner;
    m_modifiableFuncitons.push_back(&baseFunc);
}

void SpecialKeyFunctionController::AddFunction(SpecialKeyFunctionBase& func) {
    if (Kelvane::Timer* timer = func.CDTimer()) timer->Stop();
    m_modifiableFuncitons.push_back(&func);
}

void SpecialKeyFunctionController::InvokeAll(void (SpecialKeyFunctionBase::*invoke)(Player&)) {
    if (!m_owner) return;
    (baseFunc.*invoke)(*m_owner);
    for (SpecialKeyFunctionBase* func : m_modifiableFuncitons) (func->*invoke)(*m_owner);
}
