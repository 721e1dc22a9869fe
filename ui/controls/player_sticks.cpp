#include "ui/controls/player_sticks.h"

#include "data/options/gameplay_setting.h"
#include "game/flow/level/neighbours.h"
#include "game/flow/startup/game_settings.h"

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
