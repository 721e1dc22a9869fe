/*
 * Ways into other levels: a transporter to the next sub-level, and an area that walks the player
 * to a rocket or takes it out of sight. Both start from an interaction or an outside call and wait
 * on timed steps. What may have changed during a wait is checked after it.
 */
#include "world/transport/level_entrances.h"

#include "actors/player/player.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "foundation/flow/async_util.h"
#include "game/flow/level/main_level_scene.h"
#include "game/hall/born_place.h"
#include "game/hall/born_place_manager.h"
#include "world/transport/carrying.h"

// ---- SublevelTransporter

void SublevelTransporter::Describe(engine::Fields<SublevelTransporter>& fields) {
    using T = SublevelTransporter;
    fields.Base<InteractiveObj>();
    fields.Add<&T::m_AnimName_EnterName, &T::m_PlayerArrivePos, &T::PortalLab>();
}

// The task is static and gets a SpawnRef instead of using this, so it can tell afterwards whether
// the same life goes on.
void SublevelTransporter::ActualInteractFunc() { MoveOnAndLock(this); }

// After the move it may be in its next life, and serve the new sub-level.
engine::Task<> SublevelTransporter::MoveOnAndLock(engine::SpawnRef<SublevelTransporter> self) {
    co_await MainLevelScene::Instance()->MoveToNextSubLevel();
    if (!self) co_return;
    // Reached only if the transporter wasn't respawned during the move, so a new life keeps its
    // permit.
    self->ToggleInteractPermit(false, self->Object());
    self->m_interObjState = StateOfInterObj::Inactive;
}

void SublevelTransporter::Show(bool isShown) {
    MainSpAnimator->Object().SetActive(isShown);
    if (PortalLab) PortalLab->SetActive(isShown);
    if (isShown) PlayTargetStateAnim(m_AnimName_EnterName, 0);
}

void SublevelTransporter::HideAndShow(float waitTime) {
    Hide();
    // The callback holds a bare this, so it is tied to the present life of the object.
    Kelvane::AsyncUtil::Invoke(
        waitTime, [this] { Show(true); }, false, engine::ListenerOwner::ForThisLife(this));
}

// ---- LevelEntranceTriggerArea

void LevelEntranceTriggerArea::Describe(engine::Fields<LevelEntranceTriggerArea>& fields) {
    using A = LevelEntranceTriggerArea;
    fields.Base<InteractiveObj>();
    fields.Add<&A::TargetEnterLevel, &A::AutoMoveTrans, &A::AutoMoveTime>();
}

// The player is not free from the walk to the end of the launch.
bool LevelEntranceTriggerArea::CheckInteractCondition() const {
    // The running routine is checked as well, so a second interaction can't begin another walk.
    return InteractiveObj::CheckInteractCondition() && !m_entering.IsRunning() &&
           RelativePlayer()->IsFreeToAct();
}

void LevelEntranceTriggerArea::ActualInteractFunc() {
    ToggleOutLine(false);
    m_entering = Start(TriggerEnterTargetLevel());
}

engine::Routine LevelEntranceTriggerArea::TriggerEnterTargetLevel() {
    static constexpr double k_untilTheCabinIsShut = 0.4;

    RelativePlayer()->AutoMove(AutoMoveTrans->Position(), AutoMoveTime, CharacterToward::Left);
    co_await engine::Seconds(double(AutoMoveTime));
    // The walk happens in any case; the launch needs both the dungeon as target and the player
    // still at the born place.
    if (TargetEnterLevel != TargetLevelOfEnter::Dungeon ||
        MainLevelScene::Instance()->GamePart() != PartOfGame::AtBornPlace)
        co_return;

    BornPlaceManager::BornPlaceMIns()->TheBornPlace()->LaunchRocketAndEnterDungeon();
    // The player is hidden 0.4 seconds after the launch begins, and stays visible until then.
    co_await engine::Seconds(k_untilTheCabinIsShut);
    RelativePlayer()->HideCharacter();
}

void LevelEntranceTriggerArea::TriggerByFirstEnter() {
    if (!Carrying::IsUnderWay()) Start(TakeThePlayerAway());
}

engine::Routine LevelEntranceTriggerArea::TakeThePlayerAway() {
    static constexpr engine::Vec3 k_outOfSight{-30, -30};

    // Asks for no extra bans, so the map and the weapon marker are left alone.
    const Carrying carrying(Object(), {});
    // Called on the player and not through Hide, because End would then show it again when this
    // routine is over.
    RelativePlayer()->MoveOutRenderSort(); // for whoever puts it down again
    carrying.PutDown(k_outOfSight);
    MainLevelScene::Instance()->SpawnPlayerTransportEffect(k_outOfSight);
    // Keeps the carrying, and so its bans, alive for 0.75 seconds; after that the player stays at
    // the far place.
    co_await engine::Seconds(0.75);
}

// ---- PuzzleSwitch_ZeroOrOne

void PuzzleSwitch_ZeroOrOne::Describe(engine::Fields<PuzzleSwitch_ZeroOrOne>& fields) {
    using S = PuzzleSwitch_ZeroOrOne;
    fields.Base<InteractiveObj>();
    fields.Add<&S::CurOpenStateFlag, &S::LinkedSwitchList, &S::TargetStateForLinkedSwitch>();
}
