#pragma once

#include "engine/base/vec.h"
#include "world/traps/basic_trap.h"

class EffectAnimObj;

// A belt that carries whoever has stepped on it.
class Conveyor : public BasicTrap {
public:
    enum class DirOfForce { Up, Down, Left, Right };

    static void Describe(engine::Fields<Conveyor>& fields);

    void ChangeConveyorDir(DirOfForce dir);   // until it is bound again
    void FindAvaToRemoveBuff(BasicAvatar&) {} // a belt places none

    void OnPhysicsStep() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

    float MoveVelocity = 0; // units a second

private:
    void InitTrapData() override;
    bool CheckTartgetCanBeEffect(const BasicAvatar& avatar) const override;

    DirOfForce ForceDir = DirOfForce::Up;
    engine::Vec2 ForceVec;
    std::vector<Guest> EffectedAvaList;
};

// The depth of a pit: an enemy whose feet get here falls. Nobody else does.
class Cliff : public BasicTrap {
public:
    static void Describe(engine::Fields<Cliff>& fields);

    engine::Routine Fall(engine::SpawnRef<BasicAvatar> ba); // for who has no fall of its own

    void OnTriggerEnter(engine::Collider& other) override;

private:
    float SecondsOfFall() const;

    float ResizeSpd = 0;
    float FallSpd = 0;
    float FallTime = 0;
    engine::Ref<EffectAnimObj> SmokeEffect;
};
