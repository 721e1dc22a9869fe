#pragma once

#include "engine/collision/shape.h"

#include <array>
#include <cstdint>
#include <vector>

namespace engine {

// Finds boxes by their place. Each lies in the one cell that has its centre, on a level whose
// cells are about as large as the box; a search looks as far around as boxes reach on that level.
// The cells repeat themselves all over the endless plane.
class Grid {
public:
    // Adds an item or moves it. Items are small numbers, layers are bits.
    void Put(uint32_t item, const Bounds& bounds, uint32_t layer);
    void Remove(uint32_t item);
    const Bounds& BoundsOf(uint32_t item) const { return m_items[item].bounds; }

    // The items of some layers whose bounds meet an area.
    template <class Visit> void ForEachIn(const Bounds& area, uint32_t layers, Visit visit) const {
        ForEachCell(area, {}, layers, [&](uint32_t item) {
            if ((layers & m_items[item].layer) && m_items[item].bounds.Meets(area)) visit(item);
        });
    }

    // Those that an area may touch while it moves along a way. Beyond all bounds it ends.
    template <class Visit>
    void ForEachOnWay(const Bounds& start, Vec2 way, uint32_t layers, Visit visit) const {
        ForEachCell(start, way, layers, [&](uint32_t item) {
            if (layers & m_items[item].layer) visit(item);
        });
    }

    // No item was ever farther away from there.
    float FarthestFrom(Vec2 point) const;

private:
    static constexpr int k_levels = 9;
    static constexpr int k_cells = 128; // in a row and in a column of a level
    static constexpr uint32_t k_none = ~0u;
    static constexpr float k_fewCells = 1000; // are looked at without counting items

    struct Item {
        Bounds bounds;
        uint32_t layer = 0; // none while it is not in the grid
        uint32_t next = k_none;
        uint32_t previous = k_none;
        int level = 0;
        int column = 0;
        int row = 0;
    };
    struct Level {
        float cellSize = 0;
        Vec2 reach; // the largest half size of an item
        uint32_t layers = 0;
        std::array<uint32_t, 32> counts{}; // items by layer
        std::vector<uint32_t> first;       // item of each cell
    };

    static int CellOf(float place, float cellSize) {
        static constexpr float k_farthest = 1e9f; // also for what is no number
        const float cell = std::max(std::min(k_farthest, place / cellSize), -k_farthest);
        const int towardsZero = int(cell); // much faster than std::floor
        return towardsZero - (cell < float(towardsZero));
    }
    static size_t Index(int column, int row) {
        return size_t(row & (k_cells - 1)) * k_cells + size_t(column & (k_cells - 1));
    }
    void Link(uint32_t item);
    void Unlink(uint32_t item);
    template <class Visit>
    void ForEachCell(const Bounds& start, Vec2 way, uint32_t layers, Visit visit) const;

    std::vector<Item> m_items;
    std::array<Level, k_levels> m_levels;
    Bounds m_everything;
};

template <class Visit>
void Grid::ForEachCell(const Bounds& start, Vec2 way, uint32_t layers, Visit visit) const {
    for (const Level& level : m_levels) {
        if (!(level.layers & layers)) continue;
        const Vec2 least = start.least.XY() - level.reach, most = start.most.XY() + level.reach;
        const Vec2 size = (most - least) / level.cellSize + Vec2{1, 1};
        const float cells =
            (size.x + std::abs(way.x) / level.cellSize) * size.y + std::abs(way.y) / level.cellSize;
        if (!(cells < float(m_items.size()) + k_fewCells)) { // faster one by one
            for (uint32_t item = 0; item < m_items.size(); item++)
                if (m_items[item].layer && &m_levels[size_t(m_items[item].level)] == &level)
                    visit(item);
            continue;
        }
        const int firstColumn = CellOf(least.x + std::min(way.x, 0.0f), level.cellSize);
        const int lastColumn = CellOf(most.x + std::max(way.x, 0.0f), level.cellSize);
        for (int column = firstColumn; column <= lastColumn; column++) {
            // The part of the way on which the area lies over this column.
            float from = 0, to = 1;
            if (way.x != 0) {
                const float a = (float(column) * level.cellSize - most.x) / way.x;
                const float b = (float(column + 1) * level.cellSize - least.x) / way.x;
                from = std::clamp(std::min(a, b), 0.0f, 1.0f);
                to = std::clamp(std::max(a, b), 0.0f, 1.0f);
            }
            const float low = std::min(way.y * from, way.y * to);
            const float high = std::max(way.y * from, way.y * to);
            const int lastRow = CellOf(most.y + high, level.cellSize);
            for (int row = CellOf(least.y + low, level.cellSize); row <= lastRow; row++)
                for (uint32_t item = level.first[Index(column, row)]; item != k_none;
                     item = m_items[item].next)
                    if (m_items[item].column == column && m_items[item].row == row) visit(item);
        }
    }
}

} // namespace engine
