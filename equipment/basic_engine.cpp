/*
 * Turns stick input into the mecha's velocity and tells its passives when it sets off and when it
 * stands. CheckMovementInput stores a direction and calls SetOff or Halt, and Movement puts that
 * direction on the player's body. A halt is not yet standing: it starts a timer, which OnFrame
 * advances until OnEnterStatic swaps the passives. The run state is kept on the player and in the
 * engine's animator, from which LeadArmor copies it to the armor. Dish adds a random slowdown.
 */
#include "equipment/basic_engine.h"

#include "abilities/buffs/buff.h"
#include "actors/player/player.h"
#include "data/tables/equipment_data.h"
#include "data/tables/mecha_data.h"
#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "engine/collision/body.h"
#include "engine/fields.h"
#include "equipment/basic_armor.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/flow/level/main_level_scene.h"
#include "ui/framework/window.h"

using engine::Vec2;
using ZoDirovu::Data::EquipmentData;

void BasicEngine::Describe(engine::Fields<BasicEngine>& fields) {
    using E = BasicEngine;
    fields.Base<BodyEquipment>();
    fields
        .Add<&E::LoopMoveSE, &E::m_rolls, &E::m_timeForStopMovingCheck, &E::m_SpriteAdjustLength>();
}

// ---- On and off the mecha

void BasicEngine::OnSpawned(engine::Pool& pool) {
    BodyEquipment::OnSpawned(pool);
    MySprite().SetLocalPosition({0, m_SpriteAdjustLength});
}

void BasicEngine::OnDespawned() {
    EndMoveSE();
    BodyEquipment::OnDespawned();
}

void BasicEngine::InitData(uint32_t eid) {
    BodyEquipment::InitData(eid);
    const auto& row = *EquipmentData::GetEngineDetailInfo(eid);
    m_maxCarryWeight = row.carryWeight;
    m_curMoveSpeed = m_maxSpeed = row.maxSpd;
    m_minSpeed = row.minSpd;
}

void BasicEngine::OnBeEquiped() {
    Player& player = *RelativePlayer();
    BodyEquipment::OnBeEquiped();
    MountOn(*player.EnginePos);
    MySprite().SetLocalPosition({});
    if (GetBasePoint()) player.ResetBasePointPosition(GetBasePoint()->Position());
    player.SetBaseSprite(&MySpriteRender());

    // New legs stand, and count as standing a moment later.
    m_stick = m_inputMoveVec = m_LastNotZeroInputMoveVec = {};
    m_movementState = StateOfMovement::Static;
    // Zero, unlike an empty optional, starts the standing check, so OnEnterStatic will start the
    // keep-static passives even if these legs never move.
    m_passedSMCheckTime = m_keepMovingTime = m_keepStaticTime = 0;
    PureStopMoving();

    BeginToWork();
    player.UpdatePropByEngine(*this);
    // Not Face, which does nothing when m_engineToward already has this value; new legs need their
    // scale and followers set in either case.
    FlipEngine(player.FacesLeft() ? TowardOfEngine::Left : TowardOfEngine::Right);
}

void BasicEngine::OnBeUnloaded() {
    PureStopMoving();
    // Halt only starts the standing check, and it is OnEnterStatic that would stop these passives,
    // too late for legs that are coming off.
    RelativePlayer()->StopOnKeepMovingPAb();
    MySprite().SetLocalPosition({0, m_SpriteAdjustLength});
    BodyEquipment::OnBeUnloaded();
    RelativePlayer()->SetBaseSprite(nullptr);
}

// ---- Load and speed

int BasicEngine::FreeMassThresold() const {
    // The armor counted is the one in the current mecha's table row, not the one worn, so changing
    // armor leaves this threshold alone.
    const auto& mechas = ZoDirovu::Data::MechaData::Instance();
    return Mass() +
           EquipmentData::GetMass(mechas.Fixed().At(mechas.CurrentMechaId)->relativeArmorId);
}

void BasicEngine::UpdateMoveSpeed() {
    static constexpr float k_slowestGait = 0.6f;

    Player& player = *RelativePlayer();
    const float speed =
        player.GlobalMoveSpeedRate * (m_maxSpeed * (1 - player.MoveSpeedPunishRate));
    m_curMoveSpeed = WithinLimits(speed, player.MoveSpeedLowerLim, player.MoveSpeedUpperLim);
    player.CurMoveSpeed = m_curMoveSpeed;
    // A speed of 2 out of 5 would play the legs at 0.4, so they get 0.6; there is no upper bound.
    // LeadArmor reads the value back from the animator, so it must come after.
    EquipmentAnim()->SetFloat("MoveSpeedRate",
                              std::max(m_curMoveSpeed / m_maxSpeed, k_slowestGait));
    LeadArmor();
}

void BasicEngine::LeadArmor() const {
    engine::Animator* armor = RelativePlayer()->ArmorAnim();
    if (!armor) return;
    armor->SetBool("Run", EquipmentAnim()->GetBool("Run"));
    armor->SetFloat("MoveSpeedRate", EquipmentAnim()->GetFloat("MoveSpeedRate"));
    armor->SetBool("Rolls", m_rolls);
}

// ---- Walking

void BasicEngine::CheckMovementInput(float input_x, float input_y) {
    const Player* player = RelativePlayer();
    if (!MainLevelScene::Instance()->IsOngoing() || !player || !player->IsFreeToAct()) return;

    m_stick = {input_x, input_y};
    if (!player->CanMove) return;

    m_inputMoveVec = Normalized(m_stick);
    if (m_inputMoveVec != Vec2()) m_LastNotZeroInputMoveVec = m_inputMoveVec;
    // A stick at (0.3, 0) becomes (1, 0) and gives 1; at (0.3, 0.3) it becomes about (0.71, 0.71)
    // and gives 0.71, which Movement multiplies into the speed.
    m_hvMaxSpeed = std::max(std::abs(m_inputMoveVec.x), std::abs(m_inputMoveVec.y));
    if (m_hvMaxSpeed >= MinEffectiveInputValue)
        SetOff();
    else
        Halt();

    if (CanTurnToward && m_inputMoveVec.x != 0)
        Face(m_inputMoveVec.x > 0 ? TowardOfEngine::Right : TowardOfEngine::Left);
}

// However little the stick is moved, it goes at full speed along an axis, and slower in between.
void BasicEngine::Movement() {
    Player& player = *RelativePlayer();
    if (!player.CanMove) return;
    player.m_rigid->SetVelocity(AlongObstacle(m_inputMoveVec) * (m_curMoveSpeed * m_hvMaxSpeed));
}

Vec2 BasicEngine::AlongObstacle(Vec2 way) const {
    const Player& player = *RelativePlayer();
    if (!player.HasCollideObs) return way;
    const Vec2 normal = Normalized(player.OnColliNormal);
    // Only a negative dot product, a way into the wall, is taken out. With normal (-1, 0), the way
    // (0.6, 0.8) has -0.6 and becomes (0, 0.8), while (-0.6, 0.8) stays whole.
    return way - normal * std::min(Dot(way, normal), 0.0f);
}

Vec2 BasicEngine::LastNotZeroInputMoveVec() const {
    return m_LastNotZeroInputMoveVec == Vec2() ? Front() : m_LastNotZeroInputMoveVec;
}

// Shifts the position itself, so neither CanMove nor AlongObstacle holds it back, and the run
// state does not change.
void BasicEngine::BeForcedToMove(Vec2 vec, float velocity) {
    engine::Body& body = *RelativePlayer()->m_rigid;
    body.SetPosition(body.Position() + Normalized(vec) * (FrameTime() * velocity));
}

void BasicEngine::SetOff() {
    PlayMoveSE();
    if (RelativePlayer()->PlayerMoveState == StateOfPlayerMove::Walk) return;

    ShowRunning(true);
    m_passedSMCheckTime.reset();
    OnPlayerStartMoving();
    // After a halt shorter than m_timeForStopMovingCheck the state is still Moving, so the
    // keep-moving passives and their time run on unbroken.
    if (m_movementState == StateOfMovement::Static) OnStartToMove();
}

void BasicEngine::Halt() {
    EndMoveSE();
    if (RelativePlayer()->PlayerMoveState == StateOfPlayerMove::Idle) return;

    ShowRunning(false);
    OnPlayerStopMoving();
    StartCheckIfStoppedMoving();
}

void BasicEngine::ShowRunning(bool runs) {
    RelativePlayer()->PlayerMoveState = runs ? StateOfPlayerMove::Walk : StateOfPlayerMove::Idle;
    EquipmentAnim()->SetBool("Run", runs);
    LeadArmor();
}

void BasicEngine::PureStopMoving() {
    Player& player = *RelativePlayer();
    Halt();
    ShowRunning(false); // also after a scripted walk, in which the player counts as idle
    player.m_rigid->SetVelocity({});
    m_hvMaxSpeed = 0;
    for (Equipment* part :
         std::initializer_list<Equipment*>{this, player.ArmorMode(), player.CurrentWeapon()})
        if (part) part->OnPlayerStopMoving();
}

void BasicEngine::StopMovingOnBanMove() {
    StartCheckIfStoppedMoving();
    // Movement sets no velocity once CanMove is false, so a walk has to be ended here or its last
    // velocity could linger on the body.
    if (RelativePlayer()->PlayerMoveState == StateOfPlayerMove::Walk) PureStopMoving();
}

void BasicEngine::Face(TowardOfEngine toward) {
    if (toward != m_engineToward) FlipEngine(toward);
}

void BasicEngine::FlipEngine(TowardOfEngine toward) {
    m_engineToward = toward;
    Object().SetLocalScale({Front().x, 1, 1});
    OnFlipBody(toward == TowardOfEngine::Right);
}

// ---- Moving and standing, as the passives see it

void BasicEngine::StartCheckIfStoppedMoving() {
    // A running check keeps its time, so repeated calls cannot put off the moment of standing.
    if (!m_passedSMCheckTime) m_passedSMCheckTime = 0;
}

void BasicEngine::OnFrame() {
    if (TotalState() == EquipmentState::Locked || Kelvane::Window::Current() ||
        MainLevelScene::Instance()->GameActionMode() != MainLevelScene::ActionModeOfGame::FightMode)
        return;

    if (m_passedSMCheckTime) CheckIfStoppedMoving();
    (m_movementState == StateOfMovement::Moving ? m_keepMovingTime : m_keepStaticTime) +=
        FrameTime();
}

void BasicEngine::CheckIfStoppedMoving() {
    // Needs a value in m_passedSMCheckTime. With the default 0.75 and frames of 0.25 seconds, the
    // third frame without input makes it standing.
    if (m_hvMaxSpeed >= MinEffectiveInputValue)
        m_passedSMCheckTime.reset();
    else if ((*m_passedSMCheckTime += FrameTime()) >= m_timeForStopMovingCheck)
        OnEnterStatic();
}

void BasicEngine::OnStartToMove() {
    m_movementState = StateOfMovement::Moving;
    m_keepMovingTime = m_keepStaticTime = 0;
    RelativePlayer()->StopOnKeepStaticPAb();
    RelativePlayer()->StartOnKeepMovingPAb();
}

void BasicEngine::OnEnterStatic() {
    m_movementState = StateOfMovement::Static;
    // The legs have stood this long already while the check ran.
    m_keepStaticTime = m_timeForStopMovingCheck;
    m_passedSMCheckTime.reset();
    RelativePlayer()->StopOnKeepMovingPAb();
    RelativePlayer()->StartOnKeepStaticPAb();
}

// ---- The sound of wheels

void BasicEngine::PlayMoveSE() {
    if (!m_SpawnedMoveSE && LoopMoveSE == AudioManager::LOOP_MOVE_SE_TYPE::WHEEL)
        m_SpawnedMoveSE = PlaySoundOn(AudioManager::Instance()->WheelEngineMove(), Object());
}

void BasicEngine::EndMoveSE() { StopSound(m_SpawnedMoveSE); }

// ---- Dish

void Dish::Describe(engine::Fields<Dish>& fields) {
    fields.Base<BasicEngine>();
    fields.Add<&Dish::SlowDownBuffPre, &Dish::EffectLastTime, &Dish::EffectValue,
               &Dish::EffectChance, &Dish::MinCheckBreak, &Dish::MaxCheckBreak>();
}

void Dish::SpecialInitAction() {
    BasicEngine::SpecialInitAction();
    // A second routine would draw stalls alongside the first, and only the one held in m_CheckCoro
    // could be stopped.
    if (!m_CheckCoro.IsRunning()) m_CheckCoro = Start(StallNowAndThen());
}

void Dish::SpecialUnloadAction() {
    BasicEngine::SpecialUnloadAction();
    m_CheckCoro.Stop();
    EndBuff(m_SpawnedBuff);
}

engine::Routine Dish::StallNowAndThen() {
    while (true) {
        // The next wait starts as soon as the buff is placed, not when it ends, so with a short
        // break a new one can come while the last still runs.
        co_await engine::Seconds(double(engine::Draws().Float(MinCheckBreak, MaxCheckBreak)));
        if (!engine::Draws().Chance(EffectChance)) continue;

        Player& player = *RelativePlayer();
        m_SpawnedBuff = player.PlaceBuff(*SlowDownBuffPre, player,
                                         {.effectValue = EffectValue, .duration = EffectLastTime});
    }
}
