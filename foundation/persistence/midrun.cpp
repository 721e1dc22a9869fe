/*
 * Writes a record as JSON text by its field list and reads it back the same way, so that one
 * container type can carry records of many types.
 */
#include "foundation/persistence/midrun.h"

#include "engine/content/field_json.h"

#include <nlohmann/json.hpp>

namespace ZoDirovu {

void SaveDataContainer::Describe(engine::Fields<SaveDataContainer>& fields) {
    fields.Add<&SaveDataContainer::Json>();
}

std::string SaveDataContainer::Boxed(const engine::FieldType& type, const void* record) {
    return engine::WriteValue(type, record).dump();
}

void SaveDataContainer::UnboxInto(const engine::FieldType& type, void* record) const {
    using Reader = engine::FieldReader;
    // Text that is no JSON throws, such as the empty one of a default container.
    Reader(Reader::Unknown::Ignored).Read(type, record, engine::Json::parse(Json));
}

} // namespace ZoDirovu
