#pragma once

#include "engine/clock.h"

class BasicWeapon;
class Player;

enum class StateOfHeat { Normal, OverHeat, Recovering };

// The price of firing. A full weapon overheats: it fires on until its time is up, falls silent
// while it recovers, and starts cold again. It is part of a weapon, whose operations lead here.
class WeaponHeat {
public:
    explicit WeaponHeat(BasicWeapon& weapon) : m_weapon(weapon) {}

    StateOfHeat State() const { return m_state; }
    float Value() const { return m_value; }
    float SecondsLeftOf(StateOfHeat state) const; // 0 in any other state
    bool IsFullWithNextShot() const;

    void AddShot();
    void AddFromOutside(float heat, bool startsCold);
    void OverheatIfNextShotFills();
    void Dissipate(float heat);
    void StartCooling();
    void CancelCooling() { m_coolsFrom = engine::k_never; }
    void Reset();
    void OnWeaponOpened();
    void TellPlayer();
    void OnFrame();

private:
    Player& Owner() const;
    float HeatOfShot() const;
    bool WouldFill(float heat) const;
    void EnterOverHeat();
    void LeaveOverHeat(StateOfHeat next, float forSeconds = 0);
    void StartCold();
    void SetState(StateOfHeat state, float forSeconds = 0);
    void Cool();
    void CalculateNonOHTime();
    void ClearPlayerNonOHTime();

    BasicWeapon& m_weapon;
    StateOfHeat m_state = StateOfHeat::Normal;
    float m_value = 0;
    double m_stateEnds = 0;
    double m_coolsFrom = engine::k_never;
    float m_cooledUntold = 0; // seconds
    float m_nonOHTimePassed = 0;
};
