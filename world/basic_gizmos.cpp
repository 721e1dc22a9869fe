/*
 * Runs the life of a gizmo from its set-up through ownership, attachment and pushes to its return
 * to the pool. Set-up happens in OnSpawned, or in the first frame for one that came without a
 * spawn; an owner may then be given, which also prepares its abilities and actions. Because pooled
 * objects are used again, state is reset at set-up and links to avatars are dropped at despawn.
 * Animation clips reach the gizmo through a relay beside its sprite.
 */
#include "world/basic_gizmos.h"

#include "abilities/ability_action.h"
#include "abilities/passive_ability.h"
#include "actors/player/player.h"
#include "enemies/automata/automata.h"
#include "enemies/enemy.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "world/breakable_gizmos.h"

static constexpr int k_orderOfRemains = -11;

void BasicGizmos::Describe(engine::Fields<BasicGizmos>& fields) {
    using G = BasicGizmos;
    fields.Base<BasicObj>();
    fields.Add<&G::IfFromSpawn, &G::IfHasAnim, &G::IfDefaultOpenAnim, &G::GizAnimator,
               &G::GizmosTotalType, &G::ExistType, &G::LifeTime, &G::CanMoveByOutside,
               &G::LocPrePAbList, &G::GeneralActionList>();
}

// Null without an owner and also when the owner is of another kind; the two below work alike.
Player* BasicGizmos::MyPlayer() const { return m_owner ? m_owner->As<Player>() : nullptr; }
Enemy* BasicGizmos::MyEnemy() const { return m_owner ? m_owner->As<Enemy>() : nullptr; }
Automata* BasicGizmos::MyAutomata() const { return m_owner ? m_owner->As<Automata>() : nullptr; }

// ---- Its life

void BasicGizmos::OnFirstFrame() {
    BasicObj::OnFirstFrame();
    if (!m_cameWithASpawn) InitialGizOnSpawned(); // or it would undo what its room did since
}

void BasicGizmos::OnSpawned(engine::Pool& pool) {
    BasicObj::OnSpawned(pool);
    m_cameWithASpawn = true;
    // Has to be known before the set-up below, which treats placed and spawned gizmos differently.
    IfFromSpawn = engine::IsSpawned(Object()); // false for a piece of a pooled room
    InitialGizOnSpawned();
}

void BasicGizmos::InitialGizOnSpawned() {
    // An object from the pool still carries the values of its last use.
    m_CurLifeTime = 0;
    m_outsideForce = {};
    if (m_baseSprite) {
        m_baseSprite->Object().SetActive(true);
        auto* relay = m_baseSprite->Object().Find<GizmosAnimEvent>();
        // The relay can't do anything before it knows its gizmo, as its events check for one.
        if (IfHasAnim && relay) relay->MyGizmos = this;
    }
    // A placed gizmo has its animator set to the flag, on or off. A spawned one is switched on by
    // the flag but otherwise left as it is.
    if (IfDefaultOpenAnim || !IfFromSpawn) ToggleMyAnimator(IfDefaultOpenAnim);
}

void BasicGizmos::InitGizOnGetRelatedObj(BasicAvatar& owner) {
    // Set before the actions are prepared, as they receive this gizmo and can ask it for its
    // owner.
    m_owner = &owner;
    for (const auto& passive : LocPrePAbList) passive->InitAsLocPAbByPrefab(owner);
    for (const auto& action : GeneralActionList) action->TotalInitForGizmos(*this);
}

void BasicGizmos::ExeGeneralActByIndex(int index) {
    // The sign is checked before the cast, which would turn -1 into a huge index. An index outside
    // the list does nothing.
    if (index >= 0 && size_t(index) < GeneralActionList.size())
        GeneralActionList[size_t(index)]->ReadyToExeAction();
}

void BasicGizmos::EndLife() {
    // The avatar is told first, because the despawn clears the link to it.
    if (m_attachedAva) m_attachedAva->RemoveAttachedGiz(*this);
    engine::Despawn(Object());
}

void BasicGizmos::OnDespawned() {
    BasicObj::OnDespawned();
    // Otherwise the next user from the pool would start with the owner and avatar of the last one.
    m_owner = m_attachedAva = nullptr;
}

void BasicGizmos::AttachToAvatar(BasicAvatar& targetAva) {
    targetAva.GetGizmosAttachToSelf(*this);
    m_attachedAva = &targetAva;
}

void BasicGizmos::DetachFromTargetAva() { engine::Despawn(Object()); }

// ---- Its looks

void BasicGizmos::ToggleMyAnimator(bool isOn) {
    if (GizAnimator) GizAnimator->SetEnabled(isOn);
}

void BasicGizmos::QuitRoomRenderSort() {
    ToggleRenderSort(false);
    UpdateSpriteRenderSort(k_orderOfRemains);
}

void BasicGizmos::ChangeSortOrder(int index) {
    if (m_baseSprite) m_baseSprite->SetOrder(index);
}

void BasicGizmos::AssignTowardVec(engine::Vec2 towardVec) {
    // A zero vector has no direction, so the gizmo keeps the one it has.
    if (towardVec != engine::Vec2{}) Object().SetRight(towardVec);
}

// ---- Pushes

void BasicGizmos::AddOutsideForce(engine::Vec2 force, float removeAtTime) {
    // Pushes add up: (3, 0) and (0, 1) give (3, 1). Each timed push later subtracts its own
    // vector, so they can overlap and end independently. A time of 0 leaves the push until
    // RemoveOutsideForce is called with the same vector.
    m_outsideForce += force;
    if (removeAtTime != 0) DelyRemoveForce(removeAtTime, force);
}

void BasicGizmos::RemoveOutsideForce(engine::Vec2 force) {
    m_outsideForce -= force;
    // Adding and subtracting floats can leave a tiny rest, which would keep the gizmo drifting, so
    // anything up to 0.01 becomes exactly zero.
    if (Length(m_outsideForce) <= 0.01f) m_outsideForce = {};
}

void BasicGizmos::DelyRemoveForce(float delay, engine::Vec2 force) {
    Start(RemoveForceAfter(delay, force));
}

// The force is taken by value, as the routine outlives the call that started it.
engine::Routine BasicGizmos::RemoveForceAfter(float seconds, engine::Vec2 force) {
    co_await engine::Seconds(double(seconds));
    RemoveOutsideForce(force);
}

// ---- What stands beside it

void BasicGizmosAction::Describe(engine::Fields<BasicGizmosAction>& fields) {
    fields.Add<&BasicGizmosAction::RelativeGizmos>();
}

void GizmosAnimEvent::Describe(engine::Fields<GizmosAnimEvent>& fields) {
    using E = GizmosAnimEvent;
    fields.Add<&E::MyGizmos>();
    // These names can be called from clips, the last one with an index into the gizmo's action
    // list.
    fields.Event<&E::EnterDestroyedState, &E::EnterLifeEnd, &E::SpecialAction,
                 &E::ExeGeneralActByIndex>();
}

void GizmosAnimEvent::EnterDestroyedState() {
    // Does nothing for a gizmo that isn't breakable, or when none is linked.
    if (auto* breakable = MyGizmos ? MyGizmos->As<BreakAbleGizmos>() : nullptr)
        breakable->EnterDestroyedState();
}

void GizmosAnimEvent::EnterLifeEnd() {
    if (MyGizmos) MyGizmos->EndLife();
}

void GizmosAnimEvent::SpecialAction() {
    if (MyGizmos) MyGizmos->SpecialAnimAction();
}

void GizmosAnimEvent::ExeGeneralActByIndex(int sortIndex) {
    if (MyGizmos) MyGizmos->ExeGeneralActByIndex(sortIndex);
}
