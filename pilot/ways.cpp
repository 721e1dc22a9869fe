/*
 * Steers the mecha toward a goal over a grid of cells. LookAnew lays the grid and has to come
 * before anything that asks for a cell, and again when the surroundings change. Cells are probed
 * with the mecha's own collider when first asked for and then remembered. Toward heads straight
 * for a goal in sight; otherwise it follows the way that Search has stored, and searches again
 * when that way no longer serves.
 */
#include "pilot/ways.h"

#include "actors/player/player.h"
#include "data/definitions/definitions.h"
#include "dungeon/dungeon_room.h"
#include "engine/collision/queries.h"
#include "world/traps/ground_traps.h"

namespace pilot {

namespace Layers = Defination::LayerNTagDef;

Vec2 Here() { return Player::Current()->Position().XY(); }

// The box starts as a point at the room's own position, so it includes that position, and a room
// without ground colliders yields just the point.
engine::Bounds FloorOf(const DungeonRoom& room) {
    engine::Bounds all{room.Object().Position(), room.Object().Position()};
    for (const auto& floor : room.RoomGroundCollList) {
        const auto [least, most] = floor->Bounds();
        all.least = {std::min(all.least.x, least.x), std::min(all.least.y, least.y), 0};
        all.most = {std::max(all.most.x, most.x), std::max(all.most.y, most.y), 0};
    }
    return all;
}

void Ways::LookAnew(const engine::Bounds& floor) {
    static constexpr float k_mouths = 6; // lead so far beyond the floor, both together

    const engine::Bounds all = floor.Grown(k_mouths);
    m_corner = all.least.XY();
    m_columns = int(all.Size().x / k_cell) + 1;
    // One more than the divisions, as cells lie on both edges: a height of 20 gives 40 steps of
    // 0.5 and 41 rows.
    m_rows = int(all.Size().y / k_cell) + 1;
    m_ground.assign(size_t(m_columns * m_rows), Ground::Unknown);
    m_way.clear();
}

int Ways::CellAt(Vec2 place) const {
    const Vec2 cell = (place - m_corner) / k_cell;
    // Rounds, because PlaceOf gives the middle of a cell: 1.3 from the corner is 2.6 cells, so
    // cell 3. Places beyond the grid land on its rim, which IsFree calls blocked.
    return std::clamp(engine::RoundToInt(cell.y), 0, m_rows - 1) * m_columns +
           std::clamp(engine::RoundToInt(cell.x), 0, m_columns - 1);
}

Vec2 Ways::PlaceOf(int cell) const {
    return m_corner + Vec2{float(cell % m_columns), float(cell / m_columns)} * k_cell;
}

// Of traps it keeps clear, but for belts.
static bool IsInTheWay(const engine::Collider* collider) {
    if (collider->IsSolid()) return true;
    const engine::SceneObject& object = collider->Object();
    return !object.Find<Conveyor>() && (object.Find<BasicTrap>() || object.FindAbove<BasicTrap>());
}

bool Ways::IsFree(int cell) {
    static constexpr uint32_t k_inTheWay =
        engine::LayerBits(Layers::IObstacle, Layers::IGizmos, Layers::INavCliff);
    static std::vector<engine::Collider*> found;

    Ground& ground = m_ground[size_t(cell)];
    if (ground == Ground::Unknown) {
        const int column = cell % m_columns, row = cell / m_columns;
        // A blocked rim keeps Search on the grid: cell - 1 in column 0 is the last column of the
        // row before, which is rim too.
        const bool isRim = column == 0 || row == 0 || column == m_columns - 1 || row == m_rows - 1;
        engine::Shape feet = Player::Current()->RigiCollider->InWorld();
        // Moves the collider by the difference, which keeps its offset from the mecha.
        feet.center += PlaceOf(cell) - Here();
        engine::Overlaps(feet, k_inTheWay, found);
        const bool isBlocked = isRim || std::ranges::any_of(found, IsInTheWay);
        ground = isBlocked ? Ground::Blocked : Ground::Free;
    }
    return ground == Ground::Free;
}

float Ways::FreeLength(Vec2 from, Vec2 direction, float most) {
    // Tests one cell ahead of the length so far, so a blocked first cell gives 0. Expects a
    // direction of length 1.
    float length = 0;
    while (length < most && IsFree(CellAt(from + direction * (length + k_cell)))) length += k_cell;
    return std::min(length, most);
}

// Spreads out from the mecha until it meets the goal, or has been everywhere.
void Ways::Search(Vec2 goal) {
    const int start = CellAt(Here()), end = CellAt(goal);
    std::vector<int> cameFrom(m_ground.size(), -1), front{start};
    // The start is its own predecessor, which marks it as visited.
    cameFrom[size_t(start)] = start;
    int nearest = start;
    for (size_t next = 0; next < front.size() && nearest != end; next++) {
        const int cell = front[next];
        // If the goal can't be reached, the front runs dry and the way leads to the visited cell
        // closest to it.
        if (Length(PlaceOf(cell) - goal) < Length(PlaceOf(nearest) - goal)) nearest = cell;
        for (const int neighbour : {cell - 1, cell + 1, cell - m_columns, cell + m_columns}) {
            if (neighbour < 0 || neighbour >= int(m_ground.size())) continue;
            if (cameFrom[size_t(neighbour)] >= 0 || !IsFree(neighbour)) continue;
            cameFrom[size_t(neighbour)] = cell;
            front.push_back(neighbour);
        }
    }
    m_goal = goal;
    // Filled from the goal backward, so the next step is at the back and cheap to drop. The start
    // is left out.
    m_way = {goal};
    for (int cell = nearest; cell != start; cell = cameFrom[size_t(cell)])
        m_way.push_back(PlaceOf(cell));
}

Vec2 Ways::Toward(Vec2 goal) {
    static constexpr float k_lookAhead = 3;

    const Vec2 here = Here();
    const auto isInSight = [&](Vec2 place) {
        const float distance = Length(place - here);
        // One cell short is enough, so a goal in a blocked cell still counts as seen: at distance
        // 2, a free length of 1.5 will do.
        return FreeLength(here, Normalized(place - here), distance) >= distance - k_cell;
    };
    if (isInSight(goal)) return Normalized(goal - here);
    if (m_way.empty() || Length(goal - m_goal) > 1.5f || !isInSight(m_way.back())) Search(goal);
    // Drops a place once it is near and the one after it is in sight, which cuts corners. The last
    // is kept, so back() stays valid.
    while (m_way.size() > 1 && Length(m_way.back() - here) < k_lookAhead &&
           isInSight(m_way[m_way.size() - 2]))
        m_way.pop_back();
    return Normalized(m_way.back() - here);
}

} // namespace pilot
