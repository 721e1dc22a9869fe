/*
 * Turns one file with texts in several languages into one table for each locale. LoadWords reads
 * the file once and, for each locale, lets InLanguage walk the JSON, picking that language's text
 * and putting shared parts in place. The result is read into a new table and added to the
 * catalogue under the file's key and the locale.
 */
#include "data/tables/words.h"

#include "engine/localization/localization.h"
#include "engine/storage/files.h"

#include <nlohmann/json.hpp>

namespace ZoDirovu::Data {

using engine::FieldError;
using engine::Json;

static bool StandsForShared(const Json& json) {
    return json.is_string() && json.get_ref<const std::string&>().starts_with('$');
}

// ["燃烧", "燃焼", "Burning"] is one text, while ["$Burning"] is a list of shared parts. A list of
// plain strings is therefore taken as translations.
static bool IsOneTextInAllLanguages(const Json& json) {
    return json.is_array() && !json.empty() && !StandsForShared(json[0]) &&
           std::ranges::all_of(json, &Json::is_string);
}

static Json InLanguage(const Json& json, size_t locale, const Json& shared) {
    if (IsOneTextInAllLanguages(json)) {
        if (json.size() != engine::Localization::Locales().size())
            throw FieldError({}, "a text for each language is missing here");
        return json[locale];
    }
    if (StandsForShared(json)) {
        const auto name = json.get<std::string>().substr(1);
        if (!shared.contains(name)) throw FieldError({}, "nothing shared is called " + name);
        // Passing nothing shared keeps the recursion finite: a part that refers to itself fails at
        // the second lookup.
        return InLanguage(shared[name], locale, {}); // which is made of nothing shared itself
    }
    if (!json.is_structured()) return json;
    Json result = json.is_array() ? Json::array() : Json::object();
    // InStep adds the name or index to the path of an error, from which LoadWords finds the line
    // in the file.
    for (const auto& [name, value] : json.items())
        engine::InStep(name, [&] {
            Json part = InLanguage(value, locale, shared);
            if (json.is_array())
                result.push_back(std::move(part));
            else
                result[name] = std::move(part);
        });
    return result;
}

void LoadWords(engine::Catalogue& catalogue, const engine::Catalogue::File& file,
               const engine::ClassInfo& tableClass) {
    const std::string text = engine::ReadFile(file.path);
    Json rows = engine::ParseJson(text, file.path.string());
    const Json shared = rows.value("shared", Json::object());
    // Unknown fields are refused below, so "shared" has to go once it is copied.
    rows.erase("shared");
    const auto locales = engine::Localization::Locales();
    try {
        for (size_t locale = 0; locale < locales.size(); locale++) {
            std::unique_ptr<engine::Asset> table(
                static_cast<engine::Asset*>(tableClass.construct()));
            engine::FieldReader(engine::FieldReader::Unknown::Refused)
                .Read(tableClass, table.get(), InLanguage(rows, locale, shared));
            const auto part = file.Part(locales[locale]);
            catalogue.Add(std::move(table), part.key, part.labels);
        }
    } catch (const FieldError& error) {
        throw engine::ContentError(file.path.string(), engine::LineOf(text, error.path),
                                   error.what());
    }
}

} // namespace ZoDirovu::Data
