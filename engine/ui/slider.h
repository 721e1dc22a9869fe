#pragma once

#include "engine/ui/selectable.h"

namespace engine {

// A value that a finger moves along a track.
class Slider : public Selectable, public DragHandler {
public:
    static void Describe(Fields<Slider>& fields);

    Signal<float> OnValueChanged; // also while it is dragged

    float Value() const { return m_value; }
    void SetValue(float value);
    void SetRange(float least, float most);

    void OnEnable() override;
    void OnFieldsWritten() override;
    void OnPointerDown(Pointer& pointer) override;
    void OnDrag(Pointer& pointer) override;

protected:
    void SetHandlePart(float part); // of the track that the handle covers
    void SetVertical(bool isVertical) { m_isVertical = isVertical; }
    void MakeLook() override;

private:
    void ShowValue();
    void FollowFinger(const Pointer& pointer);

    float m_min = 0;
    float m_max = 1;
    float m_value = 0;
    bool m_isVertical = false;
    Ref<Image> m_fill;       // as far as the value goes; the child "Fill" unless authored
    Ref<Rectangle> m_handle; // "Handle"
    float m_handlePart = 0;
};

// Shows which part of a list is in sight, and moves it. Stands upright unless authored otherwise.
class ScrollBar : public Slider {
public:
    ScrollBar() { SetVertical(true); }
    void SetPart(float part) { SetHandlePart(part); }

protected:
    void MakeLook() override;
};

} // namespace engine
