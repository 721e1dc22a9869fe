#pragma once

#include "engine/routine.h"
#include "engine/signal.h"
#include "engine/tween/animated.h"
#include "engine/tween/ease.h"
#include "engine/tween/numbers.h"

namespace engine {

namespace detail {

class Timeline;

struct Change {
    std::function<Numbers()> get;
    std::function<void(const Numbers&)> set;
    Numbers end{};
};

} // namespace detail

// Changes values over time, one step after the other:
//     m_fade = engine::Tween(this).To(AlphaOf(*m_image), 0, 0.5f).Then([this] { Leave(); });
// It begins by itself. This is a handle: the tween goes on when it is dropped, and can be played
// again as long as it is held. It stops when its owner is despawned or destroyed.
class Tween {
public:
    enum class Loop { StartOver, SwingBack };
    static constexpr int k_endless = -1;

    Tween() = default; // of nothing, for members
    explicit Tween(ListenerOwner owner);
    static Tween Free() { return Tween(ListenerOwner()); } // belongs to nobody

    // Steps. To, Wait and Then come after all that is before them, With at the same time as the
    // step before it. The start is the value that is found when the step begins.
    template <class V>
    Tween& To(const Animated<V>& what, std::type_identity_t<V> end, float seconds, Ease ease = {}) {
        return Add(ChangeOf(what, end), seconds, ease, false);
    }
    template <class V>
    Tween& With(const Animated<V>& what, std::type_identity_t<V> end, float seconds,
                Ease ease = {}) {
        return Add(ChangeOf(what, end), seconds, ease, true);
    }
    Tween& To(float& ownersField, float end, float seconds, Ease ease = {});
    Tween& Wait(float seconds);
    Tween& Then(std::function<void()> action);

    Tween& InRealTime();
    Tween& Looped(Loop loop, int times = k_endless); // each way counts when it swings back
    Tween& Kept(); // stops at the owner's despawn like any other, but can be restarted afterwards

    Tween& OnStart(std::function<void()> listener);
    Tween& OnChange(std::function<void()> listener); // after each change, the last one included
    Tween& OnComplete(std::function<void()> listener);

    Tween& Pause();
    void Resume();
    void Restart(); // puts the start values back first, also after the end
    void Kill();    // everything stays where it is; completion is not reported

    // Gives the first step new values. They count from the next restart.
    template <class V> Tween& Retarget(const V& start, const V& end, float seconds) {
        return Retarget(ToNumbers(start), ToNumbers(end), seconds);
    }

    bool IsPlaying() const; // neither paused nor at its end

    // Awaited by routines and tasks: goes on once the tween was completed, killed or despawned.
    Task<> End() const;
    Task<> operator co_await() const { return End(); }

private:
    template <class V> static detail::Change ChangeOf(const Animated<V>& what, const V& end) {
        return {[get = what.get] { return ToNumbers(get()); },
                [set = what.set](const Numbers& n) { set(FromNumbers<V>(n)); }, ToNumbers(end)};
    }
    Tween& Add(detail::Change change, float seconds, Ease ease, bool isParallel);
    Tween& Retarget(const Numbers& start, const Numbers& end, float seconds);

    std::shared_ptr<detail::Timeline> m_timeline;
};

} // namespace engine
