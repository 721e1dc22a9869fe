#pragma once

#include "engine/content/asset.h"
#include "engine/content/json.h"
#include "engine/tween/ease.h"
#include "engine/tween/numbers.h"

namespace engine {

// What changes on an object and below it over a few seconds, and what is called meanwhile:
//     {
//         "seconds": 0.4,
//         "picture": "Boom_{0..3}",
//         "Smoke/color.a": { "0.2": 1, "end": 0 },
//         "+position.y": { "0": 0, "0.2": 0.1, "end": 0, "ease": "InOutSine" },
//         "events": { "0.1": "NoneParaFun01", "end": "OnAnimEnd" }
//     }
// A series or a list of values shows each of them for equal times; between times, numbers glide.
class AnimationClip : public Asset {
public:
    // One value as it was written.
    struct Value {
        Numbers numbers{};
        int count = 0;    // of the numbers; 0 for a text
        std::string text; // of an asset, an enumerator or a color
    };

    // The course of one property.
    struct Track {
        std::string name;
        std::string child;     // path of the object below the animator's; empty for its own
        std::string component; // may be left out
        std::string field;     // or "position", "angle", "scale", "active", "enabled"
        int part = -1;         // of a vector or color
        bool isAdded = false;  // to the value that the object has of itself
        bool isStepped = false;
        Ease ease = Ease::Linear;
        std::vector<float> times;
        std::vector<Value> values;
    };

    struct Event {
        float time = 0;
        std::string method;
        int argument = 0;
    };

    AnimationClip() = default;
    AnimationClip(std::string name, const Json& json); // throws FieldError

    const std::string& Name() const { return m_name; }
    float Length() const { return m_length; } // in seconds
    bool Loops() const { return m_loops; }
    float LoopsFrom() const { return m_loopsFrom; } // what lies before it plays once
    const std::vector<Track>& Tracks() const { return m_tracks; }
    const std::vector<Event>& Events() const { return m_events; }

private:
    std::string m_name;
    float m_length = 0;
    bool m_loops = false;
    float m_loopsFrom = 0;
    std::vector<Track> m_tracks;
    std::vector<Event> m_events; // by time
};

} // namespace engine
