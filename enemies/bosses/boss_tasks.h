#pragma once

#include "enemies/bosses/basic_boss.h"
#include "enemies/tasks/task_bases.h"

// Glides to one of its room's places, whatever is in the way. Left early, it glides on.
class BtActBossMoveToRoomPos : public BtActEnemyAction {
public:
    static void Describe(engine::Fields<BtActBossMoveToRoomPos>& fields);

    void OnStart() override;
    TaskStatus OnTick() override;

private:
    int RoomTargetPosIndex = 0;
    float MinMoveTime = 0.2f;

    bool m_hasSetOut = false;
    engine::Tween m_glide;
};

class BtActBossPartMoveToRoomPos : public BtActBossMoveToRoomPos {};

class BtActDecideBossStage : public BtActEnemyAction {
public:
    TaskStatus OnTick() override;
};

// The boss stands and is in that stage, whose clock then runs. Never watch it: asking for another
// stage stops the clock.
class BtCdtCheckBossStage : public BtCdtEnemyCondt {
public:
    static void Describe(engine::Fields<BtCdtCheckBossStage>& fields);

    TaskStatus OnTick() override;

private:
    BasicBoss::StageOfBoss TargetBossStage{};
};

// Breaks off all that the enemy does.
class CutAllAbilityAndReDecide : public BtActEnemyAction {
public:
    static void Describe(engine::Fields<CutAllAbilityAndReDecide>& fields);

    TaskStatus OnTick() override;

private:
    bool NeedRestartTree = false; // by a short ban on its main part
};

// Runs all its children, whatever they answer.
class AllSequence : public engine::CompositeTask {};

// These tell a PrioritySelector above them when their turn is.
class WithPrioritySelector : public engine::Selector {
public:
    static void Describe(engine::Fields<WithPrioritySelector>& fields);

    float Priority() const override { return TaskPriority; }

private:
    float TaskPriority = 0;
};

class WithPrioritySequence : public engine::Sequence {
public:
    static void Describe(engine::Fields<WithPrioritySequence>& fields);

    float Priority() const override { return TaskPriority; }

private:
    float TaskPriority = 0;
};
