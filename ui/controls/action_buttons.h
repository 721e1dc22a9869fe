#pragma once

#include "engine/tween/tween.h"
#include "ui/controls/virtual_button.h"

namespace engine {
class Image;
}

class Joystick;
class Player;
class SkillStick;

// The round buttons of the fight.

// The special key; the player knows what it does.
class DissHeatButton final : public VirtualButton {
public:
    void OnPointerDown(engine::Pointer& pointer) override;
    void OnFrame() override;
};

// Is there while the mecha stands by something that it can use.
class InteractiveButton final : public VirtualButton {
public:
    using VirtualButton::ToggleVisible;
    // Only the one for whom it was shown last can hide it.
    void ToggleVisible(bool isVisible, engine::SceneObject* lastActiveObj);

    void OnPointerClick(engine::Pointer& pointer) override;

private:
    void AwakeImpl() override;

    engine::Ref<engine::SceneObject> m_lastActiveBtnObj;
};

// Is there while a skill is aimed. A finger that is lifted over it releases nothing.
class CancelSkillButton final : public VirtualButton {
    void AwakeImpl() override; // after the skill sticks
    void Follow(SkillStick& stick, const SkillStick& other);
    void TurnOnWhenValid(Joystick& stick);
    static bool IsAimed(const SkillStick& stick);
};

// Turns the automatic aim off and on. Until it is pressed, that goes off by itself for the mouse,
// and on again for fingers and a controller.
class ToggleAutoAimButton final : public VirtualButton {
public:
    static void Describe(engine::Fields<ToggleAutoAimButton>& fields);

    void OnEnable() override;
    void OnFrame() override;
    void OnPointerUp(engine::Pointer& pointer) override; // wherever the finger is by then

private:
    void ChangeTipSprite();

    // Named after what a press would do: the first are seen while auto aim is off.
    std::vector<engine::Ref<engine::SceneObject>> m_displayWhenOn, m_displayWhenOff;
    bool m_givesWayToTheMouse = false;
    bool m_isChosen = false;
};

// Shows the weapons of both slots. They change places whenever the other one comes into hand.
class SwitchWeaponButton final : public VirtualButton {
public:
    static void Describe(engine::Fields<SwitchWeaponButton>& fields);

    bool IsSwitching() const { return m_swapping.IsPlaying(); }

    void OnPointerClick(engine::Pointer& pointer) override;
    void OnFrame() override;

private:
    void StartImpl() override;
    void RefreshWeaponIcon(const Player& player);
    void PlaySwitchWeaponIconAnim(float seconds);
    engine::Animated<float> WayOf(engine::SceneObject& icon, engine::Vec2 to) const;

    engine::Ref<engine::Image> m_weapon01Icon, m_weapon02Icon;
    float m_iconAnimBezierStrength = 20;
    float m_iconAnimBezierAngle = 45;

    int m_shownInHand = 1; // the slot
    engine::Tween m_swapping;
};
