/*
 * Runs a boss fight from the first entry to the cabin that leads on. Entering spawns the boss and
 * starts the entrance; the boss reports the end of its stage animation, and only then does the
 * fight begin. Its defeat clears the room and hides the reward, and the end of its death animation
 * brings back the reward, the controls and the cabin. BossBattleState decides which report is
 * still heeded, and camera and player are borrowed through Loan, so leaving or losing stops the
 * routines and returns what they hold.
 */
#include "dungeon/boss_rooms/basic_boss_room.h"

#include "abilities/buffs/buff.h"
#include "actors/player/player.h"
#include "data/tables/buff_prefab_base.h"
#include "dungeon/rooms/cabins.h"
#include "enemies/bosses/basic_boss.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/audio/audio_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/loot/loot_manager.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "world/interactive/loot_boxes.h"
#include "world/transport/transport_machine.h"

using engine::Routine;
using engine::Seconds;

static void FadeOutMusic() {
    AudioManager::Instance()->StopCurBGM(MusicObj::TypeOfMusicStop::FadeGradually);
}

static void HideBossBar() {
    if (auto* hud = BattleInfoShowMng::Find()) hud->HideBossHPBar();
}

void BasicBossRoom::Describe(engine::Fields<BasicBossRoom>& fields) {
    using R = BasicBossRoom;
    fields.Base<DungeonRoom>();
    fields.Add<&R::BossPrefab, &R::BossSpawnTrans, &R::PlayerArrivePos, &R::MoveDestinationPosList,
               &R::CabinToNextLv, &R::NextLvIndex, &R::CabinFallingSEPre, &R::BossHpBarType,
               &R::m_overrideCameraSize, &R::m_cameraOffset, &R::m_cameraLeaning>();
    fields.Add<&R::IfAutoOnStageShowAfterEnter, &R::WaitingTimeOnEnterRoom,
               &R::BossStageShowCamMoveTime, &R::BossDeathCamMoveTime, &R::IfLookAtBossOnHitDown,
               &R::CamMoveTimeOnHitDown, &R::StayLookBossHitDownTime>();
}

DungeonRoom& BasicBossRoom::LinkedNormalRoom() const {
    std::vector<DungeonRoom*> linked;
    // Every side is looked at before judging, so both no link and two links end in the exception,
    // with the number in its text.
    for (DirOfDoor side : k_allSides)
        if (DungeonRoom* room = LinkedRoom(side)) linked.push_back(room);
    if (linked.size() != 1)
        throw std::logic_error(
            fmt::format("the boss room {} is linked to {} rooms", Object().Name(), linked.size()));
    return *linked.front();
}

const engine::SceneObject* BasicBossRoom::MoveDestination(int index) const {
    const auto& places = MoveDestinationPosList;
    // A negative index turns into a huge unsigned number, so -1 fails the same test as one past
    // the end.
    return size_t(index) < places.size() ? places[size_t(index)].Get() : nullptr;
}

engine::Vec3 BasicBossRoom::ArrivalPlace() const {
    return PlayerArrivePos ? PlayerArrivePos->Position() : DungeonRoom::ArrivalPlace();
}

// ---- Setting up

void BasicBossRoom::InitWhenSpawned() {
    DungeonRoom::InitWhenSpawned();
    RoomClass = ClassOfRoom::BossRoom;
    // The template's times are forced into a range the staging can work with: a camera time of 3
    // becomes 2.5, and one of 0 becomes 1.
    WaitingTimeOnEnterRoom = std::max(WaitingTimeOnEnterRoom, 0.2f);
    BossStageShowCamMoveTime = std::clamp(BossStageShowCamMoveTime, 1.0f, 2.5f);
    BossBattleState = StateOfBossBattle::Inactive;
    HasDefeatedBoss = false;
    CurMainBoss = nullptr;
    CurCanLinkIndexList.clear(); // no room is placed beside it
}

void BasicBossRoom::InitRoomData() {
    DungeonRoom::InitRoomData();
    BossBattleState = StateOfBossBattle::Inactive;
    // The cabin learns its target here, before any path can land it.
    if (CabinToNextLv) CabinToNextLv->NextLvIndex = NextLvIndex;
}

// Without its cabin, one that was won before the game was loaded would lead nowhere.
void BasicBossRoom::RedoMidway(const ZoDirovu::SaveDataContainer& container) {
    DungeonRoom::RedoMidway(container);
    if (IsCleared() && CabinToNextLv) ShowCabinLand();
}

// ---- The player comes and goes

void BasicBossRoom::OnPlayerEnterRoom() {
    DungeonRoom::OnPlayerEnterRoom();
    FadeOutMusic();
    Loan.ShiftView(m_cameraOffset, m_cameraLeaning);
    // The music and the shifted view apply to every visit, but the boss comes once. A cleared
    // room, a beaten boss and one that is already here each prevent a second spawn, and with it
    // the change of view size.
    if (IsCleared() || HasDefeatedBoss || CurMainBoss) return;

    FuncOnPlayerEnterBossRoom();
    if (m_overrideCameraSize) Loan.ChangeView(m_overrideCameraSize.Value());
}

void BasicBossRoom::OnExitRoom() {
    DungeonRoom::OnExitRoom();
    if (BossBattleState != StateOfBossBattle::Inactive) HideBossBar();
    // The shows have to stop before everything is given back, or a routine still under way could
    // borrow the camera again after the player has left.
    StopShows();
    Loan.GiveBackAll();
    EndBuff(_clearInviBuff);
}

void BasicBossRoom::OnPlayFailedInTheRoom() {
    DungeonRoom::OnPlayFailedInTheRoom();
    StopShows();
    HideBossBar();
    // Takes the room out of battle, so that a boss swept away afterwards doesn't bring down the
    // cabin through AfterBossDeathAnimEnd.
    BossBattleState = StateOfBossBattle::BattleFinished;
    ShowTransportMachine(true);
}

void BasicBossRoom::StopShows() {
    for (engine::RoutineHandle* show : {&m_entrance, &m_afterEntrance, &m_afterDeath}) show->Stop();
    // The stopped routine after the death would have shown the reward, so it is shown here lest it
    // stay hidden for good.
    ShowReward(true);
    StopLookAtBossOnHitDown();
    Loan.GiveBackControl();
}

void BasicBossRoom::ShowTransportMachine(bool isShown) {
    if (MyTPM) MyTPM->Object().SetActive(isShown);
}

// It is made at the defeat, and would stand before the raised arms and the large blast.
void BasicBossRoom::ShowReward(bool isShown) {
    for (const auto& box : LootManager::LootMngIns().Boxes())
        if (box && box->RelativeDungRoom() == this) box->Object().SetActive(isShown);
}

// ---- The entrance

void BasicBossRoom::FuncOnPlayerEnterBossRoom() {
    SpawnTheBoss();
    if (IfAutoOnStageShowAfterEnter) LookAtBossFirstly();
}

void BasicBossRoom::SpawnTheBoss() {
    // Prefab and spawn place are required, and the prefab must hold a BasicBoss. The boss is known
    // to the room before it is made ready, and receives the room last.
    Enemy& boss = MainLevelScene::Instance()->SpawnEnemy(*BossPrefab, BossSpawnTrans->Position());
    CurMainBoss = boss.As<BasicBoss>();
    boss.ActiveAndGetReady();
    CurMainBoss->FuncAfterBossSpawn(*this);
}

void BasicBossRoom::LookAtBossFirstly() {
    // Once the entrance has changed the state, further calls do nothing.
    if (BossBattleState == StateOfBossBattle::Inactive && CurMainBoss)
        m_entrance = Start(LookAtBossThenOnStageShow());
}

void BasicBossRoom::LookAtBoss(float travelTime) {
    if (CurMainBoss) Loan.LookAt(CurMainBoss->VEffectTrans_Center->Position(), travelTime);
}

Routine BasicBossRoom::LookAtBossThenOnStageShow() {
    BossBattleState = StateOfBossBattle::BossOnStageShow;
    Loan.TakePlayer();
    co_await Seconds(double(WaitingTimeOnEnterRoom));

    LookAtBoss(BossStageShowCamMoveTime);
    co_await BossOnStage();
}

Routine BasicBossRoom::BossOnStage() {
    // Waits for the camera to arrive and a moment longer: 1.25 + 0.8 = 2.05 seconds by default.
    co_await Seconds(double(BossStageShowCamMoveTime) + 0.8);
    if (CurMainBoss) CurMainBoss->PlayOnstageShow();
}

void BasicBossRoom::AfterBossStageAnimEnd() {
    // The state stays at BossOnStageShow until OnBossStageEnd is through, so the state alone
    // wouldn't keep a repeated report from starting it twice and making a second health bar.
    if (BossBattleState == StateOfBossBattle::BossOnStageShow && !m_afterEntrance.IsRunning())
        m_afterEntrance = Start(OnBossStageEnd());
}

Routine BasicBossRoom::OnBossStageEnd() {
    AudioManager::Instance()->PlayBossRoomBGM();
    if (auto* hud = BattleInfoShowMng::Find()) hud->SpawnBossHPBar(*CurMainBoss, BossHpBarType);
    co_await Seconds(0.8);

    const float wayBack = BossStageShowCamMoveTime * 0.4f;
    Loan.GiveBackCamera(wayBack);
    co_await Seconds(double(wayBack) + 0.15);

    Loan.GiveBackPlayer();
    co_await Seconds(0.33);

    if (CurMainBoss) CurMainBoss->FormallyEnterWork();
    BossBattleState = StateOfBossBattle::InBattle;
    ShowTransportMachine(false);
    BeginCombat();
}

// ---- A knock-down

static constexpr float k_graceAfterLook = 0.5f;

float BasicBossRoom::CamLookBossHitDownTotalTime() const {
    // Must match the waits in CamMotionOnBossHitDown. By default both give 3.5 seconds: 2 * 0.75 +
    // 1.5 + 0.5 here, and 2.25 + 1.25 there.
    return 2 * CamMoveTimeOnHitDown + StayLookBossHitDownTime + k_graceAfterLook;
}

void BasicBossRoom::LookAtBossOnHitDown() {
    // A new knock-down during the look starts it over, and the earlier invincibility ends before
    // the next is given.
    StopLookAtBossOnHitDown();
    CamCoroOfBossHitDown = Start(CamMotionOnBossHitDown());
}

Routine BasicBossRoom::CamMotionOnBossHitDown() {
    InvinBuff_LookBossHitDown = Player::Current()->MakeMeInvincible();
    LookAtBoss(CamMoveTimeOnHitDown);
    co_await Seconds(double(CamMoveTimeOnHitDown + StayLookBossHitDownTime));

    Loan.GiveBackCamera(CamMoveTimeOnHitDown);
    // Invincibility outlasts the camera's return by the grace time, so the player isn't hit before
    // having the view back.
    co_await Seconds(double(CamMoveTimeOnHitDown + k_graceAfterLook));

    EndBuff(InvinBuff_LookBossHitDown);
}

void BasicBossRoom::StopLookAtBossOnHitDown() {
    // Asked before the stop, which would make the answer no. Without a look under way the camera
    // is left alone, since the entrance or the defeat may be holding it.
    if (CamCoroOfBossHitDown.IsRunning()) Loan.GiveBackCamera();
    CamCoroOfBossHitDown.Stop();
    EndBuff(InvinBuff_LookBossHitDown);
}

// ---- The defeat

void BasicBossRoom::OnBossBeDefeated() {
    MainLevelScene& level = *MainLevelScene::Instance();
    Player& player = *Player::Current();

    HasDefeatedBoss = true;
    HideBossBar();
    if (BasicWeapon* weapon = player.CurrentWeapon()) weapon->InterruptFire();
    LookAtDefeatedBoss();
    // Clearing makes the reward, so it has to come before ShowReward(false), which hides only
    // boxes that exist already. The state remains InBattle, which AfterBossDeathAnimEnd relies on.
    ClearThisRoom();
    ShowReward(false);
    FadeOutMusic();

    level.EnemyProjectilePool().DespawnAll();
    // Covers the player for 5 seconds while the defeat is staged; OnExitRoom ends it sooner.
    _clearInviBuff = player.PlaceBuff(*ZoDirovu::Data::BuffPrefabBase::Instance().InviBuff_OT, {},
                                      {.state = TypeOfSpecialState::Invincible, .duration = 5});
    AudioManager::Instance()->StopAllCurrentSEDirectly();
}

void BasicBossRoom::LookAtDefeatedBoss() {
    // A knock-down look still running would pull the camera back in the middle of the death scene.
    StopLookAtBossOnHitDown();
    Loan.TakePlayer();
    LookAtBoss(BossDeathCamMoveTime);
}

void BasicBossRoom::ClearThisRoom() {
    // Keeps a second call from ending the battle passives again.
    if (IsCleared()) return;

    DungeonRoom::ClearThisRoom();
    EndBattlePassives();
}

// A boss also dies when its room is swept after a lost run, and no cabin comes for that.
void BasicBossRoom::AfterBossDeathAnimEnd() {
    if (IsInBattle() && CurIfPlayerInRoom && !m_afterDeath.IsRunning())
        m_afterDeath = Start(DelayCamLookAtPlayer());
}

Routine BasicBossRoom::DelayCamLookAtPlayer() {
    // The reward shows after 0.5 seconds and control returns after 1. Only then is the battle
    // finished, so a repeated death report finds either this routine running or the state changed.
    co_await Seconds(0.5);
    ShowReward(true);
    co_await Seconds(0.5);

    Loan.GiveBackPlayer();
    Loan.GiveBackCamera(1.3f);
    BossBattleState = StateOfBossBattle::BattleFinished;
    LandCabin();
    ShowTransportMachine(ShowsTransportMachineAfterwards());
}

void BasicBossRoom::LandCabin() {
    // No handle is kept, so StopShows doesn't hold up a cabin that is already on its way.
    if (CabinToNextLv) Start(DelyWithFallSE());
}

Routine BasicBossRoom::DelyWithFallSE() {
    PlaySound(CabinFallingSEPre, CabinToNextLv->Object().Position());
    co_await Seconds(1);

    ShowCabinLand();
}

void BasicBossRoom::ShowCabinLand() {
    // The cabin is switched on before its fall is started. RedoMidway comes here directly, without
    // the sound and the second of waiting.
    CabinToNextLv->Object().SetActive(true);
    Start(CabinToNextLv->StartFallCabin());
}

// The loot falls before the cabin does, which would bury or hide it, and before the stop is back,
// which would take its button.
bool BasicBossRoom::BlocksAWayOut(engine::Vec3 place) const {
    static constexpr engine::Vec3 k_cabinsMiddle{0, 1.2f};

    // With the cabin at (0, 0) its middle is at (0, 1.2), so a place at (0, 4) is 2.8 away and
    // refused, while (0, 4.3) is 3.1 away and free.
    const auto liesAt = [&](engine::Vec3 way) { return Distance(place, way) < 3; };
    return (CabinToNextLv && liesAt(CabinToNextLv->Object().Position() + k_cabinsMiddle)) ||
           (MyTPM && liesAt(MyTPM->Object().Position()));
}
