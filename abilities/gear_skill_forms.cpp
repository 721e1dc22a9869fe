// Some skills change the part between two forms.

#include "abilities/ability_action.h"
#include "abilities/gear_skill.h"
#include "equipment/body_equipment.h"
#include "equipment/independent_part.h"
#include "game/audio/sound_effect_obj.h"

bool BasicBEActiveAb::IsSwitched() const {
    // The form changes only when a way has ended: during PositiveSwitch the part still counts as
    // unswitched, during NegativeSwitch still as switched.
    return m_switchAnimState == StateOfSwitchAnim::SwitchedState ||
           m_switchAnimState == StateOfSwitchAnim::NegativeSwitch;
}

BasicBEActiveAb::Freedom BasicBEActiveAb::FreedomOfForm() const {
    if (!IsSwitched()) return {};
    // The values are matched by position, so they must keep the order of the fields in Freedom.
    return {CanWalkAfterSwitch, CanRotWAfterSwitch, CanFlipBodyAfterSwitch, CanAtkAfterSwitch};
}

// The next release plays the way into the other form.
void BasicBEActiveAb::SetForm(StateOfSwitchAnim form) {
    m_switchAnimState = form;
    // Unlike IsSwitched, this turns as soon as a way begins. PositiveSwitch already selects the
    // negative clip for the next release, and NegativeSwitch the positive one.
    const bool leadsBack =
        form == StateOfSwitchAnim::PositiveSwitch || form == StateOfSwitchAnim::SwitchedState;
    // An empty positive name leaves the clip of the skill alone, which is how a skill without two
    // forms keeps its own. The independent part is decided separately below.
    if (!PosSwitchAnimStateName.empty())
        SkillBodyAnimStateName = leadsBack ? NegSwitchAnimStateName : PosSwitchAnimStateName;
    if (!IndiePartPosSwitchAnimSName.empty())
        IndiePSkillStateName =
            leadsBack ? IndiePartNegSwitchAnimSName : IndiePartPosSwitchAnimSName;
}

void BasicBEActiveAb::ReplaceBodySwitchAnimSName(std::string positive, std::string negative) {
    PosSwitchAnimStateName = std::move(positive);
    NegSwitchAnimStateName = std::move(negative);
    // Applies the new names to the current form at once; otherwise the next release would still
    // play the old clip.
    SetForm(m_switchAnimState);
}

void BasicBEActiveAb::OnEnterPositiveSwitchAnim() {
    BeginSwitch(StateOfSwitchAnim::PositiveSwitch);
}
void BasicBEActiveAb::OnEnterNegativeSwitchAnim() {
    BeginSwitch(StateOfSwitchAnim::NegativeSwitch);
}

void BasicBEActiveAb::OnExitPositiveSwitchAnim() {
    // An event of the clip that comes after the release has ended must not change the form any
    // more.
    if (!IsReleasing()) return;
    // The form has to be settled before the hook runs, because HoldBuffsOfForm picks its list by
    // IsSwitched.
    EndSwitch(StateOfSwitchAnim::SwitchedState);
    ExtraFuncOnEnterSwitchState();
}

void BasicBEActiveAb::OnExitNegativeSwitchAnim() {
    if (!IsReleasing()) return;
    EndSwitch(StateOfSwitchAnim::Origin);
    ExtraFuncOnExitSwitchState();
}

void BasicBEActiveAb::BeginSwitch(StateOfSwitchAnim way) {
    if (!IsReleasing()) return;
    SetForm(way);
    SFX_SwitchAnim = PlaySound(SwitchAnimSFXPre, MyBodyEqOwner->Object().Position());
}

void BasicBEActiveAb::EndSwitch(StateOfSwitchAnim form) {
    // Set before the release is ended, so that whatever runs at the end already reads the new
    // form.
    SetForm(form);
    OnEndSkillReleaseAnim();
    StopSound(SFX_SwitchAnim);
}

// Puts the part into a form directly, without its clip. It calls neither of the two hooks, so the
// buffs of the form are not exchanged here.
void BasicBEActiveAb::ReturnToForm(StateOfSwitchAnim form) {
    SetForm(form);
    RecoverIdleAnim();
    StopSound(SFX_SwitchAnim);
    // The independent part is settled only if the skill has a clip for it.
    if (auto* part = MyBodyEqOwner->IndiePartObj(); part && !IndiePSkillStateName.empty())
        part->SettleIn(form);
}

void BasicBEActiveAb::ExtraFuncOnEnterSwitchState() { HoldBuffsOfForm(); }
void BasicBEActiveAb::ExtraFuncOnExitSwitchState() { HoldBuffsOfForm(); }

void BasicBEActiveAb::HoldBuffsOfForm() {
    // Both lists are failed, even the one about to start, so a repeated call for the same form
    // ends the earlier run before it begins another.
    for (const auto* list : {&BuffActInOriginState, &BuffActInSwitchedState})
        for (const auto& action : *list) action->FailureAction();
    for (const auto& action : IsSwitched() ? BuffActInSwitchedState : BuffActInOriginState)
        action->ReadyToExeAction();
}
