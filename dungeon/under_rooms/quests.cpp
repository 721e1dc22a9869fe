/*
 * Plays four under-room quests on top of UnderRoom. Each QuestStartFunc calls the base and then
 * starts a routine that leads up to the first wave, with a pause or a little show before it. From
 * there the death of the last enemy, the clock or the thief decides the outcome, and OnQuestEnded
 * tidies up and gives the reward. Two of the rooms place locked boxes on the first entry and save
 * a flag for it, so that a resumed room doesn't place them twice.
 */
#include "dungeon/under_rooms/quests.h"

#include "dungeon/actions/enemy_wave.h"
#include "dungeon/generator/dungeon_generator.h"
#include "enemies/regular/loot_box_thief.h"
#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/loot/loot_manager.h"
#include "game/stage/camera_controller.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "ui/map/little_map_manager.h"
#include "world/interactive/loot_boxes.h"
#include "world/scenery/fake_loot_box.h"

using engine::Seconds;
using ZoDirovu::CurrencyType;
using ZoDirovu::SaveDataContainer;

// Shared by the kennel, the cages and the money room: the time in seconds between the start of the
// quest and the first wave.
static constexpr double k_untilTheFirstWave = 1.5;
static constexpr auto k_fillsUp = ProcessBarUI::ProcessbarType::LeftToRight;

// The door needs an animator somewhere below it that knows the bool "OpenDoor"; the result of the
// search is used unchecked.
static void Unbolt(const BasicGizmos& door) {
    door.Object().FindBelow<engine::Animator>()->SetBool("OpenDoor", true);
}

// Clearing the flag keeps the box shut when it has finished appearing. Unlock is the counterpart.
static void LockUp(RoomLootBox& box) {
    box.CanInteractAfterAppear = false;
    box.SpawnMyLockEffect();
}

// Also one that is still appearing.
static void Unlock(RoomLootBox& box) {
    // The flag serves a box that has yet to finish appearing, and the recovered permit one that
    // already has, so both are needed.
    box.CanInteractAfterAppear = true;
    box.RecoverInteractPermit();
    box.MeetThePlayerAnew();
    box.SetLockEffectUnlocked();
}

// ---- The kennel

void UR_Doghouse::Describe(engine::Fields<UR_Doghouse>& fields) {
    fields.Base<UnderRoom>();
    fields.Add<&UR_Doghouse::Door>();
}

void UR_Doghouse::QuestStartFunc() {
    UnderRoom::QuestStartFunc();
    Start(LetThemOut());
}

engine::Routine UR_Doghouse::LetThemOut() {
    Unbolt(*Door);
    co_await Seconds(k_untilTheFirstWave);
    StartFirstWave();
}

// The fight is stopped at once, while the loot waits 0.8 seconds.
void UR_Doghouse::OnQuestEnded() {
    StopTheFight();
    Start(DelayDropAllLoot(0.8));
}

engine::Routine UR_Doghouse::DelayDropAllLoot(double time) {
    co_await Seconds(time);
    CreateLoot();
}

// ---- The cages

void UR_QuartetCage::Describe(engine::Fields<UR_QuartetCage>& fields) {
    fields.Base<UnderRoom>();
    fields.Add<&UR_QuartetCage::CageDoorList>();
}

void UR_QuartetCage::QuestStartFunc() {
    UnderRoom::QuestStartFunc();
    // The bar starts empty and runs on no time of its own; OnTimerEveryTick fills it.
    m_CurProcessBar = BattleInfoShowMng::Instance()->ShowProcessBar(k_fillsUp, 0, k_untimed, true);
    Start(LetThemOut());
}

// The clock starts together with the first wave, so the 1.5 seconds after the doors open don't
// count towards the time to survive.
engine::Routine UR_QuartetCage::LetThemOut() {
    for (const auto& door : CageDoorList) Unbolt(*door);
    co_await Seconds(k_untilTheFirstWave);
    StartFirstWave();
    StartToTime();
}

void UR_QuartetCage::OnTimerEveryTick() {
    // The share of the time that has passed: 15 seconds out of 60 fill a quarter of the bar.
    if (m_CurProcessBar) m_CurProcessBar->UpdateProcess(k_fillsUp, PassedTime / TimerTargetTime);
}

void UR_QuartetCage::OnTheLastEnemyKilled() {
    // Killing everyone ends the quest early by way of the clock. The check keeps a last enemy that
    // falls when the quest is no longer running from completing it again.
    if (IsQuestRunning()) StopTiming();
}

// Here the end of the clock is a win, unlike in UR_TimeIsMoney, where the same override fails the
// quest.
void UR_QuartetCage::StopTiming() {
    UnderRoom::StopTiming();
    RoomQuestComplete();
}

void UR_QuartetCage::OnQuestEnded() {
    // The member is emptied before the bar is hidden, so a later tick finds no bar to update.
    BattleInfoShowMng::HideProcessBar(std::exchange(m_CurProcessBar, nullptr).Get());
    StopTheFight();
    KillAllAliveEnemy();
    Start(DelayDropAllLoot(1.5));
}

engine::Routine UR_QuartetCage::DelayDropAllLoot(double time) {
    static constexpr int k_boxes = 3;
    co_await Seconds(time);
    for (int box = 0; box < k_boxes; box++) CreateCurrencyLoot();
}

void UR_QuartetCage::CreateLoot() {
    LootManager::LootMngIns().CreateCurrencyLootBox(*this, Object().Position());
}

void UR_QuartetCage::RedoMidway(const SaveDataContainer& container) {
    UnderRoom::RedoMidway(container);
    // Any state but Inactived means that the quest was already taken up before the save, so those
    // who offer it are hidden.
    if (container.Unbox<UnderRoomSaveData>().State != StateOfQuest::Inactived) HideAllNPCs();
}

// ---- Time is money

void UR_TimeIsMoney::Describe(engine::Fields<UR_TimeIsMoney>& fields) {
    using R = UR_TimeIsMoney;
    fields.Base<UnderRoom>();
    fields.Add<&R::TimerObj, &R::TimerPos, &R::CurrencyBoxPos, &R::OriginSMNum,
               &R::SMUpRateByWaveLv, &R::SMDeltaNum>();
}

// A spawned room starts without a box and without an amount; ResetMidway can then put saved values
// in their place.
void UR_TimeIsMoney::InitWhenSpawned() {
    UnderRoom::InitWhenSpawned();
    m_IsSpawned = false;
    RemainSMNum = 0;
}

void UR_TimeIsMoney::OnPlayerEnterRoom() {
    UnderRoom::OnPlayerEnterRoom();
    // The flag is raised in the same step as it is read, so the box is placed on the first entry
    // alone. A saved flag has the same effect.
    if (!std::exchange(m_IsSpawned, true)) PlaceMoneyBox();
}

// The amount grows with the wave level and sets the length of the quest. With OriginSMNum 100,
// SMUpRateByWaveLv 0.1 and level 3 it is 100 + 100 * 0.1 * 3 = 130; losing SMDeltaNum 2 a second,
// that lasts 65 seconds. A fraction is cut off: 135 gives 67 seconds, with 1 left over. SMDeltaNum
// must be above zero.
void UR_TimeIsMoney::PlaceMoneyBox() {
    const auto level = float(QzDungeonGenerator::Instance()->CurrentEnemyWaveLevel());
    RemainSMNum = float(engine::RoundToInt(OriginSMNum + OriginSMNum * SMUpRateByWaveLv * level));
    TimerTargetTime = std::trunc(RemainSMNum / SMDeltaNum);

    RoomLootBox = &LootManager::LootMngIns().CreateCurrencyLootBox(
        *this, CurrencyBoxPos->Position(), {int(RemainSMNum), CurrencyType::SecrectData});
    RoomLootBox->ToggleInteractPermit(false, Object());
    LockUp(*RoomLootBox);
}

void UR_TimeIsMoney::QuestStartFunc() {
    UnderRoom::QuestStartFunc();
    m_SpawnedTimerUI = &BattleInfoShowMng::Instance()->ShowTimer(TimerPos->Position(), k_untimed,
                                                                 true, TimerObj.Get());
    // Ticks write the text just when the whole number changes, so the first amount has to be
    // written here.
    ShowAmount();
    Start(BeginFightAndCountdown());
}

// The amount begins to shrink 1.5 + 2 = 3.5 seconds after the start, which gives the player two
// seconds with the first wave free of loss.
engine::Routine UR_TimeIsMoney::BeginFightAndCountdown() {
    co_await Seconds(k_untilTheFirstWave);
    StartFirstWave();
    co_await Seconds(2);
    StartToTime();
}

void UR_TimeIsMoney::OnTimerEveryTick() {
    const float before = RemainSMNum;
    // The loss is scaled by the frame's time and stops at zero. The fraction is kept between
    // ticks, but the text changes with the whole number: from 129.6 to 129.5 nothing is written,
    // from 129.1 to 128.9 it becomes 128.
    RemainSMNum = std::max(RemainSMNum - SMDeltaNum * FrameTime(), 0.0f);
    if (int(RemainSMNum) != int(before)) ShowAmount();
}

void UR_TimeIsMoney::ShowAmount() const {
    if (m_SpawnedTimerUI) m_SpawnedTimerUI->UpdateTimer(std::to_string(int(RemainSMNum)));
}

// Reached when the time is up, when the box is opened, on leaving the room and on the player's
// defeat. The member is emptied first, so ShowAmount does nothing afterwards and a second call
// passes on null.
void UR_TimeIsMoney::HideTimer() {
    BattleInfoShowMng::HideTimer(std::exchange(m_SpawnedTimerUI, nullptr).Get());
}

void UR_TimeIsMoney::OnTheLastEnemyKilled() {
    if (!IsCleared()) RoomQuestComplete(); // those who fall when the time is up win nothing
}

void UR_TimeIsMoney::StopTiming() {
    UnderRoom::StopTiming();
    HideTimer();
    // Must come before the quest fails: OnTheLastEnemyKilled completes the quest as long as the
    // room isn't cleared.
    ClearThisRoom();
    RoomQuestFail();
}

void UR_TimeIsMoney::OnQuestEnded() {
    StopTheFight();
    // The base's version is named on purpose. The override of this class would clear the room and
    // fail the quest, even one that was just won.
    UnderRoom::StopTiming();
    if (!RoomLootBox) return;

    if (QuestState == StateOfQuest::Completed) {
        Unlock(*RoomLootBox);
        // The box was made with the full amount and is filled again with what is left: 130 at a
        // loss of 2 a second holds 50 after 40 seconds. A fraction is dropped. The timer keeps
        // showing the amount until the box is used.
        RoomLootBox->InitLootBox(*this,
                                 CurrencyLootData{int(RemainSMNum), CurrencyType::SecrectData});
        RoomLootBox->OnActInterFunEvent.Connect(this, &UR_TimeIsMoney::HideTimer);
    } else {
        // A lost quest takes the box away, so its icon has to leave the map too.
        LittleMapManager::ChangeMapIcon(*this, LittleMapManager::RoomIconType::LootBox,
                                        LittleMapManager::ActionType::Remove);
        RoomLootBox->OnRecycled();
    }
}

void UR_TimeIsMoney::OnExitRoom() {
    UnderRoom::OnExitRoom();
    HideTimer();
}

void UR_TimeIsMoney::OnPlayFailedInTheRoom() {
    UnderRoom::OnPlayFailedInTheRoom();
    HideTimer();
}

void UR_TimeIsMoney::UR_TimeIsMoneySaveData::Describe(
    engine::Fields<UR_TimeIsMoneySaveData>& fields) {
    fields.Base<UnderRoomSaveData>();
    fields.Add<&UR_TimeIsMoneySaveData::IsSpawned, &UR_TimeIsMoneySaveData::RemainSMNum>();
}

SaveDataContainer UR_TimeIsMoney::ExtractMidway() {
    // The amount is saved as a whole number, so a resumed room loses the fraction.
    return SaveDataContainer(UR_TimeIsMoneySaveData{QuestRecord(), m_IsSpawned, int(RemainSMNum)});
}

void UR_TimeIsMoney::ResetMidway(const SaveDataContainer& container) {
    const auto record = container.Unbox<UR_TimeIsMoneySaveData>();
    m_IsSpawned = record.IsSpawned;
    RemainSMNum = float(record.RemainSMNum);
    ResetFrom(record);
}

// ---- The thief

void UR_LootBoxFight01::Describe(engine::Fields<UR_LootBoxFight01>& fields) {
    using R = UR_LootBoxFight01;
    fields.Base<UnderRoom>();
    fields.Add<&R::SpawnThiefAct, &R::TheLootBoxForShow, &R::WaitingTimeForFirstWave,
               &R::LootBoxPosList, &R::UnlockPosList, &R::UnlockProcessBarPre>();
}

// The list is emptied along with the flag, so boxes of an earlier use of this room don't reach the
// thief or OnQuestEnded.
void UR_LootBoxFight01::InitWhenSpawned() {
    UnderRoom::InitWhenSpawned();
    m_IsBoxSpawned = false;
    FightLootBoxList.Clear();
}

void UR_LootBoxFight01::InitRoomData() {
    UnderRoom::InitRoomData();
    SpawnThiefAct->InitRoomAction(*this);
    // This event carries the show on: SpawnTheThief ends with the spawning, and OnThiefSpawned
    // takes over from there.
    SpawnThiefAct->OnSpawnCompletedEvent.Connect(this, &UR_LootBoxFight01::OnThiefSpawned);
    TheLootBoxForShow->AssignRelativeRoom(this);
    TheLootBoxForShow->SpawnMyLockEffect();
}

void UR_LootBoxFight01::OnPlayerEnterRoom() {
    UnderRoom::OnPlayerEnterRoom();
    if (std::exchange(m_IsBoxSpawned, true)) return;

    LootManager& loot = LootManager::LootMngIns();
    for (const Node& place : LootBoxPosList) {
        // A draw of 0 gives a gear box, otherwise a currency box, for each place separately.
        RoomLootBox& box = engine::Draws().IntBelow(0, 2) == 0
                               ? loot.CreateGearLootBox(*this, place->Position())
                               : loot.CreateCurrencyLootBox(*this, place->Position());
        LockUp(box);
        // The list is what the thief gets to work on, and what OnQuestEnded unlocks.
        FightLootBoxList.Append(box);
    }
}

void UR_LootBoxFight01::QuestStartFunc() {
    UnderRoom::QuestStartFunc();
    Start(SpawnTheThief());
}

// Player and camera are taken away for the show, and BackCameraAndRecoverPlayerAction has to give
// them back. The camera needs 1.25 seconds to the first child of the spawn action, so the thief
// appears at 1.3, just after it arrives. Without children the camera isn't moved.
engine::Routine UR_LootBoxFight01::SpawnTheThief() {
    MainLevelScene& level = *MainLevelScene::Instance();
    level.TogglePlayerActionPermit(false, Object());
    level.ToggleCameraFollowPlayer(false, Object());
    if (const auto points = SpawnThiefAct->Object().Children(); !points.empty())
        level.MainCamControl().MoveToAssignedPos(points[0]->Position(), 1.25f);
    co_await Seconds(1.3);
    SpawnThiefAct->SpawnTheWaveEnemyByEffect();
}

void UR_LootBoxFight01::OnThiefSpawned() {
    Enemy* first = SpawnThiefAct->SpawnedEnemyThisWave.First();
    MyThief = first ? first->As<LootBoxThief>() : nullptr;
    // If nothing was spawned, or something other than a thief, the show is skipped. Going on from
    // here still returns the camera and brings the first wave, where a plain return would leave
    // the player unable to act.
    if (!MyThief) return AfterThiefFakeUnlockShow();

    std::vector<engine::SceneObject*> places;
    for (const Node& place : UnlockPosList) places.push_back(place.Get());
    MyThief->GetLootBoxList(FightLootBoxList.Items(), places);
    MyThief->DoFakeUnlockAction();
}

// The two run side by side: the wave counts its waiting time from now, not from the return of the
// camera.
void UR_LootBoxFight01::AfterThiefFakeUnlockShow() {
    Start(WaitForFirstWave());
    BackCameraAndRecoverPlayerAction(1);
}

engine::Routine UR_LootBoxFight01::WaitForFirstWave() {
    co_await Seconds(double(WaitingTimeForFirstWave));
    StartFirstWave();
}

void UR_LootBoxFight01::BackCameraAndRecoverPlayerAction(float camBackTime) {
    UnderRoom::BackCameraAndRecoverPlayerAction(camBackTime);
    // If the quest has ended in the meantime, the combat passives aren't started for a fight that
    // is over.
    if (IsQuestRunning()) UnderRoom::DealStartCombatPAbs();
}

void UR_LootBoxFight01::ShowUnlockProcessBar(float maxTime) {
    m_UnlockProcessBar = BattleInfoShowMng::Instance()->ShowProcessBar(k_fillsUp, 0, maxTime, true,
                                                                       UnlockProcessBarPre.Get());
}

// Counterpart of ShowUnlockProcessBar. The member is emptied as the bar is handed over to be
// hidden.
void UR_LootBoxFight01::CloseUnlockProcessBar() {
    BattleInfoShowMng::HideProcessBar(std::exchange(m_UnlockProcessBar, nullptr).Get());
}

void UR_LootBoxFight01::OnThiefDieCheck() {
    // Spawning stops before the check, so no further wave is added to the enemies still to be
    // beaten. If some are left, the quest isn't completed here.
    SuspendSpawningEnemy();
    if (CheckRoomIfCleared()) RoomQuestComplete();
}

void UR_LootBoxFight01::OnQuestEnded() {
    // Every box on the list is unlocked, whatever ended the quest.
    for (RoomLootBox& box : FightLootBoxList) Unlock(box);
}

void UR_LootBoxFight01::UR_LootBoxFight01SaveData::Describe(
    engine::Fields<UR_LootBoxFight01SaveData>& fields) {
    fields.Base<UnderRoomSaveData>();
    fields.Add<&UR_LootBoxFight01SaveData::IsBoxSpawned>();
}

SaveDataContainer UR_LootBoxFight01::ExtractMidway() {
    return SaveDataContainer(UR_LootBoxFight01SaveData{QuestRecord(), m_IsBoxSpawned});
}

void UR_LootBoxFight01::ResetMidway(const SaveDataContainer& container) {
    ResetFrom(container.Unbox<UR_LootBoxFight01SaveData>());
}

void UR_LootBoxFight01::RedoMidway(const SaveDataContainer& container) {
    const auto record = container.Unbox<UR_LootBoxFight01SaveData>();
    RedoFrom(record);
    // Spawning had set the flag to false; the saved value keeps the next entry from placing a
    // second set of boxes.
    m_IsBoxSpawned = record.IsBoxSpawned;
    // A quest not yet begun keeps its hosts and the box for show. For a begun one both are put
    // away, as the opening show isn't played again.
    if (record.State == StateOfQuest::Inactived) return;

    HideAllNPCs();
    TheLootBoxForShow->SetLockEffectUnlocked();
    TheLootBoxForShow->Object().SetActive(false);
}
