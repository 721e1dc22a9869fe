/*
 * Links a touched collider to its actor: InitData stores the actor with its typed references and
 * sets layers, and AvatarOf later finds the component on the collider's object.
 */
#include "actors/avatar/self_coll_detecter.h"

#include "actors/player/player.h"
#include "data/definitions/definitions.h"
#include "enemies/automata/automata.h"
#include "enemies/enemy.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"

void AvaSelfCollDetecter::Describe(engine::Fields<AvaSelfCollDetecter>& fields) {
    fields.Add<&AvaSelfCollDetecter::ColliderDetecterType>();
}

BasicAvatar* AvaSelfCollDetecter::AvatarOf(const engine::Collider& collider) {
    const auto* detecter = collider.Object().Find<AvaSelfCollDetecter>();
    return detecter ? detecter->RelativeAva.Get() : nullptr;
}

void AvaSelfCollDetecter::InitData(BasicAvatar& ava) {
    using namespace Defination::LayerNTagDef;
    static constexpr int k_layerOfClass[] = {IPlayer, IEnemy, IAutomata};

    RelativeAva = &ava;
    MyPlayer = ava.As<::Player>();
    MyEnemy = ava.As<::Enemy>();
    MyAm = ava.As<::Automata>();
    if (ColliderDetecterType == TypeOfCollider::BasePoint)
        return Object().SetLayer(IBasePointDetect);
    // ClassType is the index, so the table must follow that enum's order. A base point has
    // returned by now and leaves the actor's layer alone.
    ava.Object().SetLayer(k_layerOfClass[size_t(ava.ClassType)]);
    Object().SetLayer(ava.Object().Layer());
}
