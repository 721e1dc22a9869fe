#include "engine/hook_list.h"

#include <algorithm>

namespace engine {

// A component remembers its place in the list counted from 1; 0 means that it is not in it.

void HookList::Add(Component& component) {
    if (component.m_places[m_hook]) return;
    if (!m_entries.empty() && m_entries.back() && m_entries.back()->m_key > component.m_key)
        m_isSorted = false;
    m_entries.push_back(&component);
    component.m_places[m_hook] = uint32_t(m_entries.size());
}

void HookList::Remove(Component& component) {
    const uint32_t place = std::exchange(component.m_places[m_hook], 0);
    if (!place) return;
    m_entries[place - 1] = nullptr;
    m_gaps++;
}

void HookList::Tidy() {
    if (m_gaps == 0 && m_isSorted) return;
    std::erase(m_entries, nullptr);
    // Who came behind a gap was compared with nobody.
    if (!std::ranges::is_sorted(m_entries, {}, &Component::m_key))
        std::ranges::sort(m_entries, {}, &Component::m_key);
    for (size_t i = 0; i < m_entries.size(); i++) m_entries[i]->m_places[m_hook] = uint32_t(i + 1);
    m_gaps = 0;
    m_isSorted = true;
}

void HookList::Run() {
    Tidy();
    const size_t count = m_entries.size();
    for (size_t i = 0; i < count; i++)
        if (Component* component = m_entries[i])
            component->Guarded([this](Component& c) { (c.*m_call)(); });
}

} // namespace engine
