/*
 * Wraps the place, angle and scale of an object as pairs of a reading and a writing function,
 * which a tween calls without knowing the object. They are all made by AnimatedBy, whose reference
 * is checked at each call. ShakeOf alone keeps a state of its own, shared by its two functions.
 */
#include "engine/tween/animated.h"

#include "engine/base/random.h"

#include <array>

namespace engine {

using Object = SceneObject;

Animated<Vec3> PositionOf(Object& object) {
    return AnimatedBy(object, &Object::Position, &Object::SetPosition);
}
Animated<Vec3> LocalPositionOf(Object& object) {
    return AnimatedBy(object, &Object::LocalPosition, &Object::SetLocalPosition);
}
Animated<float> LocalAngleOf(Object& object) {
    return AnimatedBy(object, &Object::LocalAngle, &Object::SetLocalAngle);
}

// One axis of a vector that belongs to an object.
template <auto get, auto set, float Vec3::* axis> static Animated<float> AxisOf(Object& object) {
    return AnimatedBy(
        object, [](Object& it) { return (it.*get)().*axis; },
        [](Object& it, float value) {
            // Reads the whole vector anew at each write, so that the remaining axes keep what
            // others have set meanwhile.
            Vec3 changed = (it.*get)();
            changed.*axis = value;
            (it.*set)(changed);
        });
}

Animated<float> XOf(Object& object) {
    return AxisOf<&Object::Position, &Object::SetPosition, &Vec3::x>(object);
}
Animated<float> YOf(Object& object) {
    return AxisOf<&Object::Position, &Object::SetPosition, &Vec3::y>(object);
}
Animated<float> LocalXOf(Object& object) {
    return AxisOf<&Object::LocalPosition, &Object::SetLocalPosition, &Vec3::x>(object);
}
Animated<float> LocalYOf(Object& object) {
    return AxisOf<&Object::LocalPosition, &Object::SetLocalPosition, &Vec3::y>(object);
}
Animated<float> ScaleXOf(Object& object) {
    return AxisOf<&Object::LocalScale, &Object::SetLocalScale, &Vec3::x>(object);
}
Animated<float> ScaleYOf(Object& object) {
    return AxisOf<&Object::LocalScale, &Object::SetLocalScale, &Vec3::y>(object);
}
// Reads x alone, so an object scaled {1, 2, 1} starts from 1 and becomes even at the first write.
Animated<float> ScaleOf(Object& object) {
    return AnimatedBy(
        object, [](Object& it) { return it.LocalScale().x; },
        [](Object& it, float scale) { it.SetLocalScale({scale, scale, scale}); });
}

namespace {

// Swings to the other side each time, never quite the same way.
struct Shake {
    static constexpr int k_vibrations = 10;
    static constexpr float k_randomness = 50; // degrees

    Vec3 home;
    std::array<Vec2, k_vibrations + 1> swings;

    Shake(Vec3 home, float strength) : home(home) {
        float angle = Draws().Float(0, 360);
        for (int i = 1; i < k_vibrations; i++) {
            // Falls from 0.9 to 0.1: with a strength of 2 the swings reach from 1.8 down to 0.2.
            const float left = 1 - float(i) / k_vibrations;
            swings[size_t(i)] = Rotated({strength * left, 0}, angle);
            angle += 180 + Draws().Float(-k_randomness, k_randomness);
        }
    }

    Vec3 At(float time) const {
        // Also keeps the index in range, as a time of 1 would read swings[11]. A time of 0.25 lies
        // halfway between swings 2 and 3.
        if (time >= 1) return home;
        const float swing = time * k_vibrations;
        const size_t i = size_t(swing);
        return home + Vec3(Lerp(swings[i], swings[i + 1], swing - float(i)));
    }
};

} // namespace

Animated<float> ShakeOf(Object& object, float strength) {
    const auto shake = std::make_shared<Shake>(object.LocalPosition(), strength);
    return AnimatedBy(
        object,
        [=](Object& it) {
            // A tween reads its start when the step first begins, so home is taken then and not
            // when ShakeOf was called. Both functions hold the same Shake, or the setter would not
            // see the change.
            shake->home = it.LocalPosition();
            return 0.0f;
        },
        [=](Object& it, float time) { it.SetLocalPosition(shake->At(time)); });
}

} // namespace engine
