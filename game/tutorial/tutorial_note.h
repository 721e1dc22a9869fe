#pragma once

#include "engine/component.h"
#include "engine/fields.h"

// The words of a page that explains the fight. They go out of the way of the mecha and the dial
// above it.
class TutorialNote final : public engine::Component {
public:
    static void Describe(engine::Fields<TutorialNote>& fields) {
        fields.Add<&TutorialNote::m_below, &TutorialNote::m_sizeBelow>();
    }

    void OnCreate() override;
    void OnLateFrame() override; // the view may still be moving

private:
    engine::Vec2 m_below, m_sizeBelow; // its place while the mecha stands where it would be

    engine::Vec2 m_home, m_size;
};
