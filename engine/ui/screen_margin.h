#pragma once

#include "engine/scene_object.h"

namespace engine {

// Keeps an interface object clear of the short sides of the screen, where a phone may have a camera
// or round corners: it moves away from the side to which it is anchored.
class ScreenMargin : public Component {
public:
    static void Describe(Fields<ScreenMargin>& fields);

    static void SetPixels(float pixels); // the platform names them; a desktop has none

    void OnFrame() override;

private:
    float m_kept = 0; // in the units of its canvas
};

} // namespace engine
