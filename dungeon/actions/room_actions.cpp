/*
 * Ties an action to its room, and carries out two kinds: lending passives and counting down.
 * InitRoomAction has to come before ExtractMidway, which reads id and place through the reference
 * it sets. Lent passives are installed, set to their level and then reported to the generator,
 * while the timer advances by frames once it is started.
 */
#include "dungeon/actions/room_actions.h"

#include "abilities/passive_ability.h"
#include "actors/player/player.h"
#include "dungeon/generator/dungeon_generator.h"
#include "engine/fields.h"

void BasicRoomAction::BasicRoomActionSaveData::Describe(
    engine::Fields<BasicRoomActionSaveData>& fields) {
    fields.Add<&BasicRoomActionSaveData::RoomId, &BasicRoomActionSaveData::RoomPos>();
}

void BasicRoomAction::InitRoomAction(DungeonRoom& room) { RelativeRoom = &room; }

ZoDirovu::SaveDataContainer BasicRoomAction::ExtractMidway() {
    const auto [x, y, z] = RelativeRoom->Object().Position();
    return ZoDirovu::SaveDataContainer(
        BasicRoomActionSaveData{RelativeRoom->DungRoomID, {x, y, z}});
}

// ---- Lent passives

void RAct_AddPAbToPlayer::Describe(engine::Fields<RAct_AddPAbToPlayer>& fields) {
    using A = RAct_AddPAbToPlayer;
    fields.Base<BasicRoomAction>();
    fields.Add<&A::PAbPrefabListToBeAdded, &A::TargetPAbLevel, &A::RoomNumBeforeRemovePAb>();
}

void RAct_AddPAbToPlayer::AddSpecPAbToPlayer() {
    // Entries that have gone null since an earlier call are dropped, so repeated gifts don't pile
    // up dead ones.
    std::erase(InstalledPAbList, nullptr);
    for (const auto& pabTemplate : PAbPrefabListToBeAdded) {
        if (!pabTemplate) continue;
        BasicPassiveAbility& pab = pabTemplate->InstallOn(*Player::Current());
        InstalledPAbList.emplace_back(&pab);
        pab.UpdatePAbToLvEffect(TargetPAbLevel);
        QzDungeonGenerator::Instance()->RecordNewPAbFromUnderRoom(pab, RoomNumBeforeRemovePAb,
                                                                  TargetPAbLevel);
    }
}

// ---- The countdown

void RoomTimer::Describe(engine::Fields<RoomTimer>& fields) {
    fields.Base<BasicRoomAction>();
    fields.Add<&RoomTimer::TimerTargetTime>();
}

void RoomTimer::StartTiming() {
    TimerFlag = true;
    passedTime = 0;
    remainTime = TimerTargetTime;
}

void RoomTimer::OnFrame() {
    if (!TimerFlag) return;
    passedTime += FrameTime();
    remainTime = TimerTargetTime - passedTime;
    // With a target of 30, a frame that brings passedTime to 30.02 leaves -0.02 and ends it;
    // StopTiming then sets both values to exactly 30 and 0.
    if (remainTime <= 0) StopTiming();
}

void RoomTimer::StopTiming() {
    TimerFlag = false;
    passedTime = TimerTargetTime;
    remainTime = 0;
    // Stopping early raises the event too. The listeners are taken out first, so one that connects
    // again or restarts the timer while being told is kept for the next time.
    std::exchange(OnTimeOverEvent, {}).Raise();
}

void RoomTimer::OnDespawned() {
    // Unlike StopTiming this tells nobody, and forgets who was listening.
    TimerFlag = false;
    OnTimeOverEvent = {};
}
