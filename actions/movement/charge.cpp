/*
 * Runs an enemy at the player and turns its course at obstacles. The trigger callbacks just keep a
 * list of contacts; the run's routine works through that list each frame, then steers if asked,
 * then moves the enemy one step. Bounces and steering both act on one shared direction of unit
 * length, so the pace comes from CurSpd alone. When the run ends or is stopped midway, the enemy
 * is put on the nearest ground.
 */
#include "actions/movement/charge.h"

#include "actors/player/player.h"
#include "data/definitions/definitions.h"
#include "enemies/enemy.h"
#include "engine/collision/queries.h"
#include "engine/fields.h"
#include "engine/navigation/navigation.h"
#include "engine/tween/curve.h"
#include "game/audio/sound_effect_obj.h"

using namespace engine;

void AbActMoveToPlayerPos::Describe(Fields<AbActMoveToPlayerPos>& fields) {
    using A = AbActMoveToPlayerPos;
    fields.Base<BasicAbAction>();
    fields.Add<&A::MoveTime, &A::ReflectionLayer, &A::TriggerDely, &A::DelyCheckPlayerPos,
               &A::ActOnMoveEnd, &A::CurveMoveSpd, &A::UseCustomMaxSpeed, &A::CustomMaxSpeed,
               &A::TimeToReachMaxSpd, &A::SpdCurve, &A::KeepOnTrackingPlayer, &A::CurveRotateForce,
               &A::MaxRotateForce, &A::RotateForceCurve, &A::HitReflectSE, &A::m_LeftTop,
               &A::m_RightBottom>();
}

void AbActMoveToPlayerPos::UpdatePosInfor(SceneObject* leftTop, SceneObject* rightBottom) {
    m_LeftTop = leftTop;
    m_RightBottom = rightBottom;
}

float AbActMoveToPlayerPos::CurSpd(float time) const {
    const float most = UseCustomMaxSpeed ? CustomMaxSpeed : MyAvaOwner->CurMoveSpeed;
    // As time starts at 0, the last test also keeps a zero TimeToReachMaxSpd out of the division.
    // With 0.5, a time of 0.25 reads the curve at its middle.
    const bool speedsUp = CurveMoveSpd && SpdCurve && time < TimeToReachMaxSpd;
    return speedsUp ? SpdCurve->At(time / TimeToReachMaxSpd) * most : most;
}

float AbActMoveToPlayerPos::CurRotateForce(float time) const {
    const bool varies = CurveRotateForce && RotateForceCurve;
    return varies ? RotateForceCurve->At(time / MoveTime) * MaxRotateForce : MaxRotateForce;
}

// ---- The run

bool AbActMoveToPlayerPos::CheckSpecificExtraCond() { return MyEnemy && Player::Current(); }

void AbActMoveToPlayerPos::ExecuteAction() {
    if (MyEnemy->MyAgent) MyEnemy->MyAgent->SetEnabled(false);
    if (!m_CoroActuWork.IsRunning()) m_CoroActuWork = Start(Charge());
}

void AbActMoveToPlayerPos::StopWork() {
    // A run that ended by itself has emptied the handle and set the enemy down already, so it is
    // not moved a second time.
    if (!m_CoroActuWork.IsRunning()) return;

    m_CoroActuWork.Stop();
    if (MyEnemy) MyEnemy->StandOnNearestGround(m_startPos);
}

Routine AbActMoveToPlayerPos::Charge() {
    m_startPos = m_LastPos = MyEnemy->Position();
    m_MoveDirection = Normalized(ToPlayer());
    if (TriggerDely != 0) co_await Seconds(double(TriggerDely));
    if (DelyCheckPlayerPos) m_MoveDirection = Normalized(ToPlayer());

    for (float time = 0; time < MoveTime; time += FrameTime()) {
        // Contacts come before the step, so that a bounce already turns this frame's movement.
        ObsReflect();
        if (KeepOnTrackingPlayer) Steer(time);
        // This is the place before the area limits it, and ReflectOffOne casts its first ray from
        // here.
        m_LastPos = MyEnemy->Position().XY() + m_MoveDirection * (CurSpd(time) * FrameTime());
        MyEnemy->AssignNewPosition(KeptInArea(m_LastPos.XY()));
        co_await NextFrame();
    }

    // Emptied before the follow-up, which may then start a new run, and a later StopWork leaves
    // the enemy where it is.
    m_CoroActuWork = {};
    MyEnemy->StandOnNearestGround(m_startPos);
    if (ActOnMoveEnd) ActOnMoveEnd->ReadyToExeAction();
}

Vec2 AbActMoveToPlayerPos::ToPlayer() const {
    const Player* player = Player::Current();
    // Without a player it asks for the course it already has, and so runs straight on.
    return player ? (player->Position() - MyEnemy->Position()).XY() : m_MoveDirection;
}

// Lopsided: only a turn to the left stops on the player, one to the right overshoots.
void AbActMoveToPlayerPos::Steer(float time) {
    const Vec2 toPlayer = ToPlayer();
    // The turn allowed this frame: speed 10 and force 1 make about 5.7 degrees at 60 frames a
    // second, and twice that at 30.
    const float most = AngleOf({CurSpd(time), CurRotateForce(time)}) * 60 * FrameTime();
    const float wanted = SignedAngle(m_MoveDirection, toPlayer);
    const float turn = wanted >= 0 ? most : -most;
    // How far a full turn to the left would miss the player. With a full turn of 6 degrees and 2
    // wanted it misses by 4, which is more than 2, so it turns by just 2; with 4 wanted it misses
    // by 2 and makes the full turn.
    const float missed = AngleBetween(Rotated(m_MoveDirection, most), toPlayer);
    const bool snaps = turn * missed >= 0 && missed > wanted;
    m_MoveDirection = Normalized(Rotated(m_MoveDirection, snaps ? wanted : turn));
}

Vec2 AbActMoveToPlayerPos::KeptInArea(Vec2 place) const {
    if (!m_LeftTop || !m_RightBottom) return place;

    const auto between = [](float value, float least, float most) {
        constexpr float k_margin = 0.1f;
        // A place past the limit goes a little inside it, not onto it: with a most of 10, 10.3
        // becomes 9.9.
        return value > most ? most - k_margin : value < least ? least + k_margin : value;
    };
    const Vec3 leftTop = m_LeftTop->Position(), rightBottom = m_RightBottom->Position();
    return {between(place.x, leftTop.x, rightBottom.x), between(place.y, rightBottom.y, leftTop.y)};
}

// ---- Obstacles

void AbActMoveToPlayerPos::OnTriggerEnter(Collider& other) {
    if (other.Object().Layer() == Defination::LayerNTagDef::IObstacle)
        m_HittedObsList.emplace_back(&other);
}

void AbActMoveToPlayerPos::OnTriggerExit(Collider& other) {
    const auto contact = std::ranges::find(m_HittedObsList, &other, &Ref<Collider>::Get);
    // A contact that was handled has left the list before its exit arrives, so finding nothing is
    // normal.
    if (contact != m_HittedObsList.end()) m_HittedObsList.erase(contact);
}

void AbActMoveToPlayerPos::OnDespawned() {
    BasicAbAction::OnDespawned();
    m_HittedObsList.clear();
}

void AbActMoveToPlayerPos::ObsReflect() {
    // Obstacles can be destroyed or switched off while they are in the list, and the code below
    // dereferences each contact it uses.
    std::erase_if(m_HittedObsList,
                  [](const auto& contact) { return !contact || !contact->ActiveAndEnabled(); });
    if (m_HittedObsList.size() == 1)
        ReflectOffOne(*m_HittedObsList[0]);
    else if (m_HittedObsList.size() == 2)
        ReflectOffTwo(*m_HittedObsList[0], *m_HittedObsList[1]);
    else if (!m_HittedObsList.empty())
        ContactsAreHandled();
}

void AbActMoveToPlayerPos::ReflectOffOne(Collider& obstacle) {
    const Vec3 place = MyEnemy->Position();
    const Vec3 toObstacle = Normalized(obstacle.ClosestPoint(place) - place);
    // The first ray looks towards the obstacle. If it finds nothing, the second follows the
    // course, from slightly behind the enemy so that a surface right at its place is still in
    // front.
    auto hit = Raycast(m_LastPos, toObstacle, 5, ReflectionLayer);
    if (!hit)
        hit = Raycast(place.XY() - m_MoveDirection * FrameTime(), m_MoveDirection, 10,
                      ReflectionLayer);

    if (!hit) {
        m_MoveDirection = -m_MoveDirection;
        m_HittedObsList.clear();
    } else if (hit->collider == &obstacle)
        BounceOff(hit->normal);
    else
        ReflectOffTwo(obstacle, *hit->collider);
}

// Two in a row are one wall; all others are a corner, which sends it back.
void AbActMoveToPlayerPos::ReflectOffTwo(const Collider& first, const Collider& second) {
    const auto centreOf = [](const Collider& obstacle) {
        return dynamic_cast<const BoxCollider*>(&obstacle) ? obstacle.InWorld().center : Vec2();
    };
    // This may move the enemy, so it comes before the side is measured below.
    Unstick();
    const Vec2 apart = centreOf(first) - centreOf(second);
    const bool isUpright = std::abs(apart.x) < 0.01f, isLevel = std::abs(apart.y) < 0.01f;
    // Centres (4, 1) and (4, 2) share their x and make an upright wall, which an enemy at x = 3
    // leaves by the normal (-1, 0). Centres (4, 1) and (5, 2) share neither and make a corner.
    // Equal centres share both and count as a corner too.
    if (isUpright == isLevel) {
        m_MoveDirection = -m_MoveDirection;
        return ContactsAreHandled();
    }

    const Vec2 side = MyEnemy->Position().XY() - centreOf(first);
    BounceOff(Normalized(isUpright ? Vec2(side.x, 0) : Vec2(0, side.y)));
}

void AbActMoveToPlayerPos::Unstick() const {
    const Vec3 place = MyEnemy->Position();
    if (!OverlapsAny(Shape::Box(place, {0, 0, 1}, Object().Angle()), ReflectionLayer)) return;

    const Vec2 right = Object().Right();
    const float step = MyEnemy->CurMoveSpeed * k_stepLength;
    if (const auto hit = Raycast(place.XY() - right * step, right, step, ReflectionLayer))
        MyEnemy->Object().SetPlace(hit->point.XY() - right * 0.01f);
}

// A surface that it is already leaving has had its bounce, or was only leant against.
void AbActMoveToPlayerPos::BounceOff(Vec2 normal) {
    // Running (1, 0) against the normal (-1, 0) gives -1 and bounces. Afterwards the product is 1,
    // and a second bounce would send it back into the wall.
    if (Dot(m_MoveDirection, normal) >= 0) return;

    PassiveBounce(normal);
    ContactsAreHandled();
}

void AbActMoveToPlayerPos::PassiveBounce(Vec2 normal) {
    // Mirrors the course and keeps its length, provided that the normal has length 1: (0.6, -0.8)
    // off (0, 1) becomes (0.6, 0.8).
    m_MoveDirection -= normal * (2 * Dot(m_MoveDirection, normal));
}

void AbActMoveToPlayerPos::ContactsAreHandled() {
    PlaySound(HitReflectSE, Object().Position());
    m_HittedObsList.clear();
}
