/*
 * Shows the tutorial's pages and keeps their signs on the real controls. ShowOnly switches one
 * page on and the others off, while each mark follows its control by a path looked up from the
 * canvas. Key captions vanish once their stick was used, and tips blink through a tween that
 * pauses in the pool.
 */
#include "game/tutorial/tutorial_pages.h"

#include "abilities/gear_skill.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/tween/animated.h"
#include "engine/ui/canvas.h"
#include "equipment/body_equipment.h"
#include "ui/controls/player_sticks.h"
#include "ui/widgets/custom_button.h"

using engine::Rectangle;

void InGameTutCombatUIMask::Describe(engine::Fields<InGameTutCombatUIMask>& fields) {
    using M = InGameTutCombatUIMask;
    fields.Add<&M::m_EnterCombat, &M::m_OverHeat, &M::m_ClearRoom, &M::m_GetNewGear,
               &M::m_OpenNatureAbilityPanel, &M::m_GetAcquireAbility>();
}

// An empty reference equals none of the pages, which is how CloseAllPage hides them all.
void InGameTutCombatUIMask::ShowOnly(const Page& shown) {
    for (const Page& page : {m_EnterCombat, m_OverHeat, m_ClearRoom, m_GetNewGear,
                             m_OpenNatureAbilityPanel, m_GetAcquireAbility})
        page->SetActive(page == shown);
}

// ---- Marks

void TutorialMark::Describe(engine::Fields<TutorialMark>& fields) {
    fields.Add<&TutorialMark::m_target, &TutorialMark::m_takesSize>();
}

// The mark has to lie below the pages, and they directly below the canvas, for the path to start
// at the right object.
engine::SceneObject* TutorialMark::Target() const {
    const auto* pages = Object().FindAbove<InGameTutCombatUIMask>();
    return pages->Object().Parent()->Child(m_target);
}

// Only a skill that refuses its release condition counts as of no use. A plain button, an empty
// stick or a part without a skill passes.
static bool IsOfUse(const engine::SceneObject& control) {
    const auto* stick = control.Find<SkillStick>();
    const BodyEquipment* part = stick ? stick->GetRelativeBodyEquipment() : nullptr;
    const BasicBEActiveAb* skill = part ? part->SkillOfStick() : nullptr;
    return !skill || skill->ReleaseExtraCond();
}

void TutorialMark::OnLateFrame() {
    engine::SceneObject* target = Target();
    if (!target) return;

    // Hidden by a scale of zero, not by deactivating: the mark must go on getting late frames to
    // appear again when the skill is allowed.
    Object().SetLocalScale(IsOfUse(*target) ? engine::Vec3{1, 1, 1} : engine::Vec3());
    const engine::Rect area = Rectangle::Of(*target).Area();
    Object().SetPlace(target->ToWorld(area.Center()));
    if (m_takesSize) Rectangle::Of(Object()).SetSize(area.Size());
}

// ---- Keys

void KeyReminder::Describe(engine::Fields<KeyReminder>& fields) {
    fields.Add<&KeyReminder::m_cap, &KeyReminder::m_stick>();
}

void KeyReminder::OnFrame() {
    const auto& input = engine::World::Current().Get<engine::Input>();
    // Once true it stays true. Touching the stick with fingers doesn't count, and a reminder
    // without a stick keeps its cap.
    m_isLearned |=
        m_stick && m_stick->IsTouching() && input.LastDevice() != engine::Device::Fingers;
    m_cap->SetActive(!m_isLearned);
}

// ---- Blinking

void TutorialTipForButton::Describe(engine::Fields<TutorialTipForButton>& fields) {
    using T = TutorialTipForButton;
    fields.Base<BasicUI>();
    fields.Add<&T::MainImage, &T::TwinkleTime, &T::TwinkleAlpha>();
}

void TutorialTipForButton::OnFirstFrame() {
    BasicUI::OnFirstFrame();
    // With the default values the image goes to an alpha of 0.3 in 0.65 s and swings back. It is
    // kept so that OnSpawned can restart it.
    m_twinkle = engine::Tween(this)
                    .To(AlphaOf(*MainImage), TwinkleAlpha, TwinkleTime, engine::Ease::OutCubic)
                    .InRealTime()
                    .Looped(engine::Tween::Loop::SwingBack)
                    .Kept();
}

void TutorialTipForButton::OnSpawned(engine::Pool& pool) {
    BasicUI::OnSpawned(pool);
    m_twinkle.Restart();
}

void TutorialContentPanel::Describe(engine::Fields<TutorialContentPanel>& fields) {
    fields.Base<BasicUI>();
    fields.Add<&TutorialContentPanel::DescTextList>();
}

void TipTutorialBtn::Describe(engine::Fields<TipTutorialBtn>& fields) {
    fields.Add<&TipTutorialBtn::BtnTips>();
}
