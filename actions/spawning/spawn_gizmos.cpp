/*
 * Picks a starting place for an ability's gizmos, decides how many to make and spawns them from a
 * pool, either within one call or spread over time by a routine. The condition check works out the
 * place first and leaves it in m_spawnedPos, which the straying, the effect, the gizmo and the
 * sound then share, so the check has to pass before the action executes. SpawnOne does the work
 * for a single gizmo and calls the virtual hooks in a fixed order.
 */
#include "actions/spawning/spawn_gizmos.h"

#include "abilities/midway_record.h"
#include "abilities/passive_ability.h"
#include "dungeon/dungeon_room.h"
#include "enemies/abilities/basic_enemy_ability.h"
#include "enemies/enemy.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/pool.h"
#include "foundation/collections/sequences.h"
#include "game/audio/sound_effect_obj.h"
#include "projectiles/basic_projectile.h"
#include "world/pieces_gizmos.h"

using namespace engine;
using Kelvane::Utility::EnumerableExtensions::PickRandom;

static constexpr int k_mostGizmosAtOnce = 20;

// An empty reference becomes nullopt, which FindStart hands on, so that the check fails and
// nothing is spawned.
template <class Thing> static std::optional<Vec3> PlaceOf(const Thing& thing) {
    return thing ? std::optional(thing->Object().Position()) : std::nullopt;
}

void AbActSpawnGizmos::AbActSpawnGizmosSaveData::Describe(
    Fields<AbActSpawnGizmosSaveData>& fields) {
    using S = AbActSpawnGizmosSaveData;
    fields.Base<BasicAbActionSaveData>();
    // A record leaves out the references and the two render sorts that the action itself
    // describes. A new setting of the action needs a field here too if a record is to hold it.
    fields.Add<&S::SpawnPosForPAb, &S::IfRandomSelectPosAroundStartPos, &S::RandomRadius,
               &S::SpawnType, &S::InitSpawnedGizType, &S::SpawnBaseNum, &S::IfRandomSpawnNumOnce,
               &S::MinRandomNum, &S::MaxRandomNum, &S::m_FinalSpawnNum, &S::SpawnBreakTime,
               &S::IfHasSpawnEffect, &S::IfEffectTrack>();
}

void AbActSpawnGizmos::Describe(Fields<AbActSpawnGizmos>& fields) {
    using A = AbActSpawnGizmos;
    fields.Base<BasicAbAction>();
    fields.Add<&A::AssignedSpawnPos, &A::SpawnPosForPAb, &A::IfRandomSelectPosAroundStartPos,
               &A::RandomRadius, &A::SpawnType, &A::InitSpawnedGizType, &A::GizObjList,
               &A::SpawnBaseNum, &A::IfRandomSpawnNumOnce, &A::MinRandomNum, &A::MaxRandomNum,
               &A::m_FinalSpawnNum, &A::SpawnBreakTime, &A::IfHasSpawnEffect, &A::IfEffectTrack,
               &A::EffectPreOnSpawn, &A::GizRenderSortType, &A::EffectRenderSortType, &A::SFXPre>();
}

ZoDirovu::SaveDataContainer AbActSpawnGizmos::ExtractMidway() {
    return BoxedRecordOf<AbActSpawnGizmosSaveData>(*this);
}

void AbActSpawnGizmos::ResetMidway(const ZoDirovu::SaveDataContainer& container) {
    RestoreFromRecord<AbActSpawnGizmosSaveData>(*this, container);
}

void AbActSpawnGizmos::InitAbActionProperty() {
    SpawnBaseNum = std::clamp(SpawnBaseNum, 1, k_mostGizmosAtOnce);
    // Equal limits are pulled apart: 3 and 3 become 2 and 3, and 0 and 0 become 0 and 1.
    MaxRandomNum = std::max(MaxRandomNum, 1);
    MinRandomNum = std::min(MinRandomNum, MaxRandomNum - 1);
    // FindStart gives this choice the owner's position, just as for AtOwnerPos. Only the straying
    // makes it random, so it is forced on.
    if (RelativePAb && SpawnPosForPAb == SpawnPosByPAb::RandomPosInRoom)
        IfRandomSelectPosAroundStartPos = true;
}

bool AbActSpawnGizmos::CheckSpecificExtraCond() {
    return MyAvaOwner && !GizObjList.empty() && SetSpanwPos();
}

bool AbActSpawnGizmos::SetSpanwPos() {
    const std::optional<Vec3> start = FindStart();
    if (!start) return false;

    m_spawnedPos = *start;
    // Named with its class, so an override in a derived class isn't asked here. With straying on,
    // this call already moves m_spawnedPos, and SpawnOne moves it again before the first gizmo.
    return AbActSpawnGizmos::CheckContiSpawnGizCdt();
}

std::optional<Vec3> AbActSpawnGizmos::FindStart() const {
    using enum TypeOfTriggerAction;
    const bool atTarget = SpawnPosForPAb == SpawnPosByPAb::AtBehAvaOwnerTargetPos;
    switch (RelativePAb || atTarget ? SpawnPosForPAb : SpawnPosByPAb::AssignedPos) {
    case SpawnPosByPAb::AtProPos:
        // The event is read only after the trigger proves to be one that this case expects. Any
        // other trigger yields no start.
        if (!IsTriggeredBy({OnProRecycle, OnOwnerProHitAva})) break;
        return PlaceOf(Event().ProWhichHitTarget);
    case SpawnPosByPAb::AtKilledAva:
        if (!IsTriggeredBy({OnPlayerKillEnermy})) break;
        return PlaceOf(Event().EnemyWhoPlayerKilled);
    case SpawnPosByPAb::AtHittedAvaPos:
        if (!IsTriggeredBy({OnOwnerProHitAva, OnOwnerDmgAva})) break;
        return PlaceOf(Event().AvaOwnerAtked);
    case SpawnPosByPAb::AtOwnerPos:
    case SpawnPosByPAb::RandomPosInRoom:
        return PlaceOf(MyAvaOwner);
    case SpawnPosByPAb::AtBehAvaOwnerTargetPos:
        if (const auto* owner = MyAvaOwner->As<BehavAvatar>()) return PlaceOf(owner->TargetAvatar);
        break;
    case SpawnPosByPAb::AssignedPos:
        if (AssignedSpawnPos) return AssignedSpawnPos->Position();
        break;
    }
    return std::nullopt;
}

// An enemy that turns to its target has done so since the check, and its muzzle with it.
void AbActSpawnGizmos::FollowTurnedOwner() {
    // If FindStart has no answer this time, m_spawnedPos keeps its former value and the spawning
    // goes on from there.
    if (RelativeEnemyAb && RelativeEnemyAb->IfForceFaceToTarget) SetSpanwPos();
}

void AbActSpawnGizmos::ExecuteAction() {
    FollowTurnedOwner();
    // A drawn 0 still gives one gizmo: with the limits 0 and 1 the count is 1 either way.
    m_FinalSpawnNum = std::max(
        IfRandomSpawnNumOnce ? Draws().IntThrough(MinRandomNum, MaxRandomNum) : SpawnBaseNum, 1);

    if (SpawnType == TypeOfSpawn::OneByOne) {
        Start(BreakSpawnGizmosOneByOne());
        return;
    }
    // The batch ends at the first failure and gets a single sound, at the place of its last gizmo.
    int spawned = 0;
    while (spawned < m_FinalSpawnNum && SpawnOne()) spawned++;
    if (spawned > 0) PlaySound(SFXPre, m_spawnedPos);
}

Routine AbActSpawnGizmos::BreakSpawnGizmosOneByOne() {
    for (int i = 0; i < m_FinalSpawnNum; i++) {
        // A failed try uses up its turn without a sound or a wait. When the owner vanishes during
        // a wait, the remaining turns run out this way. Three gizmos with a break of 0.1 seconds
        // come at about 0, 0.1 and 0.2 seconds.
        if (!SpawnOne()) continue;

        PlaySound(SFXPre, m_spawnedPos);
        co_await Seconds(double(SpawnBreakTime));
        if (MyAvaOwner) FollowTurnedOwner();
    }
}

bool AbActSpawnGizmos::SpawnOne() {
    if (!MyAvaOwner || !CheckContiSpawnGizCdt()) return false;

    BeforeSpawnAGizmos();
    SpawnEffectAtGizSpawnPos();
    // The picked entry and its BasicGizmos are used directly, so each entry of the list must be
    // set and carry that component. The render order is assigned after AfterSpawnAGizmos and
    // replaces one chosen in that hook.
    auto& gizmo = *GizmosPool().Spawn(*PickRandom(GizObjList), m_spawnedPos).Find<BasicGizmos>();
    gizmo.InitGizOnGetRelatedObj(*MyAvaOwner);
    InitSpawnedGizmos(gizmo);
    SpawnedGizThisTime = &gizmo;
    AfterSpawnAGizmos(gizmo);
    gizmo.ChangeSortOrder(OrderFor(GizRenderSortType));
    gizmo.FirstFuncAfterSpawned();
    return true;
}

bool AbActSpawnGizmos::CheckContiSpawnGizCdt() {
    if (!IfRandomSelectPosAroundStartPos) return true;

    // This moves the place as well as testing it: the new one is drawn around the current
    // m_spawnedPos, so a series wanders away from its start. Without a room there is no ground to
    // choose from, and the gizmo is refused.
    const DungeonRoom* room = MyAvaOwner->RelativeDungRoom();
    if (room) m_spawnedPos = room->RandomGetRoomGroundPos(m_spawnedPos, RandomRadius, 0);
    return room;
}

void AbActSpawnGizmos::InitSpawnedGizmos(BasicGizmos& gizmo) {
    gizmo.IfFromSpawn = true;
    auto* piece = gizmo.As<PiecesGizmos>();
    if (!piece) return;

    // ByCustomed matches neither branch, which leaves the piece to an override or a later hook.
    if (InitSpawnedGizType == TypeOfInitSpawnedGiz::ByPieces)
        piece->InitPieceByGizmos(m_spawnedPos, {});
    else if (InitSpawnedGizType == TypeOfInitSpawnedGiz::ByThrowedType)
        piece->InitThrowedTypeGiz(*MyAvaOwner);
}

void AbActSpawnGizmos::SpawnEffectAtGizSpawnPos() {
    if (!IfHasSpawnEffect || !EffectPreOnSpawn) return;

    EffectAnimObj& effect = EffectPool().Spawn(*EffectPreOnSpawn, m_spawnedPos);
    effect.AssignSpriteRenderSort(OrderFor(EffectRenderSortType));
    if (IfEffectTrack) effect.StarttoFollowTrans(AssignedSpawnPos ? *AssignedSpawnPos : Object());
}

int AbActSpawnGizmos::OrderFor(TypeOfGizRenderSort sort) const {
    // The enum value is the index, so the entries must keep the order of TypeOfGizRenderSort. For
    // an owner at order 100 they are 550, 105 and 0.
    const int orders[] = {550, MyAvaOwner->BaseSprite()->Order() + 5, 0};
    return orders[int(sort)];
}

void AbActDespawnThisGizmos::Describe(Fields<AbActDespawnThisGizmos>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActDespawnThisGizmos::GizToBeDespawned>();
}

// Relies on CheckSpecificExtraCond having found the reference set.
void AbActDespawnThisGizmos::ExecuteAction() { GizToBeDespawned->EndLife(); }
