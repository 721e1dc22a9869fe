/*
 * Keeps what is switched on and draws it once for each camera. Visible things enter and leave the
 * stage as they are enabled and disabled; in the draw phase each camera's list is filled from back
 * to front and handed to the draw passes.
 */
#include "engine/drawing/stage.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/draw_passes.h"
#include "engine/drawing/visible.h"
#include "engine/fields.h"

namespace engine {

void Visible::Describe(Fields<Visible>& fields) { fields.Add<&Visible::m_order>(); }
void Visible::OnEnable() { World::Current().Get<Stage>().Add(*this); }
void Visible::OnDisable() { World::Current().Get<Stage>().Remove(*this); }

Rect Visible::BoundsOf(const Rect& area) const {
    const Vec2 center = Object().ToWorld(area.Center()), half = area.Size() * 0.5f;
    // The half sides are turned as vectors and their absolute parts added, which gives the upright
    // box around a turned area: half sides 2 and 1 at 90 degrees reach 1 and 2.
    const Vec2 x = Object().VectorToWorld({half.x, 0}), y = Object().VectorToWorld({0, half.y});
    const Vec2 reach{std::abs(x.x) + std::abs(y.x), std::abs(x.y) + std::abs(y.y)};
    return {center - reach, center + reach};
}

Stage::Stage(World& world) {
    auto& passes = world.Get<DrawPasses>();
    world.At(Phase::Draw, [this, &passes] {
        for (Camera* camera : m_cameras) {
            Draw(*camera);
            // The pass points to the camera's own list, which the next Draw of that camera clears
            // and fills anew.
            passes.Add({&camera->m_list, camera->View(), camera->Order(), camera->Grading()});
        }
    });
}

void Stage::Add(Visible& thing) {
    thing.m_place = uint32_t(m_things.size());
    thing.m_arrival = ++m_arrivals;
    m_things.push_back(&thing);
}

void Stage::Remove(Visible& thing) {
    // The last thing fills the gap, so nothing is searched or shifted. This mixes up m_things,
    // which is why the order of equals rests on m_arrival.
    Visible* last = m_things.back();
    last->m_place = thing.m_place;
    m_things[thing.m_place] = last;
    m_things.pop_back();
}

void Stage::Draw(Camera& camera) {
    static constexpr float k_glow = 0.25f; // reaches beyond the bounds
    const Rect view = camera.View(), near = view.Grown(k_glow);
    m_backToFront.clear();
    for (const Visible* thing : m_things) {
        if (!(camera.m_layerMask >> thing->Object().Layer() & 1)) continue;
        if (!near.Overlaps(thing->Bounds())) continue;
        // Flipping the sign bit makes unsigned order match signed order: -2 becomes 0x7FFFFFFE, 3
        // becomes 0x80000003.
        const auto order = uint32_t(thing->m_order) ^ 0x80000000u; // negative ones come first
        m_backToFront.push_back({uint64_t(order) << 32 | thing->m_arrival, thing});
    }
    std::ranges::sort(m_backToFront, {}, &Entry::key);

    camera.m_list.Clear();
    if (camera.m_clearMode == ClearMode::Color)
        camera.m_list.AddRect(World::Current().Get<Atlas>().White(), view,
                              {.color = camera.m_backColor});
    for (const Entry& entry : m_backToFront) entry.thing->Draw(camera.m_list);
}

} // namespace engine
