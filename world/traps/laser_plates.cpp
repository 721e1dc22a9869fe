/*
 * Runs floor plates that raise lasers and show whether they are pressed. A step calls Press(),
 * which swaps the idle pictures for the active ones, and the abilities are then set off, at once
 * or group by group. When a clip reports that the lasers are down, OnTriggerComplete() swaps the
 * pictures back, which lets plates that fire once per press fire again.
 */
#include "world/traps/laser_plates.h"

#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/scene_object.h"

void LaserPlate::Describe(engine::Fields<LaserPlate>& fields) {
    fields.Base<StepOnTrap>();
    fields.Add<&LaserPlate::IdleBottom, &LaserPlate::ActiveBottom>();
}

void LaserPlate::InitTrapData() {
    if (m_baseSprite) m_OriLocalPos = m_baseSprite->Object().LocalPosition();
}

// The first idle picture is the record of the pressed state; there is no separate flag. With no
// idle pictures this is false, so Press() refuses as well.
bool LaserPlate::ShowsIdle() const { return !IdleBottom.empty() && IdleBottom[0]->ActiveSelf(); }

void LaserPlate::Show(bool isPressed) {
    for (const auto& picture : IdleBottom) picture->SetActive(!isPressed);
    for (const auto& picture : ActiveBottom) picture->SetActive(isPressed);
}

bool LaserPlate::Press() {
    if (!ShowsIdle()) return false;

    Show(true);
    return true;
}

void LaserPlate::OnTriggerComplete() {
    if (IdleBottom.empty() || ShowsIdle()) return;

    Show(false);
    if (m_baseSprite) m_baseSprite->Object().SetLocalPosition(m_OriLocalPos);
}

// ---- Its kinds

void StepOnLaserTrigger::WhenTargetStepOn() {
    // The result is ignored on purpose of the flow: the ability is asked at each step and decides
    // by its own conditions.
    Press();
    StepOnHammer::WhenTargetStepOn();
}

void StepOnLaserTriggerT3::Describe(engine::Fields<StepOnLaserTriggerT3>& fields) {
    fields.Base<LaserPlate>();
    fields.Event<&StepOnLaserTriggerT3::OnTriggerComplete>();
}

void StepOnLaserTriggerT3::WhenTargetStepOn() {
    if (Press()) StepOnHammer::WhenTargetStepOn();
}

void StepOnMulLaserTrigger::Cont::Describe(engine::Fields<Cont>& fields) {
    fields.Add<&Cont::SubsTriggerGroup>();
}

void StepOnMulLaserTrigger::Describe(engine::Fields<StepOnMulLaserTrigger>& fields) {
    using T = StepOnMulLaserTrigger;
    fields.Base<LaserPlate>();
    fields.Add<&T::DelyTime, &T::SubTriggerGroup, &T::AnimGroup>();
}

engine::Animator* StepOnMulLaserTrigger::PartAnimator(int index) const {
    // The cast turns a negative index into a huge one, so a single comparison rejects both ends:
    // -1 gives null, like an index past the last animator.
    return size_t(index) < AnimGroup.size() ? AnimGroup[size_t(index)].Get() : nullptr;
}

void StepOnMulLaserTrigger::PlayTargetAnim(int index, std::string_view clip) {
    if (engine::Animator* animator = PartAnimator(index)) animator->Play(clip);
}

void StepOnMulLaserTrigger::ToggleAnimator(bool toggle) {
    BasicTrap::ToggleAnimator(toggle);
    for (const auto& animator : AnimGroup) animator->SetEnabled(toggle);
}

void StepOnMulLaserTrigger::WhenTargetStepOn() {
    if (Press()) Start(FireOneByOne());
}

engine::Routine StepOnMulLaserTrigger::FireOneByOne() {
    for (const Cont& group : SubTriggerGroup) {
        for (const auto& ability : group.SubsTriggerGroup) ability->ReadyToExeTrapAb();
        // The pause follows each group, while the abilities inside a group go off together. With
        // DelyTime at 0.5, three groups start at about 0, 0.5 and 1 second.
        co_await engine::Seconds(double(DelyTime));
    }
}

// ---- What stands beside them

void GroupLaserTrigger::Describe(engine::Fields<GroupLaserTrigger>& fields) {
    fields.Add<&GroupLaserTrigger::LaserTriggers>();
}

void GroupLaserTrigger::OnTriggerEnter(engine::Collider& other) {
    for (const auto& plate : LaserTriggers) plate->OnTriggerEnter(other);
}

void GroupLaserTrigger::OnTriggerExit(engine::Collider& other) {
    // Exits must be passed on just as entries are, since each plate keeps its own list of guests
    // and would go on counting this one.
    for (const auto& plate : LaserTriggers) plate->OnTriggerExit(other);
}

void LaserTriggerAnimEvent::Describe(engine::Fields<LaserTriggerAnimEvent>& fields) {
    using E = LaserTriggerAnimEvent;
    fields.Base<TrapAnimEvent>();
    fields.Add<&E::RelTrigger, &E::SortObj>();
    fields.Event<&E::OnPillarDown, &E::AddToSortGroup, &E::RemoveFromSortGroup>();
}

void LaserTriggerAnimEvent::OnPillarDown() {
    if (RelTrigger) RelTrigger->OnTriggerComplete();
}

void LaserTriggerAnimEvent::AddToSortGroup() {
    if (SortObj) SortObj->ToggleRenderSort(true);
}

void LaserTriggerAnimEvent::RemoveFromSortGroup() {
    if (SortObj) SortObj->ToggleRenderSort(false);
}
