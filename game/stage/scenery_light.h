#pragma once

#include "engine/base/color.h"
#include "engine/component.h"

namespace engine {
class Camera;
}

// While a battle is on in the player's room, its walls and furniture give way to those who fight.
// The main camera shows it so, and no room has to be lit again afterwards.
class SceneryLight : public engine::Component {
public:
    static void Describe(engine::Fields<SceneryLight>& fields);

    void OnCreate() override;
    void OnFrame() override;

private:
    engine::Color m_walls, m_furniture;
    float m_seconds = 0.4f; // from one light to the other
    engine::Ref<engine::Camera> m_camera;
    float m_dimness = 0;
};
