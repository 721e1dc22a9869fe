#pragma once

#include "world/pieces_gizmos.h"

// Lies where it fell, and mends a little of the shield of the player who walks over it.
class ShieldPiece : public PiecesGizmos {
public:
    void OnTriggerEnter(engine::Collider& other) override;
};

// Shield that was taken from somebody, on its way to the player. It arrives even if it never gets
// there.
class GizPlunderedShield : public PiecesGizmos {
public:
    static void Describe(engine::Fields<GizPlunderedShield>& fields);

    void InitPlunderedGiz(engine::SceneObject& target, int healV);

    void OnTriggerEnter(engine::Collider& other) override;

private:
    engine::Routine FlyTo(engine::SpawnRef<engine::SceneObject> target);
    void HandOverTo(BasicAvatar* receiver);

    float MoveSpeed = 8;
    float FlyTimeLimit = 5;
    int HealValue = 0;
};

// Is thrown, and bursts into shots where it comes to rest.
class GizBurstShield : public PiecesGizmos {
public:
    static void Describe(engine::Fields<GizBurstShield>& fields);

    void InitGizOnGetRelatedObj(BasicAvatar& owner) override;
    void ShieldExplosion();

protected:
    void ChangeMoveState() override;

private:
    engine::Ref<BasicPassiveAbility> MyLaunchProPAb;
};

class BurstShieldAnimEvent : public GizmosAnimEvent {
public:
    static void Describe(engine::Fields<BurstShieldAnimEvent>& fields);

    void Explode() { MyGizmos->As<GizBurstShield>()->ShieldExplosion(); }
};
