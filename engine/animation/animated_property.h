#pragma once

#include "engine/animation/animation_clip.h"
#include "engine/class_info.h"
#include "engine/ref.h"

namespace engine {

class SceneObject;

// One thing about a live object that clips change: its pose or active flag, or the enabled flag or
// a described field of one of its components.
class AnimatedProperty {
public:
    // What a track means for an animator on that object. Throws when it leads nowhere.
    AnimatedProperty(SceneObject& root, const AnimationClip::Track& track);

    bool Exists() const { return m_owner.Find(); }
    bool operator==(const AnimatedProperty& other) const;
    bool Glides() const; // between its values; the others jump

    // Numbers of flags, references and enumerations hold their bytes.
    Numbers Read() const;
    void Write(const Numbers& value) const;
    // Takes the parts that the value leaves out from the rest.
    Numbers Convert(const AnimationClip::Value& value, const Numbers& rest) const;

private:
    enum class Kind { Position, Angle, Scale, Active, Enabled, Field };

    void FindOn(SceneObject& object, const AnimationClip::Track& track);
    std::pair<int, int> Count() const;
    Numbers ReadWhole() const;
    void WriteWhole(const Numbers& value) const;
    Numbers ConvertText(const std::string& text) const;

    Kind m_kind{};
    int m_part = -1;
    Identity m_owner; // of the object or component
    SceneObject* m_object = nullptr;
    Component* m_component = nullptr;
    Field m_field;
};

} // namespace engine
