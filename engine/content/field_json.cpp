/*
 * Moves values between JSON and C++ objects whose fields are described by ClassInfo and FieldType.
 * Reading and writing mirror each other: a switch on the field's kind picks the work, and records,
 * lists, maps and owned objects call back into it for what they hold. Objects are reached as
 * untyped memory, an address plus a field's offset, so the description must match the object
 * exactly. While reading, m_path holds the way to the member at hand, and Fail throws it along
 * with the message. A failed read leaves what was read before it in place.
 */
#include "engine/content/field_json.h"

#include "engine/content/asset.h"

#include <cstring>
#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace engine {

static const char* Named(const Json& json) { return json.type_name(); }

void FieldReader::Read(const ClassInfo& type, void* object, const Json& json) {
    if (!json.is_object())
        Fail(fmt::format("{} is read from an object, not a {}", type.name, Named(json)));
    for (const auto& [name, value] : json.items()) {
        // Fail copies the path into the error as it throws, before unwinding destroys the steps
        // and empties it.
        Step step(*this, name);
        if (const Field* field = type.FindField(name))
            Read(*field->type, static_cast<char*>(object) + field->offset, value);
        else if (m_unknown == Unknown::Refused)
            Fail(fmt::format("{} has no field {}", type.name, name));
    }
}

void FieldReader::Read(const FieldType& type, void* value, const Json& json) {
    // Throws before the cast and the store, so a value of the wrong kind leaves the field as it
    // was.
    const auto expect = [&](bool fits, const char* what) {
        if (!fits) Fail(fmt::format("expected {}, found a {}", what, Named(json)));
    };
    switch (type.kind) {
    case FieldKind::Bool:
        expect(json.is_boolean(), "true or false");
        *static_cast<bool*>(value) = json.get<bool>();
        return;
    case FieldKind::Whole:
        return ReadWhole(type, value, json);
    case FieldKind::Float:
        expect(json.is_number(), "a number");
        *static_cast<float*>(value) = json.get<float>();
        return;
    case FieldKind::Double:
        expect(json.is_number(), "a number");
        *static_cast<double*>(value) = json.get<double>();
        return;
    case FieldKind::Text:
        expect(json.is_string(), "a text");
        *static_cast<std::string*>(value) = json.get_ref<const std::string&>();
        return;
    case FieldKind::Vec2:
        return ReadNumbers(&static_cast<Vec2*>(value)->x, 2, 2, json);
    case FieldKind::Vec3:
        return ReadNumbers(&static_cast<Vec3*>(value)->x, 2, 3, json);
    case FieldKind::Color:
        return ReadColor(*static_cast<Color*>(value), json);
    case FieldKind::Enum:
        return ReadEnum(type, value, json);
    case FieldKind::Record:
        return Read(type.record(), value, json);
    case FieldKind::List:
        return ReadList(type, value, json);
    case FieldKind::Map:
        return ReadMap(type, value, json);
    case FieldKind::Ref:
        return ReadRef(type, value, json);
    case FieldKind::Owned:
        return ReadOwned(type, value, json);
    }
}

// Whole numbers lie in memory with their lowest bytes first on every machine we know.
static void StoreWhole(const FieldType& type, void* value, int64_t number) {
    std::memcpy(value, &number, type.size);
}

static int64_t LoadWhole(const FieldType& type, const void* value) {
    int64_t number = 0;
    std::memcpy(&number, value, type.size);
    const int unused = 64 - int(type.size) * 8;
    // Spreads the sign bit over the upper bytes. A signed byte 0xFF is copied in as 255; shifted
    // up by 56 and back down as a signed number it becomes -1. The shift up is done unsigned so
    // that it can't overflow.
    if (type.isSigned) number = int64_t(uint64_t(number) << unused) >> unused;
    return number;
}

void FieldReader::ReadWhole(const FieldType& type, void* value, const Json& json) {
    if (!json.is_number_integer())
        Fail(fmt::format("expected a whole number, found {}", json.dump()));
    const auto number = json.get<int64_t>();
    // JSON numbers above INT64_MAX turn negative in an int64_t: 18446744073709551615 becomes -1,
    // which would pass for a signed byte. Only an unsigned field of 8 bytes can hold them, and
    // there the bits are right as they are.
    const bool isTooLarge = json.is_number_unsigned() && json.get<uint64_t>() > INT64_MAX;
    int64_t stored = 0;
    // Tries the number in a spare first: 300 for an unsigned byte is stored as 44, loads as 44 and
    // is refused, with the field untouched.
    StoreWhole(type, &stored, number);
    if (LoadWhole(type, &stored) != number || (isTooLarge && (type.isSigned || type.size < 8)))
        Fail(fmt::format("{} is out of range", json.dump()));
    StoreWhole(type, value, number);
}

void FieldReader::ReadEnum(const FieldType& type, void* value, const Json& json) {
    if (json.is_number_integer()) return StoreWhole(type, value, json.get<int64_t>());
    const EnumNames& names = type.names();
    const auto* entry = json.is_string() ? names.Find(json.get_ref<const std::string&>()) : nullptr;
    if (!entry) Fail(fmt::format("{} is no {}", json.dump(), names.type));
    StoreWhole(type, value, entry->value);
}

// Writes through a pointer to the first of several floats, so the members of the vector or color
// must lie one after another. Those beyond the end of a shorter list keep their values, such as z
// or alpha.
void FieldReader::ReadNumbers(float* numbers, size_t least, size_t most, const Json& json) {
    if (!json.is_array() || json.size() < least || json.size() > most)
        Fail(fmt::format("expected a list of {} numbers, found {}", most, json.dump()));
    for (const Json& number : json) {
        if (!number.is_number()) Fail(fmt::format("{} is no number", number.dump()));
        *numbers++ = number.get<float>();
    }
}

void FieldReader::ReadColor(Color& color, const Json& json) {
    if (json.is_array()) return ReadNumbers(&color.r, 3, 4, json);
    if (!json.is_string() || !ParseColor(json.get_ref<const std::string&>(), color))
        Fail(fmt::format("{} is no color", json.dump()));
}

void FieldReader::ReadRef(const FieldType& type, void* value, const Json& json) {
    auto& ref = *static_cast<UntypedRef*>(value);
    // Emptied first, so null and a failed search both leave a reference to nothing.
    ref = {};
    if (json.is_null()) return;
    if (!json.is_string()) Fail(fmt::format("expected the name of a {}", type.record().name));
    const auto& text = json.get_ref<const std::string&>();
    // Without a finder every name fails; ReadRecord makes such a reader, so there a reference can
    // only be read from null.
    Identified* thing = m_findThing ? m_findThing(text, type) : nullptr;
    void* pointer = thing ? type.castRef(thing) : nullptr;
    if (!pointer) Fail(fmt::format("\"{}\" leads to no {}", text, type.record().name));
    ref = {pointer, thing};
}

// {"is": "Spring", "force": 3}
void FieldReader::ReadOwned(const FieldType& type, void* value, const Json& json) {
    if (json.is_null()) {
        type.makeOwned(value, nullptr);
        return;
    }
    // What is no object gets end() too, so one test refuses both.
    const auto is = json.is_object() ? json.find("is") : json.end();
    if (is == json.end() || !is->is_string())
        Fail(fmt::format("\"is\" must name the kind of {}", type.record().name));
    const auto& name = is->get_ref<const std::string&>();
    const ClassInfo* info = FindClass(name);
    // An object of the same class stays and is read over, so fields that the JSON leaves out keep
    // their values; only another class calls for a new object.
    if (!info || (info != type.ownedClass(value) && !type.makeOwned(value, info)))
        Fail(fmt::format("\"{}\" is no {}", name, type.record().name));
    // Read would take "is" for a field, and a strict reader refuses fields that the class doesn't
    // have.
    Json fields = json;
    fields.erase("is");
    Read(*info, type.ownedObject(value), fields);
}

void FieldReader::ReadList(const FieldType& type, void* value, const Json& json) {
    // WriteList gives lists of one-byte whole numbers in this form; they are copied in one go.
    if (json.is_binary()) {
        const auto& bytes = json.get_binary();
        if (type.element().size != 1) Fail("unexpected bytes");
        type.resize(value, bytes.size());
        if (!bytes.empty()) std::memcpy(type.at(value, 0), bytes.data(), bytes.size());
        return;
    }
    if (!json.is_array()) Fail(fmt::format("expected a list, found a {}", Named(json)));
    type.resize(value, 0); // elements that were there must not shine through
    type.resize(value, json.size());
    if (type.count(value) != json.size()) Fail("too many elements");
    for (size_t i = 0; i < json.size(); i++) {
        Step step(*this, std::to_string(i));
        Read(type.element(), type.at(value, i), json[i]);
    }
}

// Of a map: a whole number, or an enumerator, which content names and records number.
static Json KeyFromText(const std::string& text) {
    // Parses without throwing: "3" gives the number 3, while "Fire" or "1.5" is no whole number
    // and stays a text, which a whole key then refuses and an enumeration looks up among its
    // names.
    const Json number = Json::parse(text, nullptr, false);
    return number.is_number_integer() ? number : Json(text);
}

void FieldReader::ReadMap(const FieldType& type, void* value, const Json& json) {
    if (!json.is_object()) Fail(fmt::format("expected an object, found a {}", Named(json)));
    type.clear(value);
    const FieldType& keyType = type.key();
    for (const auto& [name, element] : json.items()) {
        Step step(*this, name);
        // Text keys skip KeyFromText, or a key such as "12" would become a number.
        if (keyType.kind == FieldKind::Text) {
            Read(type.element(), type.insert(value, &name), element);
            continue;
        }
        // Eight bytes hold a whole number or enumerator of any size; its lowest bytes come first,
        // so the key starts at this address whatever its size.
        int64_t key = 0;
        Read(keyType, &key, KeyFromText(name));
        Read(type.element(), type.insert(value, &key), element);
    }
}

// ---- Writing

static Json WriteMap(const FieldType& type, const void* value) {
    struct Context {
        const FieldType& type;
        Json json = Json::object();
    } context{type};
    // The callback captures nothing, so the map's type and the result travel through the context.
    // The const_cast only serves the signature: the callback just reads.
    type.forEach(const_cast<void*>(value), &context, [](void* out, const void* key, void* element) {
        auto& [mapType, json] = *static_cast<Context*>(out);
        const Json name = WriteValue(mapType.key(), key);
        // Number keys become their digits, which KeyFromText turns back into a number.
        json[name.is_string() ? name.get<std::string>() : name.dump()] =
            WriteValue(mapType.element(), element);
    });
    return std::move(context.json);
}

static Json WriteList(const FieldType& type, const void* value) {
    auto* list = const_cast<void*>(value);
    const size_t count = type.count(list);
    if (type.element().kind == FieldKind::Whole && type.element().size == 1) {
        std::vector<uint8_t> bytes(count);
        if (count) std::memcpy(bytes.data(), type.at(list, 0), count);
        return Json::binary(std::move(bytes));
    }
    Json json = Json::array();
    for (size_t i = 0; i < count; i++) json.push_back(WriteValue(type.element(), type.at(list, i)));
    return json;
}

Json WriteValue(const FieldType& type, const void* value) {
    switch (type.kind) {
    case FieldKind::Bool:
        return *static_cast<const bool*>(value);
    case FieldKind::Whole:
        // LoadWhole returns a signed number: values above INT64_MAX would come out negative.
        if (!type.isSigned && type.size == 8) return *static_cast<const uint64_t*>(value);
        return LoadWhole(type, value);
    case FieldKind::Enum:
        return LoadWhole(type, value);
    case FieldKind::Float:
        return *static_cast<const float*>(value);
    case FieldKind::Double:
        return *static_cast<const double*>(value);
    case FieldKind::Text:
        return *static_cast<const std::string*>(value);
    case FieldKind::Vec2: {
        const auto& v = *static_cast<const Vec2*>(value);
        return {v.x, v.y};
    }
    case FieldKind::Vec3: {
        const auto& v = *static_cast<const Vec3*>(value);
        return {v.x, v.y, v.z};
    }
    case FieldKind::Color: {
        const auto& c = *static_cast<const Color*>(value);
        return {c.r, c.g, c.b, c.a};
    }
    case FieldKind::Record:
        return WriteFields(type.record(), value);
    case FieldKind::List:
        return WriteList(type, value);
    case FieldKind::Map:
        return WriteMap(type, value);
    case FieldKind::Ref: {
        // What isn't an asset, or is no longer found, is written as null, which ReadRef reads as
        // an empty reference.
        const auto* asset =
            dynamic_cast<const Asset*>(static_cast<const UntypedRef*>(value)->identity.Find());
        return asset ? Json(asset->Key()) : Json();
    }
    case FieldKind::Owned: {
        const ClassInfo* info = type.ownedClass(value);
        if (!info) return nullptr;
        // The doubled braces make an object of one member, not an array.
        Json json = {{"is", info->name}};
        json.update(WriteFields(*info, type.ownedObject(value)));
        return json;
    }
    }
    return nullptr;
}

Json WriteFields(const ClassInfo& type, const void* object) {
    Json json = Json::object();
    for (const Field& field : type.fields)
        json[std::string(field.name)] =
            WriteValue(*field.type, static_cast<const char*>(object) + field.offset);
    return json;
}

} // namespace engine
