#pragma once

#include "abilities/ability_action.h"
#include "engine/base/vec.h"
#include "engine/routine.h"

namespace engine {
class Curve;
}

class EffectAnimObj;
class SoundEffectObj;

// The dash of an engine: it speeds up along one curve, holds its speed and brakes along another,
// while the stick may steer it. Failing it makes it brake; DashCompleted stops it dead.
class AbAct_EngineTurningDash : public BodyEqAbAction {
public:
    enum class TypeOfDashContin { AutoLastForFixTime, LastUntilBeFailedByOutside };
    enum class StageOfDash { Null, SpdUp, ConstantSpd, SpdDown };
    enum class TypeOfDashOriginVec {
        AnyVec,
        NotBehind,
        OnlyFront,
        CursorVec,
        TowardBESkillTargetPos,
        SameAsAnotherDashAct,
        LastNotZeroInput
    };

    static void Describe(engine::Fields<AbAct_EngineTurningDash>& fields);

    bool IsDashing() const { return DashStage != StageOfDash::Null; }

    // For the levels of a skill: rates of what the template says.
    void UpdateDashMaxSpdByRate(float rate) { m_speedRate = rate; }
    void RecoverDashMaxSpdToOrigin() { m_speedRate = 1; }

    void DashCompleted();

    void OnCreate() override;

protected:
    void ExecuteAction() override;
    void StopWork() override { EnterBrakeStage(); }

private:
    engine::Vec2 OriginVec() const;
    engine::Routine Dash(float fixedTime);
    float FixedTime() const;
    void KeepDashing(float speed, float pitchRate);
    void DashInput();
    void EnterBrakeStage();
    void SpawnDashStartEffect();
    void SpawnTrail(const engine::SceneObject& trailPre, engine::SceneObject& place);
    void DespawnDashTrail();
    void PlayDashSounds();
    int FlipIndex() const;

    TypeOfDashContin DashContinType = TypeOfDashContin::AutoLastForFixTime;
    float DashMaxSpeed = 1;
    float RiseNeedTime = 0.3f;   // seconds
    float DashFixedLastTime = 1; // from the start to the brake
    float BrakeNeedTime = 0.3f;
    engine::Ref<const engine::Curve> SpdUpCurve, SpdDownCurve; // straight without one
    bool EffectByElect = false;                                // lasts less with less electricity
    float MinElectPercent = 0;

    TypeOfDashOriginVec DashOriginVecType = TypeOfDashOriginVec::AnyVec;
    engine::Ref<AbAct_EngineTurningDash> RelatedActToDecidedDashVec;
    bool IfOppositeOriginVec = false;
    bool IfCorrectEngineToward = true;
    bool CanTurn = true;
    float DashRotateSpd = 3; // radians a second
    bool CanFlipBodyWhenDash = false;

    engine::Ref<engine::SceneObject> BackFlameEffectPre, BackFlameEffectTrans;
    bool BackEffectIfTowardDashVec = false;
    bool BackEffectIfFollow = true;
    bool IfSetBackEffectParent = false;
    std::vector<engine::Ref<engine::SceneObject>> TrailParticleEffectPreList, TrailEffectPosList;
    TypeOfEffectRenderSort TrailSortType = TypeOfEffectRenderSort::CoverOwner;
    bool IfTrailEffectSyncDashVec = false;
    bool NeedFlipIt = false;
    float TimeRate_CloseTrail = 0.85f;             // of the brake
    engine::Ref<engine::SceneObject> OnDashEffect; // shown while it dashes
    engine::Ref<engine::SceneObject> BrakeEffectPrefab, BrakeEffectSpawnTrans;
    bool m_PreSpawnBackFlameEffect = false; // so that the pool has one ready
    bool m_PreTrailParticleEffect = false;
    bool m_PreSpawnBrakeEffect = false;

    engine::Ref<SoundEffectObj> StartDashJetSEPre, DashLoopSEPre, BrakeSEPre;
    float DashLoopSEOriPitch = 0.7f;
    float DashLoopSEMaxPitch = 1.3f;

    StageOfDash DashStage = StageOfDash::Null;
    float m_speedRate = 1;
    float CurDashSpd = 0;
    engine::Vec2 m_CurDashVec; // its length scales the speed
    engine::Vec2 m_InputDashVec;
    engine::RoutineHandle m_dashing;
    std::vector<engine::SpawnRef<EffectAnimObj>> TrailPartiEffectList;
    engine::SpawnRef<SoundEffectObj> DashLoopSE;
};
