#pragma once

#include "abilities/ability_action.h"
#include "data/definitions/definitions.h"
#include "engine/routine.h"

namespace engine {
class Curve;
}

class SoundEffectObj;

// An enemy runs at the player for a fixed time, and bounces off obstacles like a ball. It feels
// them by the trigger contacts of this object, which has a collider for that.
class AbActMoveToPlayerPos : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActMoveToPlayerPos>& fields);

    float CurSpd(float time) const;
    float CurRotateForce(float time) const;

    // The corners of an area that it never leaves.
    void UpdatePosInfor(engine::SceneObject* leftTop, engine::SceneObject* rightBottom);
    void PassiveBounce(engine::Vec2 normal);

    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;
    void OnDespawned() override;

protected:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    void StopWork() override;

private:
    engine::Routine Charge();
    engine::Vec2 ToPlayer() const;
    void Steer(float time);
    engine::Vec2 KeptInArea(engine::Vec2 place) const;

    void ObsReflect();
    void ReflectOffOne(engine::Collider& obstacle);
    void ReflectOffTwo(const engine::Collider& first, const engine::Collider& second);
    void Unstick() const;
    void BounceOff(engine::Vec2 normal);
    void ContactsAreHandled();

    float MoveTime = 1.5f;
    uint32_t ReflectionLayer = 1 << Defination::LayerNTagDef::IObstacle;
    float TriggerDely = 0;
    bool DelyCheckPlayerPos = false; // it takes aim after the delay, not before
    engine::Ref<BasicAbAction> ActOnMoveEnd;
    bool CurveMoveSpd = false;
    bool UseCustomMaxSpeed = false;
    float CustomMaxSpeed = 24;
    float TimeToReachMaxSpd = 0.5f;
    engine::Ref<const engine::Curve> SpdCurve;
    bool KeepOnTrackingPlayer = false;
    bool CurveRotateForce = false;
    float MaxRotateForce = 0; // a sideways speed that is added 60 times a second
    engine::Ref<const engine::Curve> RotateForceCurve;
    engine::Ref<SoundEffectObj> HitReflectSE;
    engine::Ref<engine::SceneObject> m_LeftTop, m_RightBottom;

    engine::Vec2 m_MoveDirection;
    engine::Vec3 m_startPos, m_LastPos;
    std::vector<engine::Ref<engine::Collider>> m_HittedObsList;
    engine::RoutineHandle m_CoroActuWork;
};
