#include "ui/controls/player_sticks.h"

#include "data/options/gameplay_setting.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/ui/key_fingers.h"
#include "game/flow/level/neighbours.h"
#include "game/flow/startup/game_settings.h"
#include "game/stage/camera_manager.h"

using ZoDirovu::GameplaySetting;
using ZoDirovu::GameSettings;

static void MovePlayer(engine::Vec2 direction) {
    if (LevelPlayer* player = LevelPlayer::Find()) player->Move(direction);
}

void MovementJoystick::OnCreate() {
    VariableJoystick::OnCreate();
    SetMode(GameSettings::Get<GameplaySetting>().Value().movementJoystickType);
}

void MovementJoystick::OnPhysicsStep() {
    if (IsTouching()) MovePlayer(Normalized(Direction()));
}

void MovementJoystick::OnPointerUp(engine::Pointer& pointer) {
    VariableJoystick::OnPointerUp(pointer);
    MovePlayer({});
}

static engine::Vec2 PlayerOnScreen() {
    const LevelPlayer* player = LevelPlayer::Find();
    if (!player) return engine::ScreenSize() / 2;
    return CameraManager::Instance()->MainCamera().ToScreen(player->EffectCenter());
}

void FiringJoystick::OnCreate() {
    VariableJoystick::OnCreate();
    engine::World::Current().Get<engine::KeyFingers>().AimFrom = PlayerOnScreen;
}

// ---- SkillStick

void SkillStick::Describe(engine::Fields<SkillStick>& fields) {
    fields.Base<VariableJoystick>();
    fields.Add<&SkillStick::m_handleIcon, &SkillStick::m_skillIcon, &SkillStick::m_lockedIcon>();
}

void SkillStick::OnCreate() {
    VariableJoystick::OnCreate();
    m_backgroundImg = Background().Object().Find<engine::Image>();
    SetApperance(ApperanceStyle::Button);
}

void SkillStick::SetCurrentSkillStatus(SkillStatus status) {
    _curSkillStatus = status;
    if (!m_handleIcon) return;
    const bool isGrey = status == SkillStatus::HasSkillWithOutUseable;
    const auto& icon = status == SkillStatus::NoSkill ? m_lockedIcon : m_skillIcon;
    m_handleIcon->SetPicture(icon.Get());
    m_handleIcon->SetColor(isGrey ? engine::Color{0.5f, 0.5f, 0.5f, 1} : engine::k_white);
}

void SkillStick::SetApperance(ApperanceStyle style) {
    _apperance = style;
    if (m_backgroundImg) m_backgroundImg->SetEnabled(style == ApperanceStyle::JoyStick);
}

void SkillStick::OnDrag(engine::Pointer& pointer) {
    if (_apperance == ApperanceStyle::JoyStick) VariableJoystick::OnDrag(pointer);
}

void SkillStick::Reset() {
    VariableJoystick::Reset();
    SetApperance(ApperanceStyle::Button);
}
