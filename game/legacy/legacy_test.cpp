/*
 * Checks the old table reader and the preloaders without a window. The table tests use short texts
 * written in place, while the preloader test writes templates to a folder, adds it to the
 * catalogue and lets the components gather them in one frame.
 */
#include "engine/headless_scene.h"
#include "game/legacy/csv_loader.h"
#include "game/legacy/preloaders.h"
#include "game/testing/game_content.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

using testing::ElementsAre;

TEST(CSVLoader, FindsEveryRowWhateverEndsItsLine) {
    // The same table with both kinds of line ending; a carriage return left behind would make
    // "Mite" differ.
    for (const char* text : {"3|name\n1|Mite\n2|Stilt", "3|name\r\n1|Mite\r\n2|Stilt\r\n"}) {
        const CSVLoader::Rows rows = CSVLoader::ReadFromTextAsset(text);
        // The emptied header still counts, hence three rows for two mechas.
        EXPECT_EQ(rows.size(), 3u);
        EXPECT_THAT(CSVLoader::GetDataById(1, 0, rows), ElementsAre("1", "Mite"));
        EXPECT_THAT(CSVLoader::GetDataById(2, 0, rows), ElementsAre("2", "Stilt"));
        EXPECT_THAT([&] { CSVLoader::GetDataById(3, 0, rows); },
                    testing::ThrowsMessage<std::out_of_range>("CAN NOT FIND TARGET ID : 3"));
        // No row has a column 9, so the search passes over them all and throws instead of reading
        // past their ends.
        EXPECT_THROW(CSVLoader::GetDataById(1, 9, rows), std::out_of_range);
    }
    EXPECT_TRUE(CSVLoader::ReadCSV("Nowhere").empty());
}

TEST(TalentData, ListsWhatHasToBeUnlocked) {
    // Four ids remain once the header and the blank line are skipped. 102 ends before the
    // NeedUnlock column and 20001 leaves it empty, so 101 and 20002 are the locked ones, and of
    // these 20002 alone lies between 20000 and 29999.
    const TalentData talents("id\n101|||||||yes\n\n102|short\n20001|||||||\n20002|||||||yes");
    EXPECT_EQ(talents.PAbDataDict.size(), 4u);
    EXPECT_THAT(talents.OriLockedTalentIDList, ElementsAre(101, 20002));
    EXPECT_THAT(talents.OriLockedAdvTalentIDList, ElementsAre(20002));
    EXPECT_FALSE(TalentData::CheckIfExistPAbID(101)) << "the game has no such table";
}

TEST(DataPreLoad, SortsTemplatesByTheFoldersThatTheyLieIn) {
    using enum DataPreLoad::DOOR_POSITION;
    engine::HeadlessScene scene;
    LoadGameContent();
    const auto folder = engine::DataFolder() / "Old";
    // The folders in each key serve as the labels to search by. NoDoor lies among the doors but
    // has no Door component, and Spark exists twice.
    const std::pair<const char*, const char*> files[] = {
        {"NormalDoor/Lv1/Gate", R"("Door": {"DoorDirectionType": "Left"})"},
        {"NormalDoor/Lv1/NoDoor", ""},
        {"BossDoor/Portal", R"("BossRoomDoorPortal": {"MyDirection": "Left"})"},
        {"NormalRoom/Lv1/Yard", ""},
        {"NormalRoom/Lv2/Lawn", ""},
        {"PAb/First/Spark", R"("Door": {})"},
        {"PAb/Second/Spark", ""},
    };
    for (const auto& [key, components] : files) {
        const auto path = folder / fmt::format("Prefab/{}.template.json", key);
        std::filesystem::create_directories(path.parent_path());
        // Doubled braces come out as single ones, so the component text lands inside
        // {"components": {...}}.
        engine::WriteFile(path, fmt::format(R"({{"components": {{{}}}}})", components));
    }
    // The folder has to be in the catalogue before the frame below, in which the components search
    // it.
    ASSERT_EQ(engine::Catalogue::Get().AddFolder(folder), 0);
    scene.Add<DataPreLoad>();
    scene.Add<PAbPreLoader>();
    scene.Frames(1);

    EXPECT_EQ(DataPreLoad::GetDoor(LEFT, Door::TypeOfDoor::NormalDoor)->Name(), "Gate");
    EXPECT_EQ(DataPreLoad::GetDoor(LEFT, Door::TypeOfDoor::BossDoor)->Name(), "Portal");
    // No door faces up, so its slot is still null.
    EXPECT_EQ(DataPreLoad::GetDoor(UP, Door::TypeOfDoor::NormalDoor), nullptr);
    // The directions run from 0 to 3, so 4 is the first value beyond the slots.
    EXPECT_THROW(DataPreLoad::GetDoor(DataPreLoad::DOOR_POSITION(4), {}), std::out_of_range);
    // One reason is enough: the UP slot of the normal doors is empty.
    EXPECT_FALSE(DataPreLoad::DungeonResLoadComplete());

    // Loading the second level replaces the current rooms but leaves the copies kept for the
    // first.
    DataPreLoad::LoadLevelResources(DataPreLoad::TARGET_LEVEL::LV2);
    EXPECT_EQ(DataPreLoad::NormalRoomList.at(0)->Name(), "Lawn");
    EXPECT_EQ(DataPreLoad::Lv1NormalRoomList.at(0)->Name(), "Yard");

    EXPECT_TRUE(PAbPreLoader::GetPAbPre("Spark")->Find<Door>()) << "the first of a name counts";
    EXPECT_EQ(PAbPreLoader::GetPAbPre("Flame"), nullptr);
}

} // namespace
