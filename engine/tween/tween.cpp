/*
 * Plays the steps of a tween against a clock. The Tween handle builds a shared Timeline, which the
 * Tweens system advances once a frame until it has ended. Advance adds the time since its last
 * turn, PlayTo hands the steps their progress, and Step::Set turns that into a value or an action.
 * Setters, actions and listeners may call back into the same timeline, so Restart and Stop raise
 * m_plays, and an Advance under way gives up when it sees another number.
 */
#include "engine/tween/tween.h"

#include "engine/base/log.h"
#include "engine/world.h"

namespace engine {

namespace detail {

// Sums of frame times miss the end of a step by that much.
static constexpr double k_rounding = 1e-6;

struct Step {
    Change change; // or else an action
    std::function<void()> action;
    Ease ease{};
    bool isParallel = false;
    float length = 0;

    double begin = 0; // from the start of the whole
    // Read once, when the step first begins, and kept for later passes and plays, which go from
    // the same value again.
    std::optional<Numbers> start;
    float progress = k_notBegun;
    static constexpr float k_notBegun = -1;

    void Set(float newProgress) {
        // Progress is stored before anything is called, since an action may restart the timeline
        // and the reset made there must last. An unchanged progress does nothing, so an action
        // does not run again while it stays at 1.
        if (std::exchange(progress, newProgress) == newProgress) return;
        if (action && newProgress == 1) action();
        if (!change.set) return; // an action or a wait
        if (!start) start = change.get();
        change.set(Blend(*start, change.end, Eased(ease, newProgress)));
    }

    float ProgressAt(double time) const {
        // Comes first so that a step without length is done as soon as it begins and the division
        // below never meets a 0.
        if (time + k_rounding >= begin + double(length)) return 1;
        return time <= begin ? 0 : float((time - begin) / double(length));
    }
};

// Steps on a common clock. Whatever it calls may pause, restart or kill it.
class Timeline {
public:
    enum class State { Playing, Paused, Ended };

    std::vector<Step> steps;
    ListenerOwner owner;
    State state = State::Playing;
    bool isKept = false;
    bool isListed = false; // among those that have their turn each frame
    Tween::Loop loop{};
    int times = 1;
    Signal<> started, changed, completed;
    std::optional<TaskSource<>> end;

    void UseRealTime() {
        m_isInRealTime = true;
        // The two clocks show different times; without a new reading the next turn would add the
        // gap between them.
        m_lastTurn = Clock();
    }

    void Resume() {
        state = State::Playing;
        m_lastTurn = Clock();
    }

    void Restart() {
        Rewind();
        m_time = 0;
        m_pass = 0;
        m_plays++;
        m_isStarted = false;
        Resume();
    }

    void Stop() {
        state = State::Ended;
        m_plays++;
        // Taken out before it is finished, because the waiting code may run at once, restart the
        // tween and ask for a new end.
        if (auto waiting = std::exchange(end, std::nullopt)) waiting->Finish();
    }

    void Arrange() {
        double groupBegin = 0;
        m_length = 0;
        for (Step& step : steps) {
            // Lengths of 1, a parallel 2 and then 1 begin at 0, 0 and 2, and the whole lasts 3.
            if (!step.isParallel) groupBegin = m_length;
            step.begin = groupBegin;
            m_length = std::max(m_length, groupBegin + double(step.length));
        }
    }

    void Advance() {
        // Stands before the check of the state, so that a paused tween ends with its owner too.
        if (owner.IsGone()) return Stop();
        if (state != State::Playing) return;
        const double now = Clock();
        m_time += now - std::exchange(m_lastTurn, now);
        const int play = m_plays;

        if (!std::exchange(m_isStarted, true)) {
            started.Raise();
            if (!GoesOn(play)) return;
        }
        bool hasEnded = false;
        // Plays each whole pass that fits into the time: 0.25 s at a length of 0.1 make two
        // passes, and the remaining 0.05 shows from the next frame. A length within the rounding
        // gets one pass a frame, or an endless loop would never leave.
        do {
            hasEnded = m_time + k_rounding >= m_length;
            if (!PlayTo(std::min(m_time, m_length), play)) return;
            if (hasEnded) hasEnded = !BeginNextPass();
        } while (!hasEnded && m_length > k_rounding && m_time + k_rounding >= m_length);

        changed.Raise();
        if (!hasEnded || !GoesOn(play)) return;
        // Set before the listeners are called, so that a Restart by one of them holds; the check
        // after them then leaves out Stop.
        state = State::Ended;
        completed.Raise();
        if (state == State::Ended && m_plays == play) Stop();
    }

private:
    double Clock() const { return m_isInRealTime ? RealNow() : Now(); }
    bool GoesOn(int play) const {
        return state == State::Playing && m_plays == play && !owner.IsGone();
    }

    bool PlayTo(double time, int play) {
        // On the way back the last step is undone first, so that of two steps on one value the
        // earlier writes last. Forwards, the begins never fall, which allows the break at the
        // first step still to come.
        const bool swingsBack = loop == Tween::Loop::SwingBack && m_pass % 2 == 1;
        for (size_t i = 0; i < steps.size(); i++) {
            Step& step = steps[swingsBack ? steps.size() - 1 - i : i];
            if (swingsBack)
                step.Set(step.ProgressAt(m_length - time));
            else if (step.begin > time + k_rounding)
                break;
            else if (step.progress < 1)
                step.Set(step.ProgressAt(time));
            if (!GoesOn(play)) return false;
        }
        return true;
    }

    bool BeginNextPass() {
        if (times != Tween::k_endless && m_pass + 1 >= times) return false;
        m_pass++;
        m_time = std::max(m_time - m_length, 0.0);
        if (loop == Tween::Loop::StartOver) Rewind();
        return true;
    }

    void Rewind() {
        // Backwards, so that a value changed by several steps gets the start of the earliest.
        // Steps that have not begun in this play are left alone.
        for (size_t i = steps.size(); i-- > 0;) {
            Step& step = steps[i];
            if (step.progress != Step::k_notBegun && step.start) step.change.set(*step.start);
            step.progress = Step::k_notBegun;
        }
    }

    bool m_isInRealTime = false;
    double m_length = 0;
    double m_time = 0; // in the present pass
    double m_lastTurn = Clock();
    int m_pass = 0;
    int m_plays = 0; // tells a restart inside of a call
    bool m_isStarted = false;
};

} // namespace detail

namespace {

// Gives all tweens their turn in the frame.
class Tweens : public System {
public:
    explicit Tweens(World& world) {
        world.At(Phase::Tweens, [this] { Run(); });
    }

    void Add(const std::shared_ptr<detail::Timeline>& timeline) {
        if (!std::exchange(timeline->isListed, true)) m_timelines.push_back(timeline);
    }

private:
    void Run() {
        const size_t count = m_timelines.size(); // who comes meanwhile begins in the next frame
        for (size_t i = 0; i < count; i++) {
            // A copy, since the call may add tweens and so move the contents of the vector.
            const auto timeline = m_timelines[i];
            try {
                timeline->Advance();
            } catch (...) {
                LogCurrentException("in a tween");
                timeline->Stop();
            }
        }
        // One that ended and was restarted in the same frame is playing again and stays. Clearing
        // the mark of the others lets Restart list them anew.
        std::erase_if(m_timelines, [](const auto& timeline) {
            timeline->isListed = timeline->state != detail::Timeline::State::Ended;
            return !timeline->isListed;
        });
    }

    std::vector<std::shared_ptr<detail::Timeline>> m_timelines;
};

} // namespace

using State = detail::Timeline::State;

Tween::Tween(ListenerOwner owner) : m_timeline(std::make_shared<detail::Timeline>()) {
    m_timeline->owner = owner.InPresentLife();
    World::Current().Get<Tweens>().Add(m_timeline);
}

Tween& Tween::Add(detail::Change change, float seconds, Ease ease, bool isParallel) {
    m_timeline->steps.push_back({std::move(change), {}, ease, isParallel, std::max(seconds, 0.0f)});
    m_timeline->Arrange();
    return *this;
}

// Holds a bare reference without a check, so the float has to live as long as the tween can write
// to it.
Tween& Tween::To(float& ownersField, float end, float seconds, Ease ease) {
    return To(Animated<float>{[&] { return ownersField; }, [&](float v) { ownersField = v; }}, end,
              seconds, ease);
}

Tween& Tween::Wait(float seconds) { return Add({}, seconds, {}, false); }

Tween& Tween::Then(std::function<void()> action) {
    Wait(0);
    m_timeline->steps.back().action = std::move(action);
    return *this;
}

Tween& Tween::InRealTime() {
    m_timeline->UseRealTime();
    return *this;
}

Tween& Tween::Looped(Loop loop, int times) {
    m_timeline->loop = loop;
    m_timeline->times = times;
    return *this;
}

Tween& Tween::Kept() {
    m_timeline->isKept = true;
    return *this;
}

Tween& Tween::OnStart(std::function<void()> listener) {
    m_timeline->started.Connect(std::move(listener));
    return *this;
}
Tween& Tween::OnChange(std::function<void()> listener) {
    m_timeline->changed.Connect(std::move(listener));
    return *this;
}
Tween& Tween::OnComplete(std::function<void()> listener) {
    m_timeline->completed.Connect(std::move(listener));
    return *this;
}

Tween& Tween::Pause() {
    if (IsPlaying()) m_timeline->state = State::Paused;
    return *this;
}

void Tween::Resume() {
    if (m_timeline && m_timeline->state == State::Paused) m_timeline->Resume();
}

void Tween::Restart() {
    if (!m_timeline) return;
    // Has to come before the check below, as the old owner counts as gone after a despawn.
    if (m_timeline->isKept) m_timeline->owner = m_timeline->owner.InPresentLife();
    if (m_timeline->owner.IsGone()) return;
    m_timeline->Restart();
    World::Current().Get<Tweens>().Add(m_timeline);
}

void Tween::Kill() {
    if (m_timeline && m_timeline->state != State::Ended) m_timeline->Stop();
}

Tween& Tween::Retarget(const Numbers& start, const Numbers& end, float seconds) {
    detail::Step& step = m_timeline->steps.at(0);
    step.start = start;
    step.change.end = end;
    step.length = std::max(seconds, 0.0f);
    m_timeline->Arrange();
    return *this;
}

bool Tween::IsPlaying() const {
    return m_timeline && m_timeline->state == State::Playing && !m_timeline->owner.IsGone();
}

Task<> Tween::End() const {
    if (!m_timeline || m_timeline->state == State::Ended) return Task<>::Done();
    if (!m_timeline->end) m_timeline->end.emplace();
    return m_timeline->end->GetTask();
}

} // namespace engine
