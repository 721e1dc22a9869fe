/*
 * Four small components that do not depend on each other. One shows how far the electricity
 * reaches for a skill and whether the skill is ready, one passes on the events of a warning clip,
 * one lets a text fade to and fro, and one works out the gaps in a row of cells. Only the skill
 * box does work in every frame, and it must be given its equipment through InitData first.
 */
#include "ui/hud/small_pieces.h"

#include "abilities/gear_skill.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/tween/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "equipment/body_equipment.h"

// ---- BodyEAbBox

void BodyEAbBox::Describe(engine::Fields<BodyEAbBox>& fields) {
    using B = BodyEAbBox;
    fields.Add<&B::ElecChargeImage, &B::BackImage, &B::CoolCompleteTip, &B::InactiveColor,
               &B::ActiveColor, &B::BEAbCheckBreakTime>();
}

// Equipment without an active skill is allowed: the box then stays inactive, and the later updates
// do nothing.
void BodyEAbBox::InitData(const BodyEquipment& be) {
    m_skill = be.MyActiveAbility();
    ElecChargeImage->SetFillAmount(0);
    if (m_skill)
        m_skill->CheckAAbExeCondition();
    else
        ToggleActiveState(false);
}

void BodyEAbBox::ToggleActiveState(bool toggle) {
    BackImage->SetColor(toggle ? ActiveColor : InactiveColor);
}

void BodyEAbBox::UpdateElecChargeRate(float curElecV) {
    if (!m_skill) return;
    const float cost = m_skill->SkillElecCostV();
    // With a cost of 40, a charge of 30 fills the image to 0.75 and greys the box out. At 40 the
    // image is hidden. The tip plays only on the step from short to enough, and since m_LastFalse
    // begins as true, also when the first reading is already enough.
    const bool isShort = curElecV < cost;
    ElecChargeImage->SetFillAmount(isShort ? curElecV / cost : 1);
    ElecChargeImage->SetEnabled(isShort);
    ToggleActiveState(!isShort);
    if (!std::exchange(m_LastFalse, isShort) || isShort) return;

    CoolCompleteTip->SetEnabled(true);
    CoolCompleteTip->Rebind();
    BreakCheckBEAbCondt();
}

void BodyEAbBox::OnFrame() {
    BEAbCheckPassTime += FrameTime();
    if (m_skill && BEAbCheckPassTime > BEAbCheckBreakTime) BreakCheckBEAbCondt();
}

// Uses m_skill unchecked, so both callers make sure of it first. Resetting the time here puts off
// the next regular check after one that the charge has caused.
void BodyEAbBox::BreakCheckBEAbCondt() {
    BEAbCheckPassTime = 0;
    m_skill->CheckAAbExeCondition();
    ToggleActiveState(m_skill->CanReleaseSkill());
}

// ---- CautionMaskAnimEvent

void CautionMaskAnimEvent::Describe(engine::Fields<CautionMaskAnimEvent>& fields) {
    fields.Event<&CautionMaskAnimEvent::MaskFull, &CautionMaskAnimEvent::MaskComplete>();
}

void CautionMaskAnimEvent::MaskComplete() {
    // The listeners are taken out before they are called. Each hears it once, and one that
    // connects during the call is kept for the next time.
    std::exchange(OnMaskCompleteEnent, {}).Raise();
    Object().SetActive(false);
}

// ---- BreathText

void BreathText::Describe(engine::Fields<BreathText>& fields) {
    using B = BreathText;
    fields.Add<&B::TheText, &B::Alpha01, &B::Alpha02, &B::FadeTime>();
}

void BreathText::Breathe() {
    const auto alpha = AlphaOf(*TheText);
    // Goes to Alpha02 and back to Alpha01, then starts itself anew, so the fading has no end of
    // its own.
    engine::Tween(this).To(alpha, Alpha02, FadeTime).To(alpha, Alpha01, FadeTime).Then([this] {
        Breathe();
    });
}

// ---- AutoLayoutGroupSpace

void AutoLayoutGroupSpace::Describe(engine::Fields<AutoLayoutGroupSpace>& fields) {
    using A = AutoLayoutGroupSpace;
    fields
        .Add<&A::_layoutGroup, &A::_baseWidth, &A::_refWidthParam, &A::_cellWidth, &A::_cellNum>();
}

void AutoLayoutGroupSpace::OnCreate() {
    // Fewer than two cells have no gap between them, and a single one would make the divisor below
    // zero.
    if (_cellNum < 2) return;
    const float room = _baseWidth * engine::ScreenSize().x / _refWidthParam;
    // For a room of 800 and five cells of 100, 300 is left over for four gaps, 75 each. Cells
    // wider than the room give a negative gap, and so overlap.
    const float gap = (room - float(_cellWidth * _cellNum)) / float(_cellNum - 1);
    _layoutGroup->SetSpacing({gap, gap});
}
