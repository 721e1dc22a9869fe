#pragma once

#include "ui/controls/joystick.h"

// Leads the player's mecha, at full speed however little it is moved.
class MovementJoystick final : public VariableJoystick {
public:
    void OnCreate() override;
    void OnPhysicsStep() override;
    void OnPointerUp(engine::Pointer& pointer) override;
};

// Aims: weapons and whatever else looks for a target ask for its direction. The mouse aims from
// the mecha.
class FiringJoystick final : public VariableJoystick {
public:
    void OnCreate() override;
};

// Stands for the skill of an installed piece of equipment: a button as a rule, and a stick while a
// skill is being aimed.
class SkillStick : public VariableJoystick {
public:
    enum class SkillStatus { NoSkill, HasSkillWithOutUseable, HasSkillWithUseable };
    enum class ApperanceStyle { Button, JoyStick };

    static void Describe(engine::Fields<SkillStick>& fields);

    SkillStatus CurrentSkillStatus() const { return _curSkillStatus; }
    void SetCurrentSkillStatus(SkillStatus status);

    ApperanceStyle Apperance() const { return _apperance; }
    void SetApperance(ApperanceStyle style);

    void Reset() override;
    void OnCreate() override;
    void OnDrag(engine::Pointer& pointer) override; // nothing while it is a button

private:
    engine::Ref<engine::Image> m_handleIcon;
    engine::Ref<const engine::Picture> m_skillIcon;
    engine::Ref<const engine::Picture> m_lockedIcon; // without a skill

    engine::Ref<engine::Image> m_backgroundImg;
    SkillStatus _curSkillStatus{};
    ApperanceStyle _apperance{};
};

class ArmorSkillStick final : public SkillStick {};
class EngineSkillStick final : public SkillStick {};
