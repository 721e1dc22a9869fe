/*
 * Moves the mecha through its engine, or by a tween when it is led, and keeps its automata beside
 * it. Move renews CanMove before the engine gets the input; without an engine there is no walking.
 * AutoMove bans the player's acts for as long as the tween lasts and gives them back on arrival.
 * AssignNewPosition sets a place at once and gathers the automata there, and AutoMove ends with it
 * too.
 */
#include "actors/player/player.h"

#include "abilities/buffs/buff.h"
#include "data/tables/buff_prefab_base.h"
#include "dungeon/dungeon_room.h"
#include "enemies/automata/automata.h"
#include "enemies/automata/automata_manager.h"
#include "engine/animation/animator.h"
#include "equipment/basic_engine.h"
#include "game/flow/level/main_level_scene.h"

// How the mecha walks and is carried, and the automata that go with it.

void Player::Move(engine::Vec2 input) {
    if (!EngineMode()) return;
    // Judged anew on each call, before the input is handed on, so a ban or the end of the level
    // counts at once.
    JudgeCanMove();
    EngineMode()->CheckMovementInput(input.x, input.y);
    EngineMode()->Movement();
}

void Player::JudgeCanMove() {
    CanMove =
        MoveConditionByGO() && MainLevelScene::Instance()->IsOngoing() && CharacterInitCompleted;
}

void Player::StopMoving() {
    AvaWithIndeWeapon::StopMoving();
    if (EngineMode()) EngineMode()->PureStopMoving();
}

void Player::StopMovingSE() {
    if (EngineMode()) EngineMode()->EndMoveSE();
}

void Player::BeForcedKeepMoving(engine::Vec2 vec, float velocity) {
    if (IsAlive()) AvaWithIndeWeapon::BeForcedKeepMoving(vec, velocity);
}

void Player::AutoMove(engine::Vec3 targetPos, float moveTime,
                      std::optional<CharacterToward> toward) {
    if (!m_autoMove.IsPlaying()) { // or it goes on from the walk that this one replaces
        ToggleWeaponRotHUD(false);
        TogglePlayerActionPermit(false, Object());
    }
    SetWalkAnimator();
    // The old walk ends here without its arrival. Its ban was kept above and is lifted by the
    // arrival of the new one, so one ban meets one permit.
    m_autoMove.Kill();
    m_autoMove = engine::Tween(this)
                     .To(PositionOf(Object()), targetPos.XY(), moveTime, engine::Ease::Linear)
                     .Then([this, targetPos] {
                         SetIdelAnimator();
                         ToggleWeaponRotHUD(true);
                         TogglePlayerActionPermit(true, Object());
                         // The tween moved only x and y. This sets the whole position, depth
                         // included, and brings the automata along.
                         AssignNewPosition(targetPos);
                     });
    // Without a direction it keeps the facing that it had.
    if (!toward) return;
    AutoRotWeaponAndToward(*toward);
    FlipEngine(*toward);
}

void Player::FlipEngine(CharacterToward toward) {
    if (!EngineMode()) return;
    EngineMode()->FlipEngine(toward == CharacterToward::Left ? TowardOfEngine::Left
                                                             : TowardOfEngine::Right);
}

// ---- The animators of armor and engine

void Player::SetBodyAnimBool(std::string_view name, bool value) {
    // Armor and engine get the same flag so that they stay in step; a part that is missing or has
    // no animator is passed over.
    for (engine::Animator* animator : {ArmorAnim(), EngineAnim()})
        if (animator) animator->SetBool(name, value);
}

void Player::SetWalkAnimator() { SetBodyAnimBool("Run", true); }
void Player::SetLockedAnimator() { SetBodyAnimBool("EnterLocked", true); }

// Standing is both flags off, so this ends the locked pose as well as a walk.
void Player::SetIdelAnimator() {
    SetBodyAnimBool("EnterLocked", false);
    SetBodyAnimBool("Run", false);
}

engine::Routine Player::EnterAndStand() {
    AssignAvaToward(CharaToward);
    co_await engine::Seconds(0.5);
    // Only the lock is cleared after the half second: a walk begun in the meantime goes on.
    SetBodyAnimBool("EnterLocked", false);
}

// ---- From room to room

void Player::AssignNewPosition(engine::Vec3 position) {
    AvaWithIndeWeapon::AssignNewPosition(position);
    // Position() is read after the base has set it, and the manager's object is moved before the
    // automata are placed.
    AutomataManager::Instance().Object().SetPosition(Position());
    PlaceAllAmBackToPlayer();
}

void Player::TransToRoom(DungeonRoom* room) {
    AvaWithIndeWeapon::TransToRoom(room);
    // A null room is passed to the base but has nothing to enter. A room already explored isn't
    // entered a second time.
    if (room && !room->HasBeenExplored) room->OnPlayerEnterRoom();
}

void Player::HurryBetweenFights() {
    // The buff already held is the guard: calling this again adds no second one.
    if (!SpdUpAfterClear || m_SpawnedOutBattleSpdBuff) return;
    const auto& buffs = ZoDirovu::Data::BuffPrefabBase::Instance();
    m_SpawnedOutBattleSpdBuff =
        PlaceBuff(*buffs.OutBattleSpdBuffPre, *this, {.effectValue = buffs.OutBattleSpdBuffValue});
}

void Player::StopHurrying() { EndBuff(m_SpawnedOutBattleSpdBuff); }

void Player::OnPlayerLeaveCurRoom() { ForEachPart(Parts::All, &Equipment::OnPlayerLeaveCurRoom); }

// ---- Its automata

void Player::OnSummonMyAutomata(Automata& am) {
    // Added before the passives are told, so they find it in the list. On recycling it is the
    // other way round: they are told once it is gone.
    MyAutomataList.Add(am);
    if (am.TriggerOnSummonPAb()) TellOfAutomata(TypeOfTriggerAction::OnSummonAM, am);
}

void Player::OnRecycleMyAutomata(Automata& am) {
    MyAutomataList.Remove(am);
    TellOfAutomata(TypeOfTriggerAction::OnRecycleAM, am);
}

void Player::PlaceAllAmBackToPlayer() {
    // Those that are recycled when their owner enters a new room are left where they are.
    for (Automata& am : MyAutomataList)
        if (!am.IfRecycleOnOwnerEnterNewRoom) am.SetPlaceNearToPlayer();
}

void Player::AmActionOnOwnerEnterNewRoom() {
    for (Automata& am : MyAutomataList) am.OnOwnerEnterNewRoom();
}

void Player::DespawnAllMyAutomata() {
    for (Automata& am : MyAutomataList) am.Death();
    MyAutomataList.Clear();
}

void Player::FlipBodyByToward(int typeIndex) {
    AvaWithIndeWeapon::FlipBodyByToward(typeIndex);
    if (!CanFlipBody) return;
    // The group is mirrored as a whole through its x scale; after that, only the automata that
    // follow the player are told to turn.
    AutomataManager::Instance().AttendentAmGroupTrans->SetLocalScale({Side(), 1, 1});
    for (Automata& am : MyAutomataList)
        if (am.FollowsPlayer()) am.FlipWithPlayerToward();
}
