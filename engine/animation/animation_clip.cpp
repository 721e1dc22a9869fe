/*
 * Reads a clip from JSON into tracks, with their times and values, and into events sorted by time.
 * For a track, the member's name goes through TrackFrom and its content through ReadKeys, which
 * gets single values from ValueFrom. Times written as "end" stay infinite during reading; the
 * constructor works out the length last and then puts it in their place. Mistakes are thrown as
 * FieldError, and InStep is given the member in which they occurred.
 */
#include "engine/animation/animation_clip.h"

#include "engine/content/field_json.h"

#include <fmt/format.h>
#include <limits>
#include <nlohmann/json.hpp>

namespace engine {

using Track = AnimationClip::Track;
using Event = AnimationClip::Event;
using Value = AnimationClip::Value;

static constexpr float k_end = std::numeric_limits<float>::infinity(); // until the length is known

// Refuses negative times, so 0 is the earliest.
static float TimeFrom(const std::string& text) {
    if (text == "end") return k_end;
    const auto time = ParseNumber(text);
    if (!time || *time < 0) throw FieldError({}, fmt::format("\"{}\" is no time", text));
    return *time;
}

// Null and text both leave count at 0, which tells Convert not to look at the numbers. Booleans
// become 1 or 0, so [1, true] gives {1, 1} with a count of 2. The size of an array is checked
// before the first add, as numbers has no room for a fifth.
static Value ValueFrom(const Json& json) {
    Value value;
    const auto add = [&](const Json& number) {
        if (!number.is_number() && !number.is_boolean())
            throw FieldError({}, fmt::format("{} is no number", number.dump()));
        value.numbers[size_t(value.count++)] =
            number.is_boolean() ? float(number.get<bool>()) : number.get<float>();
    };
    if (json.is_null()) return value; // no asset
    if (json.is_string())
        value.text = json.get<std::string>();
    else if (!json.is_array())
        add(json);
    else if (json.empty() || json.size() > value.numbers.size())
        throw FieldError({}, fmt::format("a value has 1 to 4 numbers, not {}", json.size()));
    else
        for (const Json& number : json) add(number);
    return value;
}

// "+Arm/Muzzle/SpriteRenderer.color.a": added, below the object, component, field, part
static Track TrackFrom(std::string_view name) {
    Track track;
    track.name = name;
    if (name.starts_with('+')) {
        track.isAdded = true;
        name.remove_prefix(1);
    }
    if (const size_t slash = name.rfind('/'); slash != name.npos) {
        track.child = name.substr(0, slash);
        name.remove_prefix(slash + 1);
    }
    // Must come before the search for the component, which would take the "a" for the field. For
    // the same reason a one-letter ending is read as a part, never as a field.
    if (name.size() > 2 && name[name.size() - 2] == '.') {
        static constexpr std::string_view k_parts = "xyzwrgba";
        const size_t part = k_parts.find(name.back());
        if (part == k_parts.npos) throw FieldError({}, fmt::format("no part \"{}\"", name.back()));
        // The letters stand in two groups of four, so "y" at 1 and "g" at 5 both give part 1, and
        // "a" at 7 gives 3.
        track.part = int(part % 4);
        name.remove_suffix(2);
    }
    if (const size_t dot = name.rfind('.'); dot != name.npos) {
        track.component = name.substr(0, dot);
        name.remove_prefix(dot + 1);
    }
    track.field = name;
    return track;
}

// "Boom_{0..3}" is "Boom_0" to "Boom_3"; they may count down as well.
static void AddValues(std::vector<Value>& values, const Json& json) {
    static constexpr float k_longest = 1000;

    const std::string text = json.is_string() ? json.get<std::string>() : "";
    // Each search starts where the previous one ended, and one that starts at npos finds nothing.
    // So close is npos as soon as any of the three signs is missing, and the text is a plain
    // value.
    const size_t open = text.find('{'), dots = text.find("..", open), close = text.find('}', dots);
    if (close == text.npos) return values.push_back(ValueFrom(json));
    const auto first = ParseNumber(text.substr(open + 1, dots - open - 1));
    const auto last = ParseNumber(text.substr(dots + 2, close - dots - 2));
    if (!first || !last || std::abs(*last - *first) > k_longest)
        throw FieldError({}, fmt::format("\"{}\" is no series", text));

    // Both ends are included: "{3..0}" has a count of 4 and a step of -1, which gives 3, 2, 1, 0.
    const int count = 1 + int(std::abs(*last - *first)), step = *first < *last ? 1 : -1;
    for (int i = 0; i < count; i++)
        values.push_back(ValueFrom(fmt::format("{}{}{}", text.substr(0, open),
                                               int(*first) + i * step, text.substr(close + 1))));
}

// Without an object the content is a list of values: [1, 2] means two values after each other, and
// one vector has to be written [[1, 2]]. With an object, each member is a time, except "ease".
static void ReadKeys(Track& track, const Json& json, std::optional<float> seconds) {
    if (!json.is_object()) {
        for (const Json& value : json.is_array() ? json : Json::array({json}))
            AddValues(track.values, value);
        const size_t count = track.values.size();
        if (count > 1 && !seconds) throw FieldError({}, "several values need \"seconds\"");
        track.isStepped = true;
        // Divides by the count, not by count - 1, so that the last value is shown as long as the
        // others: four in 0.4 s start at 0, 0.1, 0.2 and 0.3. A single value starts at 0 and needs
        // no "seconds".
        for (size_t i = 0; i < count; i++)
            track.times.push_back(count > 1 ? *seconds * float(i) / float(count) : 0);
    } else
        for (const auto& [name, value] : json.items())
            InStep(name, [&] {
                if (name == "ease")
                    return FieldReader(FieldReader::Unknown::Refused)
                        .Read(TypeOf<Ease>(), &track.ease, value);
                track.times.push_back(TimeFrom(name));
                track.values.push_back(ValueFrom(value));
            });
    if (track.times.empty()) throw FieldError({}, "there is no value");
    // Keys are not sorted here, just checked in the order they were read. An infinite "end" passes
    // as the last one; equal times pass as well.
    if (!std::ranges::is_sorted(track.times)) throw FieldError({}, "times have to grow");
}

// "Name" or, with its whole number, "Name 3"
static Event EventFrom(float time, const std::string& text) {
    const size_t space = text.find(' ');
    Event event{time, text.substr(0, space)};
    if (space == text.npos) return event;
    const auto argument = ParseNumber(std::string_view(text).substr(space + 1));
    if (!argument || *argument != std::round(*argument))
        throw FieldError({}, fmt::format("\"{}\": an event has one whole number at most", text));
    event.argument = int(*argument);
    return event;
}

static std::vector<Event> EventsFrom(const Json& json) {
    std::vector<Event> events;
    for (const auto& [name, value] : json.items())
        InStep(name, [&] {
            const float time = TimeFrom(name);
            for (const Json& text : value.is_array() ? value : Json::array({value}))
                events.push_back(EventFrom(time, text.get<std::string>()));
        });
    // Stable, so events of the same time keep the order in which they were read.
    std::ranges::stable_sort(events, {}, &Event::time);
    return events;
}

AnimationClip::AnimationClip(std::string name, const Json& json) : m_name(std::move(name)) {
    std::optional<float> seconds;
    // Looked up ahead of the loop, as ReadKeys needs it wherever the member stands.
    if (const auto given = json.find("seconds"); given != json.end()) seconds = given->get<float>();
    for (const auto& [member, value] : json.items())
        InStep(member, [&] {
            if (member == "seconds") return;
            if (member == "loops") {
                // A number both switches looping on and says where it starts: 0.2 plays the first
                // 0.2 s once. The number is tested first because get<bool>() would throw on it.
                m_loops = value.is_number() || value.get<bool>();
                if (value.is_number()) m_loopsFrom = value.get<float>();
            } else if (member == "events")
                m_events = EventsFrom(value);
            else
                ReadKeys(m_tracks.emplace_back(TrackFrom(member)), value, seconds);
        });

    // Hands out references, so the same walk serves to measure the times and later to replace
    // them.
    const auto forEachTime = [&](auto call) {
        for (Track& track : m_tracks) std::ranges::for_each(track.times, call);
        for (Event& event : m_events) call(event.time);
        call(m_loopsFrom);
    };
    if (seconds)
        m_length = *seconds;
    else
        forEachTime([&](float time) {
            // Without "seconds" the clip lasts until its latest written time. "end" must be left
            // out, or the length would become infinite.
            if (time != k_end) m_length = std::max(m_length, time);
        });
    // Runs when the length is final. With "seconds" at 0.4, an "end" becomes 0.4 and a key at 0.5
    // is refused. Sorted lists stay sorted, as nothing may lie behind the end.
    forEachTime([&](float& time) {
        if (time == k_end) time = m_length;
        if (time > m_length) throw FieldError({}, fmt::format("{} s lies behind the end", time));
    });
}

} // namespace engine
