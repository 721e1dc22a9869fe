#pragma once

#include "engine/fields.h"

#include <string>

namespace Kelvane::Data {

// One row of a table. Rows are equal when they are of the same class and all their fields are.
struct DataRecord {
    virtual ~DataRecord() = default;
    static void Describe(engine::Fields<DataRecord>& fields);

    uint32_t id = 0;
    bool isBanned = false; // stays in the asset, but is left out of every dictionary
    std::string comment;   // for the authors of the data

    // The class name and all members: "EnemyFixedDataRecord { id = 1102, ... }"
    std::string ToString() const;
    friend bool operator==(const DataRecord& a, const DataRecord& b);

protected:
    virtual const engine::ClassInfo& Class() const = 0;
};

// Gives a row class its place in the family:
//     struct MechaFixedDataRecord : Record<MechaFixedDataRecord> { ... };
template <class T, class Base = DataRecord> struct Record : Base {
protected:
    const engine::ClassInfo& Class() const override { return engine::ClassOf<T>(); }
};

// A copy without the notes of the data's authors: neither banned nor commented.
template <class T> T CopyOf(const T& record) {
    T copy = record;
    copy.isBanned = false;
    copy.comment.clear();
    return copy;
}

} // namespace Kelvane::Data
