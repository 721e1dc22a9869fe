/*
 * Packs a participant's value into CBOR bytes, stamped with the version of the running game, and
 * reads it back by its field list. The other constructors delegate to the one that takes bytes, so
 * the stamp is set in one place.
 */
#include "foundation/persistence/persistable.h"

#include "engine/app/application.h"
#include "engine/content/cbor.h"
#include "engine/content/field_json.h"

#include <nlohmann/json.hpp>

namespace Kelvane {

void PersistentData::Describe(engine::Fields<PersistentData>& fields) {
    fields.Add<&PersistentData::Version, &PersistentData::PersistBinaryData>();
}

PersistentData::PersistentData() : PersistentData(std::vector<uint8_t>()) {}
// Needs a current world that holds an Application, even for an empty object.
PersistentData::PersistentData(std::vector<uint8_t> bytes)
    : Version(engine::World::Current().Get<engine::Application>().Version()),
      PersistBinaryData(std::move(bytes)) {}

std::vector<uint8_t> PersistentData::Boxed(const engine::FieldType& type, const void* value) {
    return engine::Json::to_cbor(engine::WriteValue(type, value));
}

void PersistentData::UnboxInto(const engine::FieldType& type, void* value) const {
    using Reader = engine::FieldReader;
    const auto* bytes = reinterpret_cast<const char*>(PersistBinaryData.data());
    // The parser gets a view of the member's own bytes, which outlast this call.
    Reader(Reader::Unknown::Ignored)
        .Read(type, value, engine::ParseCbor({bytes, PersistBinaryData.size()}));
}

} // namespace Kelvane
