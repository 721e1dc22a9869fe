/*
 * Holds what automata share in their abilities and moves the floating ones. The base binds actions
 * and can keep the weapon from turning during a run. A floating automaton asks the manager for an
 * anchor or a place on the ring, and OnLateFrame then moves it until Stop. The drone's flight
 * leaves the manager out: StartMyFlight gives it a flag, ExeAbilityFunc sets it in motion, and
 * FuncOnUpdate steers it by its state.
 */
#include "enemies/automata/am_abilities.h"

#include "abilities/ability_action.h"
#include "enemies/automata/automata.h"
#include "enemies/automata/automata_manager.h"
#include "engine/base/random.h"
#include "engine/fields.h"

using namespace engine;

void BasicAmAbility::Describe(Fields<BasicAmAbility>& fields) {
    fields.Base<BehavAbility>();
    fields.Add<&BasicAmAbility::AllAbActList, &BasicAmAbility::IfBanRotWeaponDuringAb>();
}

void BasicAmAbility::AssignRelativeObj(const AbilityOwner& owner) {
    BehavAbility::AssignRelativeObj(owner);
    AbilityTotalType = TotalTypeOfAbility::AutomataAb;
    // Entries of the list may be empty. The others are marked as main before BindActions runs.
    for (const auto& action : AllAbActList)
        if (action) action->IsMainAction = true;
    BindActions();
}

void BasicAmAbility::OnRunBegan() {
    // The ban is filed under this ability's object, so OnRunOver must lift it with the same one.
    // It does so for suspended runs too.
    if (IfBanRotWeaponDuringAb) Owner().BanCanRotWByGo(Object());
}

void BasicAmAbility::OnRunOver(bool) {
    if (IfBanRotWeaponDuringAb) Owner().RecoverRotWByGo(Object());
}

// ---- Floating near the player

void AmAb_VirtualTypeMotion::Describe(Fields<AmAb_VirtualTypeMotion>& fields) {
    using M = AmAb_VirtualTypeMotion;
    fields.Base<BasicAmAbility>();
    fields.Add<&M::MotionType, &M::FollowAnchorType, &M::FollowSmoothTime,
               &M::IfFlipWithPlayerToward, &M::SurroundAngleSpd, &M::SurroundRadius,
               &M::IfTowardPlayerOnSurround, &M::AssignDefAngle, &M::AssignedAngle>();
}

void AmAb_VirtualTypeMotion::CheckAbExeCondition() {
    IfPassExeCondt =
        MyAutomataOwner && MyAutomataOwner->RelativePlayer && !MyAutomataOwner->IsDead();
}

void AmAb_VirtualTypeMotion::ExeAbilityFunc() {
    AutomataManager& manager = AutomataManager::Instance();
    if (MotionType == TypeOfMotion::Follow)
        manager.AssignFollowAnchorForVirAm(*this);
    else if (MotionType == TypeOfMotion::Surround && AssignDefAngle)
        manager.AssignSurroundDataForVirAm(*this, AssignedAngle);
    else if (MotionType == TypeOfMotion::Surround)
        manager.AssignSurroundDataForVirAm(*this);
    // Set for Custom as well, which asks the manager for nothing. Until an anchor or center has
    // been received, OnLateFrame moves nothing.
    InMotion = true;
}

void AmAb_VirtualTypeMotion::RecieveMyFollowAnchor(SceneObject& anchor) {
    FollowAnchor = &anchor;
    SetPosToFollowAnchor();
}

void AmAb_VirtualTypeMotion::SetPosToFollowAnchor() {
    if (FollowAnchor) Owner().Object().SetPosition(FollowAnchor->Position());
    // A jump leaves no speed behind, or the next smoothing would start with the old drift.
    m_velocity = {};
}

void AmAb_VirtualTypeMotion::OnLateFrame() {
    if (!InMotion || !CheckUpdateFuncCondition()) return;

    if (MotionType == TypeOfMotion::Follow && FollowAnchor) FollowPlayer();
    if (MotionType == TypeOfMotion::Surround && RotateCenter) SurroundPlayer();
}

void AmAb_VirtualTypeMotion::FollowPlayer() {
    SceneObject& body = Owner().Object();
    // m_velocity carries the speed from frame to frame, which makes the motion smooth. The anchor
    // is approached in the plane only.
    body.SetPlace(SmoothDamp(body.Position().XY(), FollowAnchor->Position().XY(), m_velocity,
                             FollowSmoothTime, FrameTime()));
}

void AmAb_VirtualTypeMotion::SurroundPlayer() {
    SceneObject& body = Owner().Object();
    const Vec2 center = RotateCenter->Position().XY();
    // Turning about the center keeps the distance the body already has; SurroundRadius is not read
    // here. At 90 degrees a second a round takes 4 seconds.
    body.SetPlace(RotatedAround(body.Position().XY(), center, SurroundAngleSpd * FrameTime()));
    if (IfTowardPlayerOnSurround)
        MyAutomataOwner->ChangeVirtualAmTowardVec(center - body.Position().XY());
}

void AmAb_VirtualTypeMotion::OnDespawned() {
    BasicAmAbility::OnDespawned();
    Stop(); // also for one that is cleared away alive
}

void AmAb_VirtualTypeMotion::Stop() {
    InMotion = false;
    if (FollowAnchor) AutomataManager::Instance().DespawnFollowAnchor(FollowAnchor.Get());
}

// ---- The flight of a carrier's drone

void AmAb_ACFlyMotion::Describe(Fields<AmAb_ACFlyMotion>& fields) {
    using M = AmAb_ACFlyMotion;
    fields.Base<AmAb_VirtualTypeMotion>();
    fields.Add<&M::FlyVehState, &M::FlySpeed_ToFlag, &M::SurroundBorderDis, &M::OuterRotateAngle,
               &M::InnerRotateAngle, &M::InnerTurnChance, &M::ContinuityInnerTurnChance,
               &M::m_MaxTurningTime, &M::FlyRadSpeed_Surround, &M::TriggerRecycleDis,
               &M::FlightFlagTrans>();
}

// The heading starts to the owner's right, with the guide equal to it so that no turn is pending.
// The state is set here too, so a ChangeFlyMode to another one has to come afterwards.
void AmAb_ACFlyMotion::StartMyFlight(SceneObject& flag) {
    FlightFlagTrans = &flag;
    CurForwardVec = GuideVec = Owner().Object().Right();
    FlyVehState = FlyVehicleState::FlyingToFlag;
    m_isTurning = false;
    m_PassedTuringTime = 0;
}

void AmAb_ACFlyMotion::FuncOnUpdate() {
    AmAb_VirtualTypeMotion::FuncOnUpdate();
    if (!InMotion || !FlightFlagTrans || FlyVehState == FlyVehicleState::Locked) return;

    // ReturnToBase flies like FlyingToFlag, towards whatever FlightFlagTrans is.
    FlyVehState == FlyVehicleState::Surrounding ? SurroundFlightFlag() : FlyToFlag();
}

void AmAb_ACFlyMotion::FlyToFlag() {
    const Vec2 toFlag = (FlightFlagTrans->Position() - Owner().Object().Position()).XY();
    // The step is capped so as not to overshoot: at speed 9 a frame of 0.1 seconds allows 0.9, but
    // with 0.5 left it moves 0.5.
    const float step = std::min(FlySpeed_ToFlag * FrameTime(), Length(toFlag));
    FlyAlong(Normalized(toFlag), step);

    const float distanceLeft = Length(toFlag) - step;
    if (FlyVehState == FlyVehicleState::ReturnToBase) {
        // Arriving is the end of a returning drone: its owner dies.
        if (distanceLeft <= TriggerRecycleDis) Owner().Death();
    } else if (distanceLeft <= SurroundBorderDis) {
        FlyVehState = FlyVehicleState::Surrounding;
    }
}

void AmAb_ACFlyMotion::SurroundFlightFlag() {
    const Vec2 toFlag = (FlightFlagTrans->Position() - Owner().Object().Position()).XY();
    AdjustForward(Normalized(toFlag), Length(toFlag) / SurroundBorderDis);
    FlyAlong(CurForwardVec, FlySpeed_ToFlag * FrameTime());
}

// Far out it heads straight back, beyond the border it turns to pass the flag closely, and over
// the flag it now and then swerves. The distance is counted in border distances.
void AmAb_ACFlyMotion::AdjustForward(Vec2 toFlag, float rings) {
    // Close enough counts as reached. The turn ends here, so another may begin in this same call.
    if (AngleBetween(CurForwardVec, GuideVec) <= 0.5f) {
        CurForwardVec = GuideVec;
        m_isTurning = false;
    }

    if (rings >= 2) {
        // Clearing both lets the next inward turn pass without the continuity roll.
        m_isTurning = m_lastTurnWasInward = false;
        GuideVec = toFlag;
    } else if (!m_isTurning && rings >= 1) {
        BeginTurn(false);
    } else if (!m_isTurning && rings <= 0.5f && RollsInwardTurn()) {
        BeginTurn(true);
    }

    if (m_isTurning && m_PassedTuringTime < m_MaxTurningTime) {
        m_PassedTuringTime += FrameTime();
        // The guide is taken anew each frame, as the direction to the flag shifts while the drone
        // flies. Exactly over the flag there is no direction, and the last guide stays.
        if (toFlag != Vec2{}) GuideVec = Rotated(toFlag, -m_RotateAngle);
    } else if (m_isTurning) {
        m_PassedTuringTime = 0;
        m_isTurning = false;
        // A turn that runs out of time keeps the heading it has got to, and the drone flies on
        // straight.
        GuideVec = CurForwardVec;
    }
    CurForwardVec = RotateTowards(CurForwardVec, GuideVec, FlyRadSpeed_Surround * FrameTime());
}

bool AmAb_ACFlyMotion::RollsInwardTurn() const {
    const auto rolls = [](int percent) { return Draws().IntThrough(1, 100) <= percent; };
    // With 50 and 30 per cent, a swerve passes half the time after an outward turn, but 15 per
    // cent of the time after another swerve. The roll is repeated each frame near the flag while
    // no turn is running.
    return rolls(InnerTurnChance) && (!m_lastTurnWasInward || rolls(ContinuityInnerTurnChance));
}

void AmAb_ACFlyMotion::BeginTurn(bool isInward) {
    const float limit = isInward ? InnerRotateAngle : OuterRotateAngle;
    // Either side is as likely, and a small angle leads almost over the flag.
    m_RotateAngle = Draws().Float(-limit, limit);
    m_isTurning = true;
    m_lastTurnWasInward = isInward;
}

// The heading has to be of length 1 for the distance to hold. The owner is also told to face along
// it.
void AmAb_ACFlyMotion::FlyAlong(Vec2 heading, float distance) {
    SceneObject& body = Owner().Object();
    body.SetPlace(body.Position().XY() + heading * distance);
    MyAutomataOwner->ChangeVirtualAmTowardVec(heading);
}
