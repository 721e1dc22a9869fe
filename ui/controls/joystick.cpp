/*
 * Turns the place of a finger into a vector and moves the handle to match. A press raises a
 * signal, starts the clock and switches off the rest of the group; each drag measures the finger
 * from the background's centre and passes the result through HandleInput; the release undoes it
 * all through Reset. VariableJoystick hooks into the same steps to move the background, and calls
 * the base version in each of them.
 */
#include "ui/controls/joystick.h"

#include "engine/fields.h"
#include "engine/ui/canvas.h"
#include "engine/ui/key_fingers.h"
#include "engine/ui/look.h"

using engine::Canvas;
using engine::Vec2;

void Joystick::Describe(engine::Fields<Joystick>& fields) {
    fields.Add<&Joystick::m_groupId, &Joystick::handleRange, &Joystick::deadZone,
               &Joystick::axisOptions, &Joystick::snapX, &Joystick::snapY, &Joystick::background,
               &Joystick::handle, &Joystick::m_transition, &Joystick::m_targetGraphic,
               &Joystick::m_normalColor, &Joystick::m_pressedColor>();
}

void Joystick::OnCreate() {
    SelfCollectionMono::OnCreate();
    // If either part is missing both are made anew, since the handle has to be a child of the
    // background made here.
    if (!background || !handle) MakeLook();
    m_groupElement.emplace(m_groupId, std::vector<engine::Ref<Component>>{this});
}

void Joystick::MakeLook() {
    background = &engine::AddPart(Object(), "Background", engine::LookPart::Ring).Place();
    background->SetAnchors({0.5f, 0.5f});
    background->SetOffsets({-108, -108}, {108, 108});
    auto& knob = engine::AddPart(background->Object(), "Handle", engine::LookPart::Knob);
    handle = &knob.Place();
    handle->SetAnchors({0.5f, 0.5f});
    handle->SetOffsets({-44, -44}, {44, 44});
    m_targetGraphic = &knob;
    // Tint() needs this as well as the graphic; with the default None the knob would never change
    // colour.
    m_transition = StickTransition::ColorTint;
}

void Joystick::OnFirstFrame() {
    // Passing the authored values through their own setters drops a minus sign.
    SetHandleRange(handleRange);
    SetDeadZone(deadZone);
    if (!Canvas::Of(Object())) engine::LogError("The Joystick is not placed inside a canvas");

    // With everything centred, an anchored position of zero is the middle of the background, which
    // OnDrag() and Reset() rely on.
    background->SetPivot({0.5f, 0.5f});
    handle->SetAnchors({0.5f, 0.5f});
    handle->SetPivot({0.5f, 0.5f});
    handle->SetAnchoredPosition({});
}

// ---- What it says

float Joystick::Horizontal() const {
    return snapX ? SnapFloat(input.x, AxisOptions::Horizontal) : input.x;
}
float Joystick::Vertical() const {
    return snapY ? SnapFloat(input.y, AxisOptions::Vertical) : input.y;
}

float Joystick::SnapFloat(float value, ::AxisOptions snapAxis) const {
    if (value == 0) return 0;
    const float sign = value > 0 ? 1.0f : -1.0f;
    // With a single axis there is no diagonal to tell apart, so any push counts in full.
    if (axisOptions != AxisOptions::Both) return sign;

    // The angle from straight up chooses one of eight sectors of 45 degrees. An input of (0.3,
    // 0.9) lies about 18 degrees from up, so x becomes 0 and y becomes 1; at 45 degrees both axes
    // count.
    const float fromUp = engine::AngleBetween(input, {0, 1});
    if (snapAxis == AxisOptions::Horizontal) return fromUp < 22.5f || fromUp > 157.5f ? 0 : sign;
    return fromUp > 67.5f && fromUp < 112.5f ? 0 : sign;
}

std::optional<engine::Vec2> Joystick::WayOfMouse() const {
    return engine::World::Current().Get<engine::KeyFingers>().WayOfMouse(Object());
}

float Joystick::TouchDuration() const {
    return IsTouching() ? float(engine::RealNow() - *m_touchStartupTime) : 0;
}

// ---- What a finger does

void Joystick::OnPointerDown(engine::Pointer&) {
    // Raised before the clock starts, so listeners still find IsTouching() false.
    OnStartPointDown.Raise(*this);
    m_touchStartupTime = engine::RealNow();
    m_groupElement->ToggleElementInSameGroup(false);
    Tint(m_pressedColor);
}

void Joystick::OnDrag(engine::Pointer& pointer) {
    const Vec2 reach = Reach();
    // Prevents a division by zero, and also covers the missing canvas, for which Grip() would be
    // empty below.
    if (reach.x <= 0 || reach.y <= 0) return;

    const Vec2 way = pointer.position - *Grip();
    // In parts of the radius: with a radius of 108 pixels, a finger 54 to the right of the centre
    // gives 0.5.
    input = {way.x / reach.x, way.y / reach.y};
    // The unused axis goes before the length is taken, so it counts neither for the dead zone nor
    // for the limit.
    if (axisOptions == AxisOptions::Horizontal) input.y = 0;
    if (axisOptions == AxisOptions::Vertical) input.x = 0;

    const Vec2 radius = background->Size() / 2;
    // The radius here is in canvas units, not pixels, because it is used for anchored positions.
    // HandleInput changes the input, so the handle is placed afterwards.
    HandleInput(Length(input), Normalized(input), radius);
    handle->SetAnchoredPosition(input * radius * handleRange);
    m_isDraging = true;
}

// What passes the dead zone is not rescaled: with a zone of 0.2, a push of 0.2 gives nothing and
// one of 0.21 stays 0.21.
void Joystick::HandleInput(float magnitude, Vec2 normalised, Vec2 /*radius*/) {
    if (magnitude <= deadZone)
        input = {};
    else if (magnitude > 1)
        input = normalised;
}

void Joystick::OnPointerUp(engine::Pointer&) {
    // Raised before Reset(), so listeners can still read the last direction and the duration of
    // the touch.
    OnStartPointUp.Raise(*this);
    m_groupElement->ToggleElementInSameGroup(true);
    Reset();
}

void Joystick::Reset() {
    m_touchStartupTime.reset();
    input = {};
    handle->SetAnchoredPosition({});
    m_isDraging = false;
    Tint(m_normalColor);
}

// ---- Its look

void Joystick::Tint(engine::Color color) {
    if (m_transition == StickTransition::ColorTint && m_targetGraphic)
        m_targetGraphic->SetColor(color);
}

void Joystick::ToggleHandleVisibility(bool isShown) {
    if (!isShown) {
        // A hidden stick must not go on pushing. The touch itself is not ended here.
        input = {};
        handle->SetAnchoredPosition({});
    }
    background->Object().SetActive(isShown);
    handle->Object().SetActive(isShown);
}

Vec2 Joystick::Reach() const {
    const Canvas* canvas = Canvas::Of(Object());
    return canvas ? background->Size() / 2 * canvas->PixelsPerUnit() : Vec2{};
}

std::optional<Vec2> Joystick::Grip() const {
    const Canvas* canvas = Canvas::Of(Object());
    if (!canvas) return {};
    return canvas->ToScreen(background->Object().Position().XY());
}

Vec2 Joystick::ScreenPointToAnchoredPosition(Vec2 screenPoint) const {
    const Canvas* canvas = Canvas::Of(Object());
    const auto point = ToLocal(Object(), screenPoint, canvas ? canvas->Camera() : nullptr);
    if (!canvas || !point) return {};
    const auto& baseRect = engine::Rectangle::Of(Object());
    // Turns a point measured from the pivot into one measured from the background's anchor. In a
    // 400 by 300 rectangle with a central pivot and the anchor at (0, 0), the middle becomes (200,
    // 150). It counts on both anchors being the same point.
    return *point + (baseRect.Pivot() - background->AnchorMax()) * baseRect.Size();
}

// ---- VariableJoystick

void VariableJoystick::Describe(engine::Fields<VariableJoystick>& fields) {
    fields.Base<Joystick>();
    fields.Add<&VariableJoystick::m_moveThreshold, &VariableJoystick::m_joystickType>();
}

void VariableJoystick::OnCreate() {
    Joystick::OnCreate();
    // Must be read before SetMode, which writes it back for a fixed stick.
    fixedPosition = Background().AnchoredPosition();
    SetMode(m_joystickType);
}

void VariableJoystick::SetMode(::JoystickType type) {
    m_joystickType = type;
    if (type == JoystickType::Fixed) Background().SetAnchoredPosition(fixedPosition);
}

void VariableJoystick::OnPointerDown(engine::Pointer& pointer) {
    // Moving the background first puts its centre under the finger, so the coming drags are
    // measured from where the press began.
    if (m_joystickType != JoystickType::Fixed)
        Background().SetAnchoredPosition(ScreenPointToAnchoredPosition(pointer.position));
    Joystick::OnPointerDown(pointer);
}

void VariableJoystick::HandleInput(float magnitude, Vec2 normalised, Vec2 radius) {
    // Needs the magnitude before the base version limits it to 1. At 1.5 with a threshold of 1 and
    // a radius of 108, the background moves 54 units towards the finger, which is then one radius
    // away again.
    if (m_joystickType == JoystickType::Dynamic && magnitude > m_moveThreshold)
        Background().SetAnchoredPosition(Background().AnchoredPosition() +
                                         normalised * (magnitude - m_moveThreshold) * radius);
    Joystick::HandleInput(magnitude, normalised, radius);
}

void VariableJoystick::Reset() {
    Joystick::Reset();
    // A floating or dynamic background goes back to its resting place after each touch.
    if (m_joystickType != JoystickType::Fixed) Background().SetAnchoredPosition(fixedPosition);
}
