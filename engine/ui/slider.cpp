/*
 * Keeps a value within a range and shows it as a fill and a handle on a track. FollowFinger turns
 * a pointer's place into a value, SetValue clamps it, and ShowValue turns it back into anchors;
 * the two conversions have to stay inverse, or the handle leaves the finger.
 */
#include "engine/ui/slider.h"

#include "engine/fields.h"
#include "engine/ui/canvas.h"
#include "engine/ui/look.h"

namespace engine {

void Slider::Describe(Fields<Slider>& fields) {
    fields.Base<Selectable>();
    fields.Add<&Slider::m_min, &Slider::m_max, &Slider::m_value, &Slider::m_isVertical,
               &Slider::m_fill, &Slider::m_handle, &Slider::m_handlePart>();
}

void Slider::SetValue(float value) {
    // std::clamp needs ordered bounds; a reversed range yields m_min.
    value = std::clamp(value, m_min, std::max(m_min, m_max));
    if (std::exchange(m_value, value) == value) return;
    ShowValue();
    OnValueChanged.Raise(value);
}

void Slider::SetRange(float least, float most) {
    m_min = least;
    m_max = most;
    SetValue(m_value);
    // SetValue returns early when the value still fits, yet its place differs: 5 is halfway in 0
    // to 10, a quarter in 0 to 20.
    ShowValue();
}

void Slider::SetHandlePart(float part) {
    m_handlePart = std::clamp(part, 0.0f, 1.0f);
    ShowValue();
}

void Slider::ShowValue() {
    const float rate = m_max > m_min ? (m_value - m_min) / (m_max - m_min) : 0;
    if (Image* fill = PartOf(Object(), m_fill, "Fill")) fill->SetFillAmount(rate);
    Rectangle* handle = PartOf(Object(), m_handle, "Handle");
    if (!handle) return;
    // A handle of 0.25 at rate 0.5 spans 0.375 to 0.625, and at rate 1 it ends at the track's end.
    const float begin = rate * (1 - m_handlePart), end = begin + m_handlePart;
    if (m_isVertical)
        handle->SetAnchors({handle->AnchorMin().x, begin}, {handle->AnchorMax().x, end});
    else
        handle->SetAnchors({begin, handle->AnchorMin().y}, {end, handle->AnchorMax().y});
}

void Slider::FollowFinger(const Pointer& pointer) {
    const Canvas* canvas = Canvas::Of(Object());
    if (!canvas || !IsInteractable()) return;
    const Rect area = Rectangle::Of(Object()).Area();
    const Vec2 place = Object().ToLocal(canvas->ToWorld(pointer.position)) - area.min;
    const float part = m_isVertical ? place.y / area.Size().y : place.x / area.Size().x;
    const float way = 1 - m_handlePart; // of the handle's near end
    // Centres the handle on the finger: at 0.2 with a handle of 0.25, (0.2 - 0.125) / 0.75 = 0.1.
    // A handle as long as the track has no way to go.
    const float rate = way > 0 ? (part - m_handlePart / 2) / way : 0;
    SetValue(m_min + std::clamp(rate, 0.0f, 1.0f) * (m_max - m_min));
}

void Slider::OnEnable() {
    Selectable::OnEnable();
    ShowValue();
}

void Slider::OnFieldsWritten() {
    Selectable::OnFieldsWritten();
    ShowValue();
}

void Slider::OnPointerDown(Pointer& pointer) {
    Selectable::OnPointerDown(pointer);
    FollowFinger(pointer);
}

void Slider::OnDrag(Pointer& pointer) { FollowFinger(pointer); }

void Slider::MakeLook() {
    AddPart(Object(), "Face", LookPart::Bar);
    AddPart(Object(), "Fill", LookPart::BarFill).SetShape(ImageShape::Filled);
    auto& handle = AddPart(Object(), "Handle", LookPart::Knob).Place();
    // ShowValue moves the anchors along the track and keeps 0.5 across it.
    handle.SetAnchors({0, 0.5f});
    handle.SetOffsets({-24, -24}, {24, 24});
    Rectangle::Of(Object()).SetSize({320, 32});
}

void ScrollBar::MakeLook() {
    Object().Add<Image>().SetColor(Rgb(0x232840));
    auto& handle = SceneObject::Create("Handle", &Object()).Add<Image>();
    handle.SetColor(Rgb(0x8fa0b8));
    handle.Place().Fill();
    Rectangle::Of(Object()).SetSize({10, 320});
}

} // namespace engine
