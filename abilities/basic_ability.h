#pragma once

#include "engine/component.h"
#include "foundation/persistence/midrun.h"

class Automata;
class BasicAvatar;
class BasicTrap;
class BasicWeapon;
class BodyEquipment;
class Enemy;
class Player;

enum class TotalTypeOfAbility {
    Passive,
    BodyEqActiveAb,
    EnemyAbility,
    TrapAbility,
    WeaponFireAb,
    AutomataAb
};

// Whom an ability is bound to: ability.AssignRelativeObj(*this), from any of the four.
struct AbilityOwner {
    AbilityOwner() = default;
    AbilityOwner(BasicAvatar& owner) : avatar(&owner) {}
    AbilityOwner(BasicWeapon& owner) : weapon(&owner) {}
    AbilityOwner(BodyEquipment& owner) : bodyEquipment(&owner) {}
    AbilityOwner(const engine::SpawnRef<BasicTrap>& owner) : trap(owner) {}

    BasicAvatar* avatar = nullptr;
    BasicWeapon* weapon = nullptr;
    BodyEquipment* bodyEquipment = nullptr;
    engine::SpawnRef<BasicTrap> trap;
};

// The base of all that an actor, a piece of equipment or a trap can do: it knows its owner, keeps
// one cooldown and runs actions. It is bound anew in each life of its owner.
class BasicAbility : public engine::Component, public IMidwaySaveable {
public:
    struct BasicAbilitySaveData {
        int ID = 0;
        static void Describe(engine::Fields<BasicAbilitySaveData>& fields);
    };

    static constexpr float k_longestCooldown = 300;
    static void Describe(engine::Fields<BasicAbility>& fields);

    // Each kind sets its AbilityTotalType before it binds its actions.
    virtual void AssignRelativeObj(const AbilityOwner& owner);

    engine::Pool& ProPool() const; // the player's shots or the enemies'

    virtual void EnterCoolDown(); // a cooldown of 0 leaves it ready
    virtual void FinishCoolDown();
    // Each of these two overwrites what the other has computed.
    void UpdateValueOfCDTime(); // by the owner's rate for all passives
    void ReCalcCD(float rate);  // by the sum of all rates that it was given

    virtual void TotalFailureAbility() {}
    virtual void SuspendAbility() {}

    ZoDirovu::SaveDataContainer ExtractMidway() override;
    void ResetMidway(const ZoDirovu::SaveDataContainer&) override {}
    void RedoMidway(const ZoDirovu::SaveDataContainer&) override {}

    void OnCreate() override { InitOriginProp(); }
    void OnSpawned(engine::Pool&) override { InitOriginProp(); }
    void OnDespawned() override { HasBeenInit = false; }
    void OnFrame() override;

    int ID = 0;
    float OriCDTime = 0; // seconds, as authored

    TotalTypeOfAbility AbilityTotalType = TotalTypeOfAbility::Passive;
    bool HasBeenInit = false;
    engine::SpawnRef<BasicAvatar> MyAvaOwner; // of equipment: the player who carries it
    engine::SpawnRef<Player> MyPlayerOwner;
    engine::SpawnRef<Enemy> MyEnemyOwner;
    engine::SpawnRef<Automata> MyAutomataOwner;
    engine::SpawnRef<BasicWeapon> MyWeaponOwner;
    engine::SpawnRef<BodyEquipment> MyBodyEqOwner;
    engine::SpawnRef<BasicTrap> MyTrapOwner;

    float CurCDTime = 0;
    float PassedCDTime = 0;
    bool IsInCD = false;

protected:
    virtual void InitOriginProp(); // at its creation and at each spawn

    // It is bound and the level runs. A kind that needs steps or late frames overrides those hooks
    // itself and asks this, so that the others don't pay for them.
    virtual bool CheckUpdateFuncCondition() const;
    virtual void FuncOnUpdate(); // counts the cooldown

private:
    float m_CurCalcCD = 1;
    float m_MinCDParam = 0;
    float m_MaxCDParam = 9;
};
