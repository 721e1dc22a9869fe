/*
 * Checks the game's content as a whole: that it loads with sound animators and windows that can be
 * quit, that complaints about damaged copies name file and line, and that the default font has its
 * characters. The damage is drawn from a seeded generator, so a failure can be repeated. Paths are
 * relative, so the tests must run where the folder "content" lies.
 */
#include "engine/animation/animator.h"
#include "engine/base/log.h"
#include "engine/content/catalogue.h"
#include "engine/headless_scene.h"
#include "engine/storage/files.h"
#include "engine/testing/own_content.h"
#include "engine/text/characters.h"
#include "engine/text/font.h"
#include "engine/text/typeface.h"
#include "game/testing/game_content.h"
#include "ui/framework/window.h"

#include <fstream>
#include <gmock/gmock.h>

TEST(Content, IsAllSound) {
    engine::HeadlessScene scene;
    ASSERT_NO_THROW(LoadGameContent()) << "the log names file and line";

    for (const auto* asset : engine::Catalogue::Get().WithLabels<engine::Template>({})) {
        for (auto* animator : asset->Root().FindAllBelow<engine::Animator>())
            EXPECT_EQ(animator->FindFaults(), std::vector<std::string>()) << asset->Key();
        for (auto* window : asset->Root().FindAllBelow<Kelvane::Window>())
            EXPECT_TRUE(window->CanBeQuit()) << asset->Key() << " locks the player in";
    }
}

// Cut off, with a changed byte, with too many brackets or with a value of another kind.
static std::string Damaged(std::string text, engine::Rng& chance) {
    static constexpr const char* k_values[] = {": 1e30,", ": -1,", ": \"x\",", ": [[]],", ": {},"};
    const auto place = size_t(chance.IntBelow(0, int(text.size())));
    // Draws 0 to 4. Both 3 and 4 reach the default, so two in five damages swap a value.
    switch (chance.IntBelow(0, 5)) {
    case 0:
        return text.substr(0, place);
    case 1:
        // Starts at 1, so no null byte is written. The draw may hit the old byte and change
        // nothing.
        text[place] = char(chance.IntBelow(1, 256));
        return text;
    case 2:
        return text.insert(place, 5'000, '[');
    default:
        // The comma is cut out too, as each replacement brings its own: "a": 5, becomes "a": -1,
        // here. Without a colon or comma after the place, the text stays whole.
        const size_t colon = text.find(": ", place), end = text.find(',', colon);
        if (end != text.npos)
            text.replace(colon, end + 1 - colon, k_values[chance.IntBelow(0, std::size(k_values))]);
        return text;
    }
}

TEST(Content, TellsTheLineOfADamageThatItCannotLiveWith) {
    const engine::OwnContent content;
    engine::HeadlessScene scene;
    ASSERT_EQ(ReadGameContent(), 0);
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("content"))
        if (entry.path().extension() == ".json" || entry.path().extension() == ".talk")
            files.push_back(entry.path());
    // A directory is walked in no fixed order; only sorted does the same seed pick the same files.
    std::ranges::sort(files);

    engine::Rng chance(1);
    for (int i = 0; i < 150; i++) {
        const auto& file = files[size_t(chance.IntBelow(0, int(files.size())))];
        // The label is also the folder's name, so it picks out this round's templates and log
        // lines.
        const std::string label = fmt::format("Damaged{}", i), text = engine::ReadFile(file);
        const auto folder = engine::DataFolder() / label;
        std::filesystem::create_directory(folder);
        // The unnamed stream closes at the end of this statement, so the file is complete before
        // the catalogue reads it.
        std::ofstream(folder / file.filename()) << Damaged(text, chance);

        engine::Catalogue::Get().AddFolder(engine::DataFolder(), {label});
        for (const auto* asset : engine::Catalogue::Get().WithLabels<engine::Template>({label}))
            engine::LogFailures("it was written", [&] { asset->Root(); });
        // Damage may pass unreported; but what is reported must look like "Damaged7/name.json:12:
        // ".
        for (const auto& entry : engine::Log::Recent())
            EXPECT_THAT(entry.text, testing::ContainsRegex(label + "/[^ ]*:[0-9]+: ")) << file;
        engine::Log::Clear();
    }
}

TEST(Content, CanBeWrittenWithTheFontOfTheGame) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator("content")) {
        if (entry.path().extension() != ".json" && entry.path().extension() != ".csv") continue;
        // Control characters such as line breaks need no glyph.
        for (const char32_t character : engine::ToCharacters(engine::ReadFile(entry.path())))
            ASSERT_TRUE(character < ' ' || engine::Font::Default().Typeface().Has(character))
                << entry.path() << ": U+" << std::hex << uint32_t(character);
    }
}
