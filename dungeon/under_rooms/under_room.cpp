/*
 * Carries a room's one quest from its start to its end, with a countdown beside it and a record
 * for resuming. StartRoomQuest moves QuestState from Inactived to OnGoing, and QuestStartFunc
 * shuts the portal; both outcomes then go through EndQuest, which opens it again and leaves the
 * last word to OnQuestEnded. The countdown hangs on TimerFlag: StartToTime sets it, OnFrame
 * counts, and StopTiming clears it and raises OnTimeOverEvent. A record is brought back in two
 * steps, ResetMidway for the state and after it RedoMidway, whose effects depend on that state.
 */
#include "dungeon/under_rooms/under_room.h"

#include "actors/player/player.h"
#include "dungeon/actions/enemy_wave.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "game/audio/audio_manager.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "npc/basic_npc.h"
#include "ui/manager/ui_manager.h"
#include "ui/map/little_map_manager.h"
#include "world/transport/under_room_portal.h"

using ZoDirovu::CurrencyType;
using ZoDirovu::SaveDataContainer;

void UnderRoom::Describe(engine::Fields<UnderRoom>& fields) {
    using R = UnderRoom;
    fields.Base<DungeonRoom>();
    fields.Add<&R::m_RoomEventType, &R::IfDirectStart, &R::RemoveSpdExtrBuffWhenQS,
               &R::TimerTargetTime, &R::ChangeIconOnceComplete, &R::AddPAbToPlayerRActList>();
}

// A room object can be used for more than one life, so what the last one left is wiped here; a
// listener still in OnTimeOverEvent would otherwise be called by the next life's countdown.
void UnderRoom::InitWhenSpawned() {
    RoomClass = ClassOfRoom::UnderRoom;
    QuestState = StateOfQuest::Inactived;
    m_IconChanged = TimerFlag = false;
    PassedTime = RemainTime = 0;
    OnTimeOverEvent = {};
    DungeonRoom::InitWhenSpawned();
}

void UnderRoom::InitRoomActions() {
    DungeonRoom::InitRoomActions();
    for (const auto& gift : AddPAbToPlayerRActList)
        if (gift) gift->InitRoomAction(*this);
}

DungeonRoom* UnderRoom::UpperRoom() const { return URPortal->LinkedRoom(); }

engine::Vec3 UnderRoom::ArrivalPlace() const { return URPortal->ArriveTrans->Position(); }

// ---- The player comes and goes

void UnderRoom::OnPlayerEnterRoom() {
    DungeonRoom::OnPlayerEnterRoom();
    ToggleMyRoomTPM(!IfDirectStart || IfClearedAtBegin);
    // A room that was cleared from the beginning goes from Inactived straight to Completed. The
    // check of the state keeps a second entry from granting it again.
    if (IfClearedAtBegin && QuestState == StateOfQuest::Inactived) RoomQuestComplete();
}

void UnderRoom::OnPlayFailedInTheRoom() {
    DungeonRoom::OnPlayFailedInTheRoom();
    // The flag is dropped without StopTiming, so the end of a lost run does not raise
    // OnTimeOverEvent.
    TimerFlag = false;
    StopRoutines();
}

void UnderRoom::HideAllNPCs() {
    for (const auto& npc : RelativeNPCList) npc->HideNPC();
}

// ---- The quest

void UnderRoom::StartRoomQuest() {
    if (QuestState != StateOfQuest::Inactived || m_isRunLost) return;
    QuestState = StateOfQuest::OnGoing;
    DecideTotalEnemyWaveByCurWaveLv();
    QuestStartFunc();
    if (SpawnSpecWaveEActList.empty()) return;
    AudioManager::Instance()->RecoverCurBGMToOrigin();
    HideMapWidget();
}

void UnderRoom::QuestStartFunc() {
    URPortal->ClosePortal();
    if (RemoveSpdExtrBuffWhenQS) Player::Current()->StopHurrying();
    LittleMapManager::CloseMapAndBanShow(Object());
    if (!DecidedSpawnWaveEActList().empty()) DealStartCombatPAbs();
}

void UnderRoom::StartFirstWave() {
    if (IsQuestRunning() && !DecidedSpawnWaveEActList().empty())
        DecidedSpawnWaveEActList().front()->SpawnTheWaveEnemyByEffect();
}

void UnderRoom::StopTheFight() {
    SuspendSpawningEnemy();
    StopAllEnemyWorking();
}

void UnderRoom::AddKilledEnemyCount(Enemy& enemy) {
    if (QuestState == StateOfQuest::OnGoing) DungeonRoom::AddKilledEnemyCount(enemy);
}

void UnderRoom::EndQuest(StateOfQuest outcome) {
    // Has to be worked out before QuestState is overwritten. The first outcome wins: if the time
    // runs out and the last enemy falls in one frame, the second call finds the quest no longer
    // OnGoing and returns.
    const bool isGranted = IfClearedAtBegin && QuestState == StateOfQuest::Inactived;
    if (!IsQuestRunning() && !isGranted) return;

    // Set ahead of the rest, because ChangeIconAndPortalToCompleteState and OnQuestEnded look at
    // QuestState to learn the outcome.
    QuestState = outcome;
    SetIsCleared(true);
    RestoreWidgets();
    URPortal->OpenThePortal();
    Player::Current()->HurryBetweenFights();
    LittleMapManager::ToggleLMapShowPermission(true, Object());
    if (outcome == StateOfQuest::Completed && !SpawnSpecWaveEActList.empty())
        UIManager::ShowRoomCompTip();
    if (ChangeIconOnceComplete) ChangeIconAndPortalToCompleteState();
    AudioManager::Instance()->SetCurBGMLFPass_AfterBattle();
    DealStopCombatPAbs();
    OnQuestEnded();
}

// The portal of a failed quest keeps its look.
void UnderRoom::ChangeIconAndPortalToCompleteState() {
    m_IconChanged = true;
    if (DungeonRoom* above = UpperRoom())
        LittleMapManager::ChangeMapIcon(*above, LittleMapManager::RoomIconType::UnderRoom_Complete,
                                        LittleMapManager::ActionType::Add);
    if (QuestState == StateOfQuest::Completed && URPortal->LinkedPortal())
        URPortal->LinkedPortal()->ChangeToCompletePortal();
}

void UnderRoom::DealStartCombatPAbs() {
    engine::LogInfo("the fight in {} begins", Object().Name());
    Player& player = *Player::Current();
    player.StartOnRoomInBattlePAb();
    player.TriggerOnPlayerEnterRoomCombat();
    player.StopOnPlayerInOutOfCombat();
}

void UnderRoom::DealStopCombatPAbs() {
    EndBattlePassives();
    Player::Current()->StartOnPlayerInOutOfCombat();
    Player::Current()->TriggerOnPlayerOutOfCombat();
}

void UnderRoom::BackCameraAndRecoverPlayerAction(float camBackTime) {
    Start(GiveControlBack(camBackTime));
}

engine::Routine UnderRoom::GiveControlBack(float camBackTime) {
    MainLevelScene& level = *MainLevelScene::Instance();
    level.MainCamControl().ReturnToPlayerPos(camBackTime);
    // With camBackTime 0.5 the player waits 0.7 seconds, so control returns after the camera's way
    // back is over.
    co_await engine::Seconds(double(camBackTime) + 0.2);
    level.TogglePlayerActionPermit(true, Object());
    level.ToggleCameraFollowPlayer(true, Object());
}

// ---- Its countdown

void UnderRoom::StartToTime() {
    if (!IsQuestRunning()) return;
    TimerFlag = true;
    PassedTime = 0;
    RemainTime = TimerTargetTime;
}

void UnderRoom::OnFrame() {
    DungeonRoom::OnFrame();
    if (!TimerFlag) return;
    PassedTime += FrameTime();
    RemainTime = TimerTargetTime - PassedTime;
    // StopTiming comes before the tick, so the last tick sees 0 and no negative rest: with a
    // target of 30, 29.99 passed and a frame of 0.02, RemainTime is -0.01 for a moment and then 0.
    if (RemainTime <= 0) StopTiming();
    OnTimerEveryTick();
}

void UnderRoom::StopTiming() {
    TimerFlag = false;
    RemainTime = 0;
    PassedTime = TimerTargetTime;
    // The listeners are taken out before they are called, so each hears of one countdown, and one
    // that connects again while being called waits for the next.
    std::exchange(OnTimeOverEvent, {}).Raise();
}

// ---- For its people

bool UnderRoom::CheckIfHasEnoughCurrency(CurrencyType type, int targetNum) {
    // Currencies other than these two count as 0, so a price of 0 is met and a price of 1 is not.
    const bool counts = type == CurrencyType::DizedevEmblem || type == CurrencyType::SecrectData;
    return targetNum <= (counts ? int(CurrencyManager::GetCurrencyNum(type)) : 0);
}

void UnderRoom::AddSpecPAbToPlayer(int rActIndex) {
    // As size_t a negative index becomes huge, so one comparison turns away -1 as well as an index
    // past the end.
    if (size_t(rActIndex) >= AddPAbToPlayerRActList.size()) return;
    if (const auto& gift = AddPAbToPlayerRActList[size_t(rActIndex)]) gift->AddSpecPAbToPlayer();
}

void UnderRoom::AddSpecPAbToPlayer() {
    AddSpecPAbToPlayer(engine::Draws().IntBelow(0, int(AddPAbToPlayerRActList.size())));
}

// ---- Its record in the middle of a run

void UnderRoom::UnderRoomSaveData::Describe(engine::Fields<UnderRoomSaveData>& fields) {
    using D = UnderRoomSaveData;
    fields.Base<DungeonRoomSaveData>();
    fields.Add<&D::LinkedRoomCoord, &D::LinkedId, &D::State, &D::NpcSaveDataContainers>();
}

UnderRoom::UnderRoomSaveData UnderRoom::QuestRecord() const {
    UnderRoomSaveData record{RoomRecord()};
    if (const DungeonRoom* above = UpperRoom()) {
        record.LinkedRoomCoord = {above->Coordinate[0], above->Coordinate[1]};
        record.LinkedId = above->DungRoomID;
    }
    record.State = QuestState;
    for (const auto& npc : RelativeNPCList)
        record.NpcSaveDataContainers.push_back(npc->ExtractMidway());
    return record;
}

void UnderRoom::ResetFrom(const UnderRoomSaveData& record) {
    QuestState = record.State;
    DungeonRoom::ResetFrom(record);
}

void UnderRoom::RedoFrom(const UnderRoomSaveData& record) {
    DungeonRoom::RedoMidway({});
    if (record.State != StateOfQuest::Completed) return;

    URPortal->OpenThePortal();
    Player::Current()->HurryBetweenFights();
    // m_IconChanged is not in the record and is set again here; the call reads QuestState, so
    // ResetFrom has to come first.
    if (ChangeIconOnceComplete) ChangeIconAndPortalToCompleteState();
    // The records match the people by position, in the order QuestRecord wrote them; at() throws
    // if there are fewer records than people.
    for (size_t i = 0; i < RelativeNPCList.size(); i++) {
        RelativeNPCList[i]->ResetMidway(record.NpcSaveDataContainers.at(i));
        RelativeNPCList[i]->RedoMidway(record.NpcSaveDataContainers.at(i));
    }
}

SaveDataContainer UnderRoom::ExtractMidway() { return SaveDataContainer(QuestRecord()); }

void UnderRoom::ResetMidway(const SaveDataContainer& container) {
    ResetFrom(container.Unbox<UnderRoomSaveData>());
}

void UnderRoom::RedoMidway(const SaveDataContainer& container) {
    RedoFrom(container.Unbox<UnderRoomSaveData>());
}
