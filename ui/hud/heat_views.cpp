/*
 * Shows the heat of the player's weapon as a gauge, icons, a countdown and marks. On each late
 * frame IWeaponStateDataView passes the current weapon to UpdateViewData, or null once the player
 * is dead, and the RefreshView methods draw from RelativeWeapon. They have to cope with having no
 * weapon, for which IsWeapon is false in whatever state is asked about.
 */
#include "ui/hud/heat_views.h"

#include "actors/player/player.h"
#include "data/tables/icon_manager.h"
#include "engine/fields.h"
#include "engine/ui/group.h"
#include "engine/ui/label.h"
#include "equipment/weapon/basic_weapon.h"
#include "ui/controls/joystick.h"
#include "ui/framework/gauge.h"

#include <fmt/format.h>

using engine::Image;
using engine::Rgb;

void IWeaponStateDataView::OnLateFrame() {
    if (const Player* player = Player::Current())
        UpdateViewData(player->IsAlive() ? player->CurrentWeapon() : nullptr);
}

bool IWeaponStateDataView::IsWeapon(StateOfHeat state) const {
    return RelativeWeapon() && RelativeWeapon()->HeatState() == state;
}

// ---- The gauge

void WeaponHeatGauge::Describe(engine::Fields<WeaponHeatGauge>& fields) {
    fields.Add<&WeaponHeatGauge::m_overHeatGauge>();
}

void WeaponHeatGauge::RefreshView() {
    const BasicWeapon* weapon = RelativeWeapon();
    if (!weapon) return ShowHeat(StateOfHeat::Normal, 0);
    // While recovering, the gauge follows the time left instead of the heat: 1.5 on the timer out
    // of 3 gives 0.5.
    ShowHeat(weapon->HeatState(), IsWeapon(StateOfHeat::Recovering)
                                      ? weapon->RecovingFromOverHeatCountDownTimer() /
                                            weapon->CurrentHeatRecoveringTime()
                                      : weapon->CurHeatRate());
}

static engine::Color ColorOfHeat(StateOfHeat state, float rate) {
    static constexpr double k_blink = 0.24;
    const bool isLit = std::fmod(engine::Now(), k_blink) < k_blink / 2;
    if (state == StateOfHeat::Recovering) return Rgb(0x9fd8e8);
    if (state == StateOfHeat::OverHeat) return isLit ? Rgb(0xffffff) : Rgb(0xff4a2f);
    if (rate >= 0.9f && isLit) return Rgb(0xfff2c8);
    return rate >= 0.7f ? Rgb(0xf0742b) : Rgb(0xf6c544);
}

// A cold weapon has nothing to say: its gauge fades away.
void WeaponHeatGauge::ShowHeat(StateOfHeat state, float rate) {
    static constexpr float k_seenFrom = 0.04f;
    m_overHeatGauge->UpdateViewData(rate);
    m_overHeatGauge->GaugeImage().SetColor(ColorOfHeat(state, rate));
    // A rate of 0.02 gives an alpha of 0.5, and from 0.04 on the gauge is fully seen. With no
    // weapon the rate is 0 and it disappears.
    Object().FindOrAdd<engine::Group>().SetAlpha(std::min(rate / k_seenFrom, 1.0f));
}

// ---- Icons

void WeaponInHandIcon::Show(Image& icon, const BasicWeapon* weapon) {
    icon.SetEnabled(weapon);
    if (!weapon) return;
    const auto* picture = ZoDirovu::Data::IconManager::GetEquipIcon(weapon->EquipmentID());
    // This runs on every refresh, so picture and size are touched only when the picture has
    // changed.
    if (picture == icon.Picture()) return;
    icon.SetPicture(picture);
    icon.FitHeight();
}

void WeaponInHandIcon::RefreshView() {
    const BasicWeapon* weapon = RelativeWeapon();
    const auto* stick = Object().FindAbove<Joystick>();
    // The icon turns grey while the stick above it is held but the weapon waits for a new press,
    // which tells the player to let go first.
    const bool isHeldInVain = stick && stick->IsTouching() && weapon && weapon->WantsNewPress();
    auto& icon = *Object().Find<Image>();
    Show(icon, weapon);
    icon.SetColor(isHeldInVain ? Rgb(0x606478) : engine::k_white);
}

void SpecialKeyIcon::Describe(engine::Fields<SpecialKeyIcon>& fields) {
    fields.Add<&SpecialKeyIcon::m_relativeType>();
}

// Hidden while the weapon is overheated, but not while it recovers; the player's special function
// must also be the one this icon stands for.
bool SpecialKeyIcon::CanEnableIcon() const {
    return RelativeWeapon() && !IsWeapon(StateOfHeat::OverHeat) &&
           Player::Current()->GetCurrentSpecialFuncType() == m_relativeType;
}

void SpecialKeyIcon::RefreshView() { Object().Find<Image>()->SetEnabled(CanEnableIcon()); }

void DissHeatIcon::Describe(engine::Fields<DissHeatIcon>& fields) {
    fields.Base<SpecialKeyIcon>();
    fields.Add<&DissHeatIcon::m_fanRotRate>();
}

void DissHeatIcon::RefreshView() {
    SpecialKeyIcon::RefreshView();
    // Half a turn takes m_fanRotRate seconds, so a value of 2 turns it by 90 degrees a second; it
    // mustn't be 0. In other states the fan rests at the angle it has reached.
    if (IsWeapon(StateOfHeat::Recovering))
        Object().SetLocalAngle(
            engine::WrapAngle(Object().LocalAngle() + 180 * FrameTime() / m_fanRotRate));
}

void SuperHeatCoolDownText::RefreshView() {
    auto& timerText = *Object().Find<engine::Label>();
    timerText.SetEnabled(IsWeapon(StateOfHeat::OverHeat));
    // The label is enabled only if IsWeapon found a weapon, so RelativeWeapon can be used here
    // without a test.
    if (timerText.Enabled())
        timerText.SetText(fmt::format("{:.0f}", RelativeWeapon()->OverHeatCountDownTimer()));
}

// ---- Marks

void WorldSpaceHeatStatusMark::Describe(engine::Fields<WorldSpaceHeatStatusMark>& fields) {
    fields.Add<&WorldSpaceHeatStatusMark::m_blinkInterval>();
}

void WorldSpaceHeatStatusMark::RefreshView() {
    Image& mark = *Object().Find<Image>();
    mark.SetEnabled(IsDue());
    // Back to 0 while hidden, so that the mark comes up at full strength the next time.
    m_shownFor = mark.Enabled() ? m_shownFor + FrameTime() : 0;
    // Fades slowly at first, then faster, and jumps back to full. With an interval of 0.5, an
    // alpha of 0.75 is reached after 0.25 seconds. An interval of 0 or less gives a steady mark.
    const float faded = m_blinkInterval > 0 ? std::fmod(m_shownFor / m_blinkInterval, 1.0f) : 0;
    mark.SetColor(mark.Color().WithAlpha(1 - faded * faded));
}

void HeatWarningMark::Describe(engine::Fields<HeatWarningMark>& fields) {
    fields.Base<WorldSpaceHeatStatusMark>();
    fields.Add<&HeatWarningMark::m_displayOverHeatWarningThreshold>();
}

bool HeatWarningMark::IsDue() const {
    // IsWeapon comes first because it also makes sure that there is a weapon to ask. The warning
    // ends as soon as the weapon leaves the normal state.
    return IsWeapon(StateOfHeat::Normal) &&
           RelativeWeapon()->CurHeatRate() >= m_displayOverHeatWarningThreshold;
}

bool HeatRecoveringMark::IsDue() const { return IsWeapon(StateOfHeat::Recovering); }
