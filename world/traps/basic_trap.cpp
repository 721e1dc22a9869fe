/*
 * Takes a trap through its life in a room: AssignRelativeRoom binds it, then EnterWork and
 * QuitWork switch it on and off, calling the hooks that subclasses override. TrapState holds which
 * of the two came last, and OnDespawned reads it to end work that is still going on. The rest are
 * helpers for subclasses, which find an ability, judge who can be affected and shift objects in
 * depth.
 */
#include "world/traps/basic_trap.h"

#include "actors/avatar/self_coll_detecter.h"
#include "data/definitions/definitions.h"
#include "enemies/enemy.h"
#include "engine/animation/animator.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "world/traps/trap_ability.h"

void BasicTrap::Describe(engine::Fields<BasicTrap>& fields) {
    using T = BasicTrap;
    fields.Base<BasicObj>();
    fields.Add<&T::IfEnterWorkOnRoomActive, &T::MyAnimator, &T::HasAnim, &T::TrapAbilitiesList,
               &T::IfCloseAnimatorOnExitWork>();
}

void BasicTrap::AssignRelativeRoom(const engine::Ref<DungeonRoom>& room) {
    BasicObj::AssignRelativeRoom(room);
    // Other traps on the same object take this room too, but one that already has a room keeps it.
    for (BasicTrap* beside : Object().FindAll<BasicTrap>())
        if (!beside->RelativeDungRoom()) beside->SetRelativeDungRoom(room);
    for (const auto& ability : TrapAbilitiesList)
        ability->AssignRelativeObj(engine::SpawnRef<BasicTrap>(this));
    InitTrapData();
}

void BasicTrap::EnterWork() {
    ToggleAnimator(true);
    TrapState = StateOfTrap::Actived;
    StartWorkingFunc();
}

void BasicTrap::QuitWork() {
    if (IfCloseAnimatorOnExitWork) ToggleAnimator(false);
    TrapState = StateOfTrap::Inactived;
    for (const auto& ability : TrapAbilitiesList) ability->EndTrapAb();
    StopWorkingFunc();
}

// A run may end in its room, which nobody leaves then.
void BasicTrap::OnDespawned() {
    BasicObj::OnDespawned();
    if (IsWorking()) QuitWork();
}

void BasicTrap::ToggleAnimator(bool toggle) {
    if (MyAnimator) MyAnimator->SetEnabled(toggle);
}

BasicTrapAbility& BasicTrap::Ability(size_t index) const {
    // An empty slot counts as a missing ability, just like an index past the end: with two
    // abilities, index 2 throws.
    if (index < TrapAbilitiesList.size() && TrapAbilitiesList[index])
        return *TrapAbilitiesList[index];
    throw std::logic_error(Object().Name() + " lacks its ability " + std::to_string(index));
}

bool BasicTrap::CheckTartgetCanBeEffect(const BasicAvatar& avatar) const {
    const bool isEnemy = avatar.ClassType == TypeOfClass::Enemy;
    const auto* enemy = isEnemy ? avatar.Object().Find<Enemy>() : nullptr;
    // Whoever isn't an enemy need only be alive, while an enemy with an Enemy component must also
    // be at work.
    return avatar.IsAlive() && (!enemy || enemy->IsWorking());
}

BasicAvatar* BasicTrap::AvatarStandingOn(const engine::Collider& contact) {
    const bool isBasePoint = contact.Object().Layer() == Defination::LayerNTagDef::IBasePointDetect;
    return isBasePoint ? AvaSelfCollDetecter::AvatarOf(contact) : nullptr;
}

bool BasicTrap::Guest::HasVanished() const {
    return !avatar || !contact || !contact->ActiveAndEnabled();
}

void BasicTrap::MoveToDepth(engine::SceneObject& object, float z) {
    object.SetLocalPosition({object.LocalPosition().XY(), z});
}
