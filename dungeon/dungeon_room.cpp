#include "dungeon/dungeon_room.h"

#include "abilities/buffs/buff.h"
#include "actors/player/player.h"
#include "data/definitions/definitions.h"
#include "data/tables/buff_prefab_base.h"
#include "enemies/enemy.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/audio/audio_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "ui/hud/battle/battle_info_show_mng.h"

using Defination::LayerNTagDef::INavWalkable;
using Defination::LayerNTagDef::IObstacle;
using engine::Vec3;
using ZoDirovu::Data::BuffPrefabBase;

void DungeonRoom::Describe(engine::Fields<DungeonRoom>& fields) {
    using R = DungeonRoom;
    fields.Add<&R::RoomClass, &R::IfClearedAtBegin, &R::RoomMask, &R::m_arrivalPlace,
               &R::m_CenterExpandRadius, &R::m_GroundPosCollRadius>();
}

void DungeonRoom::OnCreate() {
    m_isCleared = IfClearedAtBegin;
    if (const engine::SceneObject* ground = Object().Child("NavMeshGroup"))
        for (engine::Collider* collider : ground->FindAllBelow<engine::Collider>())
            RoomGroundCollList.emplace_back(collider);
}

void DungeonRoom::OnFrame() {
    if (!CurIfPlayerInRoom) return;
    for (Enemy& enemy : CurRoomAliveEnemyList) enemy.CheckIfShowPosTip();
}

// ---- The player comes and goes

void DungeonRoom::OnPlayerEnterRoom() {
    Player& player = *Player::Current();
    ToggleRoomMask(false);
    if (DungeonRoom* left = player.RelativeDungRoom(); left && left != this) left->OnExitRoom();
    player.AssignRelativeRoom(this);
    CurIfPlayerInRoom = true;
    player.AmActionOnOwnerEnterNewRoom();

    if (!std::exchange(HasBeenExplored, true)) player.TriggerOnEnterUnexpRoomPAb();
    if (!m_isCleared && RoomClass != ClassOfRoom::UnderRoom) BeginCombat();
}

void DungeonRoom::OnExitRoom() {
    CurIfPlayerInRoom = false;
    ToggleRoomMask(true);
    if (auto* display = BattleInfoShowMng::Find()) display->DespawnAllEnemyPosTip();
}

void DungeonRoom::ToggleRoomMask(bool isShown) {
    if (RoomMask) RoomMask->SetActive(isShown);
}

Vec3 DungeonRoom::ArrivalPlace() const {
    return m_arrivalPlace ? m_arrivalPlace->Position() : Object().Position();
}

// ---- The fight

void DungeonRoom::BeginCombat() {
    Player& player = *Player::Current();
    if (RoomClass != ClassOfRoom::BossRoom) { // which waits for the boss to make its entrance
        player.TriggerOnPlayerEnterRoomCombat();
        player.StopOnPlayerInOutOfCombat();
    }
    if (auto* haste = BuffPrefabBase::Instance().m_SpawnedOutBattleSpdBuff.Get())
        haste->As<Buff>()->RemoveSelfFromTargetAva();
    AudioManager::Instance()->RecoverCurBGMToOrigin();
}

void DungeonRoom::OnMyEnemyDie(Enemy& enemy) {
    CurRoomAliveEnemyList.Remove(enemy);
    CheckIfNextWaveOrCleared();
}

void DungeonRoom::CheckIfNextWaveOrCleared() {
    if (CheckRoomIfCleared()) OnTheLastEnemyKilled();
}

void DungeonRoom::OnTheLastEnemyKilled() {
    if (RoomClass != ClassOfRoom::Normal) return;
    ClearThisRoom();
    MainLevelScene::Instance()->EnemyProjectilePool().DespawnAll();
}

void DungeonRoom::ClearThisRoom() {
    if (std::exchange(m_isCleared, true)) return;
    m_spawnNewEnemyPermission = false;
    KillAllAliveEnemy();

    Player* player = Player::Current();
    if (!player || player->IsDead()) return;
    SpeedUpAfterClear();
    AudioManager::Instance()->PlayClearRoomSE(player->Position());
    AudioManager::Instance()->SetCurBGMLFPass_AfterBattle();
    HasBeenExplored = true;
    player->TriggerOnPlayerOutOfCombat();
    player->StartOnPlayerInOutOfCombat();
    player->StopOnRoomInBattlePAb();
}

void DungeonRoom::SpeedUpAfterClear() {
    Player& player = *Player::Current();
    BuffPrefabBase& shared = BuffPrefabBase::Instance();
    if (!player.SpdUpAfterClear || shared.m_SpawnedOutBattleSpdBuff) return;
    shared.m_SpawnedOutBattleSpdBuff = player.PlaceBuff(
        *shared.OutBattleSpdBuffPre, player, {.effectValue = shared.OutBattleSpdBuffValue});
}

void DungeonRoom::KillAllAliveEnemy() {
    for (Enemy& enemy : CurRoomAliveEnemyList) enemy.Death();
}

void DungeonRoom::StopAllEnemyBehav() {
    for (Enemy& enemy : CurRoomAliveEnemyList) enemy.ToggleExeBTMainPartPermission(false, Object());
}

// ---- Places on its floor

std::optional<engine::Hit> DungeonRoom::IsWalkable(Vec3 checkPos) {
    return engine::Raycast(checkPos - Vec3{0, 0, 3}, {0, 0, 1}, 8, engine::LayerBits(INavWalkable));
}

bool DungeonRoom::IsRoomGround(const engine::Collider& collider) const {
    return std::ranges::count(RoomGroundCollList, &collider, &engine::Ref<engine::Collider>::Get);
}

bool DungeonRoom::IsOnRoomGround(Vec3 position) const {
    const auto floor = IsWalkable(position);
    return floor && IsRoomGround(*floor->collider);
}

bool DungeonRoom::IsRoomPosAvailable(Vec3 centerPos, float collRadius) const {
    const auto needed = engine::Shape::Sphere(centerPos, collRadius * 1.1f);
    return !engine::OverlapsAny(needed, engine::LayerBits(IObstacle)) && IsOnRoomGround(centerPos);
}

Vec3 DungeonRoom::RandomGetRoomGroundPos(Vec3 targetPos, float expandRadius,
                                         float collRadius) const {
    static constexpr int k_maxDecideTimes = 50;
    for (int attempt = 0; attempt < k_maxDecideTimes; attempt++) {
        const engine::Vec2 offset{engine::Draws().InUnitDisc().x, engine::Draws().InUnitDisc().y};
        const Vec3 candidate = targetPos.XY() + offset * expandRadius;
        if (IsRoomPosAvailable(candidate, collRadius)) return candidate;
    }
    return targetPos.XY();
}
