/*
 * Maps between world and screen through one rectangle, View: the surroundings of the object, moved
 * by the sum of all running shakes. ToScreen, ToWorld and Sees all use it, so they swing along.
 * OnLateFrame moves the shakes on, and OnEnable and OnDisable add the camera to the Stage and
 * remove it.
 */
#include "engine/drawing/camera.h"

#include "engine/drawing/grading.h"
#include "engine/drawing/stage.h"
#include "engine/fields.h"
#include "engine/input/input.h"

namespace engine {

void Camera::Describe(Fields<Camera>& fields) {
    fields.Add<&Camera::m_size, &Camera::m_layerMask, &Camera::m_clearMode, &Camera::m_backColor,
               &Camera::m_order, &Camera::m_grading>();
}

void Camera::OnEnable() { World::Current().Get<Stage>().Add(*this); }

void Camera::OnDisable() {
    World::Current().Get<Stage>().Remove(*this);
    CancelShakes();
}

void Camera::SetGrading(const engine::Grading* grading) { m_grading = grading; }

// Below 4:3 it gives up width again, or everything would be tiny.
Vec2 Camera::Reach() const {
    static constexpr float k_usual = 16 / 9.0f, k_tablet = 4 / 3.0f;
    const float aspect = ScreenSize().x / ScreenSize().y;
    // With a size of 5.625, the reach is 10 x 5.625 at 16:9, 10 x 7.5 at 4:3 and 7.5 x 7.5 on a
    // square screen.
    const float height = m_size * (k_usual / std::clamp(aspect, k_tablet, k_usual));
    return {height * aspect, height};
}

Rect Camera::View() const {
    Vec2 center = Object().Position().XY();
    for (const Swing& swing : m_shakes)
        center += swing.direction * (swing.shake.distance * std::sin(swing.phase));
    const Vec2 half = Reach();
    return {center - half, center + half};
}

Vec2 Camera::ToScreen(Vec3 world) const {
    const Rect view = View();
    const Vec2 place = world.XY() - view.min, size = view.Size();
    return Vec2{place.x / size.x, place.y / size.y} * ScreenSize();
}

Vec3 Camera::ToWorld(Vec2 screen, float depth) const {
    const Rect view = View();
    const Vec2 all = ScreenSize();
    return {view.min + Vec2{screen.x / all.x, screen.y / all.y} * view.Size(), depth};
}

// A rectangle without size will do: Overlaps compares strictly, so a point on the edge isn't seen.
bool Camera::Sees(Vec2 point) const { return Sees(Rect{point, point}); }
bool Camera::Sees(const Rect& area) const { return View().Overlaps(area); }

static Vec2 RandomDirection() {
    return Rotated({1, 0}, World::Current().Get<Stage>().Chance().Float(0, 360));
}

void Camera::Begin(const Shake& shake) {
    if (shake.count > 0) m_shakes.push_back({shake, RandomDirection() * shake.amount});
}

void Camera::OnLateFrame() {
    for (Swing& swing : m_shakes) {
        swing.phase += FrameTime() * swing.shake.speed;
        // Direction and distance change only after a full turn, where the sine starts again from
        // 0, so that the view doesn't leap in mid-swing. The loop catches up when one long frame
        // spans several swings. By default the distances are 0.1 and 0.08.
        for (; swing.phase >= 2 * k_pi && swing.shake.count > 0; swing.phase -= 2 * k_pi) {
            swing.shake.count--;
            swing.shake.distance *= 1 - swing.shake.decay;
            swing.direction = RandomDirection() * swing.shake.amount;
        }
    }
    std::erase_if(m_shakes, [](const Swing& swing) { return swing.shake.count <= 0; });
}

} // namespace engine
