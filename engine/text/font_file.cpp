/*
 * Finds the file for a font family, among the content's own fonts if there are any, else through
 * fontconfig. The loaders registered here put a FontAsset, which is little more than a path, into
 * the catalogue for each font file, and FindFontFile searches those; content must have been read
 * before for them to be found. A missing family is logged and replaced.
 */
#include "engine/text/font_file.h"

#include "engine/base/log.h"
#include "engine/content/catalogue.h"

#include <fontconfig/fontconfig.h>

namespace engine {

namespace {

struct FontAsset : Asset {
    explicit FontAsset(std::string path) : path(std::move(path)) {}
    const std::string path;
};

// A font has a name in each of several languages, that of the device first.
bool HasFamily(FcPattern& font, const std::string& family) {
    FcChar8* name = nullptr;
    for (int i = 0; FcPatternGetString(&font, FC_FAMILY, i, &name) == FcResultMatch; i++)
        if (family == reinterpret_cast<const char*>(name)) return true;
    return false;
}

void LogMissing(const std::string& family, const FontFile& substitute) {
    LogWarning("There is no font \"{}\"; {} takes its place", family, substitute.path);
}

FontFile AskSystem(const std::string& family) {
    const std::unique_ptr<FcConfig, decltype(&FcConfigDestroy)> fonts(FcInitLoadConfigAndFonts(),
                                                                      &FcConfigDestroy);
    using Pattern = std::unique_ptr<FcPattern, decltype(&FcPatternDestroy)>;
    const Pattern wanted(FcPatternCreate(), &FcPatternDestroy);
    FcPatternAddString(wanted.get(), FC_FAMILY, reinterpret_cast<const FcChar8*>(family.c_str()));
    // fontconfig wants both steps before a match: the first applies the configured rules, the
    // second fills in what is still unset.
    FcConfigSubstitute(fonts.get(), wanted.get(), FcMatchPattern);
    FcDefaultSubstitute(wanted.get());

    FcResult result{};
    const Pattern found(FcFontMatch(fonts.get(), wanted.get(), &result), &FcPatternDestroy);
    FcChar8* path = nullptr;
    FontFile file;
    if (!found || FcPatternGetString(found.get(), FC_FILE, 0, &path) != FcResultMatch)
        throw std::runtime_error("the system has no font for \"" + family + "\"");
    // Matters for collections, which hold several fonts in a file; without an answer it stays 0.
    FcPatternGetInteger(found.get(), FC_INDEX, 0, &file.index);
    // The path belongs to the pattern, which is freed on return, so it is copied.
    file.path = reinterpret_cast<const char*>(path);
    // The match is the nearest font, not necessarily the one wanted; its names tell which.
    if (!HasFamily(*found, family)) LogMissing(family, file);
    return file;
}

} // namespace

FontFile FindFontFile(const std::string& family) {
    const auto own = Catalogue::Get().WithLabels<FontAsset>({"Fonts"});
    // A single font of its own is enough for the system not to be asked, even if the family is
    // missing.
    if (own.empty()) return AskSystem(family);
    const auto named = std::ranges::find(own, "Fonts/" + family, &Asset::Key);
    const FontFile file{(named == own.end() ? own.front() : *named)->path};
    if (named == own.end()) LogMissing(family, file);
    return file;
}

void RegisterFontFiles() {
    for (const char* extension : {"ttf", "ttc", "otf"})
        Catalogue::Get().AddLoader(extension, [](Catalogue& assets, const Catalogue::File& file) {
            assets.Add(std::make_unique<FontAsset>(file.path), file.key, file.labels);
        });
}

} // namespace engine
