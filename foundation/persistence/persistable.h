#pragma once

#include "engine/class_info.h"

#include <string>
#include <vector>

namespace engine {
template <class T> const FieldType& TypeOf(); // engine/fields.h
}

namespace Kelvane {

// What one participant stores in the archive. It takes any value that a field list could hold;
// sources that box or unbox one include engine/fields.h.
struct PersistentData {
    std::string Version; // of the game that wrote it
    std::vector<uint8_t> PersistBinaryData;

    static void Describe(engine::Fields<PersistentData>& fields);

    PersistentData();
    explicit PersistentData(std::vector<uint8_t> bytes); // kept as they are
    template <class T>
    explicit PersistentData(const T& value) : PersistentData(Boxed(engine::TypeOf<T>(), &value)) {}

    // Members that the stored value lacks keep their defaults. A value of another kind throws.
    template <class T> T Unbox() const {
        T value{};
        UnboxInto(engine::TypeOf<T>(), &value);
        return value;
    }

private:
    static std::vector<uint8_t> Boxed(const engine::FieldType& type, const void* value);
    void UnboxInto(const engine::FieldType& type, void* value) const;
};

// An object whose state outlives the game: a component, or something else that is Identified.
class IPersistable {
public:
    virtual ~IPersistable() = default;
    virtual std::string Key() const = 0; // in the archive; the class name, as a rule
    virtual PersistentData Persist() const = 0;
    virtual void Restore(const PersistentData& data) = 0;
};

} // namespace Kelvane
