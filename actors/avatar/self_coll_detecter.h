#pragma once

#include "engine/component.h"

class Automata;
class BasicAvatar;
class Enemy;
class Player;

// Leads from the collider that something has touched to its actor.
class AvaSelfCollDetecter : public engine::Component {
public:
    enum class TypeOfCollider { MainPart, BasePoint };

    static void Describe(engine::Fields<AvaSelfCollDetecter>& fields);

    // Absent for a collider that is no actor's hit box or base point.
    static BasicAvatar* AvatarOf(const engine::Collider& collider);

    void InitData(BasicAvatar& ava); // also puts the collider on the layer of its kind

    TypeOfCollider ColliderDetecterType = TypeOfCollider::MainPart;
    engine::Ref<BasicAvatar> RelativeAva;
    engine::Ref<Player> MyPlayer; // the actor again, as the one of these that it is
    engine::Ref<Enemy> MyEnemy;
    engine::Ref<Automata> MyAm;
};
