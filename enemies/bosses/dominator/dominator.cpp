/*
 * Runs a boss that changes between ground and air, and the drones it summons. Hits that take its
 * health past certain marks raise a tree flag that asks for a take-off; the ends of the flying and
 * landing abilities clear the flags and switch its collider. A drone that breaks reports to the
 * boss, which fills its hit-down gauge at once on the ground or counts the loss until it lands.
 * The boss also stores the points of its drones, so that one called in and summoned again returns
 * with its old wounds.
 */
#include "enemies/bosses/dominator/dominator.h"

#include "abilities/buffs/buff.h"
#include "actions/control/control_actions.h"
#include "actions/enemies/laser_sweeps.h"
#include "actions/movement/axis_moves.h"
#include "actions/movement/select_pos.h"
#include "actions/spawning/spawn_enemies.h"
#include "dungeon/boss_rooms/dominator_room.h"
#include "enemies/abilities/summoning.h"
#include "engine/base/log.h"
#include "engine/behaviour/behaviour_tree.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/audio/sound_effect_obj.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "ui/hud/battle/hp_bars.h"

using namespace engine;

static constexpr int k_behindAllThatStands = -3; // all its parts still cover the north wall
static constexpr int k_hitDownAnimator = 3;
static constexpr float k_gaugeForADrone = 0.25f;

void Dominator::Describe(Fields<Dominator>& fields) {
    using D = Dominator;
    fields.Base<BasicBoss>();
    fields.Add<&D::Eye, &D::JetEffectGroupRoot, &D::ShutdownEffectGroup, &D::OnHitDownBuff,
               &D::EnemyRecycleAction, &D::MasterSparkMoveAct, &D::MulLineLaserAct,
               &D::MulLaserTipsAct, &D::M6Wave01, &D::M6Wave02, &D::Mode4SpawnAct,
               &D::Mode5SpawnAct, &D::PosSelectorList>();
    fields.Add<&D::AbilityFlyUp, &D::AbilityLand, &D::AbActFlyComplete, &D::AbActLandComplete,
               &D::HPPercentToTriggerStage2, &D::HPPercentToFly, &D::OnFlyTimeToCloseGroundEffect,
               &D::EnterSE, &D::EngineState>();
    fields.AddAs<&D::m_partAnimators>("AnimControllerList");
}

// ---- Coming

void Dominator::OnSpawned(Pool& pool) {
    BasicBoss::OnSpawned(pool);
    // Health is a rate that falls from 1: with the default step of 0.2 the first mark is 0.8, the
    // next 0.6.
    m_NextTriggerValue = 1 - HPPercentToFly;
    m_CountToHitDown = 0;
    // Wounds belong to one life of the boss; entries left from an earlier one would give new
    // drones old damage.
    m_UAVHpDic.clear();

    // Tying the connections to this life keeps a boss reused from the pool from answering the same
    // event twice.
    const auto life = ListenerOwner::ForThisLife(this);
    AbilityFlyUp->OnAbEndEvent.Connect(life, [this] { OnFlyUpMoveComplete(); });
    AbilityLand->OnAbEndEvent.Connect(life, [this] { OnLandMoveComplete(); });
    ListenTo(*Mode4SpawnAct, DominatorUAV::ATK_TYPE::MODE04);
    ListenTo(*Mode5SpawnAct, DominatorUAV::ATK_TYPE::MODE05);
    Start(PlayEnterSE());
}

Routine Dominator::PlayEnterSE() {
    co_await Seconds(3.25); // until the camera has come
    PlaySound(EnterSE, Position());
}

void Dominator::SetMaxMovePos(Place leftsideMaxPos, Place rightsideMaxPos, Place defaultPos) {
    MasterSparkMoveAct->LeftsidePos = leftsideMaxPos;
    MasterSparkMoveAct->RightsidePos = rightsideMaxPos;
    MasterSparkMoveAct->DefaultPos = defaultPos;
}

void Dominator::SetMode3(Place leftPos, Place rightPos, Place centerPos) {
    const auto tell = [this](std::string_view name, const Place& place) {
        // A tree that has no variable of this name is passed over without a message.
        if (auto* variable = MyBT->Variable<SpawnRef<SceneObject>>(name)) *variable = place.Get();
    };
    tell("M3LeftTopPos", leftPos);
    tell("M3RightBottomPos", rightPos);
    tell("M3CenterPos", centerPos);
}

void Dominator::InitRoomBoundary(float topy, float bottomy, float leftx, float rightx,
                                 Place mode4TargetPos, Place flyTarget, Place spawnPos) {
    for (const auto& lasers : {MulLineLaserAct, MulLaserTipsAct, M6Wave01, M6Wave02})
        lasers->SetLineBoundary(topy, bottomy, leftx, rightx);

    const float xs[] = {leftx, (leftx + rightx) / 2, rightx};
    const float ys[] = {topy, (topy + bottomy) / 2, bottomy};
    // Quarters are numbered from the top left, row by row. For x from -10 to 10 and y from 5 down
    // to -5, quarter 1 has column 1 and row 0, so it reaches from (0, 5) to (10, 0). The list must
    // hold at least four selectors, since at() throws past its end.
    for (size_t quarter = 0; quarter < 4; quarter++) {
        const size_t column = quarter % 2, row = quarter / 2;
        PosSelectorList.at(quarter)->TopLeftPos = {xs[column], ys[row], 0};
        PosSelectorList.at(quarter)->BottomRightPos = {xs[column + 1], ys[row + 1], 0};
    }

    Mode4TargetPos = mode4TargetPos;
    for (const auto& check : AbActFlyComplete) check->RecyclePosTran = flyTarget;
    for (const auto& check : AbActLandComplete) check->RecyclePosTran = spawnPos;
}

void Dominator::GetReadyToWork() {
    BasicBoss::GetReadyToWork();
    ToggleRenderSort(false);
    UpdateSpriteRenderSort(k_behindAllThatStands);
}

void Dominator::OnStageAnimEnd() {
    BasicBoss::OnStageAnimEnd();
    LiftEye(true);
}

// It bulges out of its ring, or lies behind the gate.
void Dominator::LiftEye(bool isLifted) {
    // The order is worked out from the base sprite's at the moment of the call: with a base of -3
    // the eye gets -2 when lifted and -5 otherwise.
    for (SpriteRenderer* sprite : Eye->FindAllBelow<SpriteRenderer>())
        sprite->SetOrder(BaseSprite()->Order() + (isLifted ? 1 : -2));
}

BossRoom_Dominator* Dominator::Room() const {
    // Null without a room or in one of another kind; callers then leave out the ground effects.
    return RelativeBossRoom ? RelativeBossRoom->As<BossRoom_Dominator>() : nullptr;
}

// ---- Ground and air

void Dominator::Hurt(const SourceRef& source, const HitInfo& hit) {
    BasicBoss::Hurt(source, hit);
    // The exchange sets Stage2 and returns its old value, so this take-off is asked for only once
    // while the flag stays set. Above the threshold the flag is not touched at all.
    if (EntireHPRate <= HPPercentToTriggerStage2 && !std::exchange(TreeFlag("Stage2"), true))
        TreeFlag("ChangeToFlyMode") = true;
    // Read after the base class has dealt with the hit. A fall from 1 to 0.35 passes both 0.8 and
    // 0.6, yet asks for one take-off and moves the mark to 0.6; the next hit, even a small one,
    // asks again.
    if (EntireHPRate <= m_NextTriggerValue) {
        m_NextTriggerValue -= HPPercentToFly; // by one step, however hard the hit was
        TreeFlag("ChangeToFlyMode") = true;
    }
}

void Dominator::OnFlyUpMoveComplete() {
    if (!AbilityFlyUp->IsWorking()) return; // it was suspended, and will try again

    TreeFlag("ChangeToFlyMode") = false;
    // The collider goes only after a finished take-off, so a boss felled on its way up can still
    // be hit.
    ToggleSelfLogicCollider(false);
}

void Dominator::OnLandMoveComplete() {
    TreeFlag("ChangeToGroundMode") = false;
    ToggleSelfLogicCollider(true);
}

// The index is an ENGINE_STATE as a plain int: 1 brings the boss to the ground, 2 into the air.
// Other values are logged and change nothing.
void Dominator::ChangeCurSpecStateByIndex(int index) {
    if (index == int(ENGINE_STATE::ON_AIR))
        TakeOff();
    else if (index == int(ENGINE_STATE::ON_GROUND))
        TouchDown();
    else
        LogError("check engine");
}

void Dominator::TakeOff() {
    EngineState = ENGINE_STATE::ON_AIR;
    LiftEye(false);
    SwitchJetParticle(true);
    // TouchDown leaves the count as it is, so it must be zeroed here, or the next landing would
    // charge for the same drones again.
    m_CountToHitDown = 0;
    if (BossRoom_Dominator* room = Room()) {
        room->StartGroundParticle(0);
        room->EndGroundParticle(OnFlyTimeToCloseGroundEffect);
    }
}

void Dominator::TouchDown() {
    EngineState = ENGINE_STATE::ON_GROUND;
    LiftEye(true);
    SwitchJetParticle(false);
    if (BossRoom_Dominator* room = Room()) room->EndGroundParticle(5);
    // The value is a share of the whole gauge: with a gauge of 140, two drones lost in flight
    // bring 70 at the landing, and four fill it.
    for (int lost = 0; lost < m_CountToHitDown; lost++) IncreaseHitDownValue(k_gaugeForADrone);
}

void Dominator::SwitchJetParticle(bool isOn) { JetEffectGroupRoot->SetActive(isOn); }

// ---- Its drones

void Dominator::ListenTo(SpawnEnemyUntilNum& summon, DominatorUAV::ATK_TYPE atkType) {
    const auto life = ListenerOwner::ForThisLife(this);
    summon.OnSummonEnemy.Connect(life, [this, &summon, atkType] {
        // The event must come after the new drone has joined the list, since the last entry is
        // taken for the one just summoned.
        if (auto* drone = summon.HasSummonedAliveEnemyList.back()->As<DominatorUAV>())
            SetUpDrone(*drone, atkType);
    });
    summon.OnAbEndEvent.Connect(life, [&summon] {
        // Drones wait under a ban in the name of the summoning ability. Lifting it when the
        // ability ends, with that same object, lets the group start together.
        for (const auto& drone : summon.HasSummonedAliveEnemyList)
            if (drone) drone->ToggleExeBTMainPartPermission(true, summon.Object());
        summon.RemoveAllInviBuffInSpawnedEnemy();
    });
}

void Dominator::SetUpDrone(DominatorUAV& drone, DominatorUAV::ATK_TYPE atkType) {
    // A drone object seen for the first time is entered with full points; in later lives it finds
    // its entry again. The maxima are kept once for the whole group, so its drones are expected to
    // share the same ones.
    if (!StateOf(drone)) {
        m_MaxUAVStructV = drone.CurMaxStructV;
        m_MaxUAVShieldV = drone.CurMaxShieldV;
        m_UAVHpDic.push_back({&drone, m_MaxUAVStructV, m_MaxUAVShieldV});
    }
    // Looked up only now, because push_back may move the entries and leave an earlier pointer
    // dangling.
    const EnemyHpState& state = *StateOf(drone);
    drone.RelDominator = this;
    drone.UpdateHPStateByDominator(state.StructValue, state.ShieldValue, atkType);
    drone.SetPosCheckTarget(Mode4TargetPos);
}

Dominator::EnemyHpState* Dominator::StateOf(const Enemy& drone) {
    for (EnemyHpState& state : m_UAVHpDic)
        if (state.drone.Get() == &drone) return &state;
    return nullptr;
}

void Dominator::UpdateEnemyDataBeforeRecycle(Enemy& drone) {
    if (EnemyHpState* state = StateOf(drone))
        *state = {&drone, drone.StructValue(), drone.ShieldValue()};
}

void Dominator::OnDroneLost() {
    if (EngineState == ENGINE_STATE::ON_GROUND)
        IncreaseHitDownValue(k_gaugeForADrone);
    else
        AddHitDownCount();
}

// ---- Down

void Dominator::FuncOnEnterHitDownState() {
    BasicBoss::FuncOnEnterHitDownState();
    PlayTargetAnim(k_hitDownAnimator, "hitDown");
    // One buff is held until the boss gets up, and no second is placed beside it. Its 0.5 makes a
    // hit of 100 take 150.
    if (!m_SpawnedHitDownBuff)
        m_SpawnedHitDownBuff = PlaceBuff(*OnHitDownBuff, *this, {.effectValue = 0.5f});
    // The drones are called in and store their wounds as they leave; GetUpFromHitDown later
    // overwrites these.
    EnemyRecycleAction->ReadyToExeAction();
    ShutdownEffectGroup->SetActive(true);

    // It may have been caught in its take-off.
    const float ground = RelativeBossRoom->BossSpawnTrans->Position().y;
    if (Position().y > ground) Tween(this).To(YOf(Object()), ground, 0.3f, Ease::InSine);
}

void Dominator::GetUpFromHitDown() {
    BasicBoss::GetUpFromHitDown();
    EndBuff(m_SpawnedHitDownBuff);
    PlayTargetAnim(k_hitDownAnimator, "LeaveHitDown");
    // All entries go back to full points, so broken drones return whole. The objects stay listed,
    // as the pool may hand them out again.
    for (EnemyHpState& state : m_UAVHpDic) state = {state.drone, m_MaxUAVStructV, m_MaxUAVShieldV};
    ShutdownEffectGroup->SetActive(false);
}

void Dominator::OnEndDeath() {
    BasicBoss::OnEndDeath();
    Object().SetPosition(Position() - Vec3(0, 2, 0)); // its clip has toppled it so far
    UpdateSpriteRenderSort(k_behindAllThatStands);
}

// ---- A drone

void DominatorUAV::Describe(Fields<DominatorUAV>& fields) {
    using U = DominatorUAV;
    fields.Base<BossBodyPartEnemy>();
    fields.Add<&U::RecycleEffect, &U::PosCheckAct, &U::m_AtkType>();
    fields.AddAs<&U::m_partAnimators>("AdditAnimList");
}

void DominatorUAV::UpdateHPStateByDominator(int structValue, int shieldValue, ATK_TYPE atkType) {
    m_AtkType = atkType;
    SetStructValue(structValue);
    SetShieldValue(shieldValue);
    // A drone that comes back without structure is broken from the start: it is there, but has no
    // bar and cannot be hit.
    SetWorks(structValue > 0);
    CalculateHPRate();
    if (!MyHPBar) return;

    MyHPBar->UpdateShieldBarWithoutAnim(m_curShieldVRate);
    MyHPBar->UpdateStructBarWithoutAnim(m_curStructVRate);
}

void DominatorUAV::SetPosCheckTarget(const Ref<SceneObject>& target) {
    for (const auto& check : PosCheckAct) check->RecyclePosTran = target;
}

void DominatorUAV::SetWorks(bool works) {
    TreeFlag("CanWorking") = works;
    SetTargetAnimBool("Broken", !works);
    if (works) return;

    if (auto* hud = BattleInfoShowMng::Find()) hud->DespawnEnemyHpBar(*this);
    ToggleSelfLogicCollider(false);
}

void DominatorUAV::Death() {
    if (!CanDie()) return;
    // With no living boss to call it in, a broken drone would just be left standing, so it dies
    // like another part.
    if (!RelDominator || RelDominator->IsDead()) return RealDeath();

    // Read before SetWorks clears the flag, so that a drone already broken is not reported as lost
    // a second time.
    const bool wasWorking = CanWorking();
    SetWorks(false);
    TreeFlag("DmgByThisTurn") = true;
    SuspendAllBehaviour();
    if (wasWorking) RelDominator->OnDroneLost(); // last: a knock-down calls the drones in
}

void DominatorUAV::RecycleByRecycleAction() {
    if (IsDead()) return;

    SuspendAllBehaviour();
    EnterDyingInLogic();
    ToggleSelfLogicCollider(false);
    ToggleRenderSort(false);
    Start(Leave());
    // The points are handed over while the drone still has them. One that was broken reports no
    // structure and so returns broken.
    if (RelDominator) RelDominator->UpdateEnemyDataBeforeRecycle(*this);
    if (!RecycleEffect) return;

    if (auto* effect = EffectPool().Spawn(*RecycleEffect, Position()).Find<EffectAnimObj>())
        effect->AssignSpriteRenderSort(-7);
}

Routine DominatorUAV::Leave() {
    co_await Seconds(0.25);
    // Either clip has to call AnimEventDespawn, as nothing else here removes the drone after it
    // has been called in.
    PlayBodyTargetAnimState(CanWorking() ? "ExitNormal" : "ExitDamage");
}

void DominatorUAV::AnimEventDespawn() { Despawn(Object()); }
