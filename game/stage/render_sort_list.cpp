/*
 * Turns the heights of the listed objects into drawing orders. Sort first drops whoever has lost
 * its object or base point and reads the heights of the rest, so the steps after it can use every
 * entry unchecked.
 */
#include "game/stage/render_sort_list.h"

#include "actors/basic_obj.h"
#include "engine/scene_object.h"

#include <algorithm>

void RenderSortList::Add(BasicObj& obj) {
    const auto isListed = [&](const Entry& entry) { return entry.obj == &obj; };
    if (std::ranges::any_of(m_entries, isListed)) return;
    // The height is a placeholder until Sort reads the real one.
    m_entries.push_back({.y = 0, .registration = m_registrations++, .obj = &obj});
}

void RenderSortList::Remove(const BasicObj& obj) {
    std::erase_if(m_entries, [&](const Entry& entry) { return entry.obj == &obj; });
}

void RenderSortList::Sort(int step) {
    std::erase_if(m_entries, [](Entry& entry) {
        const BasicObj* obj = entry.obj.Get();
        const engine::SceneObject* point = obj ? obj->GetBasePoint() : nullptr;
        if (point) entry.y = point->Position().y;
        return !point;
    });

    // Registration numbers differ, so no two entries tie: heights 3, 1, 3 with a step of 5 get 5,
    // 15, 10.
    const auto isBehind = [](const Entry& a, const Entry& b) {
        return a.y != b.y ? a.y > b.y : a.registration < b.registration;
    };
    // By insertion: from one frame to the next hardly anybody has passed anybody.
    for (size_t i = 1; i < m_entries.size(); i++)
        for (size_t at = i; at > 0 && isBehind(m_entries[at], m_entries[at - 1]); at--)
            std::swap(m_entries[at], m_entries[at - 1]);

    int order = 0;
    for (const Entry& entry : m_entries) entry.obj->UpdateSort(order += step);
}
