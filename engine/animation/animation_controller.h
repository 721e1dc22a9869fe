#pragma once

#include "engine/animation/animation_clip.h"

#include <memory>

namespace engine {

// The states of an animator and the ways between them. The first state is where it begins.
//     {
//         "parameters": { "Open": false, "Speed": 1.0, "Explode": "trigger" },
//         "states": {
//             "Closed": { "clip": "Door/Closed", "to": { "Opening": "Open" } },
//             "Opening": { "clip": "Door/Opening", "speed": "Speed", "to": { "Opened": "end" } },
//             "Opened": { "tag": "Free", "to": { "Closed": "!Open & Speed > 0.5" } }
//         },
//         "any": { "Broken": "Explode" }
//     }
// A clip may be written down in place of its key. With "parent", the file lists what differs from
// another controller: whole parameters, and members of states; null takes something away.
class AnimationController : public Asset {
public:
    struct Parameter {
        std::string name;
        float value = 0; // at the start; that of a bool is 0 or 1
        bool isTrigger = false;
    };

    struct Condition {
        enum Test { ClipEnd, Is, IsNot, Above, Below };
        Test test = ClipEnd;
        size_t parameter = 0;
        float bound = 0;
    };

    struct Transition {
        size_t to = 0;
        std::vector<Condition> conditions; // all of them
    };

    static constexpr size_t k_none = size_t(-1);

    struct State {
        std::string name;
        std::string tag;
        const AnimationClip* clip = nullptr; // without one everything stays as it is
        size_t speed = k_none;               // parameter
        std::vector<Transition> transitions; // the first one that holds counts
    };

    explicit AnimationController(const Json& json); // throws FieldError

    const std::vector<State>& States() const { return m_states; }
    const std::vector<Transition>& FromAnyState() const { return m_fromAny; }
    const std::vector<Parameter>& Parameters() const { return m_parameters; }
    // As the file has them.
    const std::vector<const AnimationClip*>& Clips() const { return m_clips; }

    size_t FindState(std::string_view name) const;
    size_t FindParameter(std::string_view name) const;

private:
    void ReadParameters(const Json& json);
    void ReadState(State& state, const Json& json);
    const AnimationClip* ReadClip(const std::string& state, const Json& json);
    std::vector<Transition> ReadTransitions(const Json& json) const;
    Condition ReadCondition(std::string_view text) const;
    size_t Need(std::string_view parameter) const;

    std::shared_ptr<const Json> m_source; // for controllers that start from this one
    std::vector<Parameter> m_parameters;
    std::vector<State> m_states;
    std::vector<Transition> m_fromAny;
    std::vector<const AnimationClip*> m_clips;
    std::vector<std::unique_ptr<AnimationClip>> m_ownClips;
};

} // namespace engine
