#pragma once

#include "engine/component.h"

#include <vector>

namespace engine {

// The components that get one of the hooks that come again and again, in the order in which they
// are called: by declared order, then as their objects became active, parents first.
class HookList {
public:
    HookList(Hook hook, void (Component::*call)()) : m_hook(int(hook)), m_call(call) {}

    void Add(Component& component);
    void Remove(Component& component);
    void Reorder() { m_isSorted = false; } // places have changed; counts from the next call

    // Calls those that are in the list now; who comes meanwhile waits for the next call.
    void Run();
    bool IsEmpty() const { return m_entries.size() == m_gaps; }

private:
    void Tidy();

    int m_hook;
    void (Component::*m_call)();
    std::vector<Component*> m_entries; // with gaps where one was removed
    size_t m_gaps = 0;
    bool m_isSorted = true;
};

} // namespace engine
