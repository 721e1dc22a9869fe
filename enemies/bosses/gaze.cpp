/*
 * Eases an object's local offset towards a point on an ellipse about its parent, on the side where
 * the player is.
 */
#include "enemies/bosses/gaze.h"

#include "actors/player/player.h"
#include "engine/fields.h"
#include "engine/scene_object.h"

void Gaze::Describe(engine::Fields<Gaze>& fields) { fields.Add<&Gaze::m_reach, &Gaze::m_speed>(); }

void Gaze::OnFrame() {
    const Player* player = Player::Current();
    if (!player) return;

    // Measured from the parent, so the pupil's own offset cannot sway the direction.
    const engine::Vec2 way = Normalized((player->Position() - Object().Parent()->Position()).XY());
    const engine::Vec2 wanted{way.x * m_reach.x, way.y * m_reach.y};
    Object().SetLocalPosition(
        MoveTowards(Object().LocalPosition().XY(), wanted, m_speed * FrameTime()));
}
