/*
 * Moves the player through a dash: a start picks the direction, spawns effects and sounds, and
 * runs one routine that sets the velocity frame by frame while it speeds up, holds and brakes.
 * DashStage is the state they share. Setting it to SpdDown, be it by the time limit or by
 * StopWork, makes the routine leave its first loop and brake; Null means that no dash is on.
 * DashCompleted ends a dash from any stage and takes back the flip ban, the velocity, the trails
 * and the looping sound.
 */
#include "actions/gear/engine_dash.h"

#include "abilities/gear_skill.h"
#include "actors/player/player.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "engine/tween/curve.h"
#include "equipment/basic_engine.h"
#include "game/audio/sound_effect_obj.h"
#include "game/effects/effect_anim_obj.h"
#include "ui/controls/player_sticks.h"

using engine::Vec2;

void AbAct_EngineTurningDash::Describe(engine::Fields<AbAct_EngineTurningDash>& fields) {
    using D = AbAct_EngineTurningDash;
    fields.Base<BasicAbAction>();
    fields.Add<&D::DashContinType, &D::DashMaxSpeed, &D::RiseNeedTime, &D::DashFixedLastTime,
               &D::BrakeNeedTime, &D::SpdUpCurve, &D::SpdDownCurve, &D::EffectByElect,
               &D::MinElectPercent>();
    fields
        .Add<&D::DashOriginVecType, &D::RelatedActToDecidedDashVec, &D::IfOppositeOriginVec,
             &D::IfCorrectEngineToward, &D::CanTurn, &D::DashRotateSpd, &D::CanFlipBodyWhenDash>();
    fields.Add<&D::BackFlameEffectPre, &D::BackFlameEffectTrans, &D::BackEffectIfTowardDashVec,
               &D::BackEffectIfFollow, &D::IfSetBackEffectParent, &D::TrailParticleEffectPreList,
               &D::TrailEffectPosList, &D::TrailSortType, &D::IfTrailEffectSyncDashVec,
               &D::NeedFlipIt, &D::TimeRate_CloseTrail, &D::OnDashEffect, &D::BrakeEffectPrefab,
               &D::BrakeEffectSpawnTrans, &D::m_PreSpawnBackFlameEffect,
               &D::m_PreTrailParticleEffect, &D::m_PreSpawnBrakeEffect>();
    fields.Add<&D::StartDashJetSEPre, &D::DashLoopSEPre, &D::BrakeSEPre, &D::DashLoopSEOriPitch,
               &D::DashLoopSEMaxPitch>();
}

void AbAct_EngineTurningDash::OnCreate() {
    // The check lets the trail list be warmed as a whole, empty entries included.
    const auto warm = [](const engine::Ref<engine::SceneObject>& effectPre) {
        if (effectPre) engine::Despawn(EffectPool().Spawn(*effectPre));
    };
    BodyEqAbAction::OnCreate();
    if (m_PreSpawnBackFlameEffect) warm(BackFlameEffectPre);
    if (m_PreTrailParticleEffect) std::ranges::for_each(TrailParticleEffectPreList, warm);
    if (m_PreSpawnBrakeEffect) warm(BrakeEffectPrefab);
}

// ---- The start

void AbAct_EngineTurningDash::ExecuteAction() {
    if (!MyEngine) return;

    // DashCompleted plays the brake sound itself, so both branches give one. It has to run before
    // the rest, since it clears the stage, the velocity and the trails that the new dash sets up
    // below.
    if (IsDashing())
        DashCompleted();
    else // each start is heard to brake, like a dash that gives way to the next one
        PlaySound(BrakeSEPre, Object().Position());
    AbActionState = StateOfAbAction::Running;
    DashStage = StageOfDash::SpdUp;
    m_CurDashVec = m_InputDashVec = IfOppositeOriginVec ? -OriginVec() : OriginVec();
    // An x of 0 counts as right. The engine turns before the effects spawn, because FlipIndex
    // reads the side it faces.
    if (IfCorrectEngineToward)
        MyEngine->FlipEngine(m_CurDashVec.x < 0 ? TowardOfEngine::Left : TowardOfEngine::Right);
    // The ban is tied to this object, and DashCompleted lifts it with the same one under the same
    // condition.
    if (!CanFlipBodyWhenDash) MyPlayer->BanCanFlipBodyByGo(Object());

    SpawnDashStartEffect();
    PlayDashSounds();
    m_dashing = Start(Dash(FixedTime()));
}

// Cases that break out of the switch, for want of an ability or by choice, end at the plain
// movement input.
Vec2 AbAct_EngineTurningDash::OriginVec() const {
    const BasicEngine& legs = *MyEngine;
    switch (DashOriginVecType) {
    case TypeOfDashOriginVec::AnyVec:
        break;
    case TypeOfDashOriginVec::NotBehind:
        // With the front at (1, 0), an input of (-0.6, 0.8) gives -0.6 and is replaced by the
        // front; (0, 1) gives 0 and is kept, as is a zero input.
        if (Dot(legs.InputMoveVec(), legs.Front()) >= 0) break;
        [[fallthrough]];
    case TypeOfDashOriginVec::OnlyFront:
        return legs.Front();
    case TypeOfDashOriginVec::CursorVec:
        return Joystick::Get<MovementJoystick>().Direction();
    case TypeOfDashOriginVec::TowardBESkillTargetPos:
        if (!m_RelBEActiveAb) break;
        return Normalized((m_RelBEActiveAb->SkillOrderedTargetPos - legs.Object().Position()).XY());
    case TypeOfDashOriginVec::SameAsAnotherDashAct:
        return RelatedActToDecidedDashVec ? RelatedActToDecidedDashVec->m_CurDashVec
                                          : m_InputDashVec;
    case TypeOfDashOriginVec::LastNotZeroInput:
        return legs.LastNotZeroInputMoveVec();
    }
    return legs.InputMoveVec();
}

// Seconds from the start to the brake.
float AbAct_EngineTurningDash::FixedTime() const {
    // No time that has passed reaches infinity, so such a dash brakes when StopWork asks for it,
    // or is cut off by DashCompleted.
    if (DashContinType == TypeOfDashContin::LastUntilBeFailedByOutside)
        return std::numeric_limits<float>::infinity();
    // A minimum of 1 would divide by zero below.
    if (!EffectByElect || MinElectPercent >= 1) return DashFixedLastTime;

    // The charge above the minimum is stretched to the full time: with 1 second, a minimum of 0.2
    // and a charge of 0.6, it is 0.4 / 0.8, or half a second. Below the minimum the result is
    // negative, and the dash brakes after its first frame.
    const float charge = MyPlayer->ElectricityValue() / MyPlayer->CurElecMaxLim;
    return DashFixedLastTime * (charge - MinElectPercent) / (1 - MinElectPercent);
}

// ---- On its way

engine::Routine AbAct_EngineTurningDash::Dash(float fixedTime) {
    // The stage is read again after each wait, so a brake that was asked for between two frames
    // takes hold before the next push.
    for (float passed = FrameTime(); DashStage != StageOfDash::SpdDown; passed += FrameTime()) {
        // Tested before the division by RiseNeedTime, so a rise time of 0 goes straight to full
        // speed.
        if (passed >= RiseNeedTime) DashStage = StageOfDash::ConstantSpd;
        float share = 1;
        if (DashStage == StageOfDash::SpdUp)
            share = SpdUpCurve ? SpdUpCurve->At(passed / RiseNeedTime) : passed / RiseNeedTime;
        // The floor of 1 applies before and after the rate: 0.5 at rate 2 gives 2, and 20 at rate
        // 0.01 gives 1. The share comes on top and may go below it.
        KeepDashing(share * std::max(std::max(DashMaxSpeed, 1.0f) * m_speedRate, 1.0f), share);

        co_await engine::NextFrame();
        if (passed >= fixedTime) EnterBrakeStage();
    }

    // The brake starts from the speed that was reached, which is less than the top speed if the
    // dash was stopped while it still sped up.
    const float speedOnEnterBrake = CurDashSpd;
    for (float passed = FrameTime(); passed < BrakeNeedTime; passed += FrameTime()) {
        const float t = passed / BrakeNeedTime;
        const float share = SpdDownCurve ? SpdDownCurve->At(t) : 1 - t;
        // A rate below 0.85 counts as 0.85, so with a brake of 0.3 seconds the trails stay for at
        // least 0.255. Later frames call this again, but find the list empty.
        if (t > std::max(TimeRate_CloseTrail, 0.85f)) DespawnDashTrail();
        KeepDashing(share * speedOnEnterBrake, share);
        co_await engine::NextFrame();
    }
    DashCompleted();
}

void AbAct_EngineTurningDash::KeepDashing(float speed, float pitchRate) {
    CurDashSpd = speed;
    MyPlayer->AssignRigiVelocity(MyEngine->AlongObstacle(m_CurDashVec) * speed, false);
    if (DashLoopSE)
        DashLoopSE->UpdateSEPitch(std::max(DashLoopSEMaxPitch * pitchRate, DashLoopSEOriPitch));
    if (IfTrailEffectSyncDashVec)
        for (const auto& trail : TrailPartiEffectList)
            if (trail) trail->SetEffectToward(m_CurDashVec);
    if (CanTurn) DashInput();
}

// Only a stick that is held at a slant steers it.
void AbAct_EngineTurningDash::DashInput() {
    static constexpr float k_leastSlant = 0.1f;
    // Otherwise the last target stays, and the dash goes on turning towards it after the stick is
    // let go. At 3 radians a second, a frame of 0.02 seconds turns it by up to 0.06.
    if (MyEngine->virtual_hvMin() >= k_leastSlant) m_InputDashVec = MyEngine->VirtualInputVec();
    m_CurDashVec =
        RotateTowards(m_CurDashVec, m_InputDashVec, std::max(DashRotateSpd, 1.0f) * FrameTime());
}

// ---- The end

void AbAct_EngineTurningDash::EnterBrakeStage() {
    static constexpr float k_dustLingers = 0.15f;

    // A dash may be failed while it brakes or after its end; without this a second cloud of dust
    // would spawn, or the stage would leave Null with no routine to bring it back.
    if (!IsDashing() || DashStage == StageOfDash::SpdDown) return;
    DashStage = StageOfDash::SpdDown;
    // The stage has changed by now, so a dash without dust brakes just the same.
    if (!BrakeEffectPrefab || !BrakeEffectSpawnTrans) return;

    EffectAnimObj& dust = SpawnEffectAtSpecPos(
        *BrakeEffectPrefab, BrakeEffectSpawnTrans->Position(), TypeOfEffectRenderSort::CoverOwner);
    dust.LastTime = BrakeNeedTime + k_dustLingers;
    dust.StarttoFollowTrans(*BrakeEffectSpawnTrans);
    dust.SyncRenderSortWithAnObj(*MyEngine);
}

// Reached from the end of the routine, from a new start and from outside. The first check makes a
// second call harmless: no second brake sound, and no flip ban lifted twice.
void AbAct_EngineTurningDash::DashCompleted() {
    if (!IsDashing()) return;

    // The routine stops before the velocity is cleared, or it could push the player again in a
    // later frame.
    m_dashing.Stop();
    DashStage = StageOfDash::Null;
    AbActionState = StateOfAbAction::ReadyOrFinished;
    CurDashSpd = 0;
    MyPlayer->AssignRigiVelocity({}, false);
    if (!CanFlipBodyWhenDash) MyPlayer->RecoverFlipBodyByGo(Object());

    DespawnDashTrail();
    if (OnDashEffect) OnDashEffect->SetActive(false);
    PlaySound(BrakeSEPre, Object().Position());
    StopSound(DashLoopSE);
}

// ---- What is seen and heard of it

int AbAct_EngineTurningDash::FlipIndex() const {
    return MyEngine->EngineToward() == TowardOfEngine::Left ? 2 : 1;
}

void AbAct_EngineTurningDash::SpawnDashStartEffect() {
    if (OnDashEffect) OnDashEffect->SetActive(true);
    // Prefabs and places are paired by index up to the shorter list: three prefabs with two places
    // give two trails.
    for (size_t i = 0; i < std::min(TrailParticleEffectPreList.size(), TrailEffectPosList.size());
         i++)
        if (TrailParticleEffectPreList[i] && TrailEffectPosList[i])
            SpawnTrail(*TrailParticleEffectPreList[i], *TrailEffectPosList[i]);
    if (!BackFlameEffectPre || !BackFlameEffectTrans) return;

    EffectAnimObj& flame = SpawnEffectAtSpecPos(
        *BackFlameEffectPre, BackFlameEffectTrans->Position(), TypeOfEffectRenderSort::CoverOwner);
    // An effect that is turned to the dash needs its upside down look corrected; one that isn't is
    // mirrored to the engine's side instead.
    if (BackEffectIfTowardDashVec) {
        flame.SetEffectToward(m_CurDashVec);
        flame.CorrectYAxisFlipByToward();
    } else
        flame.FlipOnXAxis(FlipIndex());
    if (BackEffectIfFollow) flame.StarttoFollowTrans(*BackFlameEffectTrans);
    if (IfSetBackEffectParent) flame.Object().SetParent(BackFlameEffectTrans.Get());
}

void AbAct_EngineTurningDash::SpawnTrail(const engine::SceneObject& trailPre,
                                         engine::SceneObject& place) {
    EffectAnimObj& trail = SpawnEffectAtSpecPos(trailPre, place.Position(), TrailSortType);
    if (NeedFlipIt) trail.FlipOnXAxis(FlipIndex());
    trail.StarttoFollowTrans(place);
    // Set once here; it follows later turns of the dash just when IfTrailEffectSyncDashVec is on.
    trail.SetEffectToward(m_CurDashVec);
    TrailPartiEffectList.emplace_back(&trail);
}

void AbAct_EngineTurningDash::DespawnDashTrail() {
    // A trail may be gone before the dash ends, hence the check.
    for (const auto& trail : TrailPartiEffectList)
        if (trail) trail->DisappearSelf();
    TrailPartiEffectList.clear();
}

void AbAct_EngineTurningDash::PlayDashSounds() {
    PlaySound(StartDashJetSEPre, Object().Position());
    // Kept, unlike the start sound, because KeepDashing changes its pitch and DashCompleted stops
    // it.
    DashLoopSE = PlaySoundOn(DashLoopSEPre, Object());
}
