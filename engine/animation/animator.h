#pragma once

#include "engine/animation/animated_property.h"
#include "engine/animation/animation_controller.h"
#include "engine/component.h"

#include <deque>

namespace engine {

// What an animator plays. The names live as long as the game.
struct AnimatorState {
    std::string_view name;
    std::string_view tag;
    float time = 0; // 0 at the start of the clip, 1 at its end; each round of a loop counts 1
};

// Plays the clips of a controller on its object and on what hangs below. The events of a clip call
// the methods of that name on the components of its object.
//
// What a clip doesn't change returns to how it was before the animator took hold of it. Each
// pooled life begins in the first state, with the first values of the parameters. While the
// animator is disabled or inactive it stands still, but hears of parameters and states.
class Animator : public Component {
public:
    static void Describe(Fields<Animator>& fields);

    // Counts at once. The time is 0 to 1; an event that lies exactly there is raised. An empty
    // name does nothing.
    void Play(std::string_view state, float from = 0);
    // Goes on by that many seconds, applies the pose and raises the events on the way. 0 seconds
    // show a state that was just played.
    void Advance(float seconds);
    // Back to the first state and values. Does nothing before the first activation.
    void Rebind();

    AnimatorState State() const; // as it is now; take a copy for answers that last for a frame

    void SetBool(std::string_view parameter, bool value);
    void SetFloat(std::string_view parameter, float value);
    void SetTrigger(std::string_view parameter); // until a transition uses it
    void ResetTrigger(std::string_view parameter);
    bool GetBool(std::string_view parameter) const;
    float GetFloat(std::string_view parameter) const; // 0 when there is none

    float Speed() const { return m_speed; }
    void SetSpeed(float speed) { m_speed = speed; }

    AnimationController* Controller() const { return m_controller.Get(); }
    void SetController(AnimationController* controller); // the state of the same name plays on
    float ClipLength(std::string_view clip) const;       // in seconds, 0 when there is none

    // What of all that the clips change and call leads nowhere.
    std::vector<std::string> FindFaults();

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Animators;

    // One life of the animator with one controller.
    struct Playback {
        const AnimationController* controller = nullptr;
        uint32_t life = 0;
        std::vector<float> parameters;
        size_t state = 0;
        double time = 0; // within the clip, in its own seconds
        int rounds = 0;
        size_t nextEvent = 0;
        uint32_t plays = 0; // tells a change of state inside of an event
    };

    // Something that clips change, and its value before they did.
    struct Grip {
        AnimatedProperty property;
        Numbers rest{};
        bool isHeld = false;
    };
    struct Course {
        const AnimationClip::Track* track;
        size_t grip;
        std::vector<Numbers> values;
        Numbers last{};
        bool isWritten = false;
    };
    // All that one clip changes here.
    struct Pose {
        const AnimationClip* clip;
        std::vector<Course> courses;
        std::vector<std::string> faults;
    };

    Playback& Current() const;
    void Begin(size_t state, double from = 0) const;
    size_t Parameter(std::string_view name) const;
    void Set(std::string_view parameter, float value);
    bool Holds(const AnimationController::Condition& condition) const;
    bool TakeTransition();
    double PlayClip(double seconds);
    void Raise(const AnimationClip::Event& event);

    void ForgetLastLife();
    void TakePose();
    Pose& PoseOf(const AnimationClip& clip);
    std::string FaultText(const AnimationClip& clip, std::string_view member,
                          std::string_view fault) const;
    Course Follow(const AnimationClip::Track& track);
    void Apply(Course& course);
    void LetGoExcept(const Pose& pose);

    Ref<AnimationController> m_controller;
    float m_speed = 1;

    mutable Playback m_now;
    double m_lastTurn = 0;
    bool m_wasActive = false;
    std::vector<Grip> m_grips;
    std::deque<Pose> m_poses;
    uint32_t m_posedPlay = 0; // whose pose was taken last
    uint32_t m_posedLife = 0;
};

// Tells content about clips, controllers, curves and animators.
void RegisterAnimation();

} // namespace engine
