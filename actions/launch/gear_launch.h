/*
 * Declares the launching action of body equipment, which joins the equipment's action base with
 * the shared launch kit. The settings choose how many shots come, where they head and how they are
 * drawn. A series runs as a routine that a stop or a new execution ends.
 */
#pragma once

#include "abilities/ability_action.h"
#include "actions/launch/launch_kit.h"
#include "engine/routine.h"
#include "game/effects/effect_anim_obj.h"

class SoundEffectObj;

// Launches the shots of an armor or an engine: one, several in a row, or on and on until it fails.
class AbActBodyEqLaunchPro : public BodyEqAbAction, public LaunchKit {
public:
    // JustOne leaves the action's state alone. Both other kinds set it to running, and it stays so
    // even after the last shot of a fixed number, until the action is stopped.
    enum class TypeOfLaunch { JustOne, OneByOneUntilNum, OneByOneUntilActFailByOutside };
    enum class TypeOfLaunchVec {
        DefaultByBE,
        ByCursorVec,
        DefaultHorizontal,
        ByAssignedVec,
        ByIndiePartToward
    };
    enum class RenderSortOfPro { CoverOwner, UnderOwner, OnGround };

    static void Describe(engine::Fields<AbActBodyEqLaunchPro>& fields);

    // Drops the remembered shots without recycling them.
    void OnDespawned() override;

    // Required: without it the condition check fails. Shots that follow the equipment also follow
    // this object.
    engine::Ref<engine::SceneObject> AssignedLaunchPos;
    // Used only with ByAssignedVec.
    engine::Vec2 AssignedOriVec;
    // Counts only for OneByOneUntilNum.
    int TargetLaunchNum = 1;
    engine::Ref<EffectAnimObj> LaunchEffectPre;

    // The equipment works out the values of a shot with these.
    float DmgRateByAAb = 1;
    float ProSpdRateByAAb = 1;
    float CritChanceByAAb = 0;
    float HitBackRateByAAb = 1;

protected:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    void StopWork() override;
    bool CheckProSpawnPosObs(engine::Vec3 place) const override {
        return IsInTerrainOrBunker(place);
    }

private:
    bool WasTriggeredByOwnShot() const;
    engine::Routine LaunchOneByOne();
    BasicProjectile& LaunchOnePro();
    engine::Vec2 Direction() const;
    int OrderOf(RenderSortOfPro sort) const;
    void ShowLaunchEffect() const;

    TypeOfLaunch LaunchType = TypeOfLaunch::JustOne;
    TypeOfLaunchVec LaunchVecType = TypeOfLaunchVec::DefaultByBE;
    bool IfDoAccuracyCheck = false;
    float OffsetAngle = 10;
    bool IfNeedProFollowBE = false;
    bool IfNeedFlipByPlayerToward = false;
    RenderSortOfPro ProRenderSort = RenderSortOfPro::CoverOwner;
    bool IfSyncRSortWithObj = false;
    EffectAnimObj::TypeOfSyncWithObjSort SyncRSortType{};
    // Reaches only the shots remembered since the last execution began.
    bool IfDespawnProOnFailOrSusp = false;
    // While this is false, a hit by one of this action's own shots can't launch the next, which
    // prevents a chain that feeds itself.
    bool CanBeTriggeredBySelfPro = false;
    engine::Ref<engine::SceneObject> EffectPos;
    RenderSortOfPro EffectSortType = RenderSortOfPro::CoverOwner;
    // Decides whether the effect lies one order above or below the shots of its sort; it has no
    // effect on the ground.
    bool CoverProIfInSameLayer = false;
    engine::Ref<SoundEffectObj> LaunchSFXPre;
    float OneByOneBreakTime = 0;
    bool IfRandomBreakTime = false;
    // The two limits replace OneByOneBreakTime when the random break is switched on.
    float MinBreakTime = 0;
    float MaxBreakTime = 0;
    bool IfRandomProSize = false;
    float MinProSize = 1;
    float MaxProSize = 1;
    bool IfUpDmgByPlayerAAbPower = false;
    // Added per point of the player's strength.
    float DmgUpRateByOneAAbPoint = 0.001f;

    // Kept so that a stop or a new execution can end the series during a pause.
    engine::RoutineHandle m_oneByOne;
};
