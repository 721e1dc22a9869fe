#include "engine/animation/animator.h"
#include "engine/content/catalogue.h"
#include "engine/headless_scene.h"
#include "engine/register.h"
#include "engine/storage/files.h"
#include "engine/text/characters.h"
#include "engine/text/font.h"
#include "engine/text/typeface.h"
#include "game/register.h"
#include "ui/framework/window.h"

#include <gtest/gtest.h>

TEST(Content, IsAllSound) {
    engine::HeadlessScene scene;
    engine::RegisterEngine();
    RegisterAllFolders();
    EXPECT_EQ(engine::Catalogue::Get().AddFolder("content"), 0) << "the log names file and line";

    for (const auto* asset : engine::Catalogue::Get().WithLabels<engine::Template>({})) {
        for (auto* animator : asset->Root().FindAllBelow<engine::Animator>())
            EXPECT_EQ(animator->FindFaults(), std::vector<std::string>()) << asset->Key();
        for (auto* window : asset->Root().FindAllBelow<Kelvane::Window>())
            EXPECT_TRUE(window->CanBeQuit()) << asset->Key() << " locks the player in";
    }
}

TEST(Content, CanBeWrittenWithTheFontOfTheGame) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator("content")) {
        if (entry.path().extension() != ".json" && entry.path().extension() != ".csv") continue;
        for (const char32_t character : engine::ToCharacters(engine::ReadFile(entry.path())))
            ASSERT_TRUE(character < ' ' || engine::Font::Default().Typeface().Has(character))
                << entry.path() << ": U+" << std::hex << uint32_t(character);
    }
}
