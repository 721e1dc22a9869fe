/*
 * Holds preferences as a flat map of texts, read from one JSON file at construction and written
 * back by Save, which the destructor calls too. Set and Clear touch only the map and mark it as
 * changed; without that mark Save leaves the disk alone.
 */
#include "engine/storage/preferences.h"

#include "engine/base/log.h"
#include "engine/storage/files.h"

#include <nlohmann/json.hpp>

namespace engine {

namespace fs = std::filesystem;

static fs::path File() { return DataFolder() / "preferences.json"; }

Preferences::Preferences(World&) {
    // The parser reports a key inside a nested object at depth 2, so the throw ends the parse
    // there instead of building the whole tree.
    const auto isFlat = [](int depth, auto, const auto&) {
        return depth < 2 ? true : throw std::runtime_error("it nests");
    };
    try {
        if (fs::exists(File()))
            m_texts = nlohmann::json::parse(ReadFile(File()), isFlat).get<decltype(m_texts)>();
    } catch (const std::exception& problem) {
        const fs::path aside = File().string() + ".damaged";
        std::error_code isStuck;
        fs::rename(File(), aside, isStuck);
        LogError("{} is damaged ({}). It {} moved to {}, and all preferences start anew.",
                 File().string(), problem.what(), isStuck ? "can't be" : "was", aside.string());
    }
}

Preferences::~Preferences() { Save(); }

std::string Preferences::Get(std::string_view key) const {
    const auto found = m_texts.find(key);
    return found == m_texts.end() ? "" : found->second;
}

void Preferences::Set(std::string_view key, std::string_view text) {
    m_texts[std::string(key)] = text;
    m_isChanged = true;
}

void Preferences::Clear() {
    m_texts.clear();
    m_isChanged = true;
}

void Preferences::Save() {
    if (!m_isChanged) return;
    LogFailures("while the preferences were saved", [this] {
        using Json = nlohmann::json;
        // With the replace handler, invalid UTF-8 in one text becomes a replacement character; by
        // default dump would throw and nothing would be saved.
        WriteFile(File(), Json(m_texts).dump(4, ' ', false, Json::error_handler_t::replace));
        // Reached only after a successful write, so a failed one is tried again by the next Save.
        m_isChanged = false;
    });
}

} // namespace engine
