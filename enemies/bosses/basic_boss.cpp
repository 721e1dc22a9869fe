/*
 * Takes a boss through its entrance, stages, knock-downs and death, in step with the room it is
 * tied to. The room is told when the show, the fight and the death clip are over. Pushes become
 * points in CurHitDownV; a full gauge starts a routine that keeps the boss down, drains the gauge
 * and then plays the clip that gets it up. IsShutDown holds through all of that and keeps new
 * points out. Damage and pushes count only while the room is in battle, so RelativeBossRoom must
 * be set first.
 */
#include "enemies/bosses/basic_boss.h"

#include "abilities/buffs/buff.h"
#include "actors/player/player.h"
#include "actors/sprite_custom_render.h"
#include "data/records/enemy_records.h"
#include "dungeon/boss_rooms/basic_boss_room.h"
#include "enemies/abilities/basic_enemy_ability.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "engine/tween/curve.h"
#include "game/audio/audio_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "ui/hud/battle/boss_bars.h"

void BasicBoss::Describe(engine::Fields<BasicBoss>& fields) {
    using B = BasicBoss;
    fields.Base<Enemy>();
    fields.Add<&B::BossOnStageAb, &B::EnterHitDownAnimSName, &B::ExitHitDownAnimSName,
               &B::IfOpenRigiColl, &B::IfDespawnAfterDeath, &B::m_hitFlash>();
}

bool BasicBoss::IsInBattle() const { return RelativeBossRoom && RelativeBossRoom->IsInBattle(); }

// ---- Coming

void BasicBoss::OnSpawned(engine::Pool& pool) {
    Enemy::OnSpawned(pool);
    EnemyTotalClass = TotalClassOfEnemy::Boss;
    EnemyStrengthClass = StrengthOfEnemy::Boss;
    RelativeBossRoom = nullptr;
    CurHitDownV = 0;
    m_isShutDown = HasStartedHDTimer = false;
    EnterStage(StageOfBoss::NotReady);
    // The last life may have ended in the very stage that this one times first. OnLifeTime would
    // then see no change of stage and go on from the old time.
    ResetStageTime();
}

void BasicBoss::InitEnemyData() {
    Enemy::InitEnemyData();
    HitDownMaxValue = FixedDataEntry().hitDownMaxValue;
    HitDownBaseTime = FixedDataEntry().hitDownTime;
    CanEnterHitBackRigidty = IfHasBehavLimAnim = false;
    IgnoreForceMovement = true;
    DmgVoidRateUpperLim = 0.99f;
    BossStage = StageOfBoss::NotReady;
    for (auto* flash : Object().FindAllBelow<SpriteCustomRender>())
        flash->ColorACByHitted = m_hitFlash;
}

void BasicBoss::AssignEnemyRelatedRoom(DungeonRoom& room) {
    Enemy::AssignEnemyRelatedRoom(room);
    RelativeBossRoom = room.As<BasicBossRoom>();
}

void BasicBoss::FuncAfterBossSpawn(BasicBossRoom& room) {
    AssignEnemyRelatedRoom(room);
    SetTargetAnimBool(LockedAnimTransName, true);
    GetMyBornUnstoppableBuff();
    // The ban is entered under the room's object and lasts until FormallyEnterWork clears the
    // list.
    ToggleExeBTMainPartPermission(false, room.Object());
}

void BasicBoss::PlayOnstageShow() {
    SetTargetAnimBool(LockedAnimTransName, false);
    if (BossOnStageAb)
        BossOnStageAb->ReadyToExeAbility();
    else
        OnStageAnimEnd();
}

void BasicBoss::OnStageAnimEnd() {
    if (RelativeBossRoom) RelativeBossRoom->AfterBossStageAnimEnd();
}

void BasicBoss::FormallyEnterWork() {
    ConvertToStage01();
    ForceToGetAvaAsTarget(Player::Current());
    ClearExeBTMainPartBanList();
}

void BasicBoss::GetMyBornUnstoppableBuff() {
    // A second call must not place another buff, or the handle to the first would be lost.
    if (!myBornUnstoppableBuff) myBornUnstoppableBuff = MakeMeUnstoppable();
}

void BasicBoss::RemoveMyBornUnstoppableBuff() { EndBuff(myBornUnstoppableBuff); }

void BasicBoss::ToggleSelfRigiCollider(bool isOn) {
    Enemy::ToggleSelfRigiCollider(isOn && IfOpenRigiColl);
}

// ---- Stages

void BasicBoss::EnterStage(StageOfBoss stage) {
    StopTimingBossStage();
    BossStage = stage;
}

// Goes through the virtual ConvertTo methods, so that a boss which overrides one also gets its own
// changes made. NotReady can't be entered this way.
void BasicBoss::ChanceToEnterAssignedStage(StageOfBoss stage, float chance) {
    if (!engine::Draws().Chance(chance)) return;

    switch (stage) {
    case StageOfBoss::NotReady:
        return;
    case StageOfBoss::Stage01:
        return ConvertToStage01();
    case StageOfBoss::Stage02:
        return ConvertToStage02();
    case StageOfBoss::Stage03:
        return ConvertToStage03();
    case StageOfBoss::Stage04:
        return ConvertToStage04();
    }
}

void BasicBoss::OnLifeTime() {
    if (StageTimerFlag && BossStage != StageOfBoss::NotReady) {
        // Only a change of stage restarts the clock. If Stage01 is timed for 4 s, stopped and
        // timed again, it goes on from 4 s.
        if (std::exchange(m_timedStage, BossStage) != BossStage) ResetStageTime();
        m_timeInStage += FrameTime();
    }
    if (IsShutDown() && HasStartedHDTimer) EliminateHDVNaturally();
}

// ---- Hits

void BasicBoss::Hurt(const SourceRef& source, const HitInfo& hit) {
    if (!IsInBattle()) return;

    Enemy::Hurt(source, hit);
    // While it is dying but not yet dead, this is a hurt within the last one, which will tell.
    const bool isBeaten = StructValue() < 1 && !(IsDying() && IsAlive());
    // HasDefeatedBoss keeps later hits on the beaten boss from reporting it again.
    if (isBeaten && RelativeBossRoom && !RelativeBossRoom->HasDefeatedBoss)
        RelativeBossRoom->OnBossBeDefeated();
}

// Doesn't move the boss, but turns the push into points: its tenths of a second, times its
// velocity, less the resisted share. With 0.3 s, velocity 4 and no resistance that is 3 * 4 = 12.
void BasicBoss::StartHitBackForceMove(const SourceRef&, engine::Vec2, float velocity, float time,
                                      TypeOfBehavLimit) {
    const float tenthsOfASecond = time / 0.1f;
    if (IsInBattle())
        IncreaseHitDownValue(
            engine::RoundToInt(tenthsOfASecond * ((1 - ResistHitBackRate) * velocity)));
}

void BasicBoss::BeForcedKeepMoving(engine::Vec2 vec, float velocity) {
    // InitEnemyData sets IgnoreForceMovement, so this passes nothing on unless that is cleared,
    // and then only while the boss is down.
    if (!IgnoreForceMovement && IsShutDown()) Enemy::BeForcedKeepMoving(vec, velocity);
}

// ---- The knock-down

void BasicBoss::IncreaseHitDownValue(int points) {
    if (IsShutDown() || IsDead()) return;

    CurHitDownV = std::min(CurHitDownV + float(points), HitDownMaxValue);
    // Outside a battle the gauge can be full without a fall, as EnterHittedDownState refuses.
    if (CurHitDownV >= HitDownMaxValue) EnterHittedDownState();
    ShowHitDownValue();
}

void BasicBoss::IncreaseHitDownValue(float share) {
    // The cast to int picks the overload for points; the float from std::floor would call this one
    // again without end. Of a gauge of 80, a share of 0.9 gives 72 points. Mind the type: 1 is one
    // point, 1.0f is the whole gauge.
    IncreaseHitDownValue(int(std::floor(HitDownMaxValue * share)));
}

void BasicBoss::ShowHitDownValue() {
    if (MyBossHPBar) MyBossHPBar->UpdateHitDownBar(HitDownRate(), 0.65f);
}

void BasicBoss::EnterHittedDownState() {
    if (IsInBattle() && !IsShutDown() && IsAlive()) FuncOnEnterHitDownState();
}

// Needs a room, which it dereferences; EnterHittedDownState makes sure of it through IsInBattle.
void BasicBoss::FuncOnEnterHitDownState() {
    m_isShutDown = true;
    // A fall can be ordered with the gauge half empty, and the drain has to start from full.
    CurHitDownV = HitDownMaxValue;
    RemoveMyBornUnstoppableBuff();
    StopMoving();
    if (!HitDownBehavLimitBuff)
        HitDownBehavLimitBuff =
            PlaceBuff(GeneralBehavLimBuffPre(), *this, {.limit = TypeOfBehavLimit::Lv2});
    PlayBodyTargetAnimState(EnterHitDownAnimSName); // after whatever its broken-off moves play

    StopHitDownTimer();
    HitDownSFX = AudioManager::Instance()->PlayBossHitDownSE(Position());
    BasicBossRoom& room = *RelativeBossRoom;
    if (room.IfLookAtBossOnHitDown) room.LookAtBossOnHitDown();
    // The camera's visit is put before the countdown, so it doesn't shorten the time that the boss
    // lies open to the player.
    HitDownTimerCoro =
        Start(StayDown(room.IfLookAtBossOnHitDown ? room.CamLookBossHitDownTotalTime() : 0));
}

engine::Routine BasicBoss::StayDown(float startDelay) {
    if (startDelay > 0) co_await engine::Seconds(double(startDelay));
    // From here on OnLifeTime drains the gauge, over the same HitDownBaseTime that is waited for
    // below.
    HasStartedHDTimer = true;
    co_await engine::Seconds(double(HitDownBaseTime));
    // GetUpFromHitDown stops the timer, which would be this very routine; the handle is let go
    // first.
    HitDownTimerCoro = {};
    GetUpFromHitDown();
}

void BasicBoss::EliminateHDVNaturally() {
    // With 80 points and 5 s, a frame of 0.02 s drains 80 * 0.02 / 5 = 0.32, which is 16 a second.
    // A base time shorter than the frame empties the gauge in that one frame.
    const float drained = HitDownMaxValue * FrameTime() / std::max(HitDownBaseTime, FrameTime());
    CurHitDownV = std::max(CurHitDownV - drained, 0.0f);
    if (MyBossHPBar) MyBossHPBar->UpdateHitDownBar(HitDownRate());
}

void BasicBoss::StopHitDownTimer() {
    HasStartedHDTimer = false;
    HitDownTimerCoro.Stop();
    StopSound(HitDownSFX);
}

// The boss still counts as shut down after this, until its clip calls OnEndExitHitDown; pushes in
// between add nothing.
void BasicBoss::GetUpFromHitDown() {
    StopHitDownTimer();
    CurHitDownV = 0;
    ShowHitDownValue();
    PlayBodyTargetAnimState(ExitHitDownAnimSName);
}

void BasicBoss::OnEndExitHitDown() {
    EndBuff(HitDownBehavLimitBuff);
    m_isShutDown = false;
    RecoverBodyAnimToIdleState();
}

// ---- Going

void BasicBoss::Death() {
    if (!CanDie()) return;

    Enemy::Death();
    CurHitDownV = 0;
    // Otherwise the routine would run on and make a dead boss get up.
    StopHitDownTimer();
}

void BasicBoss::OnEndDeath() {
    ToggleRenderSort(false);
    UpdateSpriteRenderSort(MainLevelScene::Instance()->GroundEffectRenderSort);
    ToggleAvatarShadow(false);
    ToggleSelfBasePointCollider(false);
    if (IfDespawnAfterDeath) Start(DelayDespawnDeadBehavAva());
    if (RelativeBossRoom) RelativeBossRoom->AfterBossDeathAnimEnd();
}

void BasicBoss::OnDespawned() {
    StopHitDownTimer();
    Enemy::OnDespawned();
}
