#pragma once

#include "engine/base/vec.h"
#include "engine/content/asset.h"
#include "engine/content/json.h"

#include <functional>

// The ground plan of a room, one character to the unit. Places are those of the room, whose root
// lies in the middle of the plan.
class RoomPlan : public engine::Asset {
public:
    static constexpr char k_wall = '#', k_floor = '.', k_mouth = 'D', k_spawnPoint = 's';
    static constexpr char k_pit = 'o';
    static constexpr int k_mouthWidth = 3;

    struct Cell {
        int column = 0, row = 0; // from the upper left; there is wall all around the plan

        Cell Above() const { return {column, row - 1}; }
        Cell Below() const { return {column, row + 1}; }
    };

    struct Area {
        engine::Vec2 middle, size;

        engine::Vec2 UpperLeft() const { return middle + engine::Vec2{-size.x, size.y} / 2; }
    };

    // Where a door may be.
    struct Mouth {
        const char* side;     // "Up", "Down", "Left", "Right"
        engine::Vec2 place;   // in its middle, on the edge of the floor
        engine::Vec2 outward; // one unit

        Area Between(float from, float to) const; // so far beyond the edge, in its whole width
    };

    // A list of rows. One that no room can be made of throws a FieldError for the row.
    explicit RoomPlan(const engine::Json& rows);

    int Columns() const { return int(m_rows[0].size()); }
    int Rows() const { return int(m_rows.size()); }
    char At(Cell cell) const;
    bool IsWall(Cell cell) const { return At(cell) == k_wall; }
    bool IsInside(Cell cell) const { return !IsWall(cell) && At(cell) != k_mouth; }
    bool IsFloor(Cell cell) const { return IsInside(cell) && At(cell) != k_pit; }
    // The foot of a wall that is seen from the front.
    bool IsFace(Cell cell) const { return IsWall(cell) && IsInside(cell.Below()); }
    engine::Vec2 PlaceOf(Cell cell) const; // its middle
    Cell CellAt(engine::Vec2 place) const;

    const std::vector<Mouth>& Mouths() const { return m_mouths; } // all four in order, or none
    std::vector<Cell> Find(char letter) const;                    // in the order of reading
    std::string Letters() const;                                  // each one once
    // Few rectangles that together cover these cells, looked for so far around the plan, too.
    std::vector<Area> Merged(const std::function<bool(Cell)>& belongs, int around = 0) const;

    RoomPlan WithFloorFor(std::string_view letters) const;

private:
    [[noreturn]] static void Refuse(Cell cell, const std::string& reason);
    void CheckWalls() const;
    void CheckPits() const;
    void FindMouths();
    void CheckSpawnPoints() const;

    std::vector<std::string> m_rows;
    std::vector<Mouth> m_mouths;
};

inline constexpr float k_arrivalDepth = 1.5f; // who comes through a door stands so far inside
