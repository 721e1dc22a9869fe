/*
 * The public functions differ in the property, the axes and the clock they pick; one coroutine,
 * `Change`, does the work for all of them. In each frame it writes an eased value between start
 * and target, then waits. At the end it writes the target itself and calls back.
 */
#include "foundation/flow/tween_anim.h"

using engine::Ease;
using engine::Routine;
using engine::SceneObject;
using engine::Vec3;

namespace {

// A getter and setter pair, so that one routine can animate either the position or the scale.
struct Animated {
    Vec3 (SceneObject::*get)() const;
    void (SceneObject::*set)(Vec3);
};
constexpr Animated k_place{&SceneObject::Position, &SceneObject::SetPosition};
constexpr Animated k_size{&SceneObject::LocalScale, &SceneObject::SetLocalScale};

// Masks: 1 marks an axis that the routine writes, 0 one that it leaves as it is.
constexpr Vec3 k_all{1, 1, 1}, k_onlyX{1, 0, 0}, k_onlyY{0, 1, 0};

// The object is held by a `Ref` and the rest by value, since the coroutine outlives the call that
// made it.
Routine Change(engine::Ref<SceneObject> tran, Animated what, Vec3 axes, Vec3 target, float duration,
               Ease easeType, TweenAnim::Callback onComplete, bool effectByTimeScale = true) {
    const Vec3 start = (*tran.*what.get)();
    // Masked axes are read back at each write, so changes made by others in the meantime survive.
    // With `k_onlyX` and value 5, an object at (2, 7, 3) goes to (5, 7, 3).
    const auto set = [&](Vec3 value) {
        (*tran.*what.set)(value* axes + (*tran.*what.get)() * (k_all - axes));
    };
    // A duration of 0 skips the loop, and with it the division, and goes straight to the target.
    for (float passedTime = 0; passedTime < duration;) {
        set(start + (target - start) * engine::Eased(easeType, passedTime / duration));
        passedTime += effectByTimeScale ? engine::FrameTime() : engine::RealFrameTime();
        co_await engine::NextFrame();
        // The object may have been destroyed during the wait; the routine then ends without
        // calling back.
        if (!tran) co_return;
    }
    set(target);
    // By now the object stands exactly on the target, whatever the last frame's length was.
    if (onComplete) onComplete();
}

} // namespace

Routine TweenAnim::DoMove(SceneObject& tran, Vec3 target, float duration, Ease easeType,
                          Callback onComplete) {
    return Change(&tran, k_place, k_all, target, duration, easeType, std::move(onComplete));
}
Routine TweenAnim::DoMoveX(SceneObject& tran, float target, float duration, Ease easeType,
                           Callback onComplete) {
    // The 0 is a filler, as the mask drops the other axes.
    return Change(&tran, k_place, k_onlyX, {target, 0}, duration, easeType, std::move(onComplete));
}
Routine TweenAnim::DoMoveY(SceneObject& tran, float target, float duration, Ease easeType,
                           Callback onComplete) {
    return Change(&tran, k_place, k_onlyY, {0, target}, duration, easeType, std::move(onComplete));
}
Routine TweenAnim::DoScale(SceneObject& tran, Vec3 target, float duration, Ease easeType,
                           Callback onComplete) {
    return Change(&tran, k_size, k_all, target, duration, easeType, std::move(onComplete));
}
Routine TweenAnim::DoScaleX(SceneObject& tran, float target, float duration, Ease easeType,
                            Callback onComplete, bool effectByTimeScale) {
    return Change(&tran, k_size, k_onlyX, {target, 0}, duration, easeType, std::move(onComplete),
                  effectByTimeScale);
}
Routine TweenAnim::DoScaleY(SceneObject& tran, float target, float duration, Ease easeType,
                            Callback onComplete, bool effectByTimeScale) {
    return Change(&tran, k_size, k_onlyY, {0, target}, duration, easeType, std::move(onComplete),
                  effectByTimeScale);
}
