#pragma once

#include "enemies/abilities/behav_ability.h"

// What an automaton does: fire, strike, move.
class BasicAmAbility : public BehavAbility {
public:
    using StateOfAmAb = StateOfAb;

    static void Describe(engine::Fields<BasicAmAbility>& fields);

    StateOfAmAb AmAbState() const { return AbState(); }
    const ActionList& Actions() const final { return AllAbActList; }

    void AssignRelativeObj(const AbilityOwner& owner) override;
    virtual void OnMyAmOwnerDie() {}

    ActionList AllAbActList;

protected:
    void OnRunBegan() override;
    void OnRunOver(bool wasSuspended) override;

private:
    bool IfBanRotWeaponDuringAb = false;
};

// The automaton gives its life. What comes of it is up to its death clip.
class AmAb_Suicide : public BasicAmAbility {
public:
    void ReadyToExeAbility() override { DestroyOwner({}); }
    void EndAbility() override { EndAfterOwnersDeath(); }
    void SuspendAbility() override {}
};

// Moves an automaton that floats: after an anchor near the player, or around the player. Nothing
// but its owner's death stops it.
class AmAb_VirtualTypeMotion : public BasicAmAbility {
public:
    enum class TypeOfMotion { Custom, Follow, Surround };
    enum class TypeOfFollowAnchor { Top, Front, Back };

    static void Describe(engine::Fields<AmAb_VirtualTypeMotion>& fields);

    void RecieveMyFollowAnchor(engine::SceneObject& anchor);
    void RecieveMySurroundData(engine::SceneObject& center) { RotateCenter = &center; }
    void SetPosToFollowAnchor();

    void CheckAbExeCondition() override;
    void ExeAbilityFunc() override;
    void EndAbility() override {}
    void SuspendAbility() override {}
    void OnMyAmOwnerDie() override { Stop(); }

    void OnDespawned() override;
    void OnLateFrame() override;

    TypeOfMotion MotionType = TypeOfMotion::Custom;
    TypeOfFollowAnchor FollowAnchorType = TypeOfFollowAnchor::Top;
    bool IfFlipWithPlayerToward = true; // while it follows
    float SurroundRadius = 3.5f;
    bool AssignDefAngle = false; // it joins the ring there instead of anywhere:
    float AssignedAngle = 0;

protected:
    bool InMotion = false;

private:
    void FollowPlayer();
    void SurroundPlayer();
    void Stop();

    float FollowSmoothTime = 0.3f;
    float SurroundAngleSpd = 90; // degrees a second, counter-clockwise
    bool IfTowardPlayerOnSurround = false;

    engine::SpawnRef<engine::SceneObject> FollowAnchor;
    engine::Vec2 m_velocity;
    engine::Ref<engine::SceneObject> RotateCenter;
};

// The flight of a carrier's drone: straight to the flag, then in loose loops across it.
class AmAb_ACFlyMotion : public AmAb_VirtualTypeMotion {
public:
    enum class FlyVehicleState { FlyingToFlag = 1, Surrounding, ReturnToBase, Locked };

    static void Describe(engine::Fields<AmAb_ACFlyMotion>& fields);

    void StartMyFlight(engine::SceneObject& flag);
    void ChangeFlyMode(FlyVehicleState state) { FlyVehState = state; }

    void ExeAbilityFunc() override { InMotion = true; }

    FlyVehicleState FlyVehState = FlyVehicleState::Locked;

protected:
    void FuncOnUpdate() override;

private:
    void FlyToFlag();
    void SurroundFlightFlag();
    void AdjustForward(engine::Vec2 toFlag, float rings);
    bool RollsInwardTurn() const;
    void BeginTurn(bool isInward);
    void FlyAlong(engine::Vec2 heading, float distance);

    float FlySpeed_ToFlag = 9;
    float SurroundBorderDis = 2;
    float OuterRotateAngle = 17; // a turn leads at most so far past the flag
    float InnerRotateAngle = 120;
    int InnerTurnChance = 50; // per cent
    int ContinuityInnerTurnChance = 30;
    float m_MaxTurningTime = 1.2f;
    float FlyRadSpeed_Surround = 8; // radians a second
    float TriggerRecycleDis = 0.3f;

    engine::Ref<engine::SceneObject> FlightFlagTrans;
    engine::Vec2 CurForwardVec;
    engine::Vec2 GuideVec; // where the heading turns to
    bool m_isTurning = false;
    bool m_lastTurnWasInward = true;
    float m_RotateAngle = 0;
    float m_PassedTuringTime = 0;
};
