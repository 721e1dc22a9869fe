/*
 * Keeps items in linked lists, one per cell, on levels whose cells double in size. Put picks the
 * level and cell and relinks an item only when one of these or its layer changes, while Link and
 * Unlink keep lists and layer counts in step. The reach of a level and the bounds of everything
 * only grow, so a search may look too far but misses nothing.
 */
#include "engine/collision/grid.h"

#include <bit>

namespace engine {

void Grid::Put(uint32_t number, const Bounds& bounds, uint32_t layer) {
    if (number >= m_items.size()) m_items.resize(number + 1);
    Item& item = m_items[number];
    const Vec2 size = bounds.Size().XY();

    static constexpr float k_largestItem = 1.1f; // cells: a box of 2 x 2 and its skin fit into 2
    int depth = 0;
    float cellSize = 1;
    // A box 3 wide passes cells of 1 and 2, as 3 > 2.2, and stays at 4, as 3 <= 4.4. What is too
    // large for every level ends on the last.
    while (depth < k_levels - 1 && std::max(size.x, size.y) > k_largestItem * cellSize) {
        depth++;
        cellSize *= 2;
    }
    const Vec2 center = bounds.Center().XY();
    const int column = CellOf(center.x, cellSize), row = CellOf(center.y, cellSize);

    if (item.layer != layer || item.level != depth || item.column != column || item.row != row) {
        // Unlink finds the list and the counter by the old values, so it must run before they are
        // overwritten.
        if (item.layer) Unlink(number);
        item.layer = layer;
        item.level = depth;
        item.column = column;
        item.row = row;
        Link(number);
    }
    item.bounds = bounds;

    Level& level = m_levels[size_t(depth)];
    level.reach = {std::max(level.reach.x, size.x / 2), std::max(level.reach.y, size.y / 2)};
    Vec3 &least = m_everything.least, &most = m_everything.most;
    least = {std::min(least.x, bounds.least.x), std::min(least.y, bounds.least.y)};
    most = {std::max(most.x, bounds.most.x), std::max(most.y, bounds.most.y)};
}

void Grid::Remove(uint32_t number) {
    if (number >= m_items.size() || !m_items[number].layer) return;
    Unlink(number);
    m_items[number].layer = 0;
}

void Grid::Link(uint32_t number) {
    Item& item = m_items[number];
    Level& level = m_levels[size_t(item.level)];
    if (level.first.empty()) {
        level.cellSize = float(1 << item.level);
        level.first.assign(size_t(k_cells * k_cells), k_none);
    }
    uint32_t& first = level.first[Index(item.column, item.row)];
    item.previous = k_none;
    item.next = first;
    if (first != k_none) m_items[first].previous = number;
    first = number;

    // The layer has to be exactly one bit: zero would give index 32, past the end of the counts.
    level.counts[size_t(std::countr_zero(item.layer))]++;
    level.layers |= item.layer;
}

void Grid::Unlink(uint32_t number) {
    const Item& item = m_items[number];
    Level& level = m_levels[size_t(item.level)];
    if (item.next != k_none) m_items[item.next].previous = item.previous;
    (item.previous == k_none ? level.first[Index(item.column, item.row)]
                             : m_items[item.previous].next) = item.next;

    if (--level.counts[size_t(std::countr_zero(item.layer))] == 0) level.layers &= ~item.layer;
}

float Grid::FarthestFrom(Vec2 point) const {
    const Vec2 least = m_everything.least.XY(), most = m_everything.most.XY();
    // The farthest corner: from (2, 1) in bounds of 0 to 10 by 0 to 4 it is 8 and 3 away, about
    // 8.5.
    return Length(Vec2{std::max(std::abs(point.x - least.x), std::abs(point.x - most.x)),
                       std::max(std::abs(point.y - least.y), std::abs(point.y - most.y))});
}

} // namespace engine
