/*
 * Behaviour tree tasks that move a boss, decide or check its stage, and break off what an enemy
 * does. The move starts a tween in OnStart and only watches it in OnTick, while the other actions
 * and the condition answer within one tick. The two composites add a priority that can be set as a
 * field.
 */
#include "enemies/bosses/boss_tasks.h"

#include "dungeon/boss_rooms/basic_boss_room.h"
#include "engine/fields.h"

using engine::TaskStatus;

void BtActBossMoveToRoomPos::Describe(engine::Fields<BtActBossMoveToRoomPos>& fields) {
    fields.Base<BtActBehavAvaAction>();
    fields.Add<&BtActBossMoveToRoomPos::RoomTargetPosIndex, &BtActBossMoveToRoomPos::MinMoveTime>();
}

void BtActBossMoveToRoomPos::OnStart() {
    DungeonRoom* room = MyBehavAva->RelativeDungRoom();
    const auto* bossRoom = room ? room->As<BasicBossRoom>() : nullptr;
    const auto* destination = bossRoom ? bossRoom->MoveDestination(RoomTargetPosIndex) : nullptr;
    // The speed is a divisor below, so a boss that cannot move never sets out, and OnTick then
    // answers failure.
    m_hasSetOut = destination && MyBehavAva->CurMoveSpeed > 0;
    if (!m_hasSetOut) return;

    // A distance of 6 at speed 3 takes 2 seconds; one of 0.3 would take 0.1 and is stretched to
    // the default minimum of 0.2.
    const float time = std::max(DistanceTo(*destination) / MyBehavAva->CurMoveSpeed, MinMoveTime);
    // A glide from an earlier run may still be playing, and two of them would pull at the same
    // position.
    m_glide.Kill();
    m_glide = engine::Tween(MyBehavAva)
                  .To(PositionOf(Object()), destination->Position(), time, engine::Ease::Linear);
}

TaskStatus BtActBossMoveToRoomPos::OnTick() {
    return m_hasSetOut && m_glide.IsPlaying() ? TaskStatus::Running
                                              : engine::SuccessIf(m_hasSetOut);
}

TaskStatus BtActDecideBossStage::OnTick() {
    auto* boss = MyBehavAva->As<BasicBoss>();
    if (!boss || boss->BossStage == BasicBoss::StageOfBoss::NotReady) return TaskStatus::Failure;

    boss->DecideWhichStage();
    return TaskStatus::Success;
}

void BtCdtCheckBossStage::Describe(engine::Fields<BtCdtCheckBossStage>& fields) {
    fields.Base<BtCdtBehavAvaCondt>();
    fields.Add<&BtCdtCheckBossStage::TargetBossStage>();
}

TaskStatus BtCdtCheckBossStage::OnTick() {
    auto* boss = MyBehavAva->As<BasicBoss>();
    // A boss that is shut down fails before its stage clock is touched, so this check neither
    // starts nor stops it then.
    if (!boss || boss->IsShutDown()) return TaskStatus::Failure;

    const bool isInStage = boss->BossStage == TargetBossStage;
    isInStage ? boss->StartToTimeBossStage() : boss->StopTimingBossStage();
    return engine::SuccessIf(isInStage);
}

void CutAllAbilityAndReDecide::Describe(engine::Fields<CutAllAbilityAndReDecide>& fields) {
    fields.Base<BtActBehavAvaAction>();
    fields.Add<&CutAllAbilityAndReDecide::NeedRestartTree>();
}

TaskStatus CutAllAbilityAndReDecide::OnTick() {
    if (!MyEnemy || MyEnemy->IsDead()) return TaskStatus::Failure;

    MyEnemy->SuspendAllBehaviour();
    if (NeedRestartTree) MyEnemy->ReActiveBTInSec(0.1f);
    return TaskStatus::Success;
}

void WithPrioritySelector::Describe(engine::Fields<WithPrioritySelector>& fields) {
    fields.Base<CompositeTask>();
    fields.Add<&WithPrioritySelector::TaskPriority>();
}

void WithPrioritySequence::Describe(engine::Fields<WithPrioritySequence>& fields) {
    fields.Base<CompositeTask>();
    fields.Add<&WithPrioritySequence::TaskPriority>();
}
