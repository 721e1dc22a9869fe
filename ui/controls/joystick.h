#pragma once

#include "data/definitions/enums.h"
#include "engine/ui/image.h"
#include "engine/ui/pointer.h"
#include "foundation/objects/singletons.h"
#include "ui/controls/group_element.h"
#include "ui/framework/views.h"

#include <optional>

enum class AxisOptions { Both, Horizontal, Vertical };
enum class StickTransition { None, ColorTint };
using ZoDirovu::JoystickType;

// A stick for a thumb: a handle that follows the finger over a round background. A press alone
// means nothing yet, the first move does. Found by its class: Joystick::Get<FiringJoystick>().
class Joystick : public Kelvane::SelfCollectionMono<Joystick>,
                 public engine::PressHandler,
                 public engine::DragHandler,
                 public virtual Kelvane::IToggleVisible {
public:
    static void Describe(engine::Fields<Joystick>& fields);

    engine::Signal<Joystick&> OnStartPointDown;
    engine::Signal<Joystick&> OnStartPointUp;

    // Of length 1 at most; snapped to the eight directions where that is asked for.
    engine::Vec2 Direction() const { return {Horizontal(), Vertical()}; }
    float Horizontal() const;
    float Vertical() const;

    // Where a player who points with the mouse would push it.
    std::optional<engine::Vec2> WayOfMouse() const;

    bool IsDraging() const { return m_isDraging; }
    bool IsTouching() const { return m_touchStartupTime.has_value(); }
    float TouchDuration() const; // in real seconds; 0 while it is not held

    // How far the handle travels, and how far it has to: in parts of the background's radius.
    float HandleRange() const { return handleRange; }
    void SetHandleRange(float range) { handleRange = std::abs(range); }
    float DeadZone() const { return deadZone; }
    void SetDeadZone(float zone) { deadZone = std::abs(zone); }
    ::AxisOptions AxisOptions() const { return axisOptions; }
    void SetAxisOptions(::AxisOptions options) { axisOptions = options; }
    bool SnapX() const { return snapX; }
    void SetSnapX(bool snaps) { snapX = snaps; }
    bool SnapY() const { return snapY; }
    void SetSnapY(bool snaps) { snapY = snaps; }

    virtual void Reset(); // as if it had never been touched; its group stays as it is
    void ToggleVisible(bool isVisible) override { Object().SetActive(isVisible); }
    void ToggleHandleVisibility(bool isShown);

    // Where the background has to be to lie under a point of the screen.
    engine::Vec2 ScreenPointToAnchoredPosition(engine::Vec2 screenPoint) const;

    void OnCreate() override; // derived classes call these first
    void OnFirstFrame() override;
    void OnPointerDown(engine::Pointer& pointer) override;
    void OnDrag(engine::Pointer& pointer) override;
    void OnPointerUp(engine::Pointer& pointer) override;
    float FullDrag() const override { return Reach().x; }
    std::optional<engine::Vec2> Grip() const override;

protected:
    engine::Rectangle& Background() const { return *background; }

    virtual void HandleInput(float magnitude, engine::Vec2 normalised, engine::Vec2 radius);

private:
    void MakeLook();            // when it has no background or handle
    engine::Vec2 Reach() const; // the background's radius in pixels; 0 outside of any canvas
    float SnapFloat(float value, ::AxisOptions snapAxis) const;
    void Tint(engine::Color color);

    int m_groupId = GroupElement::DefaultGroupId;
    float handleRange = 1;
    float deadZone = 0;
    ::AxisOptions axisOptions = AxisOptions::Both;
    bool snapX = false;
    bool snapY = false;
    engine::Ref<engine::Rectangle> background;
    engine::Ref<engine::Rectangle> handle;
    StickTransition m_transition = StickTransition::None;
    engine::Ref<engine::Image> m_targetGraphic;
    engine::Color m_normalColor;
    engine::Color m_pressedColor{0.5f, 0.5f, 0.5f, 1};

    engine::Vec2 input;
    bool m_isDraging = false;
    std::optional<double> m_touchStartupTime;
    std::optional<GroupElement> m_groupElement;
};

// A stick whose background may come to the finger, and follow it when it goes too far.
class VariableJoystick : public Joystick {
public:
    static void Describe(engine::Fields<VariableJoystick>& fields);

    float MoveThreshold() const { return m_moveThreshold; }
    void SetMoveThreshold(float threshold) { m_moveThreshold = std::abs(threshold); }
    ::JoystickType JoystickType() const { return m_joystickType; }
    void SetMode(::JoystickType type);

    void Reset() override;
    void OnCreate() override;
    void OnPointerDown(engine::Pointer& pointer) override;

protected:
    void HandleInput(float magnitude, engine::Vec2 normalised, engine::Vec2 radius) override;

private:
    float m_moveThreshold = 1; // in radii, from which on a dynamic background follows
    ::JoystickType m_joystickType = JoystickType::Fixed;
    engine::Vec2 fixedPosition; // where the background rests
};
