/*
 * Moves a dimness towards 1 while the player's room has an open battle and towards 0 otherwise,
 * and blends the camera's light on walls and furniture to match.
 */
#include "game/stage/scenery_light.h"

#include "dungeon/dungeon_room.h"
#include "engine/drawing/camera.h"
#include "engine/fields.h"

void SceneryLight::Describe(engine::Fields<SceneryLight>& fields) {
    fields.Add<&SceneryLight::m_walls, &SceneryLight::m_furniture, &SceneryLight::m_seconds>();
}

void SceneryLight::OnCreate() { m_camera = Object().Find<engine::Camera>(); }

void SceneryLight::OnFrame() {
    const DungeonRoom* room = DungeonRoom::OfThePlayer();
    const float goal = room && room->IsBattleOpen() ? 1 : 0;
    if (m_dimness == goal) return;

    const float step = FrameTime() / m_seconds;
    // The clamp cuts the last step to what is left, so the goal is met and later frames return
    // early.
    m_dimness += std::clamp(goal - m_dimness, -step, step);
    for (const auto [scenery, dimmed] : {std::pair{engine::Scenery::Wall, m_walls},
                                         std::pair{engine::Scenery::Furniture, m_furniture}})
        m_camera->SetLightOn(scenery, Lerp(engine::k_white, dimmed, m_dimness));
}
