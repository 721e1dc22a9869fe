/*
 * Turns touches on the fight's buttons into calls on the current player or the level, and keeps
 * what the buttons show in step with both. Touch and frame handlers look the player and the level
 * up afresh instead of keeping them. Changes arrive in two ways: through signals of the sticks and
 * players, connected while a button wakes or starts, and through state that OnFrame compares with
 * what was last shown. The weapon button needs both, since its swap animation follows a signal and
 * is corrected later from the weapon really in hand.
 */
#include "ui/controls/action_buttons.h"

#include "actors/player/player.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "game/flow/level/main_level_scene.h"
#include "npc/dialogue/dialog_manager.h"
#include "ui/controls/player_sticks.h"
#include "ui/hud/heat_views.h"

using engine::Vec2;

// ---- DissHeatButton

void DissHeatButton::OnPointerDown(engine::Pointer& pointer) {
    VirtualButton::OnPointerDown(pointer);
    if (Player* player = Player::Current()) player->ClickSpecialKeyFunc();
}

// Repeats for each frame of the touch, whereas the click function above runs once per press.
void DissHeatButton::OnFrame() {
    if (Player* player = Player::Current(); player && IsTouching()) player->HoldSpecialKeyFunc();
}

// ---- InteractiveButton

void InteractiveButton::AwakeImpl() {
    VirtualButton::AwakeImpl();
    ToggleVisible(false);
}

void InteractiveButton::ToggleVisible(bool isVisible, engine::SceneObject* lastActiveObj) {
    // Without an owner the call does nothing, since nobody could be matched against it later. If A
    // shows the button, then B shows it, a late hide from A is ignored and only B's hide works.
    if (!lastActiveObj) return;
    if (isVisible) m_lastActiveBtnObj = lastActiveObj;
    if (m_lastActiveBtnObj == lastActiveObj) ToggleVisible(isVisible);
}

void InteractiveButton::OnPointerClick(engine::Pointer& pointer) {
    Player* player = Player::Current();
    // The base click comes after this test, so a press during a dialog or outside an ongoing level
    // has no effect at all.
    if (!player || !MainLevelScene::Instance()->IsOngoing() || DialogManager::IsInDialog()) return;
    VirtualButton::OnPointerClick(pointer);
    player->InteractAction();
}

// ---- CancelSkillButton

void CancelSkillButton::AwakeImpl() {
    VirtualButton::AwakeImpl();
    auto& armor = Joystick::Get<ArmorSkillStick>();
    auto& engine = Joystick::Get<EngineSkillStick>();
    // Each stick is told of the other, because letting go of one must not hide the button while
    // the other still aims.
    Follow(armor, engine);
    Follow(engine, armor);
    ToggleVisible(false);
}

void CancelSkillButton::Follow(SkillStick& stick, const SkillStick& other) {
    stick.OnStartPointDown.Connect(this, &CancelSkillButton::TurnOnWhenValid);
    // The lambda keeps a reference to the other stick and asks for its look at the moment of
    // release, not at the time of connecting.
    stick.OnStartPointUp.Connect(this,
                                 [this, &other](Joystick&) { ToggleVisible(IsAimed(other)); });
}

void CancelSkillButton::TurnOnWhenValid(Joystick& stick) {
    if (IsAimed(*stick.As<SkillStick>())) ToggleVisible(true);
}

bool CancelSkillButton::IsAimed(const SkillStick& stick) {
    // Goes by how the stick looks at the moment, not by whether a finger is on it.
    return stick.Apperance() == SkillStick::ApperanceStyle::JoyStick;
}

// ---- ToggleAutoAimButton

void ToggleAutoAimButton::Describe(engine::Fields<ToggleAutoAimButton>& fields) {
    fields.Base<VirtualButton>();
    fields.Add<&ToggleAutoAimButton::m_displayWhenOn, &ToggleAutoAimButton::m_displayWhenOff>();
}

void ToggleAutoAimButton::OnEnable() {
    VirtualButton::OnEnable();
    ChangeTipSprite();
}

void ToggleAutoAimButton::OnFrame() {
    MainLevelScene* level = MainLevelScene::Instance();
    const bool isMouse = Joystick::Get<FiringJoystick>().WayOfMouse().has_value();
    // Acts only when the mouse comes or goes, not in each frame, and never again once the player
    // has pressed the button.
    if (!level || m_isChosen || isMouse == m_givesWayToTheMouse) return;
    const auto& input = engine::World::Current().Get<engine::Input>();
    // Returning before the flag changes keeps the question open. Mouse in use: auto aim goes off
    // and the flag is true. Mouse at rest with the keyboard used last: nothing changes. Then a
    // finger or controller: auto aim comes back and the flag is false.
    if (!isMouse && input.LastDevice() == engine::Device::Keyboard) return; // it only rests
    m_givesWayToTheMouse = isMouse;
    level->SetAutoAim(!isMouse);
    ChangeTipSprite();
}

void ToggleAutoAimButton::OnPointerUp(engine::Pointer& pointer) {
    VirtualButton::OnPointerUp(pointer);
    MainLevelScene* level = MainLevelScene::Instance();
    // A cancelled touch neither toggles the aim nor counts as a choice, so the automatic change in
    // OnFrame goes on.
    if (level && !pointer.isCancelled) {
        level->SetAutoAim(!level->GetAutoAim());
        m_isChosen = true;
    }
    ChangeTipSprite();
}

// Reads the state back from the level, so it has to run after SetAutoAim. Without a level the tips
// stay as they are.
void ToggleAutoAimButton::ChangeTipSprite() {
    const MainLevelScene* level = MainLevelScene::Instance();
    if (!level) return;
    for (const auto& tip : m_displayWhenOn) tip->SetActive(!level->GetAutoAim());
    for (const auto& tip : m_displayWhenOff) tip->SetActive(level->GetAutoAim());
}

// ---- SwitchWeaponButton

void SwitchWeaponButton::Describe(engine::Fields<SwitchWeaponButton>& fields) {
    using B = SwitchWeaponButton;
    fields.Base<VirtualButton>();
    fields.Add<&B::m_weapon01Icon, &B::m_weapon02Icon, &B::m_iconAnimBezierStrength,
               &B::m_iconAnimBezierAngle>();
}

void SwitchWeaponButton::StartImpl() {
    Player::ForEachPlayer(this, [this](Player& player) {
        player.OnSwitchWeapon.Connect(this, [this, &player](BasicWeapon*) {
            // Needs a second weapon to swap with. A swap that is already running is left to
            // finish, and OnFrame puts right whatever differs afterwards.
            if (player.UnuseWeapon() && !IsSwitching())
                PlaySwitchWeaponIconAnim(player.GetSwitchWeaponAnimLength());
        });
    });
}

void SwitchWeaponButton::OnPointerClick(engine::Pointer& pointer) {
    Player* player = Player::Current();
    // The base click follows only if the player really began to switch.
    if (player && !IsSwitching() && player->SwitchWeapon()) VirtualButton::OnPointerClick(pointer);
}

// The hand also changes without a switch, and a switch may be broken off.
void SwitchWeaponButton::OnFrame() {
    static constexpr float k_catchingUp = 0.15f;
    const Player* player = Player::Current();
    if (!player) return;
    RefreshWeaponIcon(*player);
    // If a switch to slot 2 is broken off, the icons show 2 while the hand holds 1. Once the swap
    // has ended and WTransPurpose is Null, they change back in 0.15 seconds.
    if (!IsSwitching() && player->WTransPurpose == PurposeOfWTransform::Null &&
        m_shownInHand != player->CurrentWeaponIndex())
        PlaySwitchWeaponIconAnim(k_catchingUp);
}

void SwitchWeaponButton::RefreshWeaponIcon(const Player& player) {
    WeaponInHandIcon::Show(*m_weapon01Icon, player.Weapon01());
    WeaponInHandIcon::Show(*m_weapon02Icon, player.Weapon02());
}

// Call it only while no swap is running: the targets are the places and sizes the icons have now,
// and icons caught halfway would settle in between.
void SwitchWeaponButton::PlaySwitchWeaponIconAnim(float seconds) {
    engine::SceneObject &first = m_weapon01Icon->Object(), &second = m_weapon02Icon->Object();
    // The slots are 1 and 2, so 3 - 1 gives 2 and 3 - 2 gives 1. It flips once with each swap, or
    // OnFrame would take the icons for wrong.
    m_shownInHand = 3 - m_shownInHand;
    m_swapping = engine::Tween(this);
    for (auto [icon, other] : {std::pair(&first, &second), {&second, &first}})
        m_swapping
            .With(WayOf(*icon, other->LocalPosition().XY()), 1, seconds, engine::Ease::InOutSine)
            .With(ScaleOf(*icon), other->LocalScale().x, seconds, engine::Ease::InOutCirc);
}

// From 0 to 1 along a curve. The two icons bulge to different sides, and so pass each other.
engine::Animated<float> SwitchWeaponButton::WayOf(engine::SceneObject& icon, Vec2 to) const {
    const Vec2 from = icon.LocalPosition().XY();
    // The icon that moves up bulges one way and the one that moves down the opposite way, turned
    // by the authored angle.
    const Vec2 bulge = engine::Rotated({to.y > from.y ? 1.0f : -1.0f, 0}, m_iconAnimBezierAngle) *
                       m_iconAnimBezierStrength;
    return {[] { return 0.0f; },
            [=, &icon](float t) {
                // This is a cubic Bezier curve whose inner control points are from + bulge and to
                // + bulge. At t = 0 and t = 1 the bulge term vanishes, so the icon lands exactly;
                // at t = 0.5 it is 0.75 of the bulge, or 15 units for a strength of 20.
                icon.SetLocalPosition(Lerp(from, to, t * t * (3 - 2 * t)) +
                                      bulge * (3 * t * (1 - t)));
            }};
}
