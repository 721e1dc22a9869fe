#pragma once

#include "ui/controls/joystick.h"

// Leads the player's mecha, at full speed however little it is moved.
class MovementJoystick final : public VariableJoystick {
public:
    void OnCreate() override;
    void OnPhysicsStep() override;
    void OnPointerUp(engine::Pointer& pointer) override;
};

// Aims: weapons and whatever else looks for a target ask for its direction.
class FiringJoystick final : public VariableJoystick {};
