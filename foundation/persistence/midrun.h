#pragma once

#include "engine/class_info.h"

#include <string>

namespace engine {
template <class T> const FieldType& TypeOf(); // engine/fields.h
}

namespace ZoDirovu {

// The record of one object in the middle of a run, as text. Records hold others in containers of
// their own; sources that box or unbox one include engine/fields.h.
struct SaveDataContainer {
    std::string Json;

    static void Describe(engine::Fields<SaveDataContainer>& fields);

    SaveDataContainer() = default;
    template <class T>
    explicit SaveDataContainer(const T& record) : Json(Boxed(engine::TypeOf<T>(), &record)) {}

    // A record of another kind throws.
    template <class T> T Unbox() const {
        T record{};
        UnboxInto(engine::TypeOf<T>(), &record);
        return record;
    }

private:
    static std::string Boxed(const engine::FieldType& type, const void* record);
    void UnboxInto(const engine::FieldType& type, void* record) const;
};

} // namespace ZoDirovu

// An object that can be brought back to where it was in a run.
class IMidwaySaveable {
public:
    virtual ~IMidwaySaveable() = default;
    virtual ZoDirovu::SaveDataContainer ExtractMidway() = 0;
    virtual void ResetMidway(const ZoDirovu::SaveDataContainer& container) = 0; // its raw state
    // What must happen again once all objects have theirs: a cleared room opens its doors.
    virtual void RedoMidway(const ZoDirovu::SaveDataContainer& container) = 0;
};
