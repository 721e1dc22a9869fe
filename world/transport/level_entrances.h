/*
 * Declares what the player uses to begin a run or to go on to the next sub-level, and a switch
 * that adds no action of its own to a press. The transporter and the launch pad both hook into an
 * interaction through ActualInteractFunc. Whatever takes longer than a frame is declared as a task
 * or a routine beside it.
 */
#pragma once

#include "engine/routine.h"
#include "world/interactive/interactive_obj.h"

// Takes the player to the next sub-level, once.
class SublevelTransporter : public InteractiveObj {
public:
    static void Describe(engine::Fields<SublevelTransporter>& fields);

    engine::SceneObject* PlayerArrivePos() const { return m_PlayerArrivePos.Get(); }
    void Hide() { Show(false); }
    void HideAndShow(float waitTime);

protected:
    void ActualInteractFunc() override;

private:
    // Static, and given a SpawnRef in place of this, because the transporter's room may be reused
    // while the sub-level changes. The same object may then be in its next life, which must not be
    // locked.
    static engine::Task<> MoveOnAndLock(engine::SpawnRef<SublevelTransporter> self);
    void Show(bool isShown);

    std::string m_AnimName_EnterName;
    engine::Ref<engine::SceneObject> m_PlayerArrivePos, PortalLab;
};

// The launch pad of the born place: it walks the player in, and the run begins.
class LevelEntranceTriggerArea : public InteractiveObj {
public:
    enum class TargetLevelOfEnter { Null, Dungeon, TutorialLevel, BornPlace };

    static void Describe(engine::Fields<LevelEntranceTriggerArea>& fields);

    bool CheckInteractCondition() const override;
    void TriggerByFirstEnter();

protected:
    void ActualInteractFunc() override;

private:
    engine::Routine TriggerEnterTargetLevel();
    engine::Routine TakeThePlayerAway();

    TargetLevelOfEnter TargetEnterLevel = TargetLevelOfEnter::Null;
    engine::Ref<engine::SceneObject> AutoMoveTrans;
    float AutoMoveTime = 1.2f;

    engine::RoutineHandle m_entering;
};

// Can be pressed, and changes nothing.
class PuzzleSwitch_ZeroOrOne : public InteractiveObj {
public:
    static void Describe(engine::Fields<PuzzleSwitch_ZeroOrOne>& fields);

private:
    bool CurOpenStateFlag = false;
    std::vector<engine::Ref<PuzzleSwitch_ZeroOrOne>> LinkedSwitchList;
    bool TargetStateForLinkedSwitch = false;
};
