#pragma once

#include "engine/scene_object.h"

// Shows or hides the objects of those parts that a button has.
template <class... T> void ToggleDecorations(bool isShown, const engine::Ref<T>&... parts) {
    const auto toggle = [isShown](auto& part) {
        if constexpr (std::derived_from<std::remove_cvref_t<decltype(part)>, engine::Component>)
            part.Object().SetActive(isShown);
        else
            part.SetActive(isShown);
    };
    ((parts ? toggle(*parts) : void()), ...);
}
