/*
 * Shows a cooldown as a filling gauge with the seconds left in figures. CountDown starts two
 * animations side by side, one for the fill and one for the figures, and the end of the second
 * hides the parts again. The subclasses read the player's state in OnLateFrame and hand it to
 * Follow, which starts CountDown afresh only when the display has drifted from it. m_secondsLeft
 * is what the display says, not what the player's data says.
 */
#include "ui/controls/virtual_button_cooldown_gauge.h"

#include "abilities/gear_skill.h"
#include "actors/player/player.h"
#include "engine/fields.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_engine.h"

#include <fmt/format.h>

void VirtualButtonCooldownGauge::Describe(engine::Fields<VirtualButtonCooldownGauge>& fields) {
    fields.Base<Gauge>();
    fields.Add<&VirtualButtonCooldownGauge::m_completedAnim,
               &VirtualButtonCooldownGauge::m_cooldownText, &VirtualButtonCooldownGauge::m_cover>();
}

void VirtualButtonCooldownGauge::OnCreate() {
    Gauge::OnCreate();
    // Comes after the base call, which sets the image behind GaugeImage().
    ToggleParts(false);
}

// A flash that a window hides halfway would stand still on the control from then on.
void VirtualButtonCooldownGauge::OnDisable() {
    if (m_completedAnim) m_completedAnim->Stop();
}

void VirtualButtonCooldownGauge::ToggleParts(bool isShown) {
    GaugeImage().SetEnabled(isShown);
    if (m_cooldownText) m_cooldownText->SetEnabled(isShown);
    if (m_cover) m_cover->SetEnabled(isShown);
}

void VirtualButtonCooldownGauge::ShowSeconds(float left) {
    m_secondsLeft = left;
    if (m_cooldownText) m_cooldownText->SetText(fmt::format("{:.1f}", left));
}

engine::Task<> VirtualButtonCooldownGauge::CountDown(float secondsLeft, float passedShare) {
    ToggleParts(true);
    ShowSeconds(secondsLeft);
    PlayWithDuration(passedShare, 1, 0, 1, secondsLeft);

    const engine::Animated<float> seconds{[this] { return m_secondsLeft; },
                                          [this](float left) { ShowSeconds(left); }};
    // Without this an earlier countdown could still hide the parts while the new one runs.
    m_countdown.Kill();
    m_countdown = engine::Tween(this);
    m_countdown.To(seconds, 0, secondsLeft, engine::Ease::Linear).Then([this] {
        ToggleParts(false);
        if (m_completedAnim && Object().Active()) m_completedAnim->Play(); // not behind a window
    });
    return m_countdown.End();
}

// The tween lowers m_secondsLeft by itself, so gaps of up to 0.1 seconds plus one frame are left
// alone. If the display says 6 while a skill of 10 seconds has 3 left, CountDown(3, 0.7) takes
// over. The comparison with length also avoids dividing by zero for Follow(0, 0).
void VirtualButtonCooldownGauge::Follow(float secondsLeft, float length) {
    static constexpr float k_unnoticed = 0.1f;
    if (std::abs(secondsLeft - m_secondsLeft) > k_unnoticed + FrameTime())
        CountDown(secondsLeft, secondsLeft < length ? 1 - secondsLeft / length : 0);
}

void SkillCooldownGauge::Describe(engine::Fields<SkillCooldownGauge>& fields) {
    fields.Base<VirtualButtonCooldownGauge>();
    fields.Add<&SkillCooldownGauge::m_gearType>();
}

void SkillCooldownGauge::OnLateFrame() {
    const Player* player = Player::Current();
    if (!player) return;
    const BodyEquipment* body = player->ArmorMode();
    if (m_gearType == GEAR_TYPE::ENGINE) body = player->EngineMode();
    const BasicBEActiveAb* skill = body ? body->SkillOfStick() : nullptr;
    // Without a cooldown the target is 0 seconds: a display that still counts is cut short, and
    // one at 0 is left alone.
    if (!skill || !skill->IsInCD) return Follow(0, 0);
    Follow(std::max(skill->CurCDTime - skill->PassedCDTime, 0.0f), skill->CurCDTime);
}

void DissHeatCooldownGauge::OnLateFrame() {
    const Player* player = Player::Current();
    if (!player) return;
    const bool cools = player->GetCurrentSpecialFuncType() == SPECIAL_KEY_FUNC_TYPE::ACTIVE_COOL;
    Follow(player->SpecialKeyReadyIn(),
           cools ? player->CurActDissHeatCD : player->GetPassedSpecialKeyCDTime());
}
