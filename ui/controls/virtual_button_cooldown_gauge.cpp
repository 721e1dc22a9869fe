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
    ToggleParts(false);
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

engine::Task<> VirtualButtonCooldownGauge::PlayCooldownAnim(float lengthSec) {
    ToggleParts(true);
    ShowSeconds(lengthSec);
    PlayWithDuration(0, 1, 0, 1, lengthSec);

    const engine::Animated<float> seconds{[this] { return m_secondsLeft; },
                                          [this](float left) { ShowSeconds(left); }};
    m_countdown.Kill();
    m_countdown = engine::Tween(this);
    m_countdown.To(seconds, 0, lengthSec, engine::Ease::Linear).Then([this] {
        ToggleParts(false);
        if (m_completedAnim && Object().Active()) m_completedAnim->Play(); // not behind a window
    });
    return m_countdown.End();
}

void VirtualButtonCooldownGauge::Follow(float secondsLeft) {
    static constexpr float k_unnoticed = 0.1f;
    if (std::abs(secondsLeft - m_secondsLeft) > k_unnoticed + FrameTime())
        PlayCooldownAnim(secondsLeft);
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
    Follow(skill && skill->IsInCD ? skill->CurCDTime - skill->PassedCDTime : 0);
}

void DissHeatCooldownGauge::OnLateFrame() {
    if (const Player* player = Player::Current()) Follow(player->SpecialKeyReadyIn());
}
