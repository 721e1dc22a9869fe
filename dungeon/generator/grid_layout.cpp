/*
 * Lays one sub-level out on a grid of cells, from the starting room at 0,0 to the final room.
 * LayOut drives it: each attempt clears the pools, gathers the templates in a Kit and lets
 * CreateMainPath choose one cell after another; a step that finds no cell returns false or null up
 * to LayOut, which tries again. PlaceRoom enters each room in PlaceSituationDict by its cell and
 * in m_upperRooms by its order. The neighbour checks read that dictionary, so a room must be
 * placed before the next cell is chosen. Branches and extra ways come only after the main path
 * stands.
 */
#include "dungeon/doors/door.h"
#include "dungeon/generator/dungeon_data.h"
#include "dungeon/generator/dungeon_generator.h"
#include "engine/pool.h"
#include "foundation/collections/iterators.h"
#include "world/transport/boss_room_door_portal.h"

// How the rooms of a sub-level find their cells.

using Kelvane::EnumerableExtensions::PickRandom;
using Kelvane::EnumerableExtensions::Shuffle;

struct QzDungeonGenerator::Kit {
    // Both tables are keyed by the side that the door's own component names, so the order of the
    // references in the row does not matter. Of two doors for one side the later one wins.
    explicit Kit(const Config& of) : config(of), normalRooms(of.normalRoomPrefabRefs) {
        for (const auto& door : config.doorRefs)
            doors[door->Root().Find<Door>()->DoorDirectionType] = &door->Root();
        for (const auto& door : config.bossDoorRefs)
            bossDoors[door->Root().Find<BossRoomDoorPortal>()->Direction()] = &door->Root();
    }

    // Only a reference, so the row has to outlive the kit.
    const Config& config;
    Kelvane::ShuffleLoopIterator<ZoDirovu::Data::Dungeon::TemplateRef> normalRooms;
    DoorTemplates doors{}, bossDoors{};
};

// An empty reference stops the whole build with the id of the row, since another attempt would
// meet the same gap.
static const engine::SceneObject& RoomOf(const ZoDirovu::Data::Dungeon::TemplateRef& room,
                                         const DungeonConfigRecord& config) {
    if (!room) throw std::runtime_error(fmt::format("sub-level {} lacks a room", config.id));
    return room->Root();
}

// ---- The grid

std::string QzDungeonGenerator::ConvertCoordToString(GridCoord coord) {
    return fmt::format("{},{}", coord[0], coord[1]);
}

GridCoord QzDungeonGenerator::ConvertStringToCoord(const std::string& key) {
    // stoi stops at the comma, so the first number can be read from the whole key: "-1,2" gives
    // -1, and the part behind the comma gives 2.
    return {std::stoi(key), std::stoi(key.substr(key.find(',') + 1))};
}

DungeonRoom* QzDungeonGenerator::GetARoomByCoordinate(GridCoord coord) const {
    const auto found = PlaceSituationDict.find(ConvertCoordToString(coord));
    return found == PlaceSituationDict.end() ? nullptr : found->second;
}

int QzDungeonGenerator::CheckRoomNumAroundRoom(const DungeonRoom& baseRoom, DirOfDoor side) const {
    const GridCoord target = CellBeside(baseRoom.Coordinate, side);
    return int(std::ranges::count_if(k_allSides, [&](DirOfDoor around) {
        // The opposite side leads from the target back to baseRoom, which would otherwise be
        // counted each time. Whether the target itself is free is not asked here.
        return around != Opposite(side) && IfTheCoordHasARoom(CellBeside(target, around));
    }));
}

DungeonRoom& QzDungeonGenerator::PlaceRoom(const engine::SceneObject& roomTemplate,
                                           GridCoord coord) {
    const engine::Vec3 offset{float(coord[0] * PerCellWidth), float(coord[1] * PerCellHeight)};
    DungeonRoom& room = *DungRoomPool()
                             .Spawn(roomTemplate, RoomOriginTrans->Position() + offset)
                             .Find<DungeonRoom>();
    room.Coordinate = coord;
    // emplace keeps the first room of a cell. A second one there would still be spawned and
    // listed, but never found by its coordinate, so callers have to pick a free cell.
    PlaceSituationDict.emplace(ConvertCoordToString(coord), &room);
    m_upperRooms.push_back(&room);
    return room;
}

DungeonRoom& QzDungeonGenerator::PlaceRoomInDirOfBaseRoom(DungeonRoom& baseRoom, DirOfDoor side,
                                                          Kit& kit) {
    DungeonRoom& room = PlaceRoom(RoomOf(kit.normalRooms.MoveNext(), kit.config),
                                  CellBeside(baseRoom.Coordinate, side));
    BuildWayBtwRooms(baseRoom, side, room, kit.doors);
    return room;
}

void QzDungeonGenerator::BuildWayBtwRooms(DungeonRoom& from, DirOfDoor side, DungeonRoom& to,
                                          const DoorTemplates& doors) {
    // A way has two halves, one in each room, and both are opened before either is linked.
    from.OpenTheWay(side, doors);
    to.OpenTheWay(Opposite(side), doors);
    from.AssignLinkedNewArea(side);
    to.AssignLinkedNewArea(Opposite(side));
}

// ---- The main path

// A winding path may wall itself in. Then it is laid anew, and at last straight.
void QzDungeonGenerator::LayOut(const Config& config) {
    static constexpr int k_windingAttempts = 10;
    static constexpr int k_attempts = 20;

    for (int attempt = 0; attempt < k_attempts; attempt++) {
        // A failed attempt leaves its rooms standing, so every attempt has to clear them first.
        DespawnPools();
        Kit kit(config);
        // Attempts 0 to 9 use the row's own twist, 10 to 19 use 0.
        if (!CreateMainPath(kit, attempt < k_windingAttempts ? config.twistValue : 0)) continue;
        TryPlaceExtraNormalRooms(config.NormalRoomNumber(), kit);
        AddExtraWay(kit);
        return;
    }
    throw std::runtime_error(fmt::format("sub-level {} can't be laid out", config.id));
}

bool QzDungeonGenerator::CreateMainPath(Kit& kit, float twist) {
    const Config& config = kit.config;
    const bool beginsLevel = config.subLevelIndex == 0;
    m_initialRoom =
        &PlaceRoom(RoomOf(beginsLevel ? config.originRoomRef : config.safeRoomRef, config), {0, 0});

    Rooms& path = m_mainPathNormalRooms;
    const auto goOnWith = [&](DungeonRoom* room) {
        if (!room) return false;
        room->PathCostToOriginRoom++;
        path.push_back(room);
        return true;
    };
    // The first sub-level of a level may set out to any side; later ones go down from their safe
    // room. This side stays the preferred one for the whole path, however it winds.
    const DirOfDoor baseDir = beginsLevel ? PickRandom(k_allSides) : DirOfDoor::Down;
    goOnWith(&PlaceRoomInDirOfBaseRoom(*m_initialRoom, baseDir, kit));
    // The last two rooms are placed apart from the others. With 8 rooms the loop ends at 6; with 3
    // it does not run at all, as the first room is already there.
    while (std::ssize(path) < config.NormalRoomNumber() - 2)
        if (!goOnWith(PlaceRoomByTwistBaseDir(*path.back(), baseDir, twist, kit))) return false;

    const auto [lastButOne, last] = PickLastTwoSides(*path.back());
    // The two sides are only a preference, because a side with too many neighbours is passed over
    // for another. PlaceFinalRoom therefore checks its cell again.
    return goOnWith(PlaceRoomByTwistBaseDir(*path.back(), lastButOne, 0, kit)) &&
           goOnWith(PlaceRoomByTwistBaseDir(*path.back(), last, 0, kit)) &&
           PlaceFinalRoom(*path.back(), kit);
}

float QzDungeonGenerator::TwistValueAdjust(float twist) {
    // Up to 0.5 the twist is the chance of a bend; above that it grows half as fast, without a
    // jump at 0.5. A twist of 1 gives 0.75, so one step in four still prefers the base direction.
    return twist < 0.5f ? twist : 0.5f * twist + 0.25f;
}

// Only the first try may go straight on, and no room gets more than one neighbour besides.
DungeonRoom* QzDungeonGenerator::PlaceRoomByTwistBaseDir(DungeonRoom& baseRoom, DirOfDoor baseDir,
                                                         float twist, Kit& kit) {
    static constexpr int k_tries = 3;
    static constexpr int k_mostNeighbours = 1;

    baseRoom.CheckCanLinkDirection();
    std::vector<DirOfDoor> sides = Shuffle(baseRoom.CurCanLinkIndexList);
    if (const auto straight = std::ranges::find(sides, baseDir); straight != sides.end()) {
        // Without a bend the base direction moves to the front and the others keep their shuffled
        // order behind it. With a bend it is struck out, unless it is the only side left.
        if (!engine::Draws().Chance(TwistValueAdjust(twist)))
            std::rotate(sides.begin(), straight, straight + 1);
        else if (sides.size() > 1)
            sides.erase(straight);
    }
    for (const DirOfDoor side : sides | std::views::take(k_tries))
        if (CheckRoomNumAroundRoom(baseRoom, side) <= k_mostNeighbours)
            return &PlaceRoomInDirOfBaseRoom(baseRoom, side, kit);
    // The path has walled itself in; the caller gives up the whole attempt.
    return nullptr;
}

// So that the cell above the last room stays free for the final one.
std::pair<DirOfDoor, DirOfDoor>
QzDungeonGenerator::PickLastTwoSides(const DungeonRoom& baseRoom) const {
    using enum DirOfDoor;
    for (const DirOfDoor first : Shuffle(baseRoom.CurCanLinkIndexList)) {
        const GridCoord between = CellBeside(baseRoom.Coordinate, first);
        if (IfTheCoordHasARoom(between)) continue;
        // Down is left out because the cell above the last room would then be the one between,
        // which is not on the grid yet and would wrongly pass as free.
        for (const DirOfDoor second : Shuffle(std::array{Up, Left, Right})) {
            const GridCoord last = CellBeside(between, second);
            if (!IfTheCoordHasARoom(last) && !IfTheCoordHasARoom(CellBeside(last, Up)))
                return {first, second};
        }
    }
    // No pair fits. The path still tries to go up twice, and the later checks decide whether the
    // attempt holds.
    return {Up, Up};
}

bool QzDungeonGenerator::PlaceFinalRoom(DungeonRoom& baseRoom, const Kit& kit) {
    const Config& config = kit.config;
    const GridCoord cell = CellBeside(baseRoom.Coordinate, DirOfDoor::Up);
    if (IfTheCoordHasARoom(cell)) return false;

    // Only the last sub-level of a level ends in a boss room, reached by a portal instead of a
    // pair of doors. The others end in a safe room, the kind of room in which the next sub-level
    // begins.
    if (DungeonData::Instance().IsFinalSubLevel(config)) {
        m_finalRoom = &PlaceRoom(RoomOf(PickRandom(config.BossRoomPrefabRefs), config), cell);
        baseRoom.PlaceBossRoomPortal(*m_finalRoom, DirOfDoor::Up, kit.bossDoors);
    } else {
        m_finalRoom = &PlaceRoom(RoomOf(config.safeRoomRef, config), cell);
        BuildWayBtwRooms(baseRoom, DirOfDoor::Up, *m_finalRoom, kit.doors);
    }
    return true;
}

// ---- Branches
//
// They take the rooms that the main path leaves over. At present it takes all, so that none grows
// and the numbers below change nothing: CreateMainPath would have to lay fewer than
// `config.NormalRoomNumber()`.

QzDungeonGenerator::Rooms QzDungeonGenerator::WithoutBossDoorRoom(Rooms rooms) {
    std::erase_if(rooms, [](const DungeonRoom* room) { return bool(room->MyBossRoomPortal); });
    return rooms;
}

void QzDungeonGenerator::TryPlaceExtraNormalRooms(int targetNum, Kit& kit) {
    static constexpr float k_extraNormalRoomAppendToSameProbability = 0.6f;

    Rooms& branches = m_branchPathNormalRooms;
    const auto branchOffAnyOf = [&](const Rooms& rooms) {
        for (DungeonRoom* room : Shuffle(rooms))
            for (const DirOfDoor side : Shuffle(room->CurCanLinkIndexList))
                if (!room->GetRoomByLinkToward(side))
                    return branches.push_back(&PlaceRoomInDirOfBaseRoom(*room, side, kit));
    };
    const Rooms trunk = WithoutBossDoorRoom(m_mainPathNormalRooms);
    for (auto missing = targetNum - std::ssize(m_mainPathNormalRooms); missing > 1; missing--) {
        const bool growsABranch =
            !branches.empty() && engine::Draws().Chance(k_extraNormalRoomAppendToSameProbability);
        branchOffAnyOf(growsABranch ? branches : trunk);
    }
}

void QzDungeonGenerator::AddExtraWay(const Kit& kit) {
    using enum DungeonRoom::ClassOfRoom;
    static constexpr int k_mostWays = 2;
    static constexpr float k_onlyToBranches = 0.65f;

    const auto mayBeJoined = [&](const DungeonRoom* room) {
        if (!room || room->RoomClass == Origin || room->RoomClass == BossRoom) return false;
        // Drawn anew for each side looked at: in 65 of 100 cases only another branch room will do,
        // otherwise the main path will do as well.
        return !engine::Draws().Chance(k_onlyToBranches) ||
               std::ranges::count(m_branchPathNormalRooms, room) > 0;
    };
    int ways = 0;
    for (DungeonRoom* room : Shuffle(m_branchPathNormalRooms))
        for (const DirOfDoor side : Shuffle(room->FindAroundUnLinkedDir())) {
            if (!mayBeJoined(room->GetRoomByLinkToward(side))) continue;
            BuildWayBtwRooms(*room, side, *room->GetRoomByLinkToward(side), kit.doors);
            if (++ways == k_mostWays) return;
            // One new way for each room at most, so that two ways never start from the same turn
            // of the loop.
            break;
        }
}
