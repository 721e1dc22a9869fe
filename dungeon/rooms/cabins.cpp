/*
 * Runs the two cabins of a dungeon through one shared set of parts: one brings the player in, the
 * other takes the player away. A cabin waits raised or hidden in part, then StartFallCabin sets
 * off the body's animation. After that the animation clips take over: they call the relays at the
 * end, which pass the call to their cabin. SpawnLandEffect puts the body on the ground and starts
 * the routine that opens the door, so a clip that doesn't raise its event stops the chain there.
 */
#include "dungeon/rooms/cabins.h"

#include "actors/player/player.h"
#include "dungeon/rooms/starting_rooms.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/audio/sound_effect_obj.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/level/round_recorder.h"
#include "game/stage/camera_controller.h"
#include "ui/screens/reward_window.h"

using engine::Seconds;
using engine::Vec3;

// ---- What they share

static void ShowIfThere(const CabinParts::Node& part, bool isShown = true) {
    // Parts may be left unset, and are then passed over. BodyAnim is the exception: it is used
    // unchecked throughout, so both cabins must have one.
    if (part) part->SetActive(isShown);
}

static void SpawnSmoke(const CabinParts::Node& effect, Vec3 place) {
    if (effect) EffectPool().Spawn(*effect, place);
}

void CabinParts::Describe(engine::Fields<CabinParts>& fields) {
    using P = CabinParts;
    fields.Add<&P::BodyAnim, &P::DoorAnim, &P::DoorSp, &P::BottomSprite, &P::LandRock01,
               &P::LandRock02, &P::RoofLight, &P::LandSmokeEffect01, &P::LandSmokeEffect02,
               &P::DoorSmokeEffect, &P::DoorSmokeTrans>();
}

// Prepares the parts for a fall. The door's animated object stays off until OpenDoor, and the door
// sprite is drawn at order 505 until LayDoorDown takes it to -1.
void CabinParts::WaitAbove(bool isRaised) const {
    static constexpr Vec3 k_above{0, 9.5f};
    static constexpr int k_beforeThePlayer = 505;

    ShowIfThere(BottomSprite, false);
    // The offset is local, and Land sets it back to zero. A cabin that isn't raised stays at its
    // place while the same "Fall" trigger plays.
    if (isRaised) BodyAnim->Object().SetLocalPosition(k_above);
    if (DoorAnim) DoorAnim->Object().SetActive(false);
    if (DoorSp) DoorSp->SetOrder(k_beforeThePlayer);
}

void CabinParts::Fall(const engine::Ref<SoundEffectObj>& sound, Vec3 place, bool shakes) const {
    BodyAnim->SetTrigger("Fall");
    PlaySound(sound, place);
    if (shakes)
        MainLevelScene::Instance()->MainCamControl().DoCameraShake({1, 1}, 40, 0.3f, 8, 0.3f);
}

// Undoes what WaitAbove did to the body and the bottom, but leaves the door hidden, since that
// belongs to OpenDoor. Zeroing the local position does no harm to a body that was not raised.
void CabinParts::Land(Vec3 place) const {
    BodyAnim->Object().SetLocalPosition({});
    for (const Node& part : {RoofLight, LandRock01, LandRock02, BottomSprite}) ShowIfThere(part);
    SpawnSmoke(LandSmokeEffect01, place);
    SpawnSmoke(LandSmokeEffect02, place);
}

// Finishes as soon as the trigger is given, not when the door has swung open. Callers that need
// the door down must await LayDoorDown afterwards.
engine::Routine CabinParts::OpenDoor(bool atOnce) const {
    if (!atOnce) co_await Seconds(1.2);
    BodyAnim->SetTrigger("OpenDoor");
    if (DoorAnim) DoorAnim->Object().SetActive(true);
}

engine::Routine CabinParts::LayDoorDown() const {
    static constexpr int k_onTheGround = -1;
    co_await Seconds(0.8);
    if (DoorSp) DoorSp->SetOrder(k_onTheGround);
}

void CabinParts::SpawnDoorSmoke() const {
    if (DoorSmokeTrans) SpawnSmoke(DoorSmokeEffect, DoorSmokeTrans->Position());
}

// ---- The one that brings the player

void OriRoomCabin::Describe(engine::Fields<OriRoomCabin>& fields) {
    using C = OriRoomCabin;
    fields.Base<BasicGizmos>();
    fields.Add<&C::m_parts, &C::PlayerBornTrans, &C::ChangeStartPos>();
}

// Runs at each spawn, so the waiting state is set up anew whenever the pool hands the cabin out.
void OriRoomCabin::OnSpawned(engine::Pool& pool) {
    BasicGizmos::OnSpawned(pool);
    m_parts.WaitAbove(ChangeStartPos);
}

// MyOriRoom must be set by now, which OriginDungRoom::InitWhenSpawned does. Entering the room
// comes first because it puts player and camera at the born point; the player is hidden there
// before the fall begins 0.1 seconds later.
engine::Routine OriRoomCabin::StartFallCabin() {
    MyOriRoom->OnPlayerEnterRoom();
    Player::Current()->HideCharacter();
    co_await Seconds(0.1);
    // ChangeStartPos, which decided whether the body was raised, also decides whether the camera
    // shakes.
    m_parts.Fall(MyOriRoom->CabinLandSEPre, Object().Position(), ChangeStartPos);
}

void OriRoomCabin::SpawnLandEffect() {
    m_parts.Land(Object().Position());
    Start(OpenCabinDoor(false));
}

// Skips Fall and Land altogether, so the music that otherwise begins with the door smoke has to be
// started here.
void OriRoomCabin::DirOpenDoor() {
    Start(OpenCabinDoor(true));
    OriginDungRoom::PlayPreHeatBGM();
}

// The player is placed and turned while still hidden, shown once the door gets its trigger, and
// given to the stage when the door lies flat. After a landing that takes 1.2 + 0.8 = 2 seconds;
// with atOnce it takes 0.8.
engine::Routine OriRoomCabin::OpenCabinDoor(bool atOnce) {
    Player& player = *Player::Current();
    player.AssignNewPosition(PlayerBornTrans->Position());
    player.AssignAvaToward(CharacterToward::Left);
    player.MoveInRenderSort();
    co_await m_parts.OpenDoor(atOnce);

    player.ShowCharacter();
    co_await m_parts.LayDoorDown();
    player.OnStageComplete(PartOfGame::InDungeon, false);
}

void OriRoomCabin::SpawnDoorSmoke() {
    m_parts.SpawnDoorSmoke();
    OriginDungRoom::PlayPreHeatBGM();
}

// ---- The one that fetches it

void BossRoomCabin::Describe(engine::Fields<BossRoomCabin>& fields) {
    using C = BossRoomCabin;
    fields.Base<InteractiveObj>();
    fields.Add<&C::m_parts, &C::SE_CabinLand, &C::ToNextLevelTip>();
}

void BossRoomCabin::OnSpawned(engine::Pool& pool) {
    InteractiveObj::OnSpawned(pool);
    // The presence of a door animator stands for the whole difference between the two kinds of
    // boss cabin: with one it is raised here and dropped later, without one it stays in place.
    m_parts.WaitAbove(bool(m_parts.DoorAnim));
}

// One without a door doesn't come from the sky.
engine::Routine BossRoomCabin::StartFallCabin() {
    co_await Seconds(1.3);
    const bool isDropped = bool(m_parts.DoorAnim);
    // Without a door there is neither sound nor shake, yet "Fall" is still triggered, so the
    // body's animator runs in both cases.
    m_parts.Fall(isDropped ? SE_CabinLand : nullptr, Object().Position(), isDropped);
}

void BossRoomCabin::SpawnLandEffect() {
    m_parts.Land(Object().Position());
    Start(OpenCabinDoor());
}

// The tip for the player isn't shown at the end of this routine but by OnDoorOpenComplete, which
// waits for the door's own clip.
engine::Routine BossRoomCabin::OpenCabinDoor() {
    co_await m_parts.OpenDoor(false);
    co_await m_parts.LayDoorDown();
}

void BossRoomCabin::OnDoorOpenComplete() { ShowIfThere(ToNextLevelTip); }

// An index other than 10, the default 0 included, leads to the next sub-level. With 10 the run
// ends: the round's record is closed first, if there is one, then the reward window opens, the way
// home begins, and saving is asked for last.
void BossRoomCabin::ActualInteractFunc() {
    MainLevelScene& level = *MainLevelScene::Instance();
    level.TogglePlayerActionPermit(false, Object()); // the next arrival lifts all bans
    if (NextLvIndex != k_afterTheFinalBoss) {
        level.MoveToNextSubLevel();
        return;
    }
    if (auto* round = level.CurrentRoundInformation()) round->EndRecord(true);
    Kelvane::Window::Get<RewardWindow>().Enter();
    level.BackToBornPlace(LeaveDungeonReason::DefeatedFinalBoss);
    level.WriteAllAsync();
}

// ---- Relays

void OriRoomCabinAnimEvent::Describe(engine::Fields<OriRoomCabinAnimEvent>& fields) {
    using R = OriRoomCabinAnimEvent;
    fields.Add<&R::MyCabin>();
    fields
        .Event<&R::SpawnLandEffect, &R::SpawnDoorSmoke, &R::DirOpenDoor, &R::OnDoorOpenComplete>();
}

// There is no DirOpenDoor among these events, as the boss cabin has no way to open without
// landing.
void BossRoomCabinAnimEvent::Describe(engine::Fields<BossRoomCabinAnimEvent>& fields) {
    using R = BossRoomCabinAnimEvent;
    fields.Add<&R::MyCabin>();
    fields.Event<&R::SpawnLandEffect, &R::SpawnDoorSmoke, &R::OnDoorOpenComplete>();
}

void OriRoomPoorRobAnimEvent::Describe(engine::Fields<OriRoomPoorRobAnimEvent>& fields) {
    using R = OriRoomPoorRobAnimEvent;
    fields.Base<GizmosAnimEvent>();
    fields.Add<&R::MyOriRoom>();
    fields.Event<&R::PlayCabinFallingSE, &R::StartOriRoomCabinShow>();
}

void OriRoomPoorRobAnimEvent::PlayCabinFallingSE() { MyOriRoom->PlayCabinFallingSE(); }
void OriRoomPoorRobAnimEvent::StartOriRoomCabinShow() { MyOriRoom->ShowCabinLand(); }
