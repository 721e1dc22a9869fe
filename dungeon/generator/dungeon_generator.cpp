/*
 * Builds the sub-levels of a run one after another and keeps what their rooms share. Create takes
 * the next configuration from DungeonData; Build lays out the rooms, adds under-rooms, initializes
 * both, joins them by portals and has the map generated last. Rooms and their parts live in two
 * named pools, which are destroyed when the level changes or the player comes home. For the rooms
 * it also counts victories to set the wave level, finds enemies by job, and ends lent passives
 * after a number of rooms.
 */
#include "dungeon/generator/dungeon_generator.h"

#include "abilities/passive_ability.h"
#include "data/tables/enemy_data.h"
#include "dungeon/generator/dungeon_data.h"
#include "dungeon/rooms/starting_rooms.h"
#include "dungeon/under_rooms/under_room.h"
#include "engine/drawing/grading.h"
#include "engine/pool.h"
#include "foundation/collections/sequences.h"
#include "game/effects/owned_effects.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_manager.h"
#include "ui/map/little_map_manager.h"
#include "world/transport/transport_machine.h"
#include "world/transport/under_room_portal.h"

using Kelvane::EnumerableExtensions::PickRandom;
using ZoDirovu::DungeonLevel;
using ZoDirovu::EnemyJob;
using ZoDirovu::StrengthOfEnemy;
using ZoDirovu::Data::EnemyData;

void QzDungeonGenerator::RegionLook::Describe(engine::Fields<RegionLook>& fields) {
    fields.Add<&RegionLook::grading, &RegionLook::backColor>();
}

void QzDungeonGenerator::Describe(engine::Fields<QzDungeonGenerator>& fields) {
    using G = QzDungeonGenerator;
    fields.Add<&G::PerCellWidth, &G::PerCellHeight, &G::URoomCellLength,
               &G::m_underRoomMaxNumInARaw, &G::DungeonPoolRootTrans, &G::RoomOriginTrans,
               &G::UnderRoomOriginAnchor, &G::EnemySpawnEffectPre, &G::m_looks>();
}

void QzDungeonGenerator::OnCreate() {
    SingletonMonoClass::OnCreate();
    BecomeCurrent();
}

void QzDungeonGenerator::OnFirstFrame() {
    const engine::Camera& camera = CameraManager::Instance()->MainCamera();
    // Has to be taken before EnterLevel changes the camera, because ComeHome shows this look
    // again.
    m_lookAtHome = {camera.Grading(), camera.BackColor()};
    MainLevelScene::OnEnterBornPlace.Connect(this, &QzDungeonGenerator::ComeHome);
}

static void ShowLook(const QzDungeonGenerator::RegionLook& look) {
    engine::Camera& camera = CameraManager::Instance()->MainCamera();
    camera.SetGrading(look.grading.Get());
    camera.SetBackColor(look.backColor);
}

// ---- One sub-level after the other

engine::Task<> QzDungeonGenerator::Create() {
    DungeonData& data = DungeonData::Instance();
    Build(data.NextConfig());
    MainLevelScene::Instance()->SetEnemySpawnerModifier(data.CurrentPropertyModifier());
    // Comes last: the configuration and the modifier are both read at the current place in the
    // run, and at the end of a run this step also draws new room numbers into the configurations.
    data.MoveNext();
    co_return;
}

void QzDungeonGenerator::Build(const Config& config) {
    // Compared before EnterLevel overwrites m_currentLevel. DestroyPools also zeroes the count of
    // cleared rooms, so a new level begins with Lv1 waves again.
    if (config.level != m_currentLevel) DestroyPools();
    EnterLevel(config.level);
    LayOut(config);
    PlaceUnderRooms(config);
    for (DungeonRoom* room : m_upperRooms) room->InitRoomData();
    for (UnderRoom* room : m_underRooms) room->InitRoomData();
    LinkUnderRoomWithUpperRoom(config);
    LittleMapManager::GenerateLittleMap();
}

void QzDungeonGenerator::EnterLevel(DungeonLevel level) {
    m_currentLevel = level;
    UpdateEnemyJobIDByCurLv(level);
    // Happens for each sub-level, so the look returns after ComeHome even if the level is the
    // same. A level without a look leaves the camera as it is.
    if (m_looks.contains(level)) ShowLook(m_looks[level]);
}

void QzDungeonGenerator::StageOnStartingRoom() {
    m_initialRoom->As<ILevelStartingRoom>()->StageOn();
}

void QzDungeonGenerator::Reset() { DungeonData::Instance().Reset(); }

void QzDungeonGenerator::ComeHome() {
    DestroyPools();
    WorkingURoomPAbList.clear();
    ShowLook(m_lookAtHome);
}

QzDungeonGenerator::Rooms QzDungeonGenerator::NormalRooms() const {
    // The main path comes first, and LinkUnderRoomWithUpperRoom relies on that when it skips the
    // front of the list.
    Rooms rooms = m_mainPathNormalRooms;
    rooms.insert(rooms.end(), m_branchPathNormalRooms.begin(), m_branchPathNormalRooms.end());
    return rooms;
}

void QzDungeonGenerator::ToggleAllTransferActionPermit(bool allow) {
    for (DungeonRoom* room : m_upperRooms)
        if (room->MyTPM) room->MyTPM->ToggleInteractPermit(allow, Object());
}

// ---- Pools

engine::Pool& QzDungeonGenerator::DungRoomPool() const {
    // Asked for by name at each use, so no reference kept here can outlive DestroyPools.
    return engine::Pool::Create(k_dungRoomPoolName, DungeonPoolRootTrans.Get());
}

engine::Pool& QzDungeonGenerator::RoomComponentPool() const {
    return engine::Pool::Create(k_roomComponentPoolName, DungeonPoolRootTrans.Get());
}

void QzDungeonGenerator::DespawnPools() {
    DungRoomPool().DespawnAll();
    RoomComponentPool().DespawnAll();
    PlaceSituationDict.clear();
    // These lists would otherwise still lead to rooms that have gone back to the pool.
    m_upperRooms = m_mainPathNormalRooms = m_branchPathNormalRooms = {};
    m_underRooms.clear();
}

void QzDungeonGenerator::DestroyPools() {
    m_clearedRoomNum = 0;
    // Despawning comes first so that the rooms run OnDespawned, which restores the widgets and
    // detaches the player.
    DespawnPools();
    engine::Pool::Destroy(k_dungRoomPoolName);
    engine::Pool::Destroy(k_roomComponentPoolName);
}

// ---- Under-rooms

void QzDungeonGenerator::PlaceUnderRooms(const Config& config) {
    auto chosen = PickRandom(config.battleUnderRoomRefs, config.battleUnderRoomNumber);
    std::ranges::copy(PickRandom(config.eventUnderRoomRefs, config.eventUnderRoomNumber),
                      std::back_inserter(chosen));
    for (const auto& roomTemplate : chosen) {
        // Fills a grid row by row, downwards from the anchor. With four to a row and five already
        // placed, the next gets row 1, column 1, one cell right and one down. The number in a row
        // must not be zero.
        const auto [row, column] = std::div(int(m_underRooms.size()), m_underRoomMaxNumInARaw);
        const engine::Vec3 place =
            UnderRoomOriginAnchor->Position() +
            engine::Vec3{float(column), float(-row)} * float(URoomCellLength);
        m_underRooms.push_back(DungRoomPool().Spawn(roomTemplate->Root(), place).Find<UnderRoom>());
    }
}

// Not below the first rooms nor the one before the boss, as long as there are enough others.
void QzDungeonGenerator::LinkUnderRoomWithUpperRoom(const Config& config) {
    static constexpr float k_skipFrontRoomWhenLinkUnderRoom = 0.2f;

    const Rooms all = NormalRooms();
    // Of 12 rooms, 2.4 rounds to 2, so the first two of the main path are passed over.
    const int skipped = engine::RoundToInt(float(all.size()) * k_skipFrontRoomWhenLinkUnderRoom);
    Rooms usable = WithoutBossDoorRoom({all.begin() + skipped, all.end()});
    // Too few rooms remain, so the front ones and the one before the boss are allowed after all.
    if (usable.size() < m_underRooms.size()) usable = all;
    Kelvane::EnumerableExtensions::ShuffleInPlace(usable);

    // Still too many under-rooms: the last go first, which are event rooms if there are any, as
    // PlaceUnderRooms appends those after the battle rooms. From here on usable[i] exists for each
    // i below.
    for (; m_underRooms.size() > usable.size(); m_underRooms.pop_back())
        engine::Despawn(m_underRooms.back()->Object());
    for (size_t i = 0; i < m_underRooms.size(); i++) {
        UnderRoom& below = *m_underRooms[i];
        const bool isEvent = below.RoomEventType() == UnderRoom::ROOM_EVENT_TYPE::EVENT;
        const auto& portal =
            isEvent ? config.eventUnderRoomPortalRef : config.battleUnderRoomPortalRef;
        usable[i]->AssignMyURPortal(below, portal->Root());
        // The way back up: the under-room's own portal is tied to the room above it.
        below.URPortal->BuildLinkWithRelativeRoom(*usable[i]);
    }
}

// ---- What its rooms ask and tell

LevelOfWave QzDungeonGenerator::CurrentEnemyWaveLevel() const {
    static constexpr int k_clearRoomNumForWaveLv[] = {4, 7, 11}; // from the second one on
    // The number of thresholds reached is the level: 3 cleared rooms give Lv1, 4 give Lv2, 7 give
    // Lv3, and 11 or more give Lv4.
    return LevelOfWave(std::ranges::count_if(k_clearRoomNumForWaveLv,
                                             [&](int rooms) { return m_clearedRoomNum >= rooms; }));
}

void QzDungeonGenerator::HandleOnClearedRoom(DungeonRoom& room) {
    // Counted before the event, so a listener that asks for the wave level after the fourth room
    // already gets Lv2.
    m_clearedRoomNum++;
    OnClearedRoom.Raise(room);
}

void QzDungeonGenerator::HandleOnDiscoveredRoom(DungeonRoom& room) {
    if (!room.As<ILevelStartingRoom>()) OnDiscoveredRoom.Raise(room);
}

void QzDungeonGenerator::UpdateEnemyJobIDByCurLv(DungeonLevel level) {
    // An enemy is listed under each of its jobs. Null is left out because GetEnemyIDByAssignedJob
    // takes it as a request for any job.
    m_enemyJobToIds.clear();
    for (const auto& [id, row] : EnemyData::Instance().Fixed())
        if (row->level == level)
            for (const EnemyJob job : row->jobs)
                if (job != EnemyJob::Null) m_enemyJobToIds[job].push_back(id);
}

uint32_t QzDungeonGenerator::GetEnemyIDByAssignedJob(EnemyJob job, StrengthOfEnemy strength) const {
    if (job == EnemyJob::Null) job = PickRandom(m_enemyJobToIds | std::views::keys);
    // No enemy of this level has the job, which the caller learns from the 0.
    if (!m_enemyJobToIds.contains(job)) return 0;

    // A copy, so that filtering by strength leaves the level's own list whole.
    std::vector<uint32_t> ids = m_enemyJobToIds.at(job);
    if (strength != StrengthOfEnemy::Null)
        std::erase_if(ids, [&](uint32_t id) {
            return EnemyData::Instance().Fixed().At(id)->strength != int(strength);
        });
    return PickRandom(ids);
}

// ---- Passives that were lent in under-rooms

void QzDungeonGenerator::RecordNewPAbFromUnderRoom(BasicPassiveAbility& pab, int maxRoomCount,
                                                   int pabEffectLv) {
    const auto isIt = [&](const WorkingURoomPAbStruct& lent) { return lent.PAb == &pab; };
    // A passive that is already listed keeps its first count; lending it again does not extend it.
    if (std::ranges::none_of(WorkingURoomPAbList, isIt))
        WorkingURoomPAbList.push_back({&pab, pabEffectLv, maxRoomCount});
}

void QzDungeonGenerator::ReduceURoomPAbRemainTimes() {
    // The list is emptied first and refilled with those that go on, so an entry recorded while a
    // passive ends cannot disturb this loop.
    for (WorkingURoomPAbStruct& lent : std::exchange(WorkingURoomPAbList, {})) {
        // A passive lent for 3 rooms survives two calls and ends in the third. One that no longer
        // exists by then simply drops out of the list.
        if (--lent.RemainRoomNum > 0)
            WorkingURoomPAbList.push_back(lent);
        else if (BasicPassiveAbility* pab = lent.PAb.Get()) {
            pab->TotalFailureAbility();
            pab->DetachFromOwner();
        }
    }
}
