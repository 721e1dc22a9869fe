/*
 * Drives a spider boss that leaves the fight each time its health falls by a set share, and the
 * lesser spiders around it. The boss steers its behaviour tree by raising named flags: a heavy
 * enough hit asks for departure and a summons, and the death of the last middle spider restarts
 * the tree and starts a cooldown for the next summons. The small spiders and their spawners count
 * themselves out of the room as they die.
 */
#include "enemies/bosses/spider/spider.h"

#include "actions/movement/air_moves.h"
#include "actions/spawning/spawn_enemies.h"
#include "dungeon/boss_rooms/spider_room.h"
#include "enemies/abilities/summoning.h"
#include "engine/behaviour/behaviour_tree.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "game/audio/audio_database.h"
#include "game/audio/audio_manager.h"
#include "ui/hud/battle/hp_bars.h"

// ---- Boss_Spider

void Boss_Spider::Describe(engine::Fields<Boss_Spider>& fields) {
    using S = Boss_Spider;
    fields.Base<BasicBoss>();
    fields.Add<&S::TriggerLeaveHP, &S::MSpiderSpawner, &S::SpawnCD, &S::LandState>();
    fields.AddAs<&S::m_partAnimators>("AdditAnimList");
}

void Boss_Spider::OnCreate() {
    BasicBoss::OnCreate();
    // A step of zero would never lower the threshold, and the loop in Hurt would not end.
    if (TriggerLeaveHP <= 0)
        throw std::invalid_argument(Object().Name() + ": TriggerLeaveHP must be above 0");
}

void Boss_Spider::OnSpawned(engine::Pool& pool) {
    BasicBoss::OnSpawned(pool);
    // With a step of 0.25 the first departure is due at a health rate of 0.75.
    m_NextRateToTriggerLeave = 1 - TriggerLeaveHP;
    MSpiderSpawner->OnSummonedEnemyDead.Connect(this, [this](Enemy&) { OnMiddleSpiderDead(); });
}

void Boss_Spider::UpdateSpawnActionPos(
    std::span<const engine::Ref<engine::SceneObject>> spawnPosList) {
    // Replaces the places of the first spawn action only.
    MSpiderSpawner->SpawnEnemyActList.front()->SpanwTransList.assign(spawnPosList.begin(),
                                                                     spawnPosList.end());
}

// Numbers that are neither of the two states are ignored.
void Boss_Spider::ChangeCurSpecStateByIndex(int index) {
    if (index == int(CLIMB_STATE::ON_AIR) || index == int(CLIMB_STATE::ON_LAND))
        LandState = CLIMB_STATE(index);
}

void Boss_Spider::Hurt(const SourceRef& source, const HitInfo& hit) {
    BasicBoss::Hurt(source, hit);
    // With a step of 0.25, a hit from 0.8 down to 0.45 passes 0.75 and 0.5. The tree is told once
    // and the next threshold is 0.25.
    if (EntireHPRate > m_NextRateToTriggerLeave) return;

    // One departure, however many steps the hit has crossed.
    while (EntireHPRate <= m_NextRateToTriggerLeave) m_NextRateToTriggerLeave -= TriggerLeaveHP;
    TellTree("Leave");
    TellTree("SpawnMSpider");
}

void Boss_Spider::TellTree(std::string_view variable) const {
    // A tree without that variable is left as it is.
    if (bool* value = MyBT->Variable<bool>(variable)) *value = true;
}

void Boss_Spider::OnMiddleSpiderDead() {
    // Only the death that leaves no summoned spider alive goes further.
    if (!MSpiderSpawner->HasSummonedAliveEnemyList.empty()) return;

    // The tree is paused and running behaviour cut before the flag is raised, so the tree meets it
    // on its restart.
    PauseMyBt();
    SuspendAllBehaviour();
    TellTree("AllMiddleSpiderDead");
    if (!m_ReCoro.IsRunning()) m_ReCoro = Start(RestartTree());
    if (!m_OnlineTimer.IsRunning()) m_OnlineTimer = Start(AllowSummonAfterCD());
}

engine::Routine Boss_Spider::RestartTree() {
    co_await engine::Seconds(0.1);
    // A boss that died during the wait keeps its tree off.
    MyBT->SetEnabled(IsAlive());
}

engine::Routine Boss_Spider::AllowSummonAfterCD() {
    co_await engine::Seconds(double(SpawnCD));
    TellTree("SpawnMSpider");
}

// ---- Boss_MiddleSpider

void Boss_MiddleSpider::Describe(engine::Fields<Boss_MiddleSpider>& fields) {
    using S = Boss_MiddleSpider;
    fields.Base<Enemy>();
    fields.Add<&S::SpawnActBeforeDeath, &S::ActBeforeRecycle, &S::EnterAct, &S::AirState,
               &S::m_IsRecycleByAction>();
}

// Nothing of it shows until its tree has begun the landing.
void Boss_MiddleSpider::OnSpawned(engine::Pool& pool) {
    Enemy::OnSpawned(pool);
    if (bool* enters = MyBT->Variable<bool>("TriggerEnter")) *enters = true;
    SetOpacity(0);
    // A scale of zero hides the shadow too, which the opacity call above is not relied on to do.
    ShadowSprite->Object().SetLocalScale({});
    ToggleRenderSort(false);
    UpdateSpriteRenderSort(EnterAct->SortOrderInDef);
}

void Boss_MiddleSpider::InitMyHpBar() {
    const bool hadBar = bool(MyHPBar);
    Enemy::InitMyHpBar();
    // Hidden only when this call has created the bar, so a later call does not hide one already in
    // use.
    if (MyHPBar && !hadBar) MyHPBar->SetHPBarInvisible();
}

void Boss_MiddleSpider::ChangeCurSpecStateByIndex(int index) {
    // The numbers given here are one above the enum's: 1 stands for state 0 and 2 for state 1.
    if (index == 1 || index == 2) AirState = CLIMB_STATE(index - 1);
}

void Boss_MiddleSpider::RecycleByRecycleAction() {
    // Repeated calls during the wait do not start it again.
    if (!m_DelyReCoro.IsRunning()) m_DelyReCoro = Start(RecycleAfterLeaving());
}

engine::Routine Boss_MiddleSpider::RecycleAfterLeaving() {
    StopWorking();
    if (ActBeforeRecycle) ActBeforeRecycle->ReadyToExeAbility();
    // Leaves the action started above five seconds before the spider is recycled.
    co_await engine::Seconds(5);

    // Set before the base call, so that a death reached through it skips SpawnActBeforeDeath.
    m_IsRecycleByAction = true;
    Enemy::RecycleByRecycleAction();
}

void Boss_MiddleSpider::EnterDyingInLogic() {
    if (HasEnteredDying()) return;

    if (!m_IsRecycleByAction && SpawnActBeforeDeath) SpawnActBeforeDeath->ReadyToExeAction();
    Enemy::EnterDyingInLogic();
}

// ---- The small ones and their nests

void Boss_SmallSpider::Describe(engine::Fields<Boss_SmallSpider>& fields) {
    fields.Base<Enemy>();
    fields.AddAs<&Boss_SmallSpider::m_partAnimators>("AdditAnimList");
}

void Boss_SmallSpider::InitEnemyData() {
    Enemy::InitEnemyData();
    // The sound is started only if none is held, so a second call does not double it.
    if (!m_SpawnedSmallSpiderSE)
        m_SpawnedSmallSpiderSE =
            PlaySoundOn(AudioManager::Instance()->AudioDatabase()->SmallSpider, Object());
}

void Boss_SmallSpider::EnterDyingInLogic() {
    // Without this check a repeated call would lower the room's count twice for one spider.
    if (HasEnteredDying()) return;

    Enemy::EnterDyingInLogic();
    StopSound(m_SpawnedSmallSpiderSE);
    if (auto* room = BossRoom_Spider::OfThePlayer()) room->CurSmallSpiderNum--;
}

void Boss_SmallSpider::OnDespawned() {
    // Covers a spider that is removed without having died.
    StopSound(m_SpawnedSmallSpiderSE);
    Enemy::OnDespawned();
}

void Boss_SmallSpiderSpawner::EnterDyingInLogic() {
    // As with the small spiders, each nest is taken off its count once.
    if (HasEnteredDying()) return;

    BossBodyPartEnemy::EnterDyingInLogic();
    if (auto* room = BossRoom_Spider::OfThePlayer()) room->CurSpiderSpawnerNum--;
}

// ---- SpiderAdditSEAnimEvent

void SpiderAdditSEAnimEvent::Describe(engine::Fields<SpiderAdditSEAnimEvent>& fields) {
    fields.Event<&SpiderAdditSEAnimEvent::PlaySE_JumpAtkStart>();
    fields.Event<&SpiderAdditSEAnimEvent::PlaySE_JumpAtkLand>();
}

void SpiderAdditSEAnimEvent::PlaySE_JumpAtkStart() {
    PlaySound(AudioManager::Instance()->AudioDatabase()->SpiderJump, Object().Position());
}

void SpiderAdditSEAnimEvent::PlaySE_JumpAtkLand() {
    PlaySound(AudioManager::Instance()->AudioDatabase()->SpiderHitGround, Object().Position());
}
