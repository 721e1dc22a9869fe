/*
 * Reads a room's rows of characters, refuses plans that break the rules, and answers questions
 * about cells, places and areas. The constructor runs all the checks, so a plan that exists has
 * passed them. Cells count rows downwards, while places have y upwards and their origin in the
 * middle; PlaceOf and CellAt lead from one to the other. Merged joins cells into rectangles, and
 * both the pit check and the search for mouths build on it.
 */
#include "dungeon/plans/room_plan.h"

#include "engine/content/field_json.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <nlohmann/json.hpp>

using engine::Vec2;

// Distances count outwards from the edge of the floor, and negative ones lie inside. With an upper
// mouth at (0, 4.5), 0 to 1 gives the middle (0, 5) and the size 3 x 1.
RoomPlan::Area RoomPlan::Mouth::Between(float from, float to) const {
    return {place + outward * ((from + to) / 2),
            outward.x == 0 ? Vec2{k_mouthWidth, to - from} : Vec2{to - from, k_mouthWidth}};
}

RoomPlan::RoomPlan(const engine::Json& rows) : m_rows(rows.get<std::vector<std::string>>()) {
    // Comes first because Columns() and the loop read row 0.
    if (Rows() < 3) Refuse({}, "a plan has three rows or more");
    for (int row = 0; row < Rows(); row++)
        if (m_rows[size_t(row)].size() != m_rows[0].size())
            Refuse({Columns(), row}, "this row is not as long as the first");
    CheckWalls();
    CheckPits();
    // Must come before the spawn points are checked, since that check goes through the mouths
    // found here.
    FindMouths();
    CheckSpawnPoints();
}

void RoomPlan::Refuse(Cell cell, const std::string& reason) {
    throw engine::FieldError({std::to_string(cell.row)},
                             fmt::format("column {}: {}", cell.column + 1, reason));
}

// Cells beyond the plan read as wall, so callers may ask for neighbours without checking bounds.
char RoomPlan::At(Cell cell) const {
    if (cell.column < 0 || cell.column >= Columns() || cell.row < 0 || cell.row >= Rows())
        return k_wall;
    return m_rows[size_t(cell.row)][size_t(cell.column)];
}

// In a plan of 17 x 11, column 0 of row 0 lies at (-8, 5).
Vec2 RoomPlan::PlaceOf(Cell cell) const {
    return {float(cell.column) - float(Columns() - 1) / 2, float(Rows() - 1) / 2 - float(cell.row)};
}

RoomPlan::Cell RoomPlan::CellAt(Vec2 place) const {
    // A plain cast would round towards zero and take a place just left of the plan for column 0;
    // floor makes it -1, which reads as wall.
    return {int(std::floor(place.x + float(Columns()) / 2)),
            int(std::floor(float(Rows()) / 2 - place.y))};
}

std::vector<RoomPlan::Cell> RoomPlan::Find(char letter) const {
    std::vector<Cell> cells;
    for (int row = 0; row < Rows(); row++)
        for (int column = 0; column < Columns(); column++)
            if (At({column, row}) == letter) cells.push_back({column, row});
    return cells;
}

std::string RoomPlan::Letters() const {
    std::string letters;
    for (const std::string& row : m_rows)
        for (const char letter : row)
            if (letters.find(letter) == letters.npos) letters += letter;
    return letters;
}

std::vector<RoomPlan::Area> RoomPlan::Merged(const std::function<bool(Cell)>& belongs,
                                             int around) const {
    const auto columns = size_t(Columns() + 2 * around), rows = size_t(Rows() + 2 * around);
    const auto cellOf = [&](size_t x, size_t y) { return Cell{int(x) - around, int(y) - around}; };
    std::vector left(rows, std::string(columns, ' '));
    for (size_t y = 0; y < rows; y++)
        for (size_t x = 0; x < columns; x++)
            if (belongs(cellOf(x, y))) left[y][x] = 'x';

    // Each run of cells grows downwards for as long as the same run is there.
    std::vector<Area> areas;
    for (size_t y = 0; y < rows; y++)
        for (size_t x; (x = left[y].find('x')) != std::string::npos;) {
            // No blank is found when the run reaches the right end, hence the limit.
            const size_t width = std::min(left[y].find(' ', x), columns) - x;
            size_t end = y;
            // A wider row below gives up only the part under the run, and the rest waits for its
            // own turn. Blanking what is taken keeps the rectangles apart and ends the inner loop.
            // From "xx " above "xxx" come one of 2 x 2 and one of 1 x 1.
            while (end < rows && left[end].find(' ', x) >= x + width)
                left[end++].replace(x, width, width, ' ');
            areas.push_back({(PlaceOf(cellOf(x, y)) + PlaceOf(cellOf(x + width - 1, end - 1))) / 2,
                             {float(width), float(end - y)}});
        }
    return areas;
}

RoomPlan RoomPlan::WithFloorFor(std::string_view letters) const {
    std::vector<std::string> rows = m_rows;
    for (std::string& row : rows)
        for (const char letter : letters) std::ranges::replace(row, letter, k_floor);
    // The constructor checks the new rows again, so this throws if the replacement breaks a rule.
    return RoomPlan(rows);
}

void RoomPlan::CheckWalls() const {
    for (int row = 0; row < Rows(); row++)
        for (int column = 0; column < Columns(); column++) {
            const Cell cell{column, row};
            const bool isRim =
                row == 0 || row == Rows() - 1 || column == 0 || column == Columns() - 1;
            if (isRim && IsInside(cell)) Refuse(cell, "the outline is open here");
            if (!isRim && At(cell) == k_mouth) Refuse(cell, "a mouth belongs into the outline");
            // A face is drawn behind all actors, so it must cover no floor.
            if (IsFace(cell) && (IsInside(cell.Above()) || IsInside(cell.Above().Above())))
                Refuse(cell, "a wall with floor behind it needs three rows; take blocks");
        }
}

// Where two rectangles met, a rim would run through the hole, and enemies would stand on it.
void RoomPlan::CheckPits() const {
    for (const Area& pit : Merged([this](Cell cell) { return At(cell) == k_pit; })) {
        const auto isAround = [&](Cell cell) {
            const Vec2 way = PlaceOf(cell) - pit.middle;
            // Takes in the ring of cells around the rectangle, corners too: for 3 x 3 the limit is
            // 2.5, so cells 2 away count and those 3 away do not. Any pit cell in the ring makes
            // the count too high.
            return std::abs(way.x) < pit.size.x / 2 + 1 && std::abs(way.y) < pit.size.y / 2 + 1;
        };
        const auto cells = std::ranges::count_if(Find(k_pit), isAround);
        if (pit.size.x < 3 || pit.size.y < 3 || float(cells) != pit.size.x * pit.size.y)
            Refuse(CellAt(pit.middle), "a pit is a rectangle of 3 x 3 or more");
    }
}

void RoomPlan::FindMouths() {
    static constexpr std::pair<const char*, Vec2> k_sides[] = {
        {"Up", {0, 1}}, {"Down", {0, -1}}, {"Left", {-1, 0}}, {"Right", {1, 0}}};

    const auto areas = Merged([this](Cell cell) { return At(cell) == k_mouth; });
    for (const auto& [side, outward] : k_sides)
        for (const Area& area : areas) {
            // An area belongs to a side if wall lies beyond it and the inside of the room behind
            // it.
            if (At(CellAt(area.middle + outward * 0.99f)) != k_wall) continue;
            if (!IsInside(CellAt(area.middle - outward))) continue;
            const Mouth mouth{side, area.middle - outward / 2, outward};
            if (mouth.Between(0, 1).size != area.size)
                Refuse(CellAt(area.middle), "a mouth is three cells wide");
            // A second mouth on the same side is left out here, but still counts among the areas,
            // so the check below refuses it.
            if (m_mouths.empty() || m_mouths.back().side != side) m_mouths.push_back(mouth);
        }
    if (!areas.empty() && (areas.size() != 4 || m_mouths.size() != 4))
        Refuse(CellAt(areas.back().middle), "a room has one mouth on each side, or none");
}

void RoomPlan::CheckSpawnPoints() const {
    static constexpr float k_leastDistance = 4;

    for (const Cell cell : Find(k_spawnPoint))
        for (const Mouth& mouth : m_mouths)
            if (Length(mouth.place - mouth.outward * k_arrivalDepth - PlaceOf(cell)) <
                k_leastDistance)
                Refuse(cell, "this spawn point is too near to where the player comes in");
}
