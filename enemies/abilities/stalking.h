#pragma once

#include "enemies/abilities/basic_enemy_ability.h"

class AbActAvaHideSelf;
class AbActEnemyKeepFollowTarget;
class AbActEnemyPlayTargetAnim;
class AbActEnemyWarp;

// Does something to its target, and follows it. What it has done holds as long as it can follow.
class EnemyAb_ActThenKeepFollow : public BasicEnemyAbility {
public:
    static void Describe(engine::Fields<EnemyAb_ActThenKeepFollow>& fields);

    void AssignRelativeObj(const AbilityOwner& owner) override;
    void ExecuteAssignedMyAct(BasicAbAction& theAct) override;

protected:
    void OnRunOver(bool wasSuspended) override;

private:
    void OnFollowEnd();

    ActionList ActListBeforeFollow;
    engine::Ref<AbActEnemyKeepFollowTarget> KeepFollowAct;
};

// Vanishes, stays away for a moment and appears elsewhere. Nothing hurts it meanwhile.
class EnemyAb_InvisibleWarp : public BasicEnemyAbility {
public:
    // By events its clips run the hiding and end the ability.
    enum class TypeOfExeWarp { ByAlphaTween, ByAnimEvent };

    static void Describe(engine::Fields<EnemyAb_InvisibleWarp>& fields);

    void ExeAbilityFunc() override;

protected:
    void InitOriginProp() override;
    void OnRunOver(bool wasSuspended) override;

private:
    void OnHideComplete();
    engine::Routine StayAwayThenWarp();
    void OnShowComplete();
    void ShowWeaponWithoutClip(bool isShown) const;

    engine::Ref<AbActEnemyWarp> WarpAction;
    TypeOfExeWarp ExeWarpType = TypeOfExeWarp::ByAlphaTween;
    engine::Ref<AbActAvaHideSelf> Act_HideSelf;
    engine::Ref<AbActEnemyPlayTargetAnim> ActTransAnim;
    float InvisibleKeepTime = 0;
    bool FacePlayerWhenShow = false;
    bool IfCloseLogicCollDuringAb = true;

    float invisibleLastTime = 0; // outlasts a suspension
    engine::RoutineHandle m_InviTimer;
};
