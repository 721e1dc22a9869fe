#pragma once

#include "foundation/objects/states.h"

class BasicWeapon;

// What a weapon does as it enters a state, for whoever drives one by a state machine. The weapon
// itself keeps its state as an enumeration.
class WeaponWorkState : public Kelvane::IState<BasicWeapon> {
public:
    WeaponWorkState(BasicWeapon& weapon, std::string name)
        : m_weapon(weapon), m_name(std::move(name)) {}

    const std::string& Name() const override { return m_name; }
    BasicWeapon& Context() const override { return m_weapon; }
    void End() override {}

private:
    BasicWeapon& m_weapon;
    std::string m_name;
};

class FiringState final : public WeaponWorkState {
public:
    using WeaponWorkState::WeaponWorkState;
    void Begin() override;
};

class DrawingState final : public WeaponWorkState {
public:
    using WeaponWorkState::WeaponWorkState;
    void Begin() override;
};
