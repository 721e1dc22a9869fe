/*
 * Packs images into pages by the shelf method and queues the painters that will fill them. Add
 * checks the size, lets Place choose the spot, and keeps the painter with it until TakeChanges
 * hands both over. StartAnew empties pages and queue alike, so places given out earlier mean
 * nothing once the number has changed.
 */
#include "engine/drawing/atlas.h"

#include <fmt/format.h>

namespace engine {

static constexpr int k_gap = 2; // pixels between images, so that none bleeds into its neighbour

Atlas::Atlas(World& world) {
    StartAnew();
    world.OnSceneChanged.Connect([this](const std::string&) { StartAnew(); });
}

void Atlas::StartAnew() {
    static int s_count = 0; // of all worlds: pictures outlive them
    m_number = ++s_count;
    m_pages.clear();
    m_changes.clear();
    m_white = {};
}

AtlasImage Atlas::Place(int width, int height) {
    // For an image 20 high, shelves from 20 to 38 high will do; a taller one would waste too much
    // room.
    const auto fits = [&](const Shelf& shelf) {
        return shelf.height >= height && shelf.height <= height + height / 2 + 8 &&
               shelf.usedWidth + width <= k_pageSize;
    };
    for (size_t i = 0; i < m_pages.size(); i++) {
        Page& page = m_pages[i];
        auto shelf = std::ranges::find_if(page.shelves, fits);
        if (shelf == page.shelves.end()) {
            if (page.usedHeight + height > k_pageSize) continue;
            page.shelves.push_back({page.usedHeight, height, 0});
            page.usedHeight += height + k_gap;
            shelf = page.shelves.end() - 1;
        }
        const int x = std::exchange(shelf->usedWidth, shelf->usedWidth + width + k_gap);
        return {uint16_t(i), uint16_t(x), uint16_t(shelf->y), uint16_t(width), uint16_t(height)};
    }
    // This second search succeeds: Add has made sure that the size fits an empty page.
    m_pages.emplace_back();
    return Place(width, height);
}

AtlasImage Atlas::Add(int width, int height, Painter paint) {
    if (width <= 0 || height <= 0) return {};
    if (width > k_pageSize || height > k_pageSize)
        throw std::runtime_error(fmt::format("an image of {} x {} fits no page", width, height));
    const AtlasImage where = Place(width, height);
    m_changes.push_back({where, std::move(paint)});
    return where;
}

AtlasImage Atlas::White() {
    // StartAnew sets the width back to 0, so the next call makes a new place.
    if (m_white.width == 0)
        m_white = Add(4, 4, [](auto pixels) { std::ranges::fill(pixels, ~0u); });
    return m_white;
}

} // namespace engine
