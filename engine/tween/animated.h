#pragma once

#include "engine/base/color.h"
#include "engine/scene_object.h"

#include <functional>

namespace engine {

// A value that can be read and written, for tweens to change. These exist for float, Vec2, Vec3
// and Color.
template <class V> struct Animated {
    std::function<V()> get;
    std::function<void(V)> set;
};

// By the names of a getter and a setter; nothing happens once the thing is gone:
//     AnimatedBy(sound, &Sound::LowPass, &Sound::SetLowPass)
template <class T, class Get, class Set> auto AnimatedBy(T& thing, Get get, Set set) {
    using V = std::remove_cvref_t<std::invoke_result_t<Get, T&>>;
    const Ref<T> ref = &thing;
    return Animated<V>{
        [=] { return ref ? V(std::invoke(get, *ref)) : V(); },
        [=](V value) {
            if (ref) std::invoke(set, *ref, value);
        },
    };
}

Animated<Vec3> PositionOf(SceneObject& object);
Animated<float> XOf(SceneObject& object); // other code may move the other axes meanwhile
Animated<float> YOf(SceneObject& object);
Animated<Vec3> LocalPositionOf(SceneObject& object);
Animated<float> LocalXOf(SceneObject& object);
Animated<float> LocalYOf(SceneObject& object);
Animated<float> LocalAngleOf(SceneObject& object);
Animated<float> ScaleOf(SceneObject& object); // the same on all axes
Animated<float> ScaleXOf(SceneObject& object);
Animated<float> ScaleYOf(SceneObject& object);

// Shakes the local position while it goes from 0 to 1, ever weaker, and ends where it began.
Animated<float> ShakeOf(SceneObject& object, float strength);

// Of pictures, images, labels: whatever has a colour.
template <class T> Animated<Color> ColorOf(T& thing) {
    return AnimatedBy(
        thing, [](T& it) { return it.Color(); }, [](T& it, Color color) { it.SetColor(color); });
}
template <class T> Animated<float> AlphaOf(T& thing) {
    if constexpr (requires { thing.SetAlpha(1.0f); })
        return AnimatedBy(
            thing, [](T& it) { return it.Alpha(); }, [](T& it, float a) { it.SetAlpha(a); });
    else
        return AnimatedBy(
            thing, [](T& it) { return it.Color().a; },
            [](T& it, float alpha) { it.SetColor(it.Color().WithAlpha(alpha)); });
}
template <class T> Animated<float> FillOf(T& thing) {
    return AnimatedBy(
        thing, [](T& it) { return it.FillAmount(); },
        [](T& it, float amount) { it.SetFillAmount(amount); });
}

} // namespace engine
