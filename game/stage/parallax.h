#pragma once

#include "engine/base/vec.h"
#include "engine/component.h"

namespace engine {
class Camera;
}

// Something far away: it goes along with the camera for a part of its way, and so seems to stand
// behind whatever doesn't.
class Parallax : public engine::Component {
public:
    static constexpr int k_order = 500; // after the camera
    static void Describe(engine::Fields<Parallax>& fields);

    void OnCreate() override;
    void OnLateFrame() override;

private:
    engine::Vec2 m_share;                 // 1: never seems to come nearer
    engine::Ref<engine::Camera> m_camera; // the first one of the scene
    engine::Vec2 m_home;
};
