#pragma once

#include "engine/component.h"
#include "engine/routine.h"

#include <algorithm>
#include <optional>
#include <vector>

namespace Kelvane::Utility {

// One routine at a time: while the caller keeps a handle, an ended one included, none starts.
namespace ComponentExtensions {

inline void TryStartCoroutine(engine::Component& component,
                              std::optional<engine::RoutineHandle>& handle,
                              engine::Routine routine) {
    if (!handle) handle = component.Start(std::move(routine));
}
inline void TryStopCoroutine(std::optional<engine::RoutineHandle>& handle) {
    if (handle) handle->Stop();
}

} // namespace ComponentExtensions

namespace ComponentUtil {

template <class T> bool IsAllNull(const std::vector<engine::Ref<T>>& components) {
    return std::ranges::none_of(components, [](const auto& component) { return bool(component); });
}
template <class T> bool IsAllNotNull(const std::vector<engine::Ref<T>>& components) {
    return std::ranges::all_of(components, [](const auto& component) { return bool(component); });
}

} // namespace ComponentUtil

} // namespace Kelvane::Utility

namespace Kelvane {
using namespace Utility;
}
