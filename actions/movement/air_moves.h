#pragma once

#include "abilities/ability_action.h"
#include "engine/routine.h"
#include "game/effects/effect_anim_obj.h"

namespace engine {
class Curve;
}

class Buff;
class SoundEffectObj;

// A move that takes an enemy off the ground, where nothing hits it or stands in its way. Whatever
// interrupts the move sets the enemy down again.
class AirborneMove : public BasicAbAction {
protected:
    bool IsAloft() const;
    void LeaveTheGround() const;
    void SetDown(engine::Vec3 lastGround) const; // that place, if there is no ground nearby
};

// What a flight and a landing share. Height is shown by moving the enemy up the screen, and its
// shadow the other way.
class VerticalMove : public AirborneMove {
public:
    static void Describe(engine::Fields<VerticalMove>& fields);

    void RemoveInviBuff();

protected:
    bool CheckSpecificExtraCond() override { return bool(MyEnemy); }

    void ShowStart(EffectAnimObj::TypeOfSyncWithObjSort sort,
                   const engine::Ref<SoundEffectObj>& sound);
    void AddInviBuff();
    void RecycleEffect();
    void BreakOff();

    float NextStep(float speed, float wholeWay); // counts it as covered
    void Lift(float height) const;
    void LiftShadow(float height) const;
    void ScaleShadow(engine::Vec3 scale) const;
    void SetAlpha(float alpha) const;
    void DrawAt(int order) const;
    void ShowBar(bool isShown) const;
    void Arrive(engine::Vec3 shadowScale); // on the ground below it, and to be seen

    float DelyAfterStartLeaveEffect = 0;
    float m_CurDis = 0;
    engine::Ref<engine::SceneObject> MainShadow;
    engine::RoutineHandle m_move;

private:
    engine::Ref<engine::SceneObject> EffectOnStartLeave;
    int EffectSortOrder = 470;
    bool RecycleEffectByAct = false;
    engine::Ref<engine::SceneObject> EffectTransForStartLeave;
    bool ReparentLeaveEffect = false;
    engine::Ref<BasicObj> SyncRenderObj;
    std::vector<engine::Ref<engine::SpriteRenderer>> FadEffectSpriteList; // none: all its parts

    engine::SpawnRef<EffectAnimObj> m_SpawnedEffect;
    engine::SpawnRef<SoundEffectObj> m_spawnedSE;
    engine::SpawnRef<Buff> m_SpawnedInviBuff;
};

// The enemy rises out of sight. If its ability ends as it should, it stays there until it lands.
class AbActLeaveByFlyUp : public VerticalMove {
public:
    static void Describe(engine::Fields<AbActLeaveByFlyUp>& fields);

protected:
    void ExecuteAction() override;
    void StopWork() override;

private:
    engine::Routine FlyUp();

    float FlyUpSpeed = 0;
    engine::Ref<SoundEffectObj> SEOnLeave;
    EffectAnimObj::TypeOfSyncWithObjSort SyncSortType{};
    float LeaveHeight = 0;
    float StartFadHeight = 0;
    float StartQuitSortHeight = 0;
    int FixedSortOrderAfterQuit = 511;
    bool NeedHideHPBar = false;
    bool ResetShadowPosAfterHide = false;
    engine::Ref<BasicAbAction> AbActOnLeaveComplete;
    bool NeedInviBuffWhenActiveAct = false;

    engine::Vec3 m_MainShadowOriScale;
    engine::Vec3 m_shadowRest;
};

// The enemy drops from above, and cannot be hurt until it is down.
class AbActEnterByLand : public VerticalMove {
public:
    static void Describe(engine::Fields<AbActEnterByLand>& fields);

    int SortOrderInDef = 480; // in the air

protected:
    void ExecuteAction() override;
    void StopWork() override;

private:
    void HideAbove() const;
    engine::Routine Land();
    void TouchDown();

    bool EnterAsDefState = false; // it stands on its place, and is first put above it
    float LandSpeed = 0;
    engine::Ref<SoundEffectObj> SEOnEnter;
    float MoveDistance = 0;
    float QuitFadDistance = 0;
    float StartEnterSortDistance = 0;
    engine::Vec3 FinalShadowScale{1, 1, 1};
    engine::Ref<BasicAbAction> AbActOnEnterComplete;
    bool RecycleInviBuffInLeaveAct = false;
    engine::Ref<AbActLeaveByFlyUp> LeaveAct;
};

// The owner travels straight over the ground, while some of its parts are lifted along a curve.
class AbActJumpMove : public AirborneMove {
public:
    enum class MOVE_TYPE { FIXED_TIME, FIXED_GROUND_SPEED };
    enum class END_POS_SELECTOR { NEAR_PLAYER, PLAYER_POS, ASSIGN_POS };

    static void Describe(engine::Fields<AbActJumpMove>& fields);

protected:
    void ExecuteAction() override;
    void StopWork() override;

private:
    engine::Vec3 ChooseEndPos() const;
    engine::Routine Jump();
    void ShowHeight(float height) const;

    MOVE_TYPE MoveType = MOVE_TYPE::FIXED_TIME;
    float FixedGroundSpd = 0;
    float FixedTime = 0;
    END_POS_SELECTOR EndPosSelector = END_POS_SELECTOR::NEAR_PLAYER;
    engine::Ref<engine::SceneObject> EndPosAssignTran;
    float NearPlayRadius = 0;
    float SelfColliderRadius = 0;
    engine::Ref<const engine::Curve> VertHeightCurve; // over the jump, from 0 to 1
    engine::Ref<engine::SceneObject> ShadowPart;      // sinks by the height
    std::vector<engine::Ref<engine::SceneObject>> NeedYOffsetList;
    engine::Ref<BasicAbAction> ActTriggerOnMoveEnd;

    engine::Vec3 m_takeOffPos, m_startPos, m_FinalPos; // a jump that is aimed anew starts anew
    float m_PassedTime = 0;
    float m_MaxTime = 0;
    engine::Vec3 m_OriShadownPos;
    std::vector<engine::Vec3> m_OriPosForYOffset;
    engine::RoutineHandle m_MoveCoro;
};
