#pragma once

#include "engine/collision/shape.h"

#include <vector>

class DungeonRoom;

namespace pilot {

using engine::Vec2;

Vec2 Here(); // where the mecha stands
engine::Bounds FloorOf(const DungeonRoom& room);

// Finds the mecha's way around whatever is solid, on a grid that is laid over the floor.
class Ways {
public:
    // What was in the way may have been broken, opened or moved since.
    void LookAnew(const engine::Bounds& floor);

    // The direction to walk in. Where no way leads, it goes as near as it can.
    Vec2 Toward(Vec2 goal);
    float FreeLength(Vec2 from, Vec2 direction, float most);

private:
    enum class Ground : char { Unknown, Free, Blocked };
    static constexpr float k_cell = 0.5f;

    int CellAt(Vec2 place) const;
    Vec2 PlaceOf(int cell) const;
    bool IsFree(int cell);
    void Search(Vec2 goal);

    Vec2 m_corner;
    int m_columns = 0, m_rows = 0;
    std::vector<Ground> m_ground; // asked for when it is needed
    Vec2 m_goal;
    std::vector<Vec2> m_way; // the next place last
};

} // namespace pilot
