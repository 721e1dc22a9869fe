/*
 * Runs a shoulder and the fist it spawns as two enemies with one set of points. A hit on the fist
 * goes to the shoulder, is worked out there and comes back as plain values. The fist is spawned
 * hidden, shown when the shoulder is built, and a moment later takes its targets from the boss
 * room and raises a flag in its behaviour tree. Joint attacks are arranged through the pairing the
 * Inquisitor holds, while a lone punch into a drill ends in a stun.
 */
#include "enemies/bosses/inquisitor/punch.h"

#include "abilities/buffs/buff.h"
#include "actions/movement/axis_moves.h"
#include "actions/movement/move_actions.h"
#include "actors/avatar/self_coll_detecter.h"
#include "data/definitions/definitions.h"
#include "dungeon/boss_rooms/inquisitor_room.h"
#include "enemies/abilities/basic_enemy_ability.h"
#include "engine/drawing/particle_emitter.h"
#include "engine/fields.h"
#include "engine/navigation/navigation.h"
#include "game/flow/level/main_level_scene.h"

using namespace engine;

// Despite its name it is true for as long as the fist is stunned.
static constexpr std::string_view k_stunnedBool = "ExitShutdownBool";

// ---- The shoulder

void InquisitorHand_Punch::Describe(Fields<InquisitorHand_Punch>& fields) {
    using S = InquisitorHand_Punch;
    fields.Base<InquisitorHand>();
    fields.Add<&S::HandPre, &S::HandSpanwPos, &S::m_SyncStore>();
}

void InquisitorHand_Punch::ActiveAndGetReady() {
    InquisitorHand::ActiveAndGetReady();

    RelHand = MainLevelScene::Instance()
                  ->SpawnEnemy(*HandPre, HandSpanwPos->Position())
                  .As<InquisitorHand_PunchHand>();
    // Links, points and the stored permission go in before ActiveAndGetReady, so the fist has them
    // when it starts. It is hidden afterwards, until OnBuildComplete or Death shows it.
    RelHand->RelShoulder = this;
    RelHand->RelInquisitor = RelInquisitor();
    RelHand->ReciveHPChange(StructValue(), ShieldValue());
    RelHand->SetAbleSyncAtk(m_SyncStore);
    if (RelativeDungRoom()) RelHand->AssignEnemyRelatedRoom(*RelativeDungRoom());
    RelHand->ActiveAndGetReady();
    RelHand->ToggleSprite(false);
}

void InquisitorHand_Punch::OnBuildComplete() {
    InquisitorHand::OnBuildComplete();
    if (!RelHand) return;

    RelHand->ToggleSprite(true);
    // A repeated build event does not start a second wait while one is running.
    if (!m_DelyActive.IsRunning()) m_DelyActive = Start(WakeFist());
}

Routine InquisitorHand_Punch::WakeFist() {
    co_await Seconds(0.1);
    // The fist can have died or gone during the wait, so it is checked again.
    if (RelHand && RelHand->IsAlive()) RelHand->BuildingComplete();
}

void InquisitorHand_Punch::SetSyncAtk(bool isAllowed) {
    // Kept here as well, because the permission can come before there is a fist to take it.
    m_SyncStore = isAllowed;
    if (RelHand) RelHand->SetAbleSyncAtk(isAllowed);
}

void InquisitorHand_Punch::Hurt(const SourceRef& source, const HitInfo& hit) {
    // The base call comes first, so that the fist copies the points left after the hit.
    InquisitorHand::Hurt(source, hit);
    if (RelHand) RelHand->ReciveHPChange(StructValue(), ShieldValue());
}

void InquisitorHand_Punch::ColorFlashOnHited() {
    InquisitorHand::ColorFlashOnHited();
    if (RelHand) RelHand->ColorFlashOnHited();
}

void InquisitorHand_Punch::CancleColorFlashOnHited() {
    InquisitorHand::CancleColorFlashOnHited();
    if (RelHand) RelHand->CancleColorFlashOnHited();
}

void InquisitorHand_Punch::Death() {
    InquisitorHand::Death();
    if (RelHand) RelHand->Death();
}

void InquisitorHand_Punch::OnEnterDeath() {
    InquisitorHand::OnEnterDeath();
    // Ends a wake-up still pending and drops the permission, so that neither outlasts this life.
    m_DelyActive.Stop();
    m_SyncStore = false;
}

// ---- The fist

void InquisitorHand_PunchHand::Describe(Fields<InquisitorHand_PunchHand>& fields) {
    using F = InquisitorHand_PunchHand;
    fields.Base<BossBodyPartEnemy>();
    fields.Add<&F::SpritePart, &F::PunchChecker, &F::SyncAbility, &F::ActMove2SyncStartPos,
               &F::SyncHitDownAct, &F::ActTrackPlayer, &F::SyncHitBeforeMoveToCenter,
               &F::OnTrackParticle, &F::ParticleToCenter, &F::HitDrillEffect>();
    fields.Add<&F::EnterShutdownName, &F::m_BuildCompleteName, &F::m_AbleSycnAtkName,
               &F::m_StartSyncAtkName, &F::SyncState>();
}

void InquisitorHand_PunchHand::OnSpawned(Pool& pool) {
    BossBodyPartEnemy::OnSpawned(pool);
    // Connected at each spawn and for that life alone, so a reused fist does not pile up
    // listeners.
    SyncHitBeforeMoveToCenter->OnActExeEvent.Connect(ListenerOwner::ForThisLife(this),
                                                     [this] { BeforeSyncToCenter(); });
}

void InquisitorHand_PunchHand::ActiveComponent() {
    BossBodyPartEnemy::ActiveComponent();
    // This collider follows the sprite: off here, on again with ToggleSprite(true).
    ToggleSelfLogicCollider(false);
}

void InquisitorHand_PunchHand::ToggleSprite(bool isShown) {
    SpritePart->SetActive(isShown);
    ToggleAvatarShadow(isShown);
    ToggleSelfLogicCollider(isShown);
}

void InquisitorHand_PunchHand::BuildingComplete() {
    const auto* room = RelatedBossRoom ? RelatedBossRoom->As<BossRoom_Inquisitor>() : nullptr;
    // Without an Inquisitor room there are no places to move to, so the fist dies instead of
    // waking.
    if (!room) return Death();

    // A left shoulder gives LeftSyncStartPos and SyncCenterTranLeft, the other side the right
    // pair. The targets are in place before the tree's flag is raised at the end.
    const bool isLeft = RelShoulder->HandSide == Inquisitor::HAND_SIDE::LEFT;
    ActMove2SyncStartPos->TargetTran = isLeft ? room->LeftSyncStartPos : room->RightSyncStartPos;
    SyncHitDownAct->TargetTran = isLeft ? room->SyncCenterTranLeft : room->SyncCenterTranRight;
    ActTrackPlayer->MinPos = room->TrackMin;
    ActTrackPlayer->MaxPos = room->TrackMax;
    MyAgent->SetEnabled(true);
    TreeFlag(m_BuildCompleteName) = true;
}

// Takes nothing off its own points: the shoulder does the sum and returns it through
// ReciveHPChange.
void InquisitorHand_PunchHand::Hurt(const SourceRef& source, const HitInfo& hit) {
    if (RelShoulder) RelShoulder->Hurt(source, hit);
}

void InquisitorHand_PunchHand::ReciveHPChange(int structV, int shieldV) {
    SetStructValue(structV);
    SetShieldValue(shieldV);
    // The structure value alone decides: at 0 the fist dies even if a shield value is left.
    if (structV == 0) Death();
}

void InquisitorHand_PunchHand::Death() {
    // Death can be asked for twice, by ReciveHPChange and by the shoulder's own Death, hence the
    // check.
    if (!CanDie()) return;

    ToggleSprite(true); // or its death clip would never play
    // A stun left running would switch the agent on again after death.
    m_CoroShutdown.Stop();
    BossBodyPartEnemy::Death();
}

void InquisitorHand_PunchHand::ToggleTrackTrail(bool isOn) { OnTrackParticle->SetEmits(isOn); }
void InquisitorHand_PunchHand::ToggleCenterTrail(bool isOn) { ParticleToCenter->SetEmits(isOn); }

void InquisitorHand_PunchHand::SuspendAllBehaviour() {
    BossBodyPartEnemy::SuspendAllBehaviour();
    ToggleTrackTrail(false);
    ToggleCenterTrail(false);
    ToggleDestoryDrill(false);
}

// ---- The clap

InquisitorHand_PunchHand* InquisitorHand_PunchHand::OtherFist() const {
    using enum Inquisitor::HAND_SIDE;
    // The result is null when a link is missing, the other side has no hand, or that hand is not a
    // punching one.
    if (!RelShoulder || !RelInquisitor) return nullptr;

    InquisitorHand* hand = RelInquisitor->CurHand(RelShoulder->HandSide == LEFT ? RIGHT : LEFT);
    const auto* shoulder = hand ? hand->As<InquisitorHand_Punch>() : nullptr;
    return shoulder ? shoulder->RelHand.Get() : nullptr;
}

bool InquisitorHand_PunchHand::SyncIsInCD() const { return SyncAbility->IsInCD; }

// The numbers are those of SYNC_STATE, so 3 is WAITING_SYNC. One outside 1 to 5 matches no case
// and changes nothing.
void InquisitorHand_PunchHand::ChangeCurSpecStateByIndex(int index) {
    if (!RelInquisitor) return;

    FistPairing& fists = RelInquisitor->Fists;
    switch (const SYNC_STATE wanted{index}) {
    case SYNC_STATE::NORMAL:
        SyncState = wanted;
        break;
    case SYNC_STATE::REQUEST_SYNC:
        SyncState = wanted;
        fists.ReadyWait();
        break;
    case SYNC_STATE::WAITING_SYNC:
        // Set before the request goes out, so the pairing finds this fist already waiting.
        SyncState = wanted;
        if (fists.SendSyncRequestToOther(*this)) fists.ReadyWait();
        break;
    case SYNC_STATE::MOVE_TO_START_POS: // only the pairing decides that
        break;
    case SYNC_STATE::READY_TO_SYNC_ATK:
        // Here the pairing is told first, while SyncState still holds the earlier value.
        fists.HandMoveToDefPosComplete();
        SyncState = wanted;
        break;
    }
}

// Levels the target with the fist, so that the way there is horizontal: with the fist at (2, 5)
// and the target at (10, 3), the target moves to (10, 5).
void InquisitorHand_PunchHand::BeforeSyncToCenter() {
    if (SceneObject* center = SyncHitDownAct->TargetTran.Get())
        center->SetPosition(Vec2(center->Position().x, Position().y));
}

// ---- Drills

void InquisitorHand_PunchHand::HitDrill() {
    // While a stun runs AbleToSpawnDmg is false, so a second drill cannot start another. In any
    // state but NORMAL the fist is busy with the joint attack and is not stunned.
    if (SyncState == SYNC_STATE::NORMAL && AbleToSpawnDmg() && RelInquisitor && IsAlive())
        m_CoroShutdown = Start(StayStunned());
}

Routine InquisitorHand_PunchHand::StayStunned() {
    // The buff and the animator bool are held until PunchShutdownTime has passed, then both are
    // taken back by hand.
    SpawnRef<Buff> stun =
        PlaceBuff(*RelInquisitor->PunchShutdownBuff, *this, {.limit = TypeOfBehavLimit::Lv2});
    SetTargetAnimBool(k_stunnedBool, true);
    PlayBodyTargetAnimState(EnterShutdownName);
    HitDrillEffect->Play("Shutdown");
    // With the checker off, the stunned fist strikes no further drills.
    ToggleDestoryDrill(false);

    co_await Seconds(double(RelInquisitor->PunchShutdownTime));
    EndBuff(stun);
    SetTargetAnimBool(k_stunnedBool, false);
    MyAgent->SetEnabled(true);
}

void InquisitorHand_PunchChecker::Describe(Fields<InquisitorHand_PunchChecker>& fields) {
    fields.Add<&InquisitorHand_PunchChecker::RelHand>();
}

void InquisitorHand_PunchChecker::OnTriggerEnter(Collider& other) {
    if (other.Object().Layer() != Defination::LayerNTagDef::IEnemy) return;

    BasicAvatar* avatar = AvaSelfCollDetecter::AvatarOf(other);
    auto* drill = avatar ? avatar->As<Inquisitor_Drill>() : nullptr;
    // Other enemies on the same layer are passed over.
    if (!drill) return;

    drill->HitByPunch();
    // The drill is struck either way, but a fist whose joint attack flag is set goes on without a
    // stun.
    if (!RelHand->StartSyncAtk()) RelHand->HitDrill();
}
