/*
 * Fires one shot or a fan of them, shows the flash, sound and camera shake, and can keep hold of
 * what it fired. Fire empties the list of remembered shots before it launches, and the later steps
 * work on that list. For held shots a routine runs each frame, which watches the muzzle for walls
 * and switches the shots' collision on and off in turns. StopWork ends this routine and may
 * recycle the shots.
 */
#include "actions/launch/gun_action.h"

#include "actors/avatar/basic_avatar.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "game/audio/sound_effect_obj.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "projectiles/kinds/laser_ray_pro.h"

static constexpr float k_shortestJudgeWindow = 0.05f;

void GunAction::Describe(engine::Fields<GunAction>& fields) {
    using G = GunAction;
    fields.Base<LaunchAction>();
    fields.Add<&G::ProSpreadStyle, &G::ScatterProNum, &G::ScatterAngle,
               &G::ScatterAngleRandomIntensity, &G::IfKeepCheckLaunchPosInObs,
               &G::IfBreakToggleProAtkDuringWork, &G::ProJudgeOpenTime, &G::ProJudgeCloseTime,
               &G::LaunchEffectPre, &G::EffectSpawnTrans, &G::IfEffectFollowSpawnPos,
               &G::LaunchSFXPre, &G::IfRandomShakeToward, &G::ShakeSpeed, &G::ShakeDistance,
               &G::ShakeNumber>();
}

void GunAction::InitAbActionProperty() {
    LaunchAction::InitAbActionProperty();
    ScatterProNum = std::max(ScatterProNum, 2);
    // With a window of zero the collision would be switched on each frame, so both windows get a
    // lower bound.
    ProJudgeOpenTime = std::max(ProJudgeOpenTime, k_shortestJudgeWindow);
    ProJudgeCloseTime = std::max(ProJudgeCloseTime, k_shortestJudgeWindow);
}

void GunAction::StopWork() {
    m_holding.Stop();
    if (IfBreakToggleProAtkDuringWork && IsRunning())
        AbActionState = StateOfAbAction::ReadyOrFinished;
    if (m_endsShotsWithIt || HoldsItsShots()) RecycleSpawnedPro();
}

// ---- One shot or a fan

// So that a fan doesn't fly as a wall.
static void RandomReduceProSpd(BasicProjectile& shot) {
    // About half of the shots lose 5 to 12 percent of their speed. The rate is drawn for the
    // others too and then not used.
    const bool isSlowed = engine::Draws().Chance(0.5f);
    const float rate = engine::Draws().Float(0.05f, 0.12f);
    if (isSlowed) shot.UpdateProSpdByRate(AbstractProjectile::TypeOfProExtraRate::Reduce, rate);
}

void GunAction::Fire(engine::Vec3 place, engine::Vec2 toward) {
    // Empties the list so that the slowing below, and a later stop, reach only the shots of this
    // firing.
    ForgetShots();
    m_firedFrom = place;
    m_firedToward = toward;
    if (IsSingleShot()) return LaunchThePro(place, toward);

    for (int i = 0; i < ScatterProNum; i++) LaunchThePro(place, Rotated(toward, ScatterTurn(i)));
    if (m_slowsScatter) ForEachShot(RandomReduceProSpd);
}

float GunAction::ScatterTurn(int index) const {
    return -ScatterAngle / 2 + ScatterStep() * float(index) * (1.5f + ScatterJitter() / 2);
}

// An intensity of 1 gives values from -0.8 to 0.8, and 0.5 gives -0.4 to 0.4; intensities outside
// 0 to 1 are clamped.
float GunAction::ScatterJitter() const {
    const float most = 0.8f * std::clamp(ScatterAngleRandomIntensity, 0.0f, 1.0f);
    return engine::Draws().Float(-most, most);
}

void GunAction::SetUpShot(BasicProjectile& shot, engine::Vec2) {
    GrantPiercingAndBounces(shot);
    // Tracking is only ever switched on here; a shot that tracks by itself keeps doing so when the
    // flag is off.
    if (IfAutoTrack) shot.SetIfCanTrack(true);
}

// ---- Flash, bang and kick

EffectAnimObj* GunAction::ShowLaunchEffect(TypeOfEffectRenderSort sort, bool isMirrored) {
    // Without an effect or a place for it there is nothing to show, so callers must expect null.
    if (!LaunchEffectPre || !EffectSpawnTrans) return nullptr;

    auto& effect = SpawnEffectAtSpecPos(*LaunchEffectPre, EffectSpawnTrans->Position(), sort);
    effect.SetEffectToward(EffectSpawnTrans->Right());
    effect.FlipOnYAxis(isMirrored ? 2 : 1);
    return &effect;
}

SoundEffectObj* GunAction::PlayLaunchSound(engine::Vec3 place) const {
    return PlaySound(LaunchSFXPre, place);
}

void GunAction::FireShake() const {
    if (ShakeSpeed == 0) return;

    const engine::Vec2 way =
        IfRandomShakeToward ? Normalized(engine::Draws().InUnitDisc()) : ShakeToward();
    MainLevelScene::Instance()->MainCamControl().DoCameraShake(way, ShakeSpeed, ShakeDistance,
                                                               ShakeNumber);
}

// ---- Shots that it keeps hold of

void GunAction::KeepHoldOfShots() {
    if (!HoldsItsShots()) return;

    AbActionState = StateOfAbAction::Running;
    // An earlier routine is stopped even if no new one is needed. Without a wall check or toggling
    // there is no work per frame, yet the action still counts as running.
    m_holding.Stop();
    if (IfKeepCheckLaunchPosInObs || IfBreakToggleProAtkDuringWork) m_holding = Start(HoldShots());
}

engine::Routine GunAction::HoldShots() {
    bool isOpen = true;
    float timeInWindow = 0;
    for (;;) {
        co_await engine::NextFrame();
        if (m_followsMuzzle && IfKeepCheckLaunchPosInObs) CheckFirePosIfInObsDuringProFollow();
        // The clock of the window stands still while there are no shots, so an empty list uses up
        // no time.
        if (!IfBreakToggleProAtkDuringWork || SpawnedProList().empty()) continue;

        timeInWindow += FrameTime();
        if (timeInWindow < (isOpen ? ProJudgeOpenTime : ProJudgeCloseTime)) continue;
        // Time beyond the window is dropped, not carried over: with a window of 0.1 and frames of
        // 0.03, the switch comes on the fourth frame at 0.12, and the next window starts from 0.
        timeInWindow = 0;
        isOpen = !isOpen;
        ToggleSpawnedProAtkJudge(isOpen);
    }
}

// A muzzle in a wall marks head rays in any case, but other bullets only if walls stop this
// action's shots. Once the muzzle is free, the mark is taken off both. Shots that are neither are
// left alone.
void GunAction::CheckFirePosIfInObsDuringProFollow() {
    const bool isInWall = CheckProSpawnPosObs(WatchedMuzzle());
    ForEachShot([&](BasicProjectile& shot) {
        const LaserRayPro* ray = shot.As<LaserRayPro>();
        const bool isHeadRay = ray && ray->IsHeadRay();
        if (!isHeadRay && !shot.IsBullet()) return;

        if (!isInWall)
            shot.SetAsNotSpawnInObs();
        else if (isHeadRay || m_wallsStopShots)
            shot.SetAsSpawnInObs();
    });
}

void GunAction::ToggleSpawnedProAtkJudge(bool opens) {
    bool anyCanHit = false;
    ForEachShot([&](BasicProjectile& shot) {
        shot.ToggleProCollision(opens);
        // Asked after the collision is switched, so the answer reflects the new state. One shot
        // that can hit is enough.
        anyCanHit |= shot.CanJudgeTrigger();
    });
    if (opens) OnJudgementReopened(anyCanHit);
}

// Each reopened window acts like a fresh attack, with its own shake and its own trigger for the
// owner's attack passives, but only if some shot can hit.
void GunAction::OnJudgementReopened(bool anyCanHit) {
    if (!anyCanHit) return;

    FireShake();
    if (MyAvaOwner) MyAvaOwner->TriggerOnAtkPAb(SpawnedProList());
}
