#pragma once

#include "abilities/ability_action.h"
#include "game/effects/skill_area_effect.h"

#include <functional>
#include <optional>

class AbActChangeOwnerSearchedAvaSpecState;

// Shows an effect on or near its owner.
class AbActSpawnEffectObj : public BasicAbAction {
public:
    enum class TypeOfSpawnPos {
        AtOwnerSpecificPos,
        AtAssignedPos,
        DefaultAtOwnerPos,
        SearchTargetPos
    };
    enum class PosOnOwnerBody { AtCenter, AtTop, AtBottom };
    enum class TypeOfToward {
        DefaultByOwnerAim,
        ByCharacterToward,
        ByCharacterNegToward,
        ByAssignedVec,
        TowardBehavAvaTargetObj
    };
    enum class TypeOfFlip { NoFlip, FlipX, FlipY };

    static void Describe(engine::Fields<AbActSpawnEffectObj>& fields);

    engine::Ref<engine::SceneObject> EffectObjPre;
    TypeOfEffectRenderSort RenderSortType = TypeOfEffectRenderSort::AtTop;

    TypeOfSpawnPos SpawnPosType = TypeOfSpawnPos::AtOwnerSpecificPos;
    PosOnOwnerBody OwnerBodyPos = PosOnOwnerBody::AtCenter;
    engine::Ref<engine::SceneObject> AssignedPos;
    // Each whom it has found gets one; only the last is turned and tied.
    engine::Ref<AbActChangeOwnerSearchedAvaSpecState> RelSearchRes;

    TypeOfToward TowardType = TypeOfToward::DefaultByOwnerAim;
    engine::Vec3 AssignedTowardVec;
    TypeOfFlip FlipTypeWithOwner = TypeOfFlip::NoFlip;
    bool IfTowardOwnerAimVecOnSpawned = false;
    bool KeepTrackAimDir = false;
    float KeepTrackTime = -1; // 0 is for good, less is one frame

    bool IfSyncWithOwner = false; // in the drawing order
    EffectAnimObj::TypeOfSyncWithObjSort RenderSyncType{};
    bool IfSyncPosWithSpawnTrans = false;
    bool IfSyncTowardWithSpawnTrans = false;

    bool IfDespawnOnFailure = false;
    bool IfDespawnWithEffectsAnim = false;

    engine::SpawnRef<EffectAnimObj> SpawnedEffect; // the last one

protected:
    bool CheckSpecificExtraCond() override { return bool(EffectObjPre); }
    void ExecuteAction() override;
    void StopWork() override;

private:
    engine::SceneObject* Spawn(); // gives what it was spawned at
    engine::SceneObject& SpawnOn(BasicAvatar& avatar);
    engine::SceneObject& SpawnAt(engine::SceneObject& place);
    void Turn();
    engine::Vec2 TowardVec() const;
    bool OwnerFacesLeft() const;
    void TurnAlongOwnersAim();
    engine::Routine TrackOwnerAimDir();

    engine::RoutineHandle m_CoroTrack;
};

// An area on the ground, whose effect is a SkillAreaEffect.
class AreaEffectAction : public AbActSpawnEffectObj {
public:
    static void Describe(engine::Fields<AreaEffectAction>& fields);

    SkillAreaEffect::TypeOfSkillArea WarnAreaType = SkillAreaEffect::TypeOfSkillArea::Rect;
    float TimeForFill = 1;
    float CircleTargetRadius = 1;
    float RectTargetWidth = 1;
    float RectTargetHeight = 1;

protected:
    SkillAreaEffect* SpawnArea(); // absent when there was nobody to show it on
    void StopWork() override;
};

// It fills up until the attack lands.
class AbActShowWarnAreaEffect : public AreaEffectAction {
private:
    void ExecuteAction() override;
};

// How far a skill reaches, with a cursor that the skill stick steers.
class AbActShowSkillAreaHUD : public AreaEffectAction {
public:
    static void Describe(engine::Fields<AbActShowSkillAreaHUD>& fields);

    // Where the cursor was last, also after it has gone.
    const std::optional<engine::Vec3>& CursorPos() const { return m_CursorPos; }
    void SetCursorPos(std::optional<engine::Vec3> position) { m_CursorPos = position; }

    void FailureAction() override;
    void OnDespawned() override;

    bool IfAutoFill = false;
    bool IfSetCursorHUD = false;
    engine::Ref<engine::SceneObject> CursorEffectPre;
    bool ActShowAreaActWhenInAutoAim = true;

    // The skill gives these before it shows its area, and again after each failure.
    std::function<bool()> IsManualControl;
    std::function<std::optional<engine::Vec2>()> GetRawInput;

    engine::SpawnRef<SkillAreaEffect> SpawnedAreaEffect;
    engine::SpawnRef<EffectAnimObj> SpawnedCursorEffect;

private:
    void ExecuteAction() override;
    void StopWork() override;

    void ListenToSkillStick();
    engine::Routine SteerCursor();
    float CursorReach(bool isManual) const;

    std::optional<engine::Vec3> m_CursorPos;
};
