/*
 * Compares rows and prints them for people through the field descriptions of their class, so a row
 * class needs no code of its own for either.
 */
#include "data/framework/data_record.h"

#include "engine/content/field_json.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace Kelvane::Data {

void DataRecord::Describe(engine::Fields<DataRecord>& fields) {
    fields.Add<&DataRecord::id, &DataRecord::isBanned, &DataRecord::comment>();
}

// The class test comes first because the field comparison reads both rows by the description of
// one class.
bool operator==(const DataRecord& a, const DataRecord& b) {
    return &a.Class() == &b.Class() && a.Class().HasEqualFields(&a, &b);
}

static std::string TextOf(const engine::FieldType& type, const void* value) {
    if (type.kind == engine::FieldKind::Enum) {
        const int64_t number = engine::WriteValue(type, value).get<int64_t>();
        const auto* entry = type.names().Find(number);
        // A number without an enumerator is printed as it is.
        return entry ? std::string(entry->name) : std::to_string(number);
    }
    const engine::Json json = engine::WriteValue(type, value);
    // For a string, dump would add quotes and escapes.
    return json.is_string() ? json.get<std::string>() : json.dump();
}

std::string DataRecord::ToString() const {
    std::string text = fmt::format("{} {{ ", Class().name);
    for (const engine::Field& field : Class().fields)
        text +=
            fmt::format("{}{} = {}", &field == &Class().fields[0] ? "" : ", ", field.name,
                        TextOf(*field.type, reinterpret_cast<const char*>(this) + field.offset));
    return text + " }";
}

} // namespace Kelvane::Data
