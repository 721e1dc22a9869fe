/*
 * Carries a piece through one life. After spawning it waits until a throw fills m_life.flight and
 * SetOff lets it go; OnPhysicsStep then drives an arc or a straight slide. Terrain contacts
 * reflect or remove it, and a cliff turns its landing into a fall. ChangeMoveState ends the
 * motion, after which outside forces may push the piece. CountLifeAndJam follows the movement and
 * ends pieces that are too old or stuck.
 */
#include "world/pieces_gizmos.h"

#include "actors/player/player.h"
#include "data/definitions/definitions.h"
#include "engine/base/random.h"
#include "engine/collision/queries.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "engine/tween/tween.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/audio/sound_effect_obj.h"
#include "game/flow/level/main_level_scene.h"

using engine::Draws;
using engine::k_stepLength;
using engine::Vec2;
using engine::Vec3;
namespace Layers = Defination::LayerNTagDef;

static constexpr int k_orderInFlight = -5;
static constexpr int k_orderAtRest = -6;
static constexpr float k_fadeTime = 1;

static float EitherWay(float value) { return Draws().Chance(0.5f) ? -value : value; }
static Vec2 Mirrored(Vec2 way, Vec2 normal) { return way - normal * (2 * Dot(way, normal)); }

void PiecesGizmos::GizmovementOption::Describe(engine::Fields<GizmovementOption>& fields) {
    using O = GizmovementOption;
    fields.Add<&O::CanBounce, &O::MaxBounceTime, &O::BounceLayer, &O::MoveWithGravity, &O::Gravity,
               &O::MoveWithRotate, &O::MinMoveSpd, &O::MaxMoveSpd, &O::MinRotateSpd,
               &O::MaxRotateSpd, &O::MinHeight, &O::MaxHeight, &O::MinOriHAngle, &O::MaxOriHAngle,
               &O::MinMoveTime, &O::MaxMoveTime, &O::DampCurve>();
}

void PiecesGizmos::Describe(engine::Fields<PiecesGizmos>& fields) {
    using P = PiecesGizmos;
    fields.Base<BasicGizmos>();
    fields.Add<&P::MaxJamWaitTime, &P::AutoKilledWhenJam, &P::WillChangeLayerByEndState,
               &P::CurGizmovementOption, &P::GizInitFunction, &P::CurCollider, &P::DelayRecycleTime,
               &P::OnSpawnOnceSFXPre, &P::LifeLoopSFXPre, &P::BounceSFXPreList>();
}

void PiecesGizmos::OnSpawned(engine::Pool& pool) {
    BasicGizmos::OnSpawned(pool);
    m_canMove = false;
    m_life = {};
    PlaySound(OnSpawnOnceSFXPre, Object().Position());
    LifeLoopSFX = PlaySound(LifeLoopSFXPre, Object().Position());
}

void PiecesGizmos::OnDespawned() {
    BasicGizmos::OnDespawned();
    StopSound(LifeLoopSFX);
}

// ---- Three ways to be thrown

void PiecesGizmos::Scatter(const std::vector<engine::Ref<engine::SceneObject>>& templates,
                           Vec2 place) {
    for (const auto& source : templates) {
        if (!source) continue;
        auto& spawned = MainLevelScene::Instance()->GizmosPool().Spawn(*source, place);
        if (auto* piece = spawned.Find<PiecesGizmos>()) piece->InitPieceByGizmos(place, {});
    }
}

void PiecesGizmos::InitPieceByGizmos(Vec3 centerPosition, Vec2 outsideForce) {
    GizmovementOption& option = CurGizmovementOption;
    if (option.MaxHeight > 0) option.MaxHeight = -0.5f; // the ground never lies above the start

    const Vec2 push = Length(outsideForce) > 0.01f ? outsideForce : Object().Up();
    // An object flies along its up direction, 90 degrees ahead of its angle, hence the
    // subtraction. The random turn spreads pieces over the half circle around the push.
    Object().SetAngle(AngleOf(push) - 90 + Draws().Float(-90, 90));
    m_life.flight = {
        .groundHeight = centerPosition.y + Draws().Float(option.MinHeight, option.MaxHeight),
        .velocity = Object().Up() * Draws().Float(option.MinMoveSpd, option.MaxMoveSpd),
        .spin = EitherWay(Draws().Float(option.MinRotateSpd, option.MaxRotateSpd))};
    m_life.slideTime = Draws().Float(option.MinMoveTime, option.MaxMoveTime);
    SetOff();
    ChangeSortOrder(k_orderInFlight);
}

void PiecesGizmos::InitThrowedTypeGiz(const BasicObj& baseObj) {
    const GizmovementOption& option = CurGizmovementOption;
    const float lean = EitherWay(Draws().Float(option.MinOriHAngle, option.MaxOriHAngle));
    Object().SetAngle(Object().Angle() + lean);
    InitCommonData({.groundHeight = baseObj.Object().Position().y +
                                    Draws().Float(option.MinHeight, option.MaxHeight),
                    .velocity = Object().Up() * Draws().Float(option.MinMoveSpd, option.MaxMoveSpd),
                    .spin = Draws().Float(option.MinRotateSpd, option.MaxRotateSpd)});
    if (baseObj.BaseSprite()) ChangeSortOrder(baseObj.BaseSprite()->Order() + 1);
}

void PiecesGizmos::InitGizmos(BasicWeapon& callingSource) {
    if (GizInitFunction) GizInitFunction->OnInit(callingSource);
}

void GizmosAct_ShellOnInitFunction::OnInit(BasicWeapon& weapon) {
    PiecesGizmos& piece = *RelativeGizmos->As<PiecesGizmos>();
    const ShellParam& shell = weapon.CurShellParam();
    piece.ExistType = shell.ExistType;
    piece.LifeTime = shell.GizmosLifeTime;

    const float facing = weapon.Object().LocalScale().y < 0 ? -1 : 1;
    // Drawn once for two uses: it sets the ground relative to the player and later limits the jump
    // in BounceLikeBrass. A negative value puts the ground below the player's position.
    const float drop = Draws().Float(shell.MinHeightParam, shell.MaxHeightParam);
    engine::SceneObject& body = piece.Object();
    body.SetAngle(body.Angle() +
                  facing * Draws().Float(shell.MinOriginAngle, shell.MaxOriginAngle));
    piece.InitCommonData(
        {.groundHeight = weapon.RelativePlayer()->Object().Position().y + drop,
         .drop = drop,
         .velocity = body.Up() * Draws().Float(shell.ShellMinSpeed, shell.ShellMaxSpeed),
         .spin = Draws().Float(shell.MinRotateSpd, shell.MaxRotateSpd),
         .isShell = true});
    piece.ChangeSortOrder(weapon.MySpriteRender().Order() + 1);
}

void PiecesGizmos::InitCommonData(const Throw& flight) {
    // Throws that come through here fly an arc whatever the template says, so slideTime isn't
    // needed.
    CurGizmovementOption.MoveWithGravity = CurGizmovementOption.MoveWithRotate = true;
    m_life.flight = flight;
    SetOff();
}

// Has to follow the filling of m_life.flight, as it measures the speed that Reflect and
// MoveWithLine scale by. It also clears hasHopped, so ForgoHop works only when called after the
// throw.
void PiecesGizmos::SetOff() {
    IfFromSpawn = m_canMove = true;
    m_life.launchSpeed = Length(m_life.flight.velocity);
    m_life.hasHopped = false;
}

// ---- Flight

void PiecesGizmos::OnPhysicsStep() {
    if (m_canMove)
        GizmosMovement();
    else if (CanMoveByOutside && OutsideForce() != Vec2{})
        MoveBy(OutsideForce() * k_stepLength);

    // The movement may have despawned the piece, for instance when it came to rest inside a visual
    // obstacle; its timers must not run after that.
    if (engine::IsSpawned(Object())) CountLifeAndJam();
}

void PiecesGizmos::MoveBy(Vec2 way) { Object().SetPosition(Object().Position() + Vec3(way)); }

void PiecesGizmos::GizmosMovement() {
    // Turns only the sprite: the object's own up direction must stay, as BounceOff casts a ray
    // along it.
    if (CurGizmovementOption.MoveWithRotate && m_baseSprite) {
        engine::SceneObject& sprite = m_baseSprite->Object();
        sprite.SetLocalAngle(sprite.LocalAngle() + m_life.flight.spin * k_stepLength);
    }
    if (CurGizmovementOption.MoveWithGravity)
        MoveWithGravity();
    else
        MoveWithLine();
}

void PiecesGizmos::MoveWithGravity() {
    Throw& flight = m_life.flight;
    MoveBy(flight.velocity * k_stepLength);
    flight.velocity.y += CurGizmovementOption.Gravity * k_stepLength;
    // Right after a hop the piece can still be at or under its ground, so the second landing below
    // counts only on the way down. A falling piece ignores the ground, so OnFall starts once.
    if (Object().Position().y > flight.groundHeight || m_life.isFalling) return;

    if (m_life.isOnCliff) {
        OnFall();
    } else if (!m_life.hasHopped) {
        m_life.hasHopped = true;
        Reflect({0, 1});
    } else if (flight.velocity.y <= 0) {
        ChangeMoveState();
    }
}

// The speed of the launch counts twice: the templates of sliding debris are tuned to that.
void PiecesGizmos::MoveWithLine() {
    const auto& damping = CurGizmovementOption.DampCurve;
    // A slideTime of zero counts as finished, which avoids a division by zero. With launch speed 2
    // and no curve the piece slides at 4 units a second; where the curve gives 0.5, at 2.
    const float progress = m_life.slideTime > 0 ? m_life.timeSlid / m_life.slideTime : 1;
    const float kept = damping ? 1 - damping->At(progress) : 1;
    MoveBy(m_life.flight.velocity * (m_life.launchSpeed * kept * k_stepLength));

    m_life.timeSlid += k_stepLength;
    if (m_life.timeSlid >= m_life.slideTime) ChangeMoveState();
}

void PiecesGizmos::Reflect(Vec2 normal) {
    Throw& flight = m_life.flight;
    // A piece moving along the surface or away from it has nothing to bounce off and comes to
    // rest. The margin over 90 absorbs rounding.
    if (AngleBetween(normal, flight.velocity) < 90.001f) return ChangeMoveState();

    // Debris hitting a floor at (3, -4) with launch speed 5 mirrors to (3, 4), or (0.6, 0.8) at
    // length 1. Its sideways speed becomes 1.8 to 3, its rise 0.4 to 2. The rise of debris can't
    // exceed half the launch speed.
    const Vec2 away = Normalized(Mirrored(flight.velocity, normal));
    const float across = flight.velocity.x * Draws().Float(flight.isShell ? 0.3f : 0.6f, 1);
    flight.velocity = {away.x > 0 ? std::abs(across) : -std::abs(across),
                       away.y * m_life.launchSpeed *
                           Draws().Float(flight.isShell ? 0.3f : 0.1f, 0.5f)};
    if (flight.isShell) BounceLikeBrass(normal);
    PlayBounceSound();
}

// A shell jumps up from the floor, though not as high as it came from.
void PiecesGizmos::BounceLikeBrass(Vec2 normal) {
    Throw& flight = m_life.flight;
    flight.groundHeight -= 0.05f;
    if (normal.x != 0) {
        flight.drop *= 0.8f;
        return;
    }
    float& rise = flight.velocity.y;
    rise *= 6;
    if (rise >= m_life.launchSpeed) rise /= 2;
    // The square root is the speed that would climb the whole drop; 0.8 of it reaches 0.64 of that
    // height. With a drop of -1 and gravity -30 the shell rises at about 6.2 and climbs 0.64. A
    // negative drop always passes this test.
    if (flight.drop <= rise * rise * 0.5f / 30)
        rise = std::sqrt(std::abs(flight.drop * CurGizmovementOption.Gravity) * 2) * 0.8f;
}

void PiecesGizmos::ChangeMoveState() {
    m_canMove = false;
    CanMoveByOutside = true;
    ChangeSortOrder(k_orderAtRest);
    if (CurGizmovementOption.MoveWithGravity) PlayBounceSound();
    if (WillChangeLayerByEndState && m_life.isInVisualObs) engine::Despawn(Object());
}

void PiecesGizmos::PlayBounceSound() const {
    if (BounceSFXPreList.empty()) return;

    const int any = Draws().IntBelow(0, int(BounceSFXPreList.size()));
    PlaySound(BounceSFXPreList[size_t(any)], Object().Position());
}

void PiecesGizmos::FlyToTheMoon(Vec2 oriVec, float force) {
    if (m_FlyCoro.IsRunning()) return;

    // The routine finds walls itself, and a terrain contact could otherwise despawn the piece in
    // mid-flight. Contacts stay ignored until the next spawn resets m_life.
    m_life.ignoresContacts = true;
    m_FlyCoro = Start(BeBlownAway(oriVec, force));
}

engine::Routine PiecesGizmos::BeBlownAway(Vec2 direction, float force) {
    constexpr uint32_t k_walls = engine::LayerBits(Layers::IObstacle, Layers::IVisualObs);
    // The force loses its own square each second, so with short steps it drops from 10 to 1.5 in a
    // little over half a second. The direction must have length 1, since it is multiplied by the
    // distance.
    for (; force >= 1.5f; force -= force * force * k_stepLength) {
        const float step = force * k_stepLength;
        const auto wall = engine::Raycast(Object().Position(), direction, step, k_walls);
        MoveBy(direction * (wall ? wall->distance : step));
        if (wall) direction = Mirrored(direction, wall->normal);
        co_await engine::NextStep();
    }
}

// ---- Contacts

void PiecesGizmos::OnTriggerEnter(engine::Collider& other) {
    if (m_life.ignoresContacts) return;

    const int layer = other.Object().Layer();
    if (layer == Layers::IVisualObs) m_life.isInVisualObs = true;
    if (layer == Layers::INavCliff) m_life.isOnCliff = true;
    if (layer != Layers::IObstacle) return;

    m_life.touchedObstacles++;
    if (IfFromSpawn && other.Object().Tag() == Layers::Tag_TerrainObs) BounceOff(other);
}

void PiecesGizmos::OnTriggerExit(engine::Collider& other) {
    const int layer = other.Object().Layer();
    if (layer == Layers::IVisualObs) m_life.isInVisualObs = false;
    if (layer == Layers::INavCliff) m_life.isOnCliff = false;
    // A contact that began while contacts were ignored wasn't counted, yet its end arrives here;
    // the test keeps the count from going negative.
    if (layer == Layers::IObstacle && m_life.touchedObstacles > 0) m_life.touchedObstacles--;
}

void PiecesGizmos::BounceOff(const engine::Collider& wall) {
    const GizmovementOption& option = CurGizmovementOption;
    std::optional<engine::Hit> surface;
    if (option.CanBounce && m_life.wallBounces++ < option.MaxBounceTime) {
        const Vec3 place = Object().Position();
        const Vec3 up = Object().Up();
        // Starting behind the piece lets the ray meet the face of a wall already entered. If it
        // misses, a longer ray along the up direction starts further back; without a surface the
        // piece is despawned.
        const Vec3 behind = place - up * 0.1f;
        surface = Raycast(behind, wall.ClosestPoint(place) - behind, 1, option.BounceLayer);
        if (!surface) surface = Raycast(place - up * 0.5f, up, 2, option.BounceLayer);
    }
    if (surface)
        Reflect(surface->normal);
    else
        engine::Despawn(Object());
}

// ---- The end

void PiecesGizmos::CountLifeAndJam() {
    if (ExistType == TypeOfExist::Duration) {
        m_CurLifeTime += k_stepLength;
        // The age stays over the limit while the sprite fades, so the mark keeps later steps from
        // starting the tween again.
        if (m_CurLifeTime >= LifeTime && !std::exchange(m_life.isFading, true) && m_baseSprite)
            engine::Tween(this).To(AlphaOf(*m_baseSprite), 0, k_fadeTime).Then([this] {
                EndLife();
            });
    }
    if (AutoKilledWhenJam) {
        // Leaving all obstacles resets the wait. The test against zero spares free pieces when
        // MaxJamWaitTime is 0; a touching one then goes at once.
        m_life.timeJammed = m_life.touchedObstacles > 0 ? m_life.timeJammed + k_stepLength : 0;
        if (m_life.timeJammed > 0 && m_life.timeJammed >= MaxJamWaitTime) engine::Despawn(Object());
    }
}

void PiecesGizmos::OnFall() {
    // m_canMove stays true, so gravity keeps pulling the piece down while it darkens and fades.
    m_life.isFalling = true;
    CanMoveByOutside = false;
    if (CurCollider) CurCollider->SetEnabled(false);
    if (!m_baseSprite) return EndLife();

    engine::Tween(this)
        .To(ColorOf(*m_baseSprite), engine::Color{0, 0, 0, 0}, DelayRecycleTime)
        .Then([this] { EndLife(); });
}
