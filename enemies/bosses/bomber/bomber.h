#pragma once

#include "enemies/bosses/basic_boss.h"
#include "enemies/bosses/boss_anim_event.h"
#include "enemies/bosses/part_animators.h"

namespace engine {
class BoxCollider;
}

class AbActMoveToPlayerPos;
class AbActMoveToTargetTransform;
class BasicAbAction;
class EnemySuicide;

// On the ground it fires its turrets and lets out drones. In the air it bounces through its room,
// and drops bombs for as long as it is up.
class Boss_Bomber : public BasicBoss, public PartAnimators {
public:
    enum class FLOAT_STATE { ON_GROUND = 1, IN_THE_AIR };

    static void Describe(engine::Fields<Boss_Bomber>& fields);

    void UpdateData(engine::SceneObject& bossSpawnPos, engine::SceneObject& normalFloor,
                    engine::SceneObject& deadFloor, engine::SceneObject& leftTop,
                    engine::SceneObject& rightBottom);

    bool CheckSpecificStateByIndex(int index) const override { return index == int(m_FloatState); }
    void ChangeCurSpecStateByIndex(int index) override;
    void Death() override;

private:
    void ShowFloor(bool isDamaged) const;

    engine::Ref<engine::SceneObject> InTheAirColliderPos, OnGroundColliderPos;
    engine::Ref<engine::CapsuleCollider> FlyCollider; // both on its LogicCollider
    engine::Ref<engine::BoxCollider> LandCollider;
    engine::Ref<BasicAbAction> AbLaunchDmgPro;
    engine::Ref<AbActMoveToTargetTransform> ToCenterAct;
    std::vector<engine::Ref<AbActMoveToPlayerPos>> MoveGroup;

    engine::Ref<engine::SceneObject> NormalCenter, DamageCenter; // of the room's floor
    FLOAT_STATE m_FloatState = FLOAT_STATE::ON_GROUND;
};

// A drone that bursts by itself in the end, if it hasn't found anybody to burst beside.
class BomberUAV01 : public Enemy {
public:
    static void Describe(engine::Fields<BomberUAV01>& fields);

    void OnSummonComplete();
    void RecycleByRecycleAction() override { Death(); }

private:
    engine::Routine CountDown();

    float TimeDely = 1; // before the countdown
    float SuicideTime = 60;
    engine::Ref<EnemySuicide> SuicideAbility;

    engine::RoutineHandle m_CoroTimer;
};

class BomberUAV02 : public Enemy {};

// ---- What their clips call

// Two sounds that last until they are ended, or the bomber is gone.
class BomberAdditSEAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<BomberAdditSEAnimEvent>& fields);

    void StartRotorSE();
    void EndRotorSE() { End(m_SpawnedRotorSE); }
    void StartDropBomb();
    void EndDropBomb() { End(m_SpawnedBombDrop); }
    void OnDespawn() { EndRotorSE(); }

    void OnDisable() override;

private:
    using Sound = engine::SpawnRef<SoundEffectObj>;

    void Begin(Sound& held, const engine::Ref<SoundEffectObj>& soundTemplate);
    static void End(Sound& held);

    Sound m_SpawnedRotorSE, m_SpawnedBombDrop;
};

class BomberUAV01AnimEvent : public BossAnimEvent {
public:
    static void Describe(engine::Fields<BomberUAV01AnimEvent>& fields);

    void SummonComplete();

private:
    engine::Ref<BomberUAV01> RelUAV;
};

class BomberUAV02AnimEvent : public EnemyAnimEvent {
public:
    static void Describe(engine::Fields<BomberUAV02AnimEvent>& fields);

    void SummonComplete() {} // both kinds of drones may share their clips
};
