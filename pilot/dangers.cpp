/*
 * Keeps a list of nearby shots and ground warnings and prices a planned run against it. Look
 * rebuilds the list from the spawned objects and carries over from the previous one when each was
 * first seen and how far it has moved, which gives its velocity. Of then moves the mecha and the
 * noticed dangers ahead in time and adds up how close they come. Its answer is only as fresh as
 * the last Look.
 */
#include "pilot/dangers.h"

#include "actors/player/player.h"
#include "engine/collision/collider.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/pool.h"
#include "game/effects/skill_area_effect.h"
#include "game/flow/level/main_level_scene.h"
#include "pilot/ways.h"
#include "projectiles/basic_projectile.h"

namespace pilot {

using engine::SceneObject;
using engine::Shape;

// Beams and warned strips begin at their object.
static Shape StripOf(const SceneObject& object, Vec2 size) {
    // The strip runs along the object's own x axis, and size.y is its full thickness: a size of
    // {6, 0.4} gives a capsule with radius 0.2.
    return Shape::Capsule(object.Position(), object.ToWorld(Vec2{size.x, 0}), size.y / 2);
}

// A shot that has entered its end has no shape and so is no danger. A beam is measured by its
// sprite, anything else by its collider, and without one by a small sphere.
static std::optional<Shape> ShapeOf(const BasicProjectile& shot) {
    static constexpr float k_thin = 0.4f;

    if (shot.HasEnterTheEndOfPro()) return {};
    if (shot.IfIsLaserType() && shot.MySpriteRenderer)
        return StripOf(shot.MySpriteRenderer->Object(), {shot.MySpriteRenderer->Size().x, k_thin});
    if (const engine::Collider* collider = shot.MyNormalCollider()) return collider->InWorld();
    return Shape::Sphere(shot.Object().Position(), k_thin);
}

static Shape ShapeOf(const SkillAreaEffect& warning) {
    if (warning.SkillAreaType == SkillAreaEffect::TypeOfSkillArea::Circle)
        return Shape::Sphere(warning.Object().Position(), warning.CircleTargetRadius);
    return StripOf(warning.Object(), {warning.RectTargetWidth, warning.RectTargetHeight});
}

void Dangers::Look(double now, double reaction) {
    static constexpr float k_farthest = 10, k_shellsBlast = 1.6f;

    // The old list is needed for matching while the new one fills up.
    const std::vector<Danger> known = std::exchange(m_dangers, {});
    // Velocities are divided by this, so the clock has to advance between two looks.
    const auto passed = float(now - std::exchange(m_lastLook, now));
    const auto see = [&](SceneObject* object, const Shape& shape, bool isOnTheGround) {
        // What goes out of range is forgotten; if it returns, the reaction time starts anew.
        if (GapBetween(shape, Shape::Point(Here())).distance > k_farthest) return;
        Danger danger{object, shape, {}, now, isOnTheGround};
        if (const auto old = std::ranges::find(known, danger.object, &Danger::object);
            old != known.end()) {
            // A move of 0.3 within 0.1 seconds gives a speed of 3. On first sight there is nothing
            // to compare with, and the velocity stays zero.
            danger.velocity = (shape.center - old->shape.center) / passed;
            danger.since = old->since;
        }
        // With a reaction of 0.25, something first seen at 10.0 is noticed by the first look at
        // 10.25 or later.
        danger.isNoticed = now - danger.since >= reaction;
        m_dangers.push_back(danger);
    };

    for (SceneObject* object : MainLevelScene::Instance()->EnemyProjectilePool().Spawned())
        if (const auto* shot = object->Find<BasicProjectile>())
            if (const auto shape = ShapeOf(*shot)) see(object, *shape, shot->IfJudgeByBasePoint);
    for (SceneObject* object : MainLevelScene::EffectPool().Spawned())
        if (const auto* warning = object->Find<SkillAreaEffect>())
            see(object, ShapeOf(*warning), true);
        else if (object->Name() == "LandingMark") // of a shell
            see(object, Shape::Sphere(object->Position(), k_shellsBlast), true);
}

float Dangers::Of(Vec2 velocity, float seconds) const {
    static constexpr float k_moments[] = {0.1f, 0.2f, 0.3f, 0.42f, 0.55f, 0.75f};
    static constexpr float k_margin = 0.45f, k_deepest = 3;

    const Shape body = Player::Current()->MyLogicColl->InWorld();
    const Shape feet = Shape::Sphere(Here(), 0.3f);
    float cost = 0;
    for (const Danger& danger : m_dangers) {
        if (!danger.isNoticed) continue;
        for (const float moment : k_moments) {
            Shape mecha = danger.isOnTheGround ? feet : body;
            // The danger's own motion is taken off the mecha, so its shape can stay where it is.
            // The run ends after the given seconds: at speed 4 for 0.3 seconds the mecha is 1.2
            // away at the moment 0.55 too, while the danger keeps moving.
            mecha.center += velocity * std::min(moment, seconds) - danger.velocity * moment;
            const float gap = GapBetween(mecha, danger.shape).distance;
            // So far off, the later moments of this danger are skipped as well.
            if (gap > k_deepest * 2) break;
            // A gap of 0.2 costs 0.25; an overlap of 0.5 costs 0.95 and 1 more for being hit. One
            // moment costs 4 at most. Moments add up, so staying inside is worse than passing
            // through.
            if (gap < k_margin) cost += std::min(k_margin - gap, k_deepest) + (gap < 0 ? 1 : 0);
        }
    }
    return cost;
}

} // namespace pilot
