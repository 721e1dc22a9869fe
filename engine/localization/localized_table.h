#pragma once

#include "engine/content/asset.h"

#include <map>

namespace engine {

// Texts or keys of assets, side by side for each language. A content file in Texts/, with the
// languages in the order of Localization::Locales:
//     { "开始": ["开始", "スタート", "Start"] }
// Where a language is missing at the end of a row, the first one serves.
class LocalizedTable : public Asset {
public:
    using Rows = std::map<std::string, std::vector<std::string>, std::less<>>;

    explicit LocalizedTable(Rows rows) : m_rows(std::move(rows)) {}

    size_t Count() const { return m_rows.size(); }
    const std::string* Find(std::string_view key, size_t locale) const; // absent for unknown keys

private:
    Rows m_rows;
};

// The texts of a table in one language. One that was not loaded yet has none.
class StringTable {
public:
    StringTable() = default;
    StringTable(const LocalizedTable& table, size_t locale) : m_table(&table), m_locale(locale) {}

    size_t Count() const { return m_table ? m_table->Count() : 0; }
    const std::string* Find(std::string_view key) const {
        return m_table ? m_table->Find(key, m_locale) : nullptr;
    }
    const std::string& operator[](std::string_view key) const; // throws, naming table and key

private:
    const LocalizedTable* m_table = nullptr;
    size_t m_locale = 0;
};

} // namespace engine
