#pragma once

#include "engine/world.h"

namespace engine {

// What the player chose: texts by key, kept in the data folder over all starts of the program.
class Preferences : public System {
public:
    explicit Preferences(World&); // a damaged file is put aside and logged: an empty start
    ~Preferences() override;      // saves

    bool Has(std::string_view key) const { return m_texts.contains(key); }
    std::string Get(std::string_view key) const; // empty when absent
    void Set(std::string_view key, std::string_view text);
    void Clear();
    // Writes what has changed, whole or not at all. What fails is logged, and tried again the next
    // time: nobody's window stays open for a full disk.
    void Save();

private:
    std::map<std::string, std::string, std::less<>> m_texts;
    bool m_isChanged = false;
};

} // namespace engine
