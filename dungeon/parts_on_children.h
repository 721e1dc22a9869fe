#pragma once

#include "engine/scene_object.h"

// Rooms name the parents of their pieces: these are the components of that class on the direct
// children. Absent parents and children without one are passed over.
template <class T>
std::vector<T*> PartsOnChildren(std::span<const engine::Ref<engine::SceneObject>> parents) {
    std::vector<T*> parts;
    for (const auto& parent : parents) {
        if (!parent) continue;
        for (const engine::SceneObject* child : parent->Children())
            if (T* part = child->Find<T>()) parts.push_back(part);
    }
    return parts;
}

template <class T> std::vector<T*> PartsOnChildren(const engine::Ref<engine::SceneObject>& parent) {
    return PartsOnChildren<T>(std::span(&parent, 1));
}
