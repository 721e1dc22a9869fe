/*
 * Leads the boss through its two phases. In the first, SpawnHand fills an arm of m_arms, the
 * hand's end comes back as OnOneHandBroken, and each loss hurts the boss and fills the gauge that
 * knocks it down; then the shield drops until enough damage is taken. The first Death is turned
 * into a change of phase, which goes on through events of clips and of the mask to ChangeToStatus2
 * and ComeBack. The parts share m_changeToLv2: once it is set, no hand is built, no knock-down
 * starts and the next Death is real.
 */
#include "enemies/bosses/inquisitor/inquisitor.h"

#include "abilities/ability_action.h"
#include "abilities/buffs/buff.h"
#include "actors/player/player.h"
#include "dungeon/boss_rooms/inquisitor_room.h"
#include "enemies/bosses/inquisitor/hands.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/audio/audio_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "ui/hud/battle/boss_bars.h"
#include "ui/hud/small_pieces.h"

using namespace engine;

static constexpr int k_behindTheRoomsObjects = -7; // and just in front of its north wall
static constexpr float k_gaugeForAHand = 0.3f;

void Inquisitor::Describe(Fields<Inquisitor>& fields) {
    using I = Inquisitor;
    fields.Base<BasicBoss>();
    fields.Add<&I::LeftHandGroup, &I::RightHandGroup, &I::LeftHandPos, &I::RightHandPos,
               &I::ExitHitDownDmgPercent, &I::DmgPercentOnHandBroken, &I::InviBuff, &I::ShieldAnim,
               &I::PunchShutdownBuff, &I::PunchShutdownTime, &I::SyncCenterProLaunchAct,
               &I::SyncCenterProPos>();
    fields
        .Add<&I::FakeDeathEffect, &I::Status2SpritePos, &I::m_status2IdleState, &I::Status1BreakSE,
             &I::Status1DeadSE, &I::ScreenMaskSE, &I::Status2DeadSE, &I::BossStatus>();
    fields.AddAs<&I::m_partAnimators>("AdditAnimGroup");
}

// ---- A life

void Inquisitor::OnSpawned(Pool& pool) {
    BasicBoss::OnSpawned(pool);
    ShieldAnim->Object().SetActive(false);
    FakeDeathEffect->Object().SetActive(false);
    m_changeToLv2 = false;
    m_dmgOnHitDown.reset();
    m_arms = {};
    m_SpawnedDrill.clear();
    Fists = {};
}

void Inquisitor::OnDespawned() {
    StopSound(m_SpawnedScreenMask);
    StopSound(m_SpawnedStatus2DeadSE);
    // The mask belongs to the level and would stay on screen after the boss has gone.
    MainLevelScene::Instance()->SceneCurtainController().CautionMask->SetActive(false);
    BasicBoss::OnDespawned();
}

void Inquisitor::InitEnemyData() {
    BasicBoss::InitEnemyData();
    const float total = float(MaxStructValue + MaxShieldValue);
    // With 300 shield and 1450 structure, 0.4 makes a limit of 700, and 1 for a broken hand makes
    // 1750 / 10 = 175. Both are rounded up.
    m_HpOnExitHitDown = CeilToInt(ExitHitDownDmgPercent * total);
    m_DmgOnHandBroken = CeilToInt(DmgPercentOnHandBroken * total / 10);
}

void Inquisitor::GetReadyToWork() {
    BasicBoss::GetReadyToWork();
    ToggleRenderSort(false);
    UpdateSpriteRenderSort(k_behindTheRoomsObjects);
}

void Inquisitor::OnStageMainBuildComplete() {
    SpawnHand(HAND_SIDE::LEFT);
    SpawnHand(HAND_SIDE::RIGHT);
    Start(RaiseShieldLater());
}

void Inquisitor::Shake(bool isOn, float speed, float distance) {
    CameraController& camera = MainLevelScene::Instance()->MainCamControl();
    if (isOn)
        camera.DoCameraShake({1, 1, 0}, speed, distance, 10);
    else
        camera.CancleShake();
}

// ---- Its hands

InquisitorHand* Inquisitor::CurHand(HAND_SIDE side) const {
    return m_arms[size_t(side)].hand.Get();
}

// Any but the last one, if there is another.
static int AnotherIndex(int count, int last) {
    if (last < 0 || count < 2) return Draws().IntBelow(0, count);

    // One value fewer is drawn, and those from last upwards move up by one. With count 3 and last
    // 1, a drawn 0 stays 0 and a drawn 1 becomes 2.
    const int drawn = Draws().IntBelow(0, count - 1);
    return drawn < last ? drawn : drawn + 1;
}

void Inquisitor::SpawnHand(HAND_SIDE side) {
    // A request made before the change may come due after it, as SpawnHandLater waits a second.
    if (m_changeToLv2 || IsDead()) return;

    const bool isLeft = side == HAND_SIDE::LEFT;
    const auto& group = isLeft ? LeftHandGroup : RightHandGroup;
    const Vec3 place = (isLeft ? LeftHandPos : RightHandPos)->Position();
    Arm& arm = m_arms[size_t(side)];
    arm.lastIndex = AnotherIndex(int(group.size()), arm.lastIndex);
    Enemy& spawned =
        MainLevelScene::Instance()->SpawnEnemy(*group.at(size_t(arm.lastIndex)), place);
    arm.hand = spawned.As<InquisitorHand>();
    if (!arm.hand) throw std::invalid_argument(spawned.Object().Name() + " is no hand");

    // Room and boss are given before the hand is activated: the drill hand takes its cells from
    // the one, and RelInquisitor needs the other.
    arm.hand->AssignEnemyRelatedRoom(*RelativeBossRoom);
    arm.hand->AssignMyRelatedBoss(*this);
    arm.hand->ActiveAndGetReady();

    const auto punches = [](const Arm& it) {
        return it.hand && it.hand->HandType == InquisitorHand::HAND_TYPE::PUNCH;
    };
    if (std::ranges::all_of(m_arms, punches)) AllowSyncAtk(true);
}

void Inquisitor::SpawnNewHandForDead(HAND_SIDE side) {
    RoutineHandle& pending = m_arms[size_t(side)].pending;
    if (!pending.IsRunning()) pending = Start(SpawnHandLater(side));
}

Routine Inquisitor::SpawnHandLater(HAND_SIDE side) {
    co_await Seconds(1);
    SpawnHand(side);
}

void Inquisitor::OnOneHandBroken(HAND_SIDE side) {
    Hurt(*this, {.damage = m_DmgOnHandBroken, .position = Position(), .triggersPassives = false});
    // The clap is called off before the new hand comes, since SpawnHand may allow it again for a
    // new pair of punches.
    AllowSyncAtk(false);
    Fists.Cancel();
    SpawnHand(side);
    if (!m_changeToLv2) IncreaseHitDownValue(k_gaugeForAHand); // that hurt may have ended the phase
}

void Inquisitor::AllowSyncAtk(bool isAllowed) {
    for (const Arm& arm : m_arms)
        if (arm.hand) arm.hand->SetSyncAtk(isAllowed);
}

void Inquisitor::AddDrill(Enemy& drill) {
    // Dead and vanished drills are dropped when the next one is added, so the list does not grow
    // over a long fight.
    std::erase_if(m_SpawnedDrill, [](const auto& it) { return !it || it->IsDead(); });
    m_SpawnedDrill.emplace_back(&drill);
}

void Inquisitor::LaunchCenterAtk() {
    const std::optional<float> height = Fists.TakeCenterAtk();
    if (!height) return;

    SyncCenterProPos->SetPosition(Vec2(SyncCenterProPos->Position().x, *height));
    SyncCenterProLaunchAct->ReadyToExeAction();
}

// ---- The shield and the knock-down

Routine Inquisitor::RaiseShieldLater() {
    co_await Seconds(1);
    ToggleMainShield(true);
}

void Inquisitor::ToggleMainShield(bool isOn) {
    // The buff stands for the state of the shield, so a second call with the same value changes
    // nothing.
    if (isOn == bool(m_SpawnedInviBuff)) return;

    ShieldAnim->Object().SetActive(isOn);
    SetIsInvisible(isOn); // so the aim locks on to its hands
    if (isOn) {
        m_SpawnedInviBuff = PlaceBuff(*InviBuff, *this, {.state = TypeOfSpecialState::Invincible});
        ShieldAnim->Rebind();
    } else
        EndBuff(m_SpawnedInviBuff);
}

void Inquisitor::FuncOnEnterHitDownState() {
    if (m_changeToLv2) return;

    BasicBoss::FuncOnEnterHitDownState();
    // Zero starts the tally, while an empty value means that the boss is not down and Hurt counts
    // nothing.
    m_dmgOnHitDown = 0;
    ToggleMainShield(false);
}

void Inquisitor::Hurt(const SourceRef& source, const HitInfo& hit) {
    BasicBoss::Hurt(source, hit);
    // The base deals the damage first. If that was deadly in the first phase, the tally has been
    // emptied on the way through Death, and the shield is not raised over the change.
    if (!m_dmgOnHitDown || !IsInBattle() || IsDead()) return;

    *m_dmgOnHitDown += FinalHurtVThisTime;
    // With a limit of 700, hits of 699 and 1 reach it; the shield is back with that hit and not
    // after the clip of getting up.
    if (*m_dmgOnHitDown < m_HpOnExitHitDown) return;

    m_dmgOnHitDown.reset();
    GetUpFromHitDown();
    ToggleMainShield(true);
}

void Inquisitor::OnEndExitHitDown() {
    BasicBoss::OnEndExitHitDown();
    m_dmgOnHitDown.reset();
    StopHitDownTimer();
    // PreToChangeToStatus2 calls this too, with m_changeToLv2 set, and then the shield goes
    // instead of coming back.
    ToggleMainShield(!m_changeToLv2);
}

// ---- The fake death

void Inquisitor::Death() {
    if (!CanDie()) return;
    if (!m_changeToLv2) return PreToChangeToStatus2();

    m_SpawnedStatus2DeadSE = PlaySound(Status2DeadSE, Position());
    BasicBoss::Death();
}

void Inquisitor::OnEnterDeath() {
    MainLevelScene::Instance()->EnemyProjectilePool().DespawnAll();
    ShieldAnim->Object().SetActive(false);
    BasicBoss::OnEnterDeath();
}

void Inquisitor::PreToChangeToStatus2() {
    // Nothing may replace the clip of the change: only its event gives the player back.
    m_changeToLv2 = true;
    // The flag has to be set before the rest: OnEndExitHitDown reads it to leave the shield down,
    // and the hands killed further on read it at their end, so they do not report themselves as
    // broken.
    SuspendAllBehaviour();
    ToggleExeBTMainPartPermission(false, FakeDeathEffect->Object());

    PlaySound(Status1BreakSE, Position());
    CurHitDownV = 0;
    if (MyBossHPBar) MyBossHPBar->UpdateHitDownBar(0, 0.1f);
    ToggleSelfLogicCollider(false);
    OnEndExitHitDown();
    KillHandsAndDrills();
    MainLevelScene::Instance()->EnemyProjectilePool().DespawnAll();
    RelativeBossRoom->Loan.TakePlayer();
    RelativeBossRoom->Loan.LookAt(VEffectTrans_Center->Position(), 0.75f);

    SetShieldValue(CurMaxShieldV); // its bar stays empty until it is back
    SetStructValue(CurMaxStructV);
    CalculateHPRate();
    CheckFinalResistHitBackRate();
    PlayBodyTargetAnimState("EnterStatus2");
}

void Inquisitor::KillHandsAndDrills() {
    // Each reference is taken out before Death is called, so whatever that sets off finds the arm
    // empty; the drills' list is moved out so that it cannot change under the loop.
    for (Arm& arm : m_arms)
        if (const auto hand = std::exchange(arm.hand, {})) hand->Death();
    for (const auto& drill : std::exchange(m_SpawnedDrill, {}))
        if (drill) drill->Death();
}

void Inquisitor::TriggerFakeDeathEffect() {
    PlaySound(Status1DeadSE, Position());
    FakeDeathEffect->Object().SetActive(true);
}

void Inquisitor::TriggerCautionEffect() {
    SceneObject& mask = *MainLevelScene::Instance()->SceneCurtainController().CautionMask;
    mask.Find<CautionMaskAnimEvent>()->OnMaskFullEvent.Connect(ListenerOwner::ForThisLife(this),
                                                               [this] { ChangeToStatus2(); });
    mask.SetActive(true);
    mask.Find<Animator>()->Rebind();
    if (!m_SpawnedScreenMask)
        m_SpawnedScreenMask = AudioManager::Instance()->PlaySEWithOverride(ScreenMaskSE);
}

// Behind the mask.
void Inquisitor::ChangeToStatus2() {
    ToggleCameraShake(false);
    StopSound(m_SpawnedScreenMask);
    FakeDeathEffect->Rebind();
    FakeDeathEffect->Object().SetActive(false);
    if (IsDead() || !IsInBattle()) return; // the fight has ended meanwhile

    BodySprite().SetLocalPosition(Status2SpritePos);
    ChangeBodyIdleAnimSName(m_status2IdleState);
    SetTargetAnimTrigger("ChangeToStatus2");
    Start(ComeBack());
    if (auto* room = RelativeBossRoom->As<BossRoom_Inquisitor>()) {
        room->EnterPhase2();
        Player::Current()->AssignNewPosition(room->PlayerPosOnEnterPhase2->Position());
    }
}

// From the full mask on: the boss can be hit after 2 seconds, the player is free after 4 and the
// boss fights after 6.
Routine Inquisitor::ComeBack() {
    co_await Seconds(2);
    ToggleSelfLogicCollider(true);
    ShowShield();
    ShowStruct();

    co_await Seconds(2);
    if (IsDead()) co_return; // then the stage belongs to the show of its defeat
    RelativeBossRoom->Loan.GiveBackControl();

    co_await Seconds(2);
    // The status goes first, so the tree finds the second phase as soon as it may run again.
    BossStatus = BOSS_STATUS::LV2;
    ToggleExeBTMainPartPermission(true, FakeDeathEffect->Object());
}
