#pragma once

#include "abilities/buffs/buff_types.h"
#include "engine/routine.h"
#include "projectiles/actions/pro_action.h"

#include <vector>

// Jerks whom it hits towards the shot.
class ProAct_DragAva : public BasicProAction {
public:
    static void Describe(engine::Fields<ProAct_DragAva>& fields);

    void HitAvatarFunction(BasicAvatar& targetAva, engine::Vec3 hitPos) override;

    float DragVelocity = 5;
    float DragTime = 0.3f;
    TypeOfBehavLimit BehavLimitLv = TypeOfBehavLimit::Lv1;
};

// Keeps pulling all whom a melee range has hit towards it, or pushing them away.
class ProAct_KeepSuckOrBlow : public BasicProAction {
public:
    enum class TypeOfForceMove { Suck, Blow };

    static void Describe(engine::Fields<ProAct_KeepSuckOrBlow>& fields);

    void InitProAction(BasicProjectile& relativePro) override;
    void HitAvatarFunction(BasicAvatar& targetAva, engine::Vec3 hitPos) override;
    void OnPhysicsStep() override;

    TypeOfForceMove ForceMoveType = TypeOfForceMove::Suck;
    float ForceMoveSpd = 0;
    float MaxForceSpd = 8;
    float MinDistanceForSuck = 0.8f; // who is nearer is left alone, also by blowing

private:
    bool m_captureFlag = false;
};

// Lets a piercing shot carry along whom it hits.
class ProAct_OnHitCaptureAva : public BasicProAction {
public:
    void InitProAction(BasicProjectile& relativePro) override;
    void HitAvatarFunction(BasicAvatar& targetAva, engine::Vec3 hitPos) override;
    void OnPhysicsStep() override;
    void OnDespawned() override { SetAllDown(); }

private:
    engine::Routine UpdateCapturedAvaList();
    void SetAllDown();

    std::vector<engine::SpawnRef<BasicAvatar>> m_capturedAvaList;
    engine::Vec3 m_lastPosition;
};
