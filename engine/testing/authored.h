#pragma once

#include "engine/component.h"

namespace engine {

// A described field as content would set it: Authored<float>(window, "m_quittableTime") = 1.
template <class T> T& Authored(Component& component, std::string_view field) {
    return *reinterpret_cast<T*>(reinterpret_cast<char*>(&component) +
                                 component.Class().FindField(field)->offset);
}

} // namespace engine
