#pragma once

#include "actors/player/player_types.h"
#include "ui/controls/joystick.h"

namespace Kelvane::UI {
class Gauge;
}

class BodyEquipment;

// Leads the player's mecha, at full speed however little it is moved.
class MovementJoystick final : public VariableJoystick {
public:
    void OnCreate() override;
    void OnPhysicsStep() override;
    void OnPointerUp(engine::Pointer& pointer) override;
};

// Fires the weapon in hand for as long as it is held, and aims unless the mecha does so itself. The
// mouse aims from the mecha.
class FiringJoystick final : public VariableJoystick {
public:
    void OnCreate() override;
    void OnFrame() override;
    void OnPointerDown(engine::Pointer& pointer) override;
    void OnPointerUp(engine::Pointer& pointer) override;
};

// Stands for the skill of an installed piece of equipment: a button as a rule, and a stick while a
// skill is being aimed.
class SkillStick : public VariableJoystick {
public:
    enum class SkillStatus { NoSkill, HasSkillWithOutUseable, HasSkillWithUseable };
    enum class ApperanceStyle { Button, JoyStick };

    static void Describe(engine::Fields<SkillStick>& fields);

    virtual EquipmentInstallSlot RelativeEquipmentSlot() const = 0;
    BodyEquipment* GetRelativeBodyEquipment() const; // absent without a player, too

    SkillStatus CurrentSkillStatus() const { return _curSkillStatus; }
    void SetCurrentSkillStatus(SkillStatus status);

    ApperanceStyle Apperance() const { return _apperance; }
    void SetApperance(ApperanceStyle style);

    void Reset() override;
    void OnCreate() override;
    void OnFrame() override;
    void OnPointerDown(engine::Pointer& pointer) override;
    void OnDrag(engine::Pointer& pointer) override; // nothing while it is a button
    void OnPointerUp(engine::Pointer& pointer) override;

private:
    void UpdateSkillStatus();

    engine::Ref<engine::Image> m_handleIcon;
    engine::Ref<const engine::Picture> m_skillIcon;
    engine::Ref<const engine::Picture> m_lockedIcon; // without a skill

    engine::Ref<engine::Image> m_backgroundImg;
    SkillStatus _curSkillStatus{};
    ApperanceStyle _apperance{};
};

// The mecha's electricity lies around it.
class ArmorSkillStick final : public SkillStick {
public:
    static void Describe(engine::Fields<ArmorSkillStick>& fields);

    EquipmentInstallSlot RelativeEquipmentSlot() const override {
        return EquipmentInstallSlot::Armor;
    }
    void OnFrame() override;

private:
    engine::Ref<Kelvane::Gauge> m_electricGauge;
};

class EngineSkillStick final : public SkillStick {
public:
    EquipmentInstallSlot RelativeEquipmentSlot() const override {
        return EquipmentInstallSlot::Engine;
    }
};
