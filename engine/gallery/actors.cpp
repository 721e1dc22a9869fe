/*
 * Runs the actors of the gallery through engine hooks and two endless routines. Shots, effects and
 * guests all come out of one pool, and several of them despawn themselves when they are done.
 * Gunner::OnFrame picks a target and turns the weapons, while its routine reads that same target
 * and spawns shots. A Shot that enters a collider calls Target::BeHit, which counts, flashes and
 * finally despawns the target. The Describe functions list the fields and events by which objects
 * are set up.
 */
#include "engine/gallery/actors.h"

#include "engine/base/random.h"
#include "engine/collision/body.h"
#include "engine/collision/queries.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/particle_emitter.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/navigation/navigation.h"
#include "engine/text/world_text.h"
#include "engine/tween/tween.h"

#include <fmt/core.h>

namespace engine {

static Pool& GalleryPool() { return Pool::Create("Gallery"); }

// Writes the whole scale, so any other scale on the part is lost. A way straight up or down has x
// 0 and faces right.
static void Face(const Ref<SceneObject>& part, Vec2 way) {
    if (part) part->SetLocalScale({way.x < 0 ? -1.0f : 1.0f, 1, 1});
}

static void Show(const Ref<SceneObject>& effect, Vec3 place, float angle = 0) {
    if (effect) GalleryPool().Spawn(*effect, place, angle);
}

// The orders are read once, before OnLateFrame overwrites them. Parts added below later are not
// sorted, and the bare pointers need the parts to live as long as this component.
void Standing::OnCreate() {
    for (Visible* part : Object().FindAllBelow<Visible>())
        m_parts.emplace_back(part, part->Order());
}

void Standing::OnLateFrame() {
    static constexpr float k_ordersPerUnit = 96;
    // One order is 1/96 of a unit: at y -2.5 the base is 240, and a part whose own order is 3 gets
    // 243.
    const int order = RoundToInt(-Object().Position().y * k_ordersPerUnit);
    for (const auto& [part, ownOrder] : m_parts) part->SetOrder(order + ownOrder);
}

void Stroller::Describe(Fields<Stroller>& fields) {
    fields.Add<&Stroller::m_corners, &Stroller::m_speed, &Stroller::m_mirrored, &Stroller::m_dust,
               &Stroller::m_obeysFingers>();
    fields.Event<&Stroller::Step>();
}

// While obedient and touched, only the first touch counts and a camera must exist. Otherwise there
// must be at least one corner.
Vec2 Stroller::Goal() const {
    const auto touches = World::Current().Get<Input>().Touches();
    if (!m_obeysFingers || touches.empty()) return m_corners[m_next];
    return World::Current().FindFirst<Camera>()->ToWorld(touches.front().position).XY();
}

void Stroller::OnPhysicsStep() {
    static constexpr float k_near = 0.1f;
    static constexpr double k_patience = 4;
    const Vec2 way = Goal() - Object().Position().XY();
    // The way was measured before the switch, so this step still heads for the old corner and the
    // next step for the new one. As m_givesUpAt starts at 0, the first step after time 0 already
    // goes on to the second corner.
    if (Length(way) < k_near || Now() > m_givesUpAt) {
        m_next = (m_next + 1) % m_corners.size();
        m_givesUpAt = Now() + k_patience;
    }
    Object().Find<Body>()->SetVelocity(Normalized(way) * m_speed);
    Face(m_mirrored, way);
}

void Stroller::Step() { m_dust->Play(); }

void Rover::Describe(Fields<Rover>& fields) {
    fields.Add<&Rover::m_least, &Rover::m_most, &Rover::m_mirrored>();
}

void Rover::OnFrame() {
    auto& agent = *Object().Find<NavAgent>();
    const float left = agent.RemainingDistance(); // endless when there is no way to it
    // A goal without a way is replaced by another draw in a later frame, so a bad draw does not
    // leave it standing.
    if (left == 0 || left == k_endless)
        agent.SetDestination(
            {Draws().Float(m_least.x, m_most.x), Draws().Float(m_least.y, m_most.y)});

    const float x = Object().Position().x;
    // Walking straight up or down keeps the last facing. From x 3 to 2.9 the difference is -0.1,
    // which faces left.
    if (x != m_x) Face(m_mirrored, {x - std::exchange(m_x, x), 0});
}

void Target::Describe(Fields<Target>& fields) {
    fields.Add<&Target::m_endures, &Target::m_number, &Target::m_explosion>();
}

// A pooled object can be spawned again and must not start with the hits of its last life.
void Target::OnSpawned(Pool&) { m_hits = 0; }

// Changes a copy of each sprite's present shading and writes it back, so the outline and the flash
// leave each other alone. Objects named "Shadow" keep theirs.
template <class Change> void Target::Shade(Change change) {
    for (auto* sprite : Object().FindAllBelow<SpriteRenderer>()) {
        if (sprite->Object().Name() == "Shadow") continue;
        SpriteShading shading = sprite->Shading();
        change(shading);
        sprite->SetShading(shading);
    }
}

void Target::SetMarked(bool isMarked) {
    Shade([=](SpriteShading& shading) { shading.Outline = isMarked ? 1 : 0; });
}

void Target::BeHit(Vec3 place) {
    static constexpr float k_flashSeconds = 0.07f;
    Show(m_number, place + Vec3(Draws().InUnitDisc() * 0.3f));
    // The count goes up before it is compared: with 3 the third hit explodes, and with 0 the two
    // are never equal on the way up. The return keeps the flash off an object that was just
    // despawned.
    if (++m_hits == m_endures) {
        Show(m_explosion, Object().Position() + Vec3(0, 0.6f));
        return Despawn(Object());
    }
    Shade([](SpriteShading& shading) {
        shading.FinalColor = Rgb(0xfff4e0);
        shading.TurnAmount = 0.85f;
    });
    Tween(this).Wait(k_flashSeconds).Then([this] {
        Shade([](SpriteShading& shading) { shading.TurnAmount = 0; });
    });
}

void Shot::Describe(Fields<Shot>& fields) { fields.Add<&Shot::m_speed, &Shot::m_spark>(); }

void Shot::OnPhysicsStep() {
    // Flies along its own right side, so the angle given at spawning decides the direction.
    Object().SetPosition(Object().Position() + Vec3(Object().Right() * (m_speed * k_stepLength)));
}

void Shot::OnTriggerEnter(Collider& other) {
    Target* target = other.Object().Find<Target>();
    // Triggers without a Target let the shot through, while solid colliders stop it even if nobody
    // is hurt.
    if (!target && other.IsTrigger()) return;
    const Vec3 place = Object().Position();
    Show(m_spark, place, Object().Angle());
    if (target) target->BeHit(place);
    Despawn(Object());
}

void Gunner::Describe(Fields<Gunner>& fields) {
    fields.Add<&Gunner::m_weapons, &Gunner::m_mirrored, &Gunner::m_marks, &Gunner::m_aimsAt,
               &Gunner::m_shot, &Gunner::m_flash, &Gunner::m_pause, &Gunner::m_shots,
               &Gunner::m_spread>();
}

void Gunner::OnFirstFrame() { Start(Shoot()); }

// Walks through every root each time it is called. Inactive targets and other layers are skipped;
// on equal distances the first one found stays, and without a match the result is null.
Target* Gunner::NearestTarget() const {
    Target* nearest = nullptr;
    float least = 1e9f;
    for (SceneObject* root : World::Current().Roots())
        for (Target* target : root->FindAllBelow<Target>()) {
            const float distance = Distance(target->Object().Position(), Object().Position());
            if (!target->Object().Active() || target->Object().Layer() != m_aimsAt ||
                distance >= least)
                continue;
            least = distance;
            nearest = target;
        }
    return nearest;
}

void Gunner::OnFrame() {
    static constexpr float k_turnPerSecond = 4; // radians
    Target* const nearest = NearestTarget();
    // Outlines are touched only when the choice changes, so the old target loses its mark before
    // the new one gets it.
    if (m_target != nearest) {
        if (m_marks && m_target) m_target->SetMarked(false);
        if (m_marks && nearest) nearest->SetMarked(true);
        m_target = nearest;
    }
    if (!nearest) return;
    Face(m_mirrored, (nearest->Object().Position() - Object().Position()).XY());
    for (const auto& weapon : m_weapons) {
        const Vec3 middle = nearest->Object().Position() + Vec3(0, 0.6f);
        const Vec2 way = (middle - weapon->Position()).XY();
        // At 60 frames a second this is at most about 0.067 radians a frame, so half a turn takes
        // about 0.8 seconds.
        weapon->SetRight(RotateTowards(weapon->Right(), way, k_turnPerSecond * FrameTime()));
        // Light comes from above, whichever way it aims.
        weapon->SetLocalScale({1, weapon->Right().x < 0 ? -1.0f : 1.0f, 1});
    }
}

Routine Gunner::Shoot() {
    for (size_t i = 0;; i++) {
        co_await Seconds(m_pause);
        // Without a target the index still goes up, so the turn passes to the next weapon. Shots
        // leave where the muzzle points, even if the weapon is still turning.
        if (!m_target) continue;
        const SceneObject& muzzle = *m_weapons[i % m_weapons.size()]->Child("Muzzle");
        const float angle = AngleOf(muzzle.Right());
        Show(m_flash, muzzle.Position(), angle);
        for (int shot = 0; shot < m_shots; shot++) {
            // Three shots get -0.5, 0 and 0.5 of the spread, so a spread of 30 gives -15, 0 and 15
            // around the aim. A single shot goes straight and avoids dividing by 0.
            const float part = m_shots > 1 ? float(shot) / float(m_shots - 1) - 0.5f : 0;
            GalleryPool().Spawn(*m_shot, muzzle.Position(), angle + part * m_spread);
        }
    }
}

void Nest::Describe(Fields<Nest>& fields) { fields.Add<&Nest::m_guest, &Nest::m_pause>(); }

void Nest::OnFirstFrame() { Start(Invite()); }

Routine Nest::Invite() {
    while (true) {
        const SpawnRef<SceneObject> guest = &GalleryPool().Spawn(*m_guest, Object().Position());
        // The reference turns empty when the guest despawns, and only then does the pause begin.
        // The lambda may refer to the local because the routine keeps it while it waits.
        co_await Until([&] { return !guest; });
        co_await Seconds(m_pause);
    }
}

void Fleeting::Describe(Fields<Fleeting>& fields) { fields.Event<&Fleeting::OnAnimEnd>(); }

void RisingNumber::OnSpawned(Pool&) {
    auto& text = *Object().Find<WorldText>();
    // The number is drawn here and has nothing to do with the hits that a Target counts. One in
    // five is tripled, as 20 to "60!".
    const int damage = Draws().IntThrough(8, 40);
    if (Draws().Chance(0.2f)) {
        text.SetText(fmt::format("{}!", damage * 3));
        text.SetColor(Rgb(0xffd84a));
    } else
        text.SetText(std::to_string(damage));
    // The goal height is taken from where it was spawned. It despawns itself at the end, so nobody
    // needs to keep track of it.
    Tween(this)
        .To(LocalYOf(Object()), Object().LocalPosition().y + 0.6f, 0.5f, Ease::OutQuad)
        .To(AlphaOf(text), 0, 0.2f)
        .Then([this] { Despawn(Object()); });
}

void RegisterGallery() {
    RegisterClasses<Standing, Stroller, Rover, Target, Shot, Gunner, Nest, Fleeting,
                    RisingNumber>();
}

} // namespace engine
