/*
 * Lets a part of a boss fall asleep instead of dying, and get up again later. A hit that would use
 * up its structure is cut short and starts the sleep; a timer then restores points and plays the
 * waking clip, whose event ends in OnEndExitSleepAnim. IsInSleepMode stays set until that call,
 * and Hurt ignores hits for as long.
 */
#include "enemies/bosses/boss_body_part.h"

#include "actors/player/player.h"
#include "data/records/enemy_records.h"
#include "dungeon/boss_rooms/basic_boss_room.h"
#include "enemies/bosses/basic_boss.h"
#include "engine/fields.h"

void BossBodyPartEnemy::Describe(engine::Fields<BossBodyPartEnemy>& fields) {
    using P = BossBodyPartEnemy;
    fields.Base<Enemy>();
    fields.Add<&P::IfEnterSleepOnNearDeath, &P::HPRestoreRateAfterSleep,
               &P::EnterSleepModeAnimSName, &P::ExitSleepModeAnimSName>();
}

// ---- Coming

void BossBodyPartEnemy::OnSpawned(engine::Pool& pool) {
    Enemy::OnSpawned(pool);
    EnemyTotalClass = TotalClassOfEnemy::BossPartEnemy;
    EnemyStrengthClass = StrengthOfEnemy::Boss;
    // The object comes from a pool, so links from an earlier life are dropped; boss and room must
    // be assigned after spawning.
    RelatedBoss = nullptr;
    RelatedBossRoom = nullptr;
}

void BossBodyPartEnemy::InitEnemyData() {
    Enemy::InitEnemyData();
    SleepModeLastTime = FixedDataEntry().hitDownTime;
    CanEnterHitBackRigidty = false;
    IgnoreForceMovement = true;
    IsInSleepMode = false;
}

void BossBodyPartEnemy::AssignMyRelatedBoss(BasicBoss& boss) { RelatedBoss = &boss; }

void BossBodyPartEnemy::AssignEnemyRelatedRoom(DungeonRoom& room) {
    Enemy::AssignEnemyRelatedRoom(room);
    RelatedBossRoom = room.As<BasicBossRoom>();
}

void BossBodyPartEnemy::FuncAfterBossPartSpawn(BasicBossRoom& room) {
    AssignEnemyRelatedRoom(room);
    // The room's object stands for this ban. FormallyEnterWork clears the whole list, and with it
    // bans set in other names.
    ToggleExeBTMainPartPermission(false, room.Object());
}

void BossBodyPartEnemy::FormallyEnterWork() {
    SetTargetAnimBool(LockedAnimTransName, false);
    ForceToGetAvaAsTarget(Player::Current());
    ClearExeBTMainPartBanList();
}

// ---- Hits

void BossBodyPartEnemy::Hurt(const SourceRef& source, const HitInfo& hit) {
    if (IsDying() || IsDead() || IsInSleepMode) return;
    if (RelatedBossRoom && !RelatedBossRoom->IsInBattle()) return;

    Enemy::Hurt(source, hit);
}

void BossBodyPartEnemy::StructHurt(int damage) {
    // With 30 points left, a hit of 50 is passed on as 29, so the part is still alive when
    // EnterSleepMode asks.
    const bool fallsAsleep = IfEnterSleepOnNearDeath && IsAlive() && damage >= StructValue();
    Enemy::StructHurt(fallsAsleep ? StructValue() - 1 : damage);
    if (fallsAsleep) EnterSleepMode();
}

void BossBodyPartEnemy::EnterDyingInLogic() {
    Enemy::EnterDyingInLogic();
    IsInSleepMode = false;
    // A timer left running would restore points and play the waking clip on a dying part.
    SleepModeTimerCoro.Stop();
}

// ---- Sleep

void BossBodyPartEnemy::EnterSleepMode() {
    if (IsAlive() && !IsInSleepMode) FuncOfEnterSleepMode();
}

void BossBodyPartEnemy::FuncOfEnterSleepMode() {
    IsInSleepMode = true;
    SuspendAllBehaviour();
    ToggleExeBTMainPartPermission(false, Object());
    PlayBodyTargetAnimState(EnterSleepModeAnimSName);
    SleepModeTimerCoro = Start(Sleep(SleepModeLastTime));
    ShowSleepModeEffect();
}

engine::Routine BossBodyPartEnemy::Sleep(float seconds) {
    co_await engine::Seconds(double(seconds));
    // The handle is cleared first, because WakeUpRestored stops the timer and would otherwise stop
    // the routine it is called from.
    SleepModeTimerCoro = {};
    ExitSleepMode();
}

void BossBodyPartEnemy::ResetSleepModeTimerByTargetTime(float seconds) {
    // Once the timer has run out the part is already getting up, and a new one would wake it
    // twice.
    if (!IsInSleepMode || !SleepModeTimerCoro.IsRunning()) return;

    SleepModeTimerCoro.Stop();
    SleepModeTimerCoro = Start(Sleep(seconds));
}

void BossBodyPartEnemy::WakeUpRestored() {
    SleepModeTimerCoro.Stop();
    // Structure is served first and the shield gets the rest: with maxima of 100 and 50 and a rate
    // of 0.8, the 120 points split into 100 and 20.
    const int points =
        engine::RoundToInt(HPRestoreRateAfterSleep * float(MaxStructValue + MaxShieldValue));
    AdjustCurStructV(std::min(points, MaxStructValue));
    AdjustCurShieldV(std::max(points - MaxStructValue, 0));
    RemoveSleepModeEffect();
}

void BossBodyPartEnemy::ExitSleepMode() {
    WakeUpRestored();
    PlayBodyTargetAnimState(ExitSleepModeAnimSName);
}

void BossBodyPartEnemy::ExitSleepImmediately() {
    WakeUpRestored();
    OnEndExitSleepAnim();
}

void BossBodyPartEnemy::OnEndExitSleepAnim() {
    if (std::exchange(IsInSleepMode, false)) ToggleExeBTMainPartPermission(true, Object());
    RecoverBodyAnimToIdleState();
}
