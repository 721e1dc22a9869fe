#pragma once

#include "data/framework/data_record.h"
#include "engine/content/asset.h"
#include "foundation/collections/serializable_dictionary.h"

#include <fmt/core.h>

namespace Kelvane::Data {

// Rows by id, in the order of their table. They stay in the table, which is resident.
template <class TRecord> using Records = SerializableDictionary<uint32_t, const TRecord*>;

// An asset that holds rows of data.
class DataTableBase : public engine::Asset {
public:
    static void Describe(engine::Fields<DataTableBase>& fields) { fields.Base<engine::Asset>(); }

    // Without the banned rows. Two others of one id, or a row of another class, are errors.
    template <class TRecord> Records<TRecord> ToDictionary() const {
        Records<TRecord> dictionary;
        for (const DataRecord* row : Rows()) {
            const auto* record = dynamic_cast<const TRecord*>(row);
            if (!record)
                throw std::runtime_error(fmt::format("{}: row {} is no {}", Key(), row->id,
                                                     engine::ClassOf<TRecord>().name));
            if (row->isBanned) continue;
            if (dictionary.ContainsKey(row->id))
                throw std::runtime_error(fmt::format("{} has two rows {}", Key(), row->id));
            dictionary.Add(row->id, record);
        }
        return dictionary;
    }

protected:
    virtual std::vector<const DataRecord*> Rows() const = 0;
};

// Of rows of one class, or of several that derive from an abstract one: these name theirs with
// "is". Its kind of content file is registered like any other:
//     catalogue.AddKind<DataTable<MechaFixedDataRecord>>("mechas");
template <class T> class DataTable final : public DataTableBase {
public:
    static void Describe(engine::Fields<DataTable>& fields) {
        fields.template Base<DataTableBase>();
        fields.template Add<&DataTable::records>();
    }

private:
    static constexpr bool k_hasSeveralClasses = std::is_abstract_v<T>;

    std::vector<const DataRecord*> Rows() const override {
        std::vector<const DataRecord*> rows;
        for (const auto& record : records) {
            if constexpr (k_hasSeveralClasses)
                rows.push_back(record.Get());
            else
                rows.push_back(&record);
        }
        return rows;
    }

    std::vector<std::conditional_t<k_hasSeveralClasses, engine::Owned<T>, T>> records;
};

} // namespace Kelvane::Data
