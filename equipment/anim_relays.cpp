/*
 * Passes events of animation clips on to the weapon, skill, independent part, listed action or
 * collider they concern. Describe registers the fields and callable methods of a relay, and
 * derived relays add theirs to those of their base. The relays hold references that are set
 * beforehand and ask for the current ability at each event instead of storing it. An event for an
 * absent ability is dropped, but the weapon or body equipment itself has to be there.
 */
#include "equipment/anim_relays.h"

#include "abilities/ability_action.h"
#include "abilities/gear_skill.h"
#include "abilities/weapon_fire.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "equipment/body_equipment.h"
#include "equipment/independent_part.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/audio/sound_effect_obj.h"
#include "game/effects/effect_anim_obj.h"

// Negative indexes need no test of their own: as size_t, -1 becomes a huge number and fails the
// same comparison. In a list of three, 0 to 2 give their entry, while 3 and -1 give null.
template <class T> static T* EntryOf(const std::vector<engine::Ref<T>>& list, int index) {
    return size_t(index) < list.size() ? list[size_t(index)].Get() : nullptr;
}

void ActionRelay::Describe(engine::Fields<ActionRelay>& fields) {
    fields.Add<&ActionRelay::ToExeAbActList>();
    fields.Event<&ActionRelay::ExeAbActByIndex, &ActionRelay::FailAbActByIndex>();
}

void ActionRelay::ExeAbActByIndex(int sortIndex) {
    if (auto* action = EntryOf(ToExeAbActList, sortIndex)) action->ReadyToExeAction();
}

void ActionRelay::FailAbActByIndex(int sortIndex) {
    if (auto* action = EntryOf(ToExeAbActList, sortIndex)) action->FailureAction();
}

// ---- Weapons

void WeaponAnimEvent::Describe(engine::Fields<WeaponAnimEvent>& fields) {
    using W = WeaponAnimEvent;
    fields.Base<ActionRelay>();
    fields.Add<&W::CheckIfOHBeforeFire>();
    // The two BySortIndex methods only forward to those of the base, whose own names are
    // registered there, so a clip may use either name.
    fields.Event<&W::EnterFireState, &W::ExecuteFireAct, &W::ThrowShell, &W::JudgeNextComboFlag,
                 &W::EndFire, &W::LvChargeCompleted, &W::OnFallBackChargeFinished,
                 &W::EnterWeaponCloseAnim, &W::ExitWeaponCloseAnim, &W::EnterWeaponOpenAnim,
                 &W::ExitWeaponOpenAnim, &W::ExeAbActBySortIndex, &W::FailAbActBySortIndex>();
}

// The weapon is looked up once, here. The methods below use it without a null check, so a
// BasicWeapon has to be found above this object by now.
void WeaponAnimEvent::OnCreate() { MyWeapon = Object().FindAbove<BasicWeapon>(); }

BasicWeaponFireAb* WeaponAnimEvent::FireAb() const { return MyWeapon->MyFireAb(); }

void WeaponAnimEvent::ExecuteFireAct() {
    if (!FireAb()) return;
    // Comes before the shot, and only if there is an ability to fire. The ability is asked for
    // again afterwards, not kept across the check.
    if (CheckIfOHBeforeFire) MyWeapon->CheckIfIntoOverheat();
    FireAb()->ExeFireAct();
}

void WeaponAnimEvent::JudgeNextComboFlag() {
    if (FireAb()) FireAb()->JudgeNextComboFlag();
}

void WeaponAnimEvent::EndFire() {
    if (FireAb()) FireAb()->OnFireAnimEnd();
}

void WeaponAnimEvent::LvChargeCompleted(int lvIndex) {
    if (FireAb()) FireAb()->OnLvChargeCompleted(lvIndex);
}

void WeaponAnimEvent::OnFallBackChargeFinished() {
    if (FireAb()) FireAb()->OnFallBackChargeEnd();
}

// From here on the events go to the weapon itself, so they work without a fire ability.
void WeaponAnimEvent::EnterFireState() { MyWeapon->EnterFireWorkState(); }
void WeaponAnimEvent::ThrowShell(int shellNum) { MyWeapon->ThrowShell(shellNum); }
void WeaponAnimEvent::EnterWeaponCloseAnim() { MyWeapon->EnterCloseAnimation(); }
void WeaponAnimEvent::ExitWeaponCloseAnim() { MyWeapon->ExitCloseAnimation(); }
void WeaponAnimEvent::EnterWeaponOpenAnim() { MyWeapon->EnterOpenAnimation(); }
void WeaponAnimEvent::ExitWeaponOpenAnim() { MyWeapon->ExitOpenAnimation(); }

// ---- Armors and engines

void BodyEquipAnimEvent::Describe(engine::Fields<BodyEquipAnimEvent>& fields) {
    using B = BodyEquipAnimEvent;
    fields.Base<ActionRelay>();
    fields.Add<&B::WalkStepSFXPreList, &B::m_stepDust>();
    fields.Event<&B::OnEndSkillAnim, &B::OnEnterPositiveSwitch, &B::OnExitPositiveSwitch,
                 &B::OnEnterNegativeSwitch, &B::OnExitNegativeSwitch, &B::PlayStepSFXByIndex>();
}

// Must come before the first skill or switch event, since those use RelativeBE unchecked.
void BodyEquipAnimEvent::InitAnimEvent(BodyEquipment& be) { RelativeBE = &be; }

// Takes the event as a member pointer, so that the lookup of the skill and its null test stand in
// one place for all five events.
void BodyEquipAnimEvent::TellSkill(void (BasicBEActiveAb::*event)()) {
    if (BasicBEActiveAb* skill = RelativeBE->MyActiveAbility()) (skill->*event)();
}

void BodyEquipAnimEvent::OnEndSkillAnim() { TellSkill(&BasicBEActiveAb::OnEndSkillReleaseAnim); }

void BodyEquipAnimEvent::OnEnterPositiveSwitch() {
    TellSkill(&BasicBEActiveAb::OnEnterPositiveSwitchAnim);
}

void BodyEquipAnimEvent::OnExitPositiveSwitch() {
    TellSkill(&BasicBEActiveAb::OnExitPositiveSwitchAnim);
}

void BodyEquipAnimEvent::OnEnterNegativeSwitch() {
    TellSkill(&BasicBEActiveAb::OnEnterNegativeSwitchAnim);
}

void BodyEquipAnimEvent::OnExitNegativeSwitch() {
    TellSkill(&BasicBEActiveAb::OnExitNegativeSwitchAnim);
}

void BodyEquipAnimEvent::PlayStepSFXByIndex(int stepSFXIndex) {
    const engine::Vec3 foot = Object().Position();
    // The dust does not depend on the index: a step without a matching sound still raises it.
    if (m_stepDust) EffectPool().Spawn(*m_stepDust, foot);
    PlaySound(EntryOf(WalkStepSFXPreList, stepSFXIndex), foot);
}

// ---- Independent parts

void EquipIndePartAnimEvent::Describe(engine::Fields<EquipIndePartAnimEvent>& fields) {
    fields.Base<BodyEquipAnimEvent>();
    // The switch events are not listed again: the base registers them, and a call through a
    // pointer to a virtual method reaches the overrides below.
    fields.Event<&EquipIndePartAnimEvent::EndIndiePartWorkAnim>();
}

void EquipIndePartAnimEvent::OnEnterPositiveSwitch() {
    // Entering begins a switch and leaving settles it: PositiveSwitch ends in SwitchedState,
    // NegativeSwitch in Origin. All four overrides need equipment that has an independent part.
    BodyEquipAnimEvent::OnEnterPositiveSwitch();
    RelativeBE->IndiePartObj()->BeginSwitch(StateOfSwitchAnim::PositiveSwitch);
}

void EquipIndePartAnimEvent::OnExitPositiveSwitch() {
    BodyEquipAnimEvent::OnExitPositiveSwitch();
    RelativeBE->IndiePartObj()->SettleIn(StateOfSwitchAnim::SwitchedState);
}

void EquipIndePartAnimEvent::OnEnterNegativeSwitch() {
    BodyEquipAnimEvent::OnEnterNegativeSwitch();
    RelativeBE->IndiePartObj()->BeginSwitch(StateOfSwitchAnim::NegativeSwitch);
}

void EquipIndePartAnimEvent::OnExitNegativeSwitch() {
    BodyEquipAnimEvent::OnExitNegativeSwitch();
    RelativeBE->IndiePartObj()->SettleIn(StateOfSwitchAnim::Origin);
}

void EquipIndePartAnimEvent::EndIndiePartWorkAnim() { RelativeBE->IndiePartObj()->EndWorkAnim(); }

// ---- Extra animators

void CommonEqSkillAnimEvent::Describe(engine::Fields<CommonEqSkillAnimEvent>& fields) {
    fields.Base<ActionRelay>();
    fields.Event<&CommonEqSkillAnimEvent::OnEndSkillAnim>();
}

void CommonEqSkillAnimEvent::OnEndSkillAnim() {
    // Extra skill first, then the main one. Each that exists is told, without asking here whether
    // it is running.
    for (auto* skill : {m_RelativeBE->ExtraAbility(), m_RelativeBE->MyActiveAbility()})
        if (skill) skill->OnEndSkillReleaseAnim();
}

// ---- Colliders

void ColliderSizeAnimEvent::Describe(engine::Fields<ColliderSizeAnimEvent>& fields) {
    using C = ColliderSizeAnimEvent;
    fields.Add<&C::TargetCollider, &C::ColliderType, &C::NewColliderScale>();
    fields.Event<&C::ChangeColliderScale>();
}

void ColliderSizeAnimEvent::ChangeColliderScale(int index) {
    // Unlike the lookup in the action list, at() throws for an index outside the list, negative
    // ones included.
    const engine::Vec3 size = NewColliderScale.at(size_t(index));
    // Zero counts as a wanted size; only numbers below it keep the present one. On a box of (1, 1,
    // 1) the entry (2, -1, 3) gives (2, 1, 3).
    const auto given = [](float wanted, float present) { return wanted < 0 ? present : wanted; };

    // A sphere reads only x, a capsule x as radius and y as height. If the target has another
    // shape than ColliderType says, nothing changes.
    switch (ColliderType) {
    case ECOLLIDER_TYPE::Sphere:
        if (auto* sphere = TargetCollider->As<engine::SphereCollider>())
            sphere->SetRadius(given(size.x, sphere->Radius()));
        break;
    case ECOLLIDER_TYPE::Box:
        if (auto* box = TargetCollider->As<engine::BoxCollider>())
            box->SetSize({given(size.x, box->Size().x), given(size.y, box->Size().y),
                          given(size.z, box->Size().z)});
        break;
    case ECOLLIDER_TYPE::Capsule:
        if (auto* capsule = TargetCollider->As<engine::CapsuleCollider>()) {
            capsule->SetRadius(given(size.x, capsule->Radius()));
            capsule->SetHeight(given(size.y, capsule->Height()));
        }
        break;
    }
}
