/*
 * Carries out the actions that play sounds, shake the camera, spin objects, leave afterimages,
 * switch animation clips, blow debris about and reveal things on the map and screen. Describe
 * names the fields of a class, those of its base first, and ExecuteAction does the work. The short
 * actions hand over to a game service and are done. Sounds, spins and afterimages go on after the
 * call, so StopWork ends them, and Undo takes back what an action has changed.
 */
#include "actions/looks/stage_actions.h"

#include "actors/player/player.h"
#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/audio/sound_effect_obj.h"
#include "game/effects/effect_anim_obj.h"
#include "game/effects/effect_collider.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "ui/map/little_map_manager.h"

void AbActSpawnSoundEffect::Describe(engine::Fields<AbActSpawnSoundEffect>& fields) {
    using A = AbActSpawnSoundEffect;
    fields.Base<BasicAbAction>();
    fields.Add<&A::SFXPrefab, &A::SpawnPos, &A::IfFollowSpawnPos, &A::AssignedDespawnType,
               &A::IfDespawnOnFailure>();
}

void AbActSpawnSoundEffect::ExecuteAction() {
    // SpawnPos comes first, then the owner, then the action's own object, so that an action
    // without an owner can still be heard.
    engine::SceneObject& source = SpawnPos     ? *SpawnPos
                                  : MyAvaOwner ? MyAvaOwner->Object()
                                               : Object();
    SpawnedSFX = PlaySound(SFXPrefab, source.Position());
    if (!SpawnedSFX) return;

    SpawnedSFX->AssignPlayType(AssignedDespawnType);
    if (IfFollowSpawnPos) SpawnedSFX->StartToFollowTargetObj(source);
}

void AbActSpawnSoundEffect::StopWork() {
    // A sound that plays once may run out after a failure unless IfDespawnOnFailure is set. A loop
    // has no end of its own.
    if (IfDespawnOnFailure || Loops()) StopSound(SpawnedSFX);
}

void AbActSpawnSoundEffect::OnDespawned() {
    if (Loops()) StopWork(); // nobody else would ever end it
    BasicAbAction::OnDespawned();
}

void AbActCameraShake::Describe(engine::Fields<AbActCameraShake>& fields) {
    using A = AbActCameraShake;
    fields.Base<BasicAbAction>();
    fields.Add<&A::ShakeDirType, &A::ShakeValueInEachDir, &A::MinXValue, &A::MaxXValue,
               &A::MinYValue, &A::MaxYValue, &A::ShakeSpd, &A::ShakeDis, &A::ShakeNum>();
}

void AbActCameraShake::ExecuteAction() {
    // FIXED takes this value as it is. RANDOM draws x and y anew at each start, so equal limits
    // pin an axis: 0 to 0 for x leaves a vertical shake.
    engine::Vec3 range = ShakeValueInEachDir;
    if (ShakeDirType == SHAKE_DIRECTION_TYPE::RANDOM)
        range = {engine::Draws().Float(MinXValue, MaxXValue),
                 engine::Draws().Float(MinYValue, MaxYValue)};
    MainLevelScene::Instance()->MainCamControl().DoCameraShake(range, ShakeSpd, ShakeDis, ShakeNum);
}

// ---- Spinning

void AbActRotateATrans::Describe(engine::Fields<AbActRotateATrans>& fields) {
    using A = AbActRotateATrans;
    fields.Base<BasicAbAction>();
    fields.Add<&A::TargetTrans, &A::RotateSpd, &A::ClockToward, &A::IfRecoverOriRotationOnFail>();
}

void AbActRotateATrans::InitAbActionProperty() {
    // Noted at the first binding only, because a later one may find the object already turned by
    // the spin.
    if (TargetTrans && !m_originAngle) m_originAngle = TargetTrans->LocalAngle();
}

void AbActRotateATrans::ExecuteAction() {
    const bool facesLeft = MyAvaOwner && MyAvaOwner->FacesLeft();
    // Facing left reverses the sense: ClockWise at 60 degrees a second then turns by -60, and
    // NegClockWise by +60.
    const bool grows = (ClockToward == TowardOfClock::ClockWise) != facesLeft;

    AbActionState = StateOfAbAction::Running;
    // A spin left from an earlier start would add its speed to the new one.
    StopRoutines();
    Start(Spin(grows ? RotateSpd : -RotateSpd));
}

engine::Routine AbActRotateATrans::Spin(float degreesPerSecond) {
    while (true) {
        co_await engine::NextFrame();
        // The target may have gone or the action ended during the wait, so both are checked before
        // the angle is touched.
        if (!TargetTrans || !IsRunning()) co_return;
        TargetTrans->SetAngle(TargetTrans->Angle() + degreesPerSecond * FrameTime());
    }
}

void AbActRotateATrans::StopWork() {
    // This state is what ends Spin. It checks the state before it writes, so it cannot overwrite
    // the angle that Undo puts back.
    AbActionState = StateOfAbAction::ReadyOrFinished;
    UndoOnce();
}

void AbActRotateATrans::Undo() {
    if (IfRecoverOriRotationOnFail && TargetTrans && m_originAngle)
        TargetTrans->SetLocalAngle(*m_originAngle);
}

// ---- Afterimages, poses and gusts

void AbActSpawnAvaShadow::Describe(engine::Fields<AbActSpawnAvaShadow>& fields) {
    using A = AbActSpawnAvaShadow;
    fields.Base<BasicAbAction>();
    fields.Add<&A::SpawnType, &A::FakeImageColor, &A::FakeImageLastTime, &A::FakeImageAlpha,
               &A::ContinTime, &A::BreakTime>();
}

engine::Routine AbActSpawnAvaShadow::LeaveImages() {
    // The lower limits keep a setting of 0 from leaving an image every frame. With a ContinTime of
    // 0.3 and a BreakTime of 0.1, images come at about 0, 0.1 and 0.2 seconds, and at 0.3 if the
    // frame falls in time.
    const double end = Now() + double(std::max(ContinTime, 0.1f));
    do {
        MyPlayer->SpawnColorFakeImageOnce(FakeImageColor, FakeImageAlpha, FakeImageLastTime, true);
        if (SpawnType == TypeOfSpawn::Once) co_return;
        co_await engine::Seconds(double(std::max(BreakTime, 0.05f)));
    } while (MyPlayer && Now() <= end);
}

void AbActChangeAnimClip::Describe(engine::Fields<AbActChangeAnimClip>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActChangeAnimClip::TargetAnim, &AbActChangeAnimClip::TargetClipName>();
}

void AbActChangeAnimClip::ExecuteAction() { TargetAnim->Play(TargetClipName); }

void AbActBlowPieceGizFly::Describe(engine::Fields<AbActBlowPieceGizFly>& fields) {
    using A = AbActBlowPieceGizFly;
    fields.Base<BasicAbAction>();
    fields.Add<&A::Pre_PhyCollider, &A::EffectRange, &A::ForceInCenter, &A::RangeParam>();
}

void AbActBlowPieceGizFly::ExecuteAction() {
    static constexpr float k_lifeTime = 0.05f;
    // The gust comes from a pool, so its range, force and life are set again at each spawn.
    engine::SceneObject& gust = EffectPool().Spawn(*Pre_PhyCollider, Object().Position());
    gust.Find<EffectCollider>()->InitEffectCollider(EffectRange, ForceInCenter, RangeParam,
                                                    k_lifeTime);
}

// ---- Map and screen

void AbActShowWholeMap::ExecuteAction() { LittleMapManager::ShowWholeMap(); }
void AbActShowWholeMap::Undo() { LittleMapManager::HideUnexploredRoom(); }

void AbActTriggerEnemyPosTip::ExecuteAction() {
    // There may be no battle display at the moment, and then there is nothing to switch.
    if (auto* hud = BattleInfoShowMng::Find()) hud->SOEnemyPosTip();
}

void AbActTriggerEnemyPosTip::Undo() {
    if (auto* hud = BattleInfoShowMng::Find()) hud->SOffEnemyPosTip();
}
