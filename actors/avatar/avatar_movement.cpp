/*
 * Drives the actor's body by normal moves, by steady pushes and by knock-backs, and keeps the bans
 * that hold it still. A knock-back is a coroutine with a tween: while BeingForcedMoveFlag is set,
 * OnFrame feeds its direction to the body and StopMoving stands back. Bans are lists of the
 * objects that impose them, and the Can flags are judged anew after each change, so overlapping
 * bans do not lift one another. Obstacle contact is gathered between physics steps and handed over
 * at the next.
 */
#include "abilities/buffs/state_buffs.h"
#include "actors/avatar/basic_avatar.h"
#include "dungeon/dungeon_room.h"
#include "engine/base/log.h"
#include "engine/collision/body.h"

// How an actor moves, is moved, and is kept from it.

using engine::SceneObject;
using engine::Vec2;
using engine::Vec3;

Vec3 BasicAvatar::Position() const { return Object().Position(); }
// Only x and y are taken over from the given position.
void BasicAvatar::AssignNewPosition(Vec3 pos) { Object().SetPosition(pos.XY()); }

void BasicAvatar::TransToRoom(DungeonRoom* room) {
    if (!room) return engine::LogInfo("room is null");
    AssignNewPosition(room->ArrivalPlace());
}

void BasicAvatar::ResetBasePointPosition(Vec3 pos) {
    if (m_basePoint) m_basePoint->SetPosition(pos);
}

// The argument is not used; the direction comes from m_MoveVec.
void BasicAvatar::Move(Vec2) {
    if (CanMove) AssignRigiVelocity(m_MoveVec, true);
}

void BasicAvatar::StopMoving() {
    // Leaves a knock-back's velocity alone, so a ban on moving does not cut the flight short.
    if (!BeingForcedMoveFlag) AssignRigiVelocity({}, true);
}

void BasicAvatar::AssignRigiVelocity(Vec2 velocity, bool assignAsNormalMove) {
    // A normal move uses the vector's direction alone. (3, 4) at a move speed of 10 becomes (6,
    // 8), and an upper limit of 5 then clamps it to (3, 4).
    if (assignAsNormalMove) velocity = Normalized(velocity) * CurMoveSpeed;
    if (m_rigid) m_rigid->SetVelocity(ClampLength(velocity, RigidVelocityUpperLim));
}

void BasicAvatar::PlusRigidVelocity(Vec2 velocity) {
    // The sum grows from call to call until ResetMovement. The clamp applies to the velocity made
    // from it, not to the sum.
    m_curAccumulatedRigiSpd += velocity;
    AssignRigiVelocity(m_curAccumulatedRigiSpd, false);
}

// However many belts and whirls pull at it, together they stay below its limit of speed.
void BasicAvatar::BeForcedKeepMoving(Vec2 vec, float velocity) {
    if (!m_rigid || IgnoreForceMovement) return;
    // The exchange stores the current frame and yields the old one, so the first push of a frame
    // starts the total at zero.
    if (std::exchange(m_forceMoveFrame, engine::FrameNumber()) != engine::FrameNumber())
        m_accumRigForceMoveDisInAFrame = 0;

    const Vec2 step = vec * velocity * engine::k_stepLength;
    const float total = m_accumRigForceMoveDisInAFrame + Length(step);
    // A push that would pass the limit is dropped whole, not shortened. With a limit of 10 and a
    // step of 0.02 the frame's budget is 0.2: one push of 0.12 is done, a second would make 0.24
    // and is left out.
    if (total > RigidVelocityUpperLim * engine::k_stepLength) return;
    m_rigid->SetPosition(m_rigid->Position() + step);
    m_accumRigForceMoveDisInAFrame = total;
}

void BasicAvatar::BeForcedKeepMovingByVelocityChange(Vec2 vec, float velocity,
                                                     bool clearVelocityBeforeAdd) {
    if (!m_rigid || IgnoreForceMovement) return;
    m_rigid->SetVelocity((clearVelocityBeforeAdd ? Vec2() : m_rigid->Velocity()) + vec * velocity);
}

// ---- Knock-backs

bool BasicAvatar::CheckImmune(ChainImmunity& immunity) {
    if (IfCheckBehavLimImmune)
        immunity.Count();
    else
        immunity.Reset();
    return immunity.IsImmune();
}

void BasicAvatar::StartHitBackForceMove(const SourceRef& source, Vec2 vec, float velocity,
                                        float time, TypeOfBehavLimit limLevel) {
    if (IsDead() || Invincible || UnStoppable) return;
    // Attempts that Invincible or UnStoppable stopped are not counted, but one that then fails
    // CheckSecCondtOfHitBack is.
    if (CheckImmune(HitBackImmunity) || !CheckSecCondtOfHitBack()) return;

    // The earlier knock-back must end first, because EndForcedMove ends the buff that
    // m_behavLimBuffByForceMove names, and the next line overwrites it.
    StopBeingForcedMoveOnce();
    GetHitBackDebuff(source, limLevel);
    IsBeingHittedBack = true;
    m_ForceMoveCoro = Start(DoCurveSpdDisplace(vec, velocity, time));
}

void BasicAvatar::GetHitBackDebuff(const SourceRef& source, TypeOfBehavLimit limLevel) {
    // PlaceBuff may refuse the limit; the push itself goes ahead all the same.
    m_behavLimBuffByForceMove = PlaceBuff(GeneralBehavLimBuffPre(), source, {.limit = limLevel});
}

engine::Routine BasicAvatar::DoCurveSpdDisplace(Vec2 vec, float velocity, float time) {
    static constexpr float k_tooShortToRunOut = 0.1f;

    BeingForcedMoveFlag = true;
    ForceKeepMoveingVec = vec;
    ForceKeepMovingVelocity = velocity;
    // Keeps the second stage from being faster than the push: a velocity of 2 against a stage
    // speed of 3 lowers the latter to 2.
    HitBackStage2V = std::min(HitBackStage2V, velocity);
    // A push this short ends with its first stage, as the second then lasts no time.
    if (time < k_tooShortToRunOut) HitBackStage2Time = 0;

    // Two tweens must not drive the same speed at once.
    m_forceMoveTw.Kill();
    m_forceMoveTw = engine::Tween(this)
                        .To(ForceKeepMovingVelocity, HitBackStage2V, time, engine::Ease::InSine)
                        .To(ForceKeepMovingVelocity, 0, HitBackStage2Time, engine::Ease::InSine);
    co_await engine::Seconds(double(time + HitBackStage2Time));

    // Only a curve that has run to its end gives these back.
    HitBackStage2V = k_OriginHitBackStage2Vel;
    HitBackStage2Time = k_OriginHitBackStage2Time;
    EndForcedMove();
}

// As a normal move: the curve says for how long it is pushed, its own speed how far.
void BasicAvatar::ForcedToMoveByCurveRigSpd() {
    AssignRigiVelocity(ForceKeepMoveingVec * ForceKeepMovingVelocity, true);
}

void BasicAvatar::StopBeingForcedMoveOnce() {
    if (IsDead()) return; // a wreck flies on
    StopMoving();
    // Stopped here and not in EndForcedMove, because the coroutine calls that method itself when
    // it runs out.
    m_ForceMoveCoro.Stop();
    EndForcedMove();
}

void BasicAvatar::EndForcedMove() {
    m_forceMoveTw.Kill();
    // Not StopMoving, which would do nothing while the flag below is still set.
    AssignRigiVelocity({}, true);
    BeingForcedMoveFlag = false;
    EndBuff(m_behavLimBuffByForceMove);
    AfterHitBackFinished();
}

void BasicAvatar::ResetMovement() {
    IsBeingHittedBack = BeingForcedMoveFlag = HasCollideObs = m_touchesObs = false;
    HitBackStage2V = k_OriginHitBackStage2Vel;
    HitBackStage2Time = k_OriginHitBackStage2Time;
    m_MoveVec = m_curAccumulatedRigiSpd = {};
    if (m_rigid) m_rigid->SetVelocity({});
    HitBackImmunity.Reset();
    ShutDownImmunity.Reset();

    // The lists are emptied together with the flags judged from them; a leftover entry would bring
    // its ban back at the next judgement.
    for (auto* bans : {&LimitMovingGOList, &LimitFireGOList, &LimitFlipBodyGoList}) bans->Clear();
    CanMove = CanFire = CanFlipBody = true;
    m_isShutDown = false;
}

// ---- Bans

void BasicAvatar::ShutDownByBuff(BehavLimitDebuff& buff) {
    // Whatever is not a shutdown debuff is filed as a level-two knock-back.
    const bool isShutDown =
        buff.Lv2BehavLimSubClass() == BehavLimitDebuff::SubClassOfLv2BehavLim::ShutDownDebuff;
    (isShutDown ? ShutDownBuffList : Lv2HitBackDebuffList).Add(buff);
    JudgeIsShutDown();
    SuspendAllBehaviour();
    BanAllBehaviourByBuff(buff);
}

void BasicAvatar::RecoverShutDownByBuff(BehavLimitDebuff& buff) {
    // Taken off both lists, so the subclass need not be asked again.
    ShutDownBuffList.Remove(buff);
    Lv2HitBackDebuffList.Remove(buff);
    JudgeIsShutDown();
    RecoverAllBehavByB(buff);
}

// The buff's own scene object is the key of its bans, so the same buff has to be passed when they
// are lifted.
void BasicAvatar::BanAllBehaviourByBuff(Buff& buff) {
    BanCanMoveByGo(buff.Object());
    BanFireByGo(buff.Object());
}

void BasicAvatar::RecoverAllBehavByB(Buff& buff) {
    RecoverCanMoveByGo(buff.Object());
    RecoverCanFireByGo(buff.Object());
}

void BasicAvatar::BanCanMoveByGo(SceneObject& go) {
    StopMoving();
    // False enters the object as a reason not to move, true takes it out again.
    LimitMovingGOList.Toggle(false, go);
    JudgeCanMove();
}

void BasicAvatar::RecoverCanMoveByGo(SceneObject& go) {
    LimitMovingGOList.Toggle(true, go);
    JudgeCanMove();
}

void BasicAvatar::BanCanFlipBodyByGo(SceneObject& go) {
    LimitFlipBodyGoList.Toggle(false, go);
    JudgeCanFlipBody();
}

void BasicAvatar::RecoverFlipBodyByGo(SceneObject& go) {
    LimitFlipBodyGoList.Toggle(true, go);
    JudgeCanFlipBody();
}

void BasicAvatar::FlipBodyByToward(int typeIndex) {
    // 1 means left and 2 means right; other values change nothing.
    if (!CanFlipBody || (typeIndex != 1 && typeIndex != 2)) return;
    CharaToward = typeIndex == 1 ? CharacterToward::Left : CharacterToward::Right;
    BodyPartSpriteCorrect(CharaToward);
}

// ---- Colliders

void BasicAvatar::ToggleSelfRigiCollider(bool isOn) {
    if (RigiCollider) RigiCollider->Object().SetActive(isOn);
}
void BasicAvatar::ToggleSelfLogicCollider(bool isOn) {
    if (LogicCollider) LogicCollider->SetActive(isOn);
}
void BasicAvatar::ToggleSelfBasePointCollider(bool isOn) {
    if (m_basePoint) m_basePoint->SetActive(isOn);
}

// A crate that breaks while it is touched says no goodbye, so each step has to tell anew.
void BasicAvatar::OnPhysicsStep() { HasCollideObs = std::exchange(m_touchesObs, false); }

void BasicAvatar::OnCollisionEnter(const engine::Collision& collision) {
    // The qualified call runs this class's own version, even where a subclass overrides
    // OnCollisionStay.
    BasicAvatar::OnCollisionStay(collision);
}

void BasicAvatar::OnCollisionStay(const engine::Collision& collision) {
    // HasCollideObs shows the touch at once, while m_touchesObs carries it over the next physics
    // step.
    HasCollideObs = m_touchesObs = true;
    OnColliNormal = collision.normal;
}

// Leaving one obstacle does not clear the flag if another has been touched since the last step.
void BasicAvatar::OnCollisionExit(const engine::Collision&) { HasCollideObs = m_touchesObs; }

engine::Routine BasicAvatar::DelayTurnOffObstacleFlag() {
    co_await engine::Seconds(0.05);
    // Clears the visible flag alone; a touch that goes on sets it again.
    HasCollideObs = false;
}
