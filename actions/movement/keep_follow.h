#pragma once

#include "abilities/ability_action.h"
#include "engine/routine.h"

// An enemy stays at the heels of its target, perhaps tied to it by a link, until the time is up or
// the target has got away.
class AbActEnemyKeepFollowTarget : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActEnemyKeepFollowTarget>& fields);

    engine::Signal<> OnFollowEndEvent; // also when it cannot begin

    void CompleteAction() override { GeneralStopFollowFunc(); }
    void OnDespawned() override;

protected:
    bool CheckSpecificExtraCond() override;
    void OnDidntPassExeCondition() override { OnFollowEndEvent.Raise(); }
    void ExecuteAction() override;
    void StopWork() override { GeneralStopFollowFunc(); }

private:
    engine::Routine KeepFollowing();
    void FollowTarget();
    void GeneralStopFollowFunc();
    void LetGo();

    void BuilLinkEffectBtwTarget();
    void UpdateLinkEffect() const;
    void DespawnLinkEffect();

    bool IfHasFollowTime = true;
    float KeepFollowTime = 5;
    bool IfUseEnemyStopDis = true;
    float AssignedStopDis = 1;
    bool IfNeedChaseToAimTarget = false; // it comes this close while its line of fire is blocked:
    float ClosestDisForFollow = 1.5f;
    bool IfNeedTargetVisible = true;
    float MaxDisBeforeFail = 5;
    bool IfBuildLinkEffect = false;
    engine::Ref<engine::SceneObject> StartPoint;
    engine::Ref<engine::SceneObject> StartPEffectPre, LinkEffectPre, EndPEffectPre;

    engine::SpawnRef<BasicAvatar> MyTargetAva;
    engine::SpawnRef<EffectAnimObj> StartPEffect, LinkEffect, EndPEffect;
    engine::RoutineHandle m_following;
};
