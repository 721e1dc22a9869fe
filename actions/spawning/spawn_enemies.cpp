/*
 * Brings enemies into the owner's room and takes them out again. Spawning first settles on one
 * prefab, then for each enemy finds a place, shows effect and sound, and hands the new enemy to
 * Welcome, which ties it to this action and the room. Despawning gathers enemies from an ability's
 * list, a single target or a behaviour tree variable, and recycles them at once or after a delay.
 * The lists may hold null entries, so each loop over them tests for null before using an enemy.
 */
#include "actions/spawning/spawn_enemies.h"

#include "abilities/buffs/buff.h"
#include "actions/spawning/cell_panel.h"
#include "actors/player/player.h"
#include "data/tables/buff_prefab_base.h"
#include "dungeon/dungeon_room.h"
#include "enemies/abilities/summoning.h"
#include "enemies/enemy.h"
#include "engine/behaviour/behaviour_tree.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "foundation/collections/sequences.h"
#include "game/audio/sound_effect_obj.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/level/main_level_scene.h"

using namespace engine;
using Kelvane::Utility::EnumerableExtensions::PickRandom;

static constexpr float k_searchAroundPlayer = 10;
static constexpr float k_searchForOtherPlace = 5;

// Needs a list that isn't empty. The index is wrapped before use, so it may lie past the end: with
// three entries, index 2 gives the last and becomes 3, which then gives the first and becomes 1.
template <class T> static const T& NextInTurn(const std::vector<T>& list, int& index) {
    const size_t turn = size_t(index) % list.size();
    index = int(turn) + 1;
    return list[turn];
}

void AbActSpawnEnemy::Describe(Fields<AbActSpawnEnemy>& fields) {
    using A = AbActSpawnEnemy;
    fields.Base<BasicAbAction>();
    fields.Add<&A::EnemyPrefab, &A::RandomEnemyPreList, &A::IfRandomEnemyPrefab,
               &A::IfSpawnEnemyByOrderInRandomList, &A::SpawnNum, &A::RandomSelectPosInRoom,
               &A::SpawnNearOwner, &A::SummonOnOnePos, &A::MaxRange, &A::TargetRadius,
               &A::UseSelfPosForSpawnWhenSelectPosIllegal, &A::SpawnTrans, &A::MulPosSummonType,
               &A::SpanwTransList, &A::SelectAct, &A::EffectOnSpawn, &A::SFXOnSpawn,
               &A::ActiveEnemyWhenSpawned, &A::InviEnemyAfterSpawned, &A::m_CurOrderEnemyIndex,
               &A::m_CurSpawnPosIndex>();
}

bool AbActSpawnEnemy::CheckSpecificExtraCond() {
    // A point or a list is required even when the place will be drawn at random.
    const bool knowsWhere = SpawnTrans || !SpanwTransList.empty();
    const bool knowsWhom = IfRandomEnemyPrefab ? !RandomEnemyPreList.empty() : bool(EnemyPrefab);
    return knowsWhere && knowsWhom && RoomThatTakesEnemies();
}

// Asked at the check and again at the execution, since the room or its permission may have changed
// in between.
DungeonRoom* AbActSpawnEnemy::RoomThatTakesEnemies() const {
    DungeonRoom* room = MyAvaOwner ? MyAvaOwner->RelativeDungRoom() : nullptr;
    return room && room->SpawnNewEnemyPermission() ? room : nullptr;
}

void AbActSpawnEnemy::ExecuteAction() {
    SpawnedEnemyList.clear();
    DungeonRoom* room = RoomThatTakesEnemies();
    // Decided once, so all enemies of one execution are of the same kind, and a list used in order
    // moves on by one per execution, not per enemy.
    const Prefab prefab = DecideEnemy();
    if (!room || !prefab) return;

    for (int i = 0; i < SpawnNum; i++) {
        const Vec3 place = DecidePlace(*room);
        if (EffectOnSpawn)
            SpawnEffectAtSpecPos(*EffectOnSpawn, place, TypeOfEffectRenderSort::CoverOwner);
        PlaySound(SFXOnSpawn, place);
        // Without a free cell at the last check of SelectAct, the enemies still to come are
        // dropped as well.
        if (SelectAct && !SelectAct->PosAvil()) return;

        Welcome(MainLevelScene::Instance()->SpawnEnemy(*prefab, place), *room);
    }
}

AbActSpawnEnemy::Prefab AbActSpawnEnemy::DecideEnemy() {
    // The random choice takes precedence over the order when both are set.
    if (IfRandomEnemyPrefab) return PickRandom(RandomEnemyPreList);
    if (IfSpawnEnemyByOrderInRandomList && !RandomEnemyPreList.empty())
        return NextInTurn(RandomEnemyPreList, m_CurOrderEnemyIndex);
    return EnemyPrefab;
}

// The first setting that applies wins: around the player, around the owner, the single point, then
// the list.
Vec3 AbActSpawnEnemy::DecidePlace(const DungeonRoom& room) {
    const Vec3 owner = MyAvaOwner->Position();
    const auto groundAround = [&](Vec3 center, float radius) {
        return room.RandomGetRoomGroundPos(center, radius, TargetRadius);
    };

    if (RandomSelectPosInRoom || SpawnNearOwner) {
        const Vec3 place = RandomSelectPosInRoom
                               ? groundAround(Player::Current()->Position(), k_searchAroundPlayer)
                               : groundAround(owner, MaxRange);
        if (SpawnTrans) SpawnTrans->SetPosition(place);
        return place;
    }
    if (SummonOnOnePos || SpanwTransList.empty()) {
        // The single point is used only if the room has space there for TargetRadius; otherwise
        // the enemy appears at the owner or on ground nearby.
        if (SpawnTrans && room.IsRoomPosAvailable(SpawnTrans->Position(), TargetRadius))
            return SpawnTrans->Position();
        return UseSelfPosForSpawnWhenSelectPosIllegal ? owner
                                                      : groundAround(owner, k_searchForOtherPlace);
    }
    // Points from the list are taken as they are, without asking the room.
    return MulPosSummonType == MUL_POS_SUMMON_TYPE::RANDOM_SELECT
               ? PickRandom(SpanwTransList)->Position()
               : NextInTurn(SpanwTransList, m_CurSpawnPosIndex)->Position();
}

void AbActSpawnEnemy::Welcome(Enemy& enemy, DungeonRoom& room) {
    SpawnedEnemyList.push_back(&enemy);
    enemy.AssignSummonAbAct(*this);
    // Summoner and room are assigned before the enemy is activated, so that both are there when it
    // gets ready.
    enemy.AssignEnemyRelatedRoom(room);
    enemy.ActiveAndGetReady();

    if (!ActiveEnemyWhenSpawned && RelativeAb)
        enemy.ToggleExeBTMainPartPermission(false, RelativeAb->Object());
    if (InviEnemyAfterSpawned)
        m_inviBuffs.emplace_back(
            enemy.PlaceBuff(*ZoDirovu::Data::BuffPrefabBase::Instance().InviBuff_OT, *this,
                            {.state = TypeOfSpecialState::Invincible}));
    enemy.AssignAvaToward(MyAvaOwner->CharaToward);
}

// A death is passed on only while the owner lives, and only to an ability that counts its enemies.
void AbActSpawnEnemy::OnMyEnemyDie(Enemy& enemy) {
    if (!MyAvaOwner || MyAvaOwner->IsDead() || !RelativeAb) return;

    if (auto* counter = RelativeAb->Object().Find<SpawnEnemyUntilNum>())
        counter->OnMyEnemyDie(enemy);
}

void AbActSpawnEnemy::RecycleInviBuff() {
    // The list is emptied before the buffs end, so a second call finds nothing to end again.
    for (auto& buff : std::exchange(m_inviBuffs, {})) EndBuff(buff);
}

// ---- Taking them away

void AbActDespawnEnemy::Describe(Fields<AbActDespawnEnemy>& fields) {
    using A = AbActDespawnEnemy;
    fields.Base<BasicAbAction>();
    fields.Add<&A::RecycleSource, &A::EnemyListSource, &A::TargetEnemy, &A::BTreeListName,
               &A::IsRecycleByEnemyEffect, &A::ByRecycleActionWithDely, &A::RecycleDely,
               &A::EffectBeforeDespawn, &A::AdditEffectSortOrder, &A::FixedLayer,
               &A::ClearEventAfterExe>();
}

void AbActDespawnEnemy::OnDespawned() {
    BasicAbAction::OnDespawned();
    OnReadyToRecycleEnemey.Clear();
}

bool AbActDespawnEnemy::CheckSpecificExtraCond() {
    // An ability or a target is enough whatever RecycleSource says, so the chosen source may still
    // yield no enemies; the execution then recycles none.
    return EnemyListSource || TargetEnemy ||
           (RecycleSource == RECYCLE_SOURCE::BEHAVIOUR_TREE && TreesList());
}

void AbActDespawnEnemy::ExecuteAction() {
    // With a delay the effects show at once and the enemies go later.
    if (RecycleDely != 0) {
        for (const auto& enemy : OfAbilityAndTarget())
            if (enemy) ShowEffectOn(*enemy);
        // A further execution during the wait shows the effects again but starts no second wait.
        if (!m_RecycleCoro.IsRunning()) m_RecycleCoro = Start(RecycleLater());
        return;
    }

    // OfSource returns a copy, so recycling an enemy can't upset the loop by changing the
    // ability's own list.
    for (const auto& enemy : OfSource(RecycleSource)) {
        if (!enemy) continue;

        ShowEffectOn(*enemy);
        Recycle(*enemy);
    }
    OnReadyToRecycleEnemey.Raise();
    if (ClearEventAfterExe) OnReadyToRecycleEnemey.Clear();
}

Routine AbActDespawnEnemy::RecycleLater() {
    co_await Seconds(double(RecycleDely));
    // Gathered afresh after the wait, so this follows the lists as they are now, not as they were
    // when the effects showed.
    for (const auto& enemy : OfAbilityAndTarget())
        if (enemy) Recycle(*enemy);
}

const AbActDespawnEnemy::Enemies* AbActDespawnEnemy::TreesList() const {
    return MyEnemy && MyEnemy->MyBT ? MyEnemy->MyBT->Variable<Enemies>(BTreeListName) : nullptr;
}

AbActDespawnEnemy::Enemies AbActDespawnEnemy::OfSource(RECYCLE_SOURCE source) const {
    switch (source) {
    case RECYCLE_SOURCE::ABILITY:
        return EnemyListSource ? EnemyListSource->HasSummonedAliveEnemyList : Enemies();
    case RECYCLE_SOURCE::ENEMY:
        // Holds one null entry when there is no target.
        return {TargetEnemy.Get()};
    case RECYCLE_SOURCE::BEHAVIOUR_TREE:
        return TreesList() ? *TreesList() : Enemies();
    }
    return {};
}

// After a delay both go, whatever the source says; a tree's list stands in for a missing ability.
AbActDespawnEnemy::Enemies AbActDespawnEnemy::OfAbilityAndTarget() const {
    Enemies enemies = OfSource(EnemyListSource ? RECYCLE_SOURCE::ABILITY : RecycleSource);
    // The target is added only if the list lacks it, or it would be recycled twice.
    if (std::ranges::count(enemies, TargetEnemy.Get(), &Enemies::value_type::Get) == 0)
        enemies.push_back(TargetEnemy.Get());
    return enemies;
}

void AbActDespawnEnemy::ShowEffectOn(const Enemy& enemy) const {
    if (!EffectBeforeDespawn) return;

    const int ofEnemy = enemy.BaseSprite()->Order();
    // In the order of AdditEffectSortOrder's values: a fixed order, in front of the enemy, behind
    // it. For an enemy at 10 the last two are 15 and 5.
    const int orders[] = {FixedLayer, ofEnemy + 5, ofEnemy - 5};
    if (auto* effect =
            EffectPool().Spawn(*EffectBeforeDespawn, enemy.Position()).Find<EffectAnimObj>())
        effect->AssignSpriteRenderSort(orders[int(AdditEffectSortOrder)]);
}

void AbActDespawnEnemy::Recycle(Enemy& enemy) const {
    const bool ofAList = TargetEnemy != &enemy;
    // Only enemies other than TargetEnemy, recycled without a delay, can be switched to the
    // recycle action this way. With IsRecycleByEnemyEffect set, the target leaves by the transport
    // effect, and so does everyone after a delay.
    const bool takesItsTime = ByRecycleActionWithDely && ofAList && RecycleDely == 0;
    if (IsRecycleByEnemyEffect && !takesItsTime)
        enemy.DespawnByTransportEffect();
    else
        enemy.RecycleByRecycleAction();
}
