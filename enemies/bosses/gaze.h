#pragma once

#include "engine/base/vec.h"
#include "engine/component.h"

// A pupil: it leaves the middle of its parent towards the player.
class Gaze : public engine::Component {
public:
    static void Describe(engine::Fields<Gaze>& fields);

    void OnFrame() override;

private:
    engine::Vec2 m_reach{0.4f, 0.4f};
    float m_speed = 3; // units a second
};
