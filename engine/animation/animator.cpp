/*
 * Plays a controller's states on an object: follows transitions, raises the events of clips and
 * writes their values into properties. In each frame the system here hands every running animator
 * the time since its last turn. Advance then takes a transition, plays the clip over that time,
 * applies the pose, and goes on with the seconds left over when a state ends. The playback lives
 * in m_now, which Current() renews after a change of controller or pooled life, so code that reads
 * m_now directly needs a call of Current() before it. An event can change all of this, so it is
 * checked again after each one.
 */
#include "engine/animation/animator.h"

#include "engine/base/log.h"
#include "engine/content/catalogue.h"
#include "engine/fields.h"
#include "engine/tween/curve.h"
#include "engine/world.h"

#include <set>

namespace engine {

// Sums of frame times miss the times of events by that much.
static constexpr double k_rounding = 1e-5;

static constexpr std::string_view k_unheard = "nobody hears this event";

// Gives running animators their turn in the frame, in the order in which they woke up.
class Animators : public System {
public:
    explicit Animators(World& world) {
        world.At(Phase::Animators, [this] { Run(); });
    }

    static Animators& Get() { return World::Current().Get<Animators>(); }

    void Add(Animator& animator) { m_running.push_back(&animator); }
    // Leaves a null in place of the animator, because an event may disable one while Run walks the
    // list by index. The animator must be in the list; OnEnable and OnDisable see to that as a
    // pair.
    void Remove(Animator& animator) {
        *std::ranges::find(m_running, &animator) = nullptr;
        m_hasGaps = true;
    }

    // The whole text is the key, so the same fault in another clip or controller still gets its
    // own warning.
    void WarnOnce(std::string text) {
        if (m_warnings.insert(text).second) LogWarning("{}", text);
    }

private:
    // Gaps are closed before the loop, while no index is in use. The size is read again at each
    // step because a turn may add animators, which then get their turn in this same pass.
    void Run() {
        if (std::exchange(m_hasGaps, false)) std::erase(m_running, nullptr);
        // An effect that an event spawns shows its first picture in the same frame.
        for (size_t i = 0; i < m_running.size(); i++)
            if (Animator* animator = m_running[i]) {
                // The last turn is stored before Advance runs. An animator enabled during this
                // loop counts from its OnEnable, not from the previous frame.
                const double now = Now();
                animator->Advance(float(now - std::exchange(animator->m_lastTurn, now)));
            }
    }

    std::vector<Animator*> m_running;
    bool m_hasGaps = false;
    std::set<std::string> m_warnings;
};

void Animator::Describe(Fields<Animator>& fields) {
    fields.Add<&Animator::m_controller, &Animator::m_speed>();
}

// Starting the clock here leaves out the time spent disabled. m_wasActive is not reset afterwards;
// it lets Rebind work from the first activation on.
void Animator::OnEnable() {
    m_wasActive = true;
    m_lastTurn = Now();
    Animators::Get().Add(*this);
}

void Animator::OnDisable() { Animators::Get().Remove(*this); }

// ---- States and parameters

Animator::Playback& Animator::Current() const {
    // The playback belongs to one controller and one pooled life. If either differs it is rebuilt
    // here, at the next question about it, which is why SetController only has to store the
    // controller.
    const AnimationController* controller = m_controller.Get();
    const uint32_t life = Identity(this).Life();
    if (m_now.controller == controller && m_now.life == life) return m_now;

    Playback before = std::exchange(m_now, {controller, life});
    // The count of plays runs on, so that the comparisons in Advance, PlayClip and TakePose notice
    // the rebuild as a change of state.
    m_now.plays = before.plays;
    if (!controller) return m_now;
    // A new life takes over the old vector for its capacity only. With the same life the old
    // values must stay in before, since they are carried over below.
    if (before.life != life) { // a spawn asks for no memory
        m_now.parameters = std::move(before.parameters);
        m_now.parameters.clear();
    }
    for (const auto& parameter : controller->Parameters())
        m_now.parameters.push_back(parameter.value);
    Begin(0);
    // Only a change of controller within one life carries anything over; a first controller or a
    // new life keeps the start values.
    if (!before.controller || before.life != life) return m_now;

    // Indices differ between controllers, so values are matched by name. A parameter that only the
    // new controller has keeps its start value.
    for (size_t i = 0; i < before.parameters.size(); i++) {
        const size_t same = controller->FindParameter(before.controller->Parameters()[i].name);
        if (same != AnimationController::k_none) m_now.parameters[same] = before.parameters[i];
    }
    // The position is carried over as a share of the clip: 0.5 s into a clip of 1 s goes on at 1 s
    // in one of 2 s. The lower bound keeps a clip without length from dividing by zero.
    const auto& state = before.controller->States()[before.state];
    const size_t same = controller->FindState(state.name);
    if (same != AnimationController::k_none)
        Begin(same, state.clip ? before.time / double(std::max(state.clip->Length(), 1e-6f)) : 0);
    return m_now;
}

// Needs events sorted by time. The tolerance includes an event that lies exactly at the given
// time, even if rounding put that time a little behind it.
static size_t FirstEventFrom(const AnimationClip& clip, double time) {
    const auto first = std::ranges::lower_bound(clip.Events(), time - k_rounding, {},
                                                [](auto& event) { return double(event.time); });
    return size_t(first - clip.Events().begin());
}

// Starts a state at a share of its clip, 0 to 1. Only m_now changes here; the object keeps its old
// pose until the next Advance. Beginning the state that is already playing counts as a new play
// too.
void Animator::Begin(size_t state, double from) const {
    m_now.state = state;
    m_now.plays++;
    m_now.rounds = 0;
    m_now.time = 0;
    m_now.nextEvent = 0;
    const AnimationClip* clip = m_now.controller->States()[state].clip;
    if (!clip) return;
    m_now.time = std::clamp(from, 0.0, 1.0) * double(clip->Length());
    m_now.nextEvent = FirstEventFrom(*clip, m_now.time);
}

void Animator::Play(std::string_view state, float from) {
    if (state.empty() || !Current().controller) return;
    const size_t found = m_now.controller->FindState(state);
    if (found != AnimationController::k_none) return Begin(found, double(from));
    Animators::Get().WarnOnce(fmt::format("{} has no state {}", m_now.controller->Key(), state));
}

// The order matters: after a spawn the grips still hold rest values of the previous life, and
// letting go before forgetting them would write those into the new one. Emptying m_now makes
// Current() start over without carrying values across, and the raised count marks the result as a
// new play.
void Animator::Rebind() {
    if (!m_wasActive || !Current().controller) return;
    ForgetLastLife();
    LetGoExcept({});
    const uint32_t plays = m_now.plays;
    m_now = {};
    Current();
    m_now.plays = plays + 1;
}

// A state without a clip, or with one of no length, reports 1, so an "end" condition holds there
// at once. Otherwise finished rounds are added: a quarter into the third round gives 2.25.
AnimatorState Animator::State() const {
    const Playback& now = Current();
    if (!now.controller) return {};
    const auto& state = now.controller->States()[now.state];
    const double length = state.clip ? double(state.clip->Length()) : 0;
    return {state.name, state.tag, float(now.rounds) + (length > 0 ? float(now.time / length) : 1)};
}

size_t Animator::Parameter(std::string_view name) const {
    const Playback& now = Current();
    return now.controller ? now.controller->FindParameter(name) : AnimationController::k_none;
}

// Parameter() also brings m_now up to date, so its index fits the vector written here. Without a
// controller the value is dropped silently.
void Animator::Set(std::string_view parameter, float value) {
    const size_t found = Parameter(parameter);
    if (found != AnimationController::k_none)
        m_now.parameters[found] = value;
    else if (m_now.controller)
        Animators::Get().WarnOnce(
            fmt::format("{} has no parameter {}", m_now.controller->Key(), parameter));
}

// All kinds of parameters are kept as floats. A trigger is a 1 that TakeTransition sets back to 0,
// so setting it twice before that counts once.
void Animator::SetBool(std::string_view parameter, bool value) { Set(parameter, value); }
void Animator::SetFloat(std::string_view parameter, float value) { Set(parameter, value); }
void Animator::SetTrigger(std::string_view parameter) { Set(parameter, 1); }
void Animator::ResetTrigger(std::string_view parameter) { Set(parameter, 0); }

bool Animator::GetBool(std::string_view parameter) const { return GetFloat(parameter) != 0; }
float Animator::GetFloat(std::string_view parameter) const {
    const size_t found = Parameter(parameter);
    return found == AnimationController::k_none ? 0 : m_now.parameters[found];
}

void Animator::SetController(AnimationController* controller) { m_controller = controller; }

float Animator::ClipLength(std::string_view clip) const {
    if (const AnimationController* controller = m_controller.Get())
        for (const AnimationClip* candidate : controller->Clips())
            if (candidate->Name() == clip) return candidate->Length();
    return 0;
}

// ---- Going on

void Animator::Advance(float seconds) {
    // States may follow each other at once; those that go in circles take turns over the frames.
    static constexpr int k_mostStates = 8;

    if (!ActiveAndEnabled() || !Current().controller) return;
    double left = std::max(double(seconds) * double(m_speed), 0.0);
    // Parameters set since the last turn take effect before any time is played. In the loop, a
    // clip of 0.1 s that gets 0.2 s shows its end and hands 0.1 s to the next state. If an event
    // cut the play, the loop runs again even with nothing left, so that the new state shows its
    // start in this frame.
    TakeTransition();
    for (int states = 0; states < k_mostStates; states++) {
        const uint32_t play = m_now.plays;
        left = PlayClip(left);
        if (!ActiveAndEnabled() || !Current().controller) return;
        TakePose();
        const bool wasCut = Current().plays != play;
        if (!wasCut && (left <= 0 || !TakeTransition())) return;
    }
}

bool Animator::Holds(const AnimationController::Condition& condition) const {
    // ClipEnd looks at no parameter; the check for an empty list covers controllers that have
    // none.
    const float value = m_now.parameters.empty() ? 0 : m_now.parameters[condition.parameter];
    switch (condition.test) {
    case AnimationController::Condition::ClipEnd:
        // Rounds count in this time, so for a looping clip this stays true after the first round.
        return State().time > 1 - float(k_rounding);
    case AnimationController::Condition::Is:
        return value != 0;
    case AnimationController::Condition::IsNot:
        return value == 0;
    case AnimationController::Condition::Above:
        return value > condition.bound;
    case AnimationController::Condition::Below:
        return value < condition.bound;
    }
    return false;
}

bool Animator::TakeTransition() {
    const AnimationController& controller = *m_now.controller;
    const auto take = [&](const AnimationController::Transition& transition, bool fromAny) {
        // All conditions are tested before a trigger is used up, so a transition that fails leaves
        // its triggers set. An empty list of conditions holds at once.
        if (!std::ranges::all_of(transition.conditions, [&](auto& c) { return Holds(c); }))
            return false;
        bool isTriggered = false;
        for (const auto& condition : transition.conditions)
            if (condition.test == AnimationController::Condition::Is &&
                controller.Parameters()[condition.parameter].isTrigger) {
                m_now.parameters[condition.parameter] = 0;
                isTriggered = true;
            }
        // Without a trigger, a transition from any state into the current one would restart it on
        // every turn for as long as its conditions hold.
        if (fromAny && transition.to == m_now.state && !isTriggered) return false;
        Begin(transition.to);
        return true;
    };
    for (const auto& transition : controller.FromAnyState())
        if (take(transition, true)) return true;
    for (const auto& transition : controller.States()[m_now.state].transitions)
        if (take(transition, false)) return true;
    return false;
}

// Gives the seconds that remain after the end of the clip.
double Animator::PlayClip(double seconds) {
    const auto& state = m_now.controller->States()[m_now.state];
    if (!state.clip) return seconds;
    // A negative parameter counts as 0, which holds the clip still. The speed is read once, so an
    // event that changes it affects the next turn.
    const double speed = state.speed == AnimationController::k_none
                             ? 1
                             : double(std::max(m_now.parameters[state.speed], 0.0f));
    const double length = double(state.clip->Length());
    const auto& events = state.clip->Events();
    const uint32_t play = m_now.plays;

    // The goal in clip seconds, which may lie beyond the end; the loop below then folds it back.
    double until = m_now.time + seconds * speed;
    while (true) {
        while (m_now.nextEvent < events.size()) {
            const AnimationClip::Event& event = events[m_now.nextEvent];
            if (double(event.time) > until + k_rounding) break;
            // The event is counted and the time set before the call, so that a handler that asks
            // for State() sees the moment of the event.
            m_now.nextEvent++;
            m_now.time = double(event.time);
            Raise(event);
            if (!ActiveAndEnabled() || Current().plays != play) return 0;
        }
        m_now.time = std::min(until, length);
        if (until + k_rounding < length) return 0;
        const auto again = double(state.clip->LoopsFrom());
        // Gives back real seconds: at speed 2, a goal of 1.4 in a clip of 1 s leaves 0.4 / 2 = 0.2
        // s. A loop span within the tolerance counts as no loop, since it would take a huge or
        // endless number of rounds.
        if (!state.clip->Loops() || length - again <= k_rounding)
            return speed > 0 ? (until - length) / speed : 0;
        // With a length of 1 and a loop from 0.6, a goal of 1.2 becomes 0.8. Events before 0.6 are
        // not raised again.
        until = again + std::max(until - length, 0.0);
        m_now.rounds++;
        m_now.nextEvent = FirstEventFrom(*state.clip, again);
    }
}

void Animator::Raise(const AnimationClip::Event& event) {
    const uint32_t life = m_now.life;
    bool isHeard = false;
    for (size_t i = 0; i < Object().Components().size(); i++) { // it may add some
        Component& component = *Object().Components()[i];
        const Method* method = component.Class().FindMethod(event.method);
        if (!method) continue;
        isHeard = true;
        component.Guarded([&](Component& self) { method->call(&self, event.argument); });
        // The remaining components must not hear an event of a life that is over.
        if (Identity(this).Life() != life) return;
    }
    // Nobody heard the event, so no handler has run and m_now still names the clip it came from.
    if (!isHeard)
        Animators::Get().WarnOnce(
            FaultText(*m_now.controller->States()[m_now.state].clip, event.method, k_unheard));
}

// ---- The pose

// Everything has its own values again after a spawn.
void Animator::ForgetLastLife() {
    // Grips are released without writing their rest values, which belong to the previous life;
    // Apply reads new ones.
    if (std::exchange(m_posedLife, m_now.life) == m_now.life) return;
    for (Grip& grip : m_grips) grip.isHeld = false;
}

void Animator::TakePose() {
    const AnimationClip* clip = m_now.controller->States()[m_now.state].clip;
    if (!clip) return;
    ForgetLastLife();
    Pose& pose = PoseOf(*clip);
    // A new play first gives back what its clip doesn't change. Clearing isWritten forces one
    // write per course, because another clip may have changed the property since this one last
    // wrote.
    if (std::exchange(m_posedPlay, m_now.plays) != m_now.plays) {
        LetGoExcept(pose);
        for (Course& course : pose.courses) course.isWritten = false;
    }
    for (Course& course : pose.courses) Apply(course);
}

std::string Animator::FaultText(const AnimationClip& clip, std::string_view member,
                                std::string_view fault) const {
    const std::string& controller = m_now.controller->Key();
    return fmt::format("{}, clip {}, {}: {}", controller, clip.Name(), member, fault);
}

Animator::Pose& Animator::PoseOf(const AnimationClip& clip) {
    const auto known = std::ranges::find(m_poses, &clip, &Pose::clip);
    if (known != m_poses.end()) return *known;

    Pose& pose = m_poses.emplace_back(Pose{&clip, {}, {}});
    // A track that can't be followed is noted and left out while the others still play. The pose
    // is kept, so its properties are looked up only once per clip.
    for (const auto& track : clip.Tracks()) try {
            pose.courses.push_back(Follow(track));
        } catch (const std::runtime_error& fault) {
            pose.faults.push_back(FaultText(clip, track.name, fault.what()));
            Animators::Get().WarnOnce(pose.faults.back());
        }
    return pose;
}

Animator::Course Animator::Follow(const AnimationClip::Track& track) {
    const AnimatedProperty property(Object(), track);
    Course course{&track};
    const Numbers rest = track.isAdded ? Numbers{} : property.Read();
    for (const auto& value : track.values) course.values.push_back(property.Convert(value, rest));

    // Clips that change the same property share one grip, and with it the rest value from before
    // the first of them. An index is stored because m_grips may move as it grows. A track that
    // throws above leaves no grip behind.
    const auto same = std::ranges::find(m_grips, property, &Grip::property);
    course.grip = size_t(same - m_grips.begin());
    if (same == m_grips.end()) m_grips.push_back({property});
    return course;
}

void Animator::Apply(Course& course) {
    Grip& grip = m_grips[course.grip];
    if (!grip.property.Exists()) return;
    // The rest value is read once, when the hold begins, and not while the animator itself is
    // writing.
    if (!std::exchange(grip.isHeld, true)) grip.rest = grip.property.Read();

    const auto& track = *course.track;
    const auto time = float(m_now.time);
    // The last key that has been reached, with tolerance, is next - 1. Before the first key its
    // value already applies. With keys at 0 and 0.5, a time of 0.25 blends halfway, before easing.
    const size_t next = size_t(std::ranges::upper_bound(track.times, time + float(k_rounding)) -
                               track.times.begin());
    Numbers value = course.values[next > 0 ? next - 1 : 0];
    if (next > 0 && next < track.times.size() && !track.isStepped && grip.property.Glides()) {
        const float from = track.times[next - 1], to = track.times[next];
        value = Blend(value, course.values[next], Eased(track.ease, (time - from) / (to - from)));
    }
    // The offset goes onto the stored rest value, not onto the present one, so it doesn't pile up
    // from frame to frame.
    if (track.isAdded)
        for (size_t i = 0; i < value.size(); i++) value[i] += grip.rest[i];

    using Bits = std::array<uint32_t, 4>; // references are no comparable numbers
    if (std::exchange(course.isWritten, true) &&
        std::bit_cast<Bits>(value) == std::bit_cast<Bits>(course.last))
        return;
    course.last = value;
    grip.property.Write(value);
}

void Animator::LetGoExcept(const Pose& pose) {
    for (size_t i = 0; i < m_grips.size(); i++) {
        Grip& grip = m_grips[i];
        const bool isStillHeld =
            std::ranges::find(pose.courses, i, &Course::grip) != pose.courses.end();
        // A grip not held is skipped, because its value belongs to the game and may have changed
        // since.
        if (!grip.isHeld || isStillHeld) continue;
        grip.isHeld = false;
        if (grip.property.Exists()) grip.property.Write(grip.rest);
    }
}

// Prepares the pose of each clip without playing it, so faults of states that were not reached
// show up too.
std::vector<std::string> Animator::FindFaults() {
    std::vector<std::string> faults;
    if (!Current().controller) return faults;
    for (const AnimationClip* clip : m_controller->Clips()) {
        std::ranges::copy(PoseOf(*clip).faults, std::back_inserter(faults));
        for (const auto& event : clip->Events())
            if (std::ranges::none_of(Object().Components(), [&](const Component* component) {
                    return component->Class().FindMethod(event.method);
                }))
                faults.push_back(FaultText(*clip, event.method, k_unheard));
    }
    return faults;
}

// ---- Content

void RegisterAnimation() {
    RegisterClasses<Animator>();
    auto& catalogue = Catalogue::Get();
    catalogue.AddKind<Curve>("curve");
    // The name taken from the key is what ClipLength and the fault texts go by.
    catalogue.AddKind("clip", [](const Catalogue::File& file, const Json& json) {
        return std::make_unique<AnimationClip>(NameInKey(file.key), json);
    });
    catalogue.AddKind("controller", [](const Catalogue::File&, const Json& json) {
        return std::make_unique<AnimationController>(json);
    });
}

} // namespace engine
