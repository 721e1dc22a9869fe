/*
 * Builds a controller's parameters, states and transitions from JSON, which may be a list of
 * changes to a parent controller. Changes are first merged into the parent's source, and the
 * result is read as if it had been written out in full. Names become indices on the way, so
 * parameters are read before states, and the names of states before their contents. The merged
 * JSON is kept in m_source for controllers that build on this one.
 */
#include "engine/animation/animation_controller.h"

#include "engine/content/catalogue.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>
#include <ranges>

namespace engine {

using Controller = AnimationController;

// Down to the members of states, which are replaced as a whole.
static void Merge(Json& into, const Json& changes, int depth = 2) {
    for (const auto& [name, value] : changes.items()) {
        Json& present = into[name];
        if (depth > 0 && present.is_object() && value.is_object())
            Merge(present, value, depth - 1);
        else
            present = value;
    }
}

// More tracks and events for the clip that a state has from the parent.
static void AddToClip(Json& clip, const Json& additions) {
    for (const auto& [name, value] : additions.items())
        if (name != "events") clip[name] = value;
    if (!additions.contains("events")) return;

    const auto listed = [](const Json& calls) {
        return calls.is_string() ? Json::array({calls}) : calls;
    };
    for (const auto& [time, calls] : additions["events"].items()) {
        // At a time without calls this is null, which push_back turns into a list. "A" with an
        // added "B" becomes ["A", "B"].
        Json all = listed(clip["events"][time]);
        for (const Json& call : listed(calls)) all.push_back(call);
        clip["events"][time] = all;
    }
}

// Takes the parent by value, because the loaded controller's own source must stay as it is.
static Json Changed(Json parent, const Json& changes) {
    Merge(parent, changes);
    // Merge has copied this member from the changes; left in, it would be refused as unknown.
    parent.erase("parent");
    for (Json& state : parent["states"]) {
        if (!state.contains("addToClip")) continue;
        // Copied before the member is erased, and applied after the merge, so it extends the clip
        // that the merged state ended up with.
        const Json additions = state["addToClip"];
        state.erase("addToClip");
        AddToClip(state["clip"], additions);
    }
    return parent;
}

static void WithoutNulls(const Json& json, auto read) {
    for (const auto& [name, value] : json.items())
        if (!value.is_null()) InStep(name, [&] { read(name, value); });
}

AnimationController::AnimationController(const Json& json) {
    Json whole = json;
    if (const auto parent = json.find("parent"); parent != json.end())
        InStep("parent", [&] {
            const auto key = parent->get<std::string>();
            // The parent's m_source is already merged with its own parent, so one step is enough
            // for a longer line of ancestors.
            whole = Changed(*Catalogue::Get().Load<AnimationController>(key).m_source, json);
        });
    // Must happen before take removes the members from whole.
    m_source = std::make_shared<Json>(whole);

    static const Json k_empty = Json::object();
    // Moves a member out of whole, or gives an empty object if there is none. What remains after
    // the three calls is unknown and gets refused.
    const auto take = [&](const char* member) {
        const auto found = whole.find(member);
        Json value = found == whole.end() ? k_empty : *found;
        whole.erase(member);
        return value;
    };
    const Json parameters = take("parameters"), states = take("states"), any = take("any");
    if (!whole.empty()) InStep(whole.begin().key(), [] { throw FieldError({}, "unknown member"); });

    InStep("parameters", [&] { ReadParameters(parameters); });
    InStep("states", [&] {
        // Names go first so that "to" can lead to a state that comes later, and so that no state
        // is added while ReadState holds a reference to one. A state removed by null is missing
        // here, and a transition that still leads to it throws.
        WithoutNulls(states, [&](const std::string& name, const Json&) {
            m_states.emplace_back().name = name;
        });
        if (m_states.empty()) throw FieldError({}, "a controller needs a state");
        WithoutNulls(states, [&](const std::string& name, const Json& state) {
            ReadState(m_states[FindState(name)], state);
        });
    });
    InStep("any", [&] { m_fromAny = ReadTransitions(any); });
}

void Controller::ReadParameters(const Json& json) {
    WithoutNulls(json, [&](const std::string& name, const Json& value) {
        // A boolean or number is the starting value. The text "trigger" marks a trigger, and
        // get<float>() throws on other texts.
        Parameter parameter{name};
        if (value.is_boolean())
            parameter.value = value.get<bool>();
        else if (value == "trigger")
            parameter.isTrigger = true;
        else
            parameter.value = value.get<float>();
        m_parameters.push_back(parameter);
    });
}

void Controller::ReadState(State& state, const Json& json) {
    WithoutNulls(json, [&](const std::string& member, const Json& value) {
        if (member == "clip")
            state.clip = ReadClip(state.name, value);
        else if (member == "speed")
            state.speed = Need(value.get<std::string>());
        else if (member == "tag")
            state.tag = value.get<std::string>();
        else if (member == "to")
            state.transitions = ReadTransitions(value);
        else
            throw FieldError({}, "a state has clip, speed, tag and to");
    });
}

// A text loads a shared clip from the catalogue; an object makes a clip that belongs to this
// controller and is named after the state. Own clips sit behind unique_ptr, so the pointers given
// out stay good while the list grows.
const AnimationClip* Controller::ReadClip(const std::string& state, const Json& json) {
    const AnimationClip* clip;
    if (json.is_string())
        clip = &Catalogue::Get().Load<AnimationClip>(json.get<std::string>());
    else
        clip = m_ownClips.emplace_back(std::make_unique<AnimationClip>(state, json)).get();
    // Several states may use the same clip, which is listed once.
    if (std::ranges::find(m_clips, clip) == m_clips.end()) m_clips.push_back(clip);
    return clip;
}

// { "Target": "Open & !Locked", "Other": ["end", "Explode"] }: one of several may hold.
std::vector<Controller::Transition> Controller::ReadTransitions(const Json& json) const {
    static constexpr std::string_view k_and = " & ";
    std::vector<Transition> transitions;
    WithoutNulls(json, [&](const std::string& target, const Json& value) {
        const size_t to = FindState(target);
        if (to == k_none) throw FieldError({}, fmt::format("there is no state {}", target));
        // Each text of a list becomes a transition of its own, so one is enough; the parts joined
        // by " & " become conditions of the same transition. ["end", "Explode"] gives two
        // transitions with one condition each, "Open & !Locked" one with two.
        for (const Json& text : value.is_array() ? value : Json::array({value})) {
            Transition& transition = transitions.emplace_back(Transition{to, {}});
            for (const auto part : std::views::split(text.get_ref<const std::string&>(), k_and))
                transition.conditions.push_back(ReadCondition({part.begin(), part.end()}));
        }
    });
    return transitions;
}

// "end", "Open", "!Open", "Speed > 0.5", "Speed < 0.5"
Controller::Condition Controller::ReadCondition(std::string_view text) const {
    // Tested first, so "end" never means a parameter of that name.
    if (text == "end") return {};
    if (text.starts_with('!')) return {Condition::IsNot, Need(text.substr(1))};
    const size_t comparison = text.find_first_of("<>");
    if (comparison == text.npos) return {Condition::Is, Need(text)};

    // Skips the sign and the space behind it: in "Speed > 0.5" the sign is at 6 and the number
    // starts at 8. The min keeps substr from throwing when the text ends with the sign; the empty
    // rest is then refused as no number.
    const auto bound = ParseNumber(text.substr(std::min(comparison + 2, text.size())));
    if (!bound) throw FieldError({}, fmt::format("\"{}\" compares with no number", text));
    return {text[comparison] == '>' ? Condition::Above : Condition::Below,
            Need(text.substr(0, text.find(' '))), *bound};
}

// Looks up what has to exist and throws otherwise, so k_none is never stored as a parameter's
// index.
size_t Controller::Need(std::string_view parameter) const {
    const size_t found = FindParameter(parameter);
    if (found == k_none) throw FieldError({}, fmt::format("there is no parameter {}", parameter));
    return found;
}

// Returns the first match, or k_none, which callers have to check before using it as an index.
static size_t IndexByName(const auto& list, std::string_view name) {
    for (size_t i = 0; i < list.size(); i++)
        if (list[i].name == name) return i;
    return Controller::k_none;
}

size_t Controller::FindState(std::string_view name) const { return IndexByName(m_states, name); }
size_t Controller::FindParameter(std::string_view name) const {
    return IndexByName(m_parameters, name);
}

} // namespace engine
