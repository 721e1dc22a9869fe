#pragma once

#include "engine/tween/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/pointer.h"

// What a finger feels of a control on the play field: it gives way, lights up and clicks at once.
// Only what is drawn gives way, so that the finger stays on the control.
class TouchFeel : public engine::Component, public engine::PressHandler {
public:
    static void Describe(engine::Fields<TouchFeel>& fields);

    void OnDisable() override;
    void OnPointerDown(engine::Pointer& pointer) override;
    void OnPointerUp(engine::Pointer& pointer) override;

private:
    bool IsControlUsable() const;
    engine::SceneObject& Face() const;

    engine::Ref<engine::Rectangle> m_face; // the child "Face" unless authored
    engine::Ref<engine::Image> m_light;    // seen under a finger
    bool m_clicks = true;                  // can be heard

    engine::Tween m_way;
};
