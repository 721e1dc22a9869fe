/*
 * Binds a track of a clip to one property of a live object and moves values in and out of it as
 * Numbers. The constructor follows the track's path to the object and FindOn settles what is meant
 * there; Convert then turns authored values into the form that Write takes and Read returns. A
 * property that is one part of a vector or color goes through the whole value. The object and
 * component are kept as plain pointers, so ask Exists(), which goes by m_owner, before reading or
 * writing later on.
 */
#include "engine/animation/animated_property.h"

#include "engine/content/catalogue.h"
#include "engine/scene_object.h"

#include <cstring>
#include <fmt/format.h>

namespace engine {

// References are stored as numbers, too.
static_assert(sizeof(UntypedRef) <= sizeof(Numbers));

// An empty child path means the root itself. A part such as ".x" is refused on what doesn't glide,
// because flags, references and enumerations hold raw bytes there and not separate numbers.
AnimatedProperty::AnimatedProperty(SceneObject& root, const AnimationClip::Track& track)
    : m_part(track.part) {
    SceneObject* object = track.child.empty() ? &root : root.Child(track.child);
    if (!object)
        throw std::runtime_error(fmt::format("{} has no child {}", root.Name(), track.child));
    FindOn(*object, track);
    if (m_part >= 0 && !Glides()) throw std::runtime_error("it has no parts");
}

// Fields are called without their "m_".
static const Field* FieldOf(const ClassInfo& type, std::string_view name) {
    for (const Field& field : type.fields)
        if (field.name == name || (field.name.starts_with("m_") && field.name.substr(2) == name))
            return &field;
    return nullptr;
}

// Climbs the base classes, so a track that names a base also fits components derived from it. The
// pointer ends as null, thus false, when no class in the chain has the name.
static bool IsA(const ClassInfo* type, std::string_view name) {
    while (type && type->name != name) type = type->base;
    return type;
}

// Without a component in the track, the object's own properties win over fields of the same name.
// After that the first component with the field is taken, in the order of Components(); "enabled"
// without a component means the first one.
void AnimatedProperty::FindOn(SceneObject& object, const AnimationClip::Track& track) {
    static constexpr std::pair<std::string_view, Kind> k_ofObjects[] = {
        {"position", Kind::Position},
        {"angle", Kind::Angle},
        {"scale", Kind::Scale},
        {"active", Kind::Active},
    };
    m_object = &object;
    m_owner = &object;
    if (track.component.empty())
        for (auto [name, kind] : k_ofObjects)
            if (track.field == name) {
                m_kind = kind;
                return;
            }

    for (Component* component : object.Components()) {
        if (!track.component.empty() && !IsA(&component->Class(), track.component)) continue;
        m_component = component;
        m_owner = component;
        if (track.field == "enabled") {
            m_kind = Kind::Enabled;
            return;
        }
        if (const Field* field = FieldOf(component->Class(), track.field)) {
            m_kind = Kind::Field;
            m_field = *field;
            // The bytes are copied with memcpy, so the type has to be plain and fit into Numbers.
            // A Double would fit, but Convert would fill it with the bytes of a whole number. An
            // unsuitable field ends the search, even if a later component has a suitable one.
            if (field->type->size <= sizeof(Numbers) && field->type->isPlain &&
                field->type->kind != FieldKind::Double && field->type->kind != FieldKind::Record)
                return;
            throw std::runtime_error("clips can't change this");
        }
    }
    throw std::runtime_error(fmt::format("{} has no such field", object.Name()));
}

bool AnimatedProperty::operator==(const AnimatedProperty& other) const {
    // Parts count: "position.x" and "position.y" are different properties, and so are "position"
    // and "position.x".
    return m_owner == other.m_owner && m_kind == other.m_kind && m_part == other.m_part &&
           m_field.offset == other.m_field.offset;
}

bool AnimatedProperty::Glides() const {
    // Relies on the order in Kind: Position, Angle and Scale come first. A new kind put before
    // Scale would glide.
    if (m_kind != Kind::Field) return m_kind <= Kind::Scale;
    const FieldKind kind = m_field.type->kind;
    return kind == FieldKind::Float || kind == FieldKind::Vec2 || kind == FieldKind::Vec3 ||
           kind == FieldKind::Color;
}

Numbers AnimatedProperty::Read() const {
    const Numbers whole = ReadWhole();
    return m_part < 0 ? whole : Numbers{whole[size_t(m_part)]};
}

void AnimatedProperty::Write(const Numbers& value) const {
    if (m_part < 0) return WriteWhole(value);
    // Reads the present value first so that the other parts survive: writing 0.2 to the alpha of
    // {1, 0.5, 0, 1} gives {1, 0.5, 0, 0.2}.
    Numbers whole = ReadWhole();
    whole[size_t(m_part)] = value[0];
    WriteWhole(whole);
}

Numbers AnimatedProperty::ReadWhole() const {
    switch (m_kind) {
    case Kind::Position:
        return ToNumbers(m_object->LocalPosition());
    case Kind::Angle:
        return {m_object->LocalAngle()};
    case Kind::Scale:
        return ToNumbers(m_object->LocalScale());
    case Kind::Active:
        return {float(m_object->ActiveSelf())};
    case Kind::Enabled:
        return {float(m_component->Enabled())};
    case Kind::Field:
        break;
    }
    // Starts as zeros, so the bytes behind a field smaller than Numbers are defined.
    Numbers value{};
    std::memcpy(value.data(), reinterpret_cast<char*>(m_component) + m_field.offset,
                m_field.type->size);
    return value;
}

void AnimatedProperty::WriteWhole(const Numbers& value) const {
    switch (m_kind) {
    case Kind::Position:
        return m_object->SetLocalPosition(FromNumbers<Vec3>(value));
    case Kind::Angle:
        return m_object->SetLocalAngle(value[0]);
    case Kind::Scale:
        return m_object->SetLocalScale(FromNumbers<Vec3>(value));
    case Kind::Active:
        return m_object->SetActive(value[0] != 0);
    case Kind::Enabled:
        return m_component->SetEnabled(value[0] != 0);
    case Kind::Field:
        std::memcpy(reinterpret_cast<char*>(m_component) + m_field.offset, value.data(),
                    m_field.type->size);
        // Copying bytes passes by any setter, so the component is told afterwards, when the new
        // value is in place.
        m_component->OnFieldsWritten();
    }
}

// How many numbers a value may have, at least and at most.
std::pair<int, int> AnimatedProperty::Count() const {
    if (m_part >= 0) return {1, 1};
    // Two numbers leave the depth to the rest that Convert gets; a single one for the scale,
    // below, counts for each axis.
    if (m_kind == Kind::Position) return {2, 3};
    if (m_kind == Kind::Scale) return {1, 3};
    if (m_kind != Kind::Field) return {1, 1};
    switch (m_field.type->kind) {
    case FieldKind::Vec2:
        return {2, 2};
    case FieldKind::Vec3:
        return {2, 3};
    case FieldKind::Color:
        return {3, 4};
    default:
        return {1, 1};
    }
}

Numbers AnimatedProperty::Convert(const AnimationClip::Value& value, const Numbers& rest) const {
    // No numbers means a text, or the null that ValueFrom leaves as an empty text.
    if (value.count == 0) return ConvertText(value.text);
    const auto [least, most] = Count();
    if (value.count < least || value.count > most)
        throw std::runtime_error(fmt::format("takes {} to {} numbers", least, most));

    if (m_kind == Kind::Field && !Glides()) { // a flag or whole number, by its lowest bytes
        // Drops a fraction, so 2.7 becomes 2, and copies as many bytes as the field has.
        const auto whole = int64_t(value.numbers[0]);
        Numbers bytes{};
        std::memcpy(bytes.data(), &whole, m_field.type->size);
        return bytes;
    }
    // Has to come before the general copy, which would set x alone. If the track has a part, Write
    // uses just the first of the three.
    if (m_kind == Kind::Scale && value.count == 1)
        return {value.numbers[0], value.numbers[0], value.numbers[0]};
    // For a position, [1, 2] over a rest of {4, 4, 5} gives {1, 2, 5}.
    Numbers numbers = rest; // its depth or alpha
    std::copy_n(value.numbers.begin(), value.count, numbers.begin());
    return numbers;
}

Numbers AnimatedProperty::ConvertText(const std::string& text) const {
    // Always throws, so the code behind each call may count on the condition, such as an entry
    // that isn't null.
    const auto refuse = [&] {
        throw std::runtime_error(fmt::format("\"{}\" does not suit it", text));
    };
    if (m_kind != Kind::Field) refuse();
    const FieldType& type = *m_field.type;
    Numbers value{};
    if (type.kind == FieldKind::Color) {
        Color color;
        if (!ParseColor(text, color)) refuse();
        return ToNumbers(color);
    }
    if (type.kind == FieldKind::Enum) {
        const auto* entry = type.names().Find(text);
        if (!entry) refuse();
        std::memcpy(value.data(), &entry->value, type.size);
        return value;
    }
    if (type.kind != FieldKind::Ref) refuse();
    // An empty text clears the reference: its bytes stay zero.
    if (text.empty()) return value;
    Asset& asset = Catalogue::Get().Load<Asset>(text);
    // castRef yields null for an asset of another type than the field refers to; that is refused
    // before anything is stored.
    const UntypedRef ref{type.castRef(&asset), &asset};
    if (!ref.pointer) refuse();
    std::memcpy(value.data(), &ref, sizeof(ref));
    return value;
}

} // namespace engine
