/*
 * Writes a small room without mouths from a fixed plan and varies what its letters mean. A letter
 * set to null has to vanish into the floor, while an unknown letter or an empty list of templates
 * has to stop the writing with a telling message.
 */
#include "dungeon/plans/room_writer.h"

#include "game/range/testing/played_range.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using engine::Json;

static Json YardWith(const char* letters) {
    const Json plan = {"#########", //
                       "#.ooo.B.#", //
                       "#.ooo.>>#", //
                       "#.ooo...#", //
                       "#########"};
    return WriteRoom("Yard", {{"parent", "Rooms/Kinds/Small"},
                              {"region", "Regions/Forest/Region"},
                              {"plan", plan},
                              {"letters", Json::parse(letters)}});
}

TEST(RoomWriter, AnyLetterMayMeanPlainFloorButMustMeanSomething) {
    // Stands while the rooms are written, since WriteRoom takes the region from the catalogue.
    PlayedRange range;
    const Json parts = YardWith(R"({"o": null, ">": null, "B": null})")["children"];
    EXPECT_FALSE(parts["Pieces"].contains("children"));
    // With the three letters gone, the 7 x 3 cells inside the walls are one rectangle.
    EXPECT_EQ(parts["NavMeshGroup"]["children"].size(), 1u) << "one floor, without a hole";

    const std::pair<const char*, const char*> refusals[] = {
        {R"({"o": null})", "nobody tells what '>' is"},
        {R"({"o": null, ">": null, "B": []})", "list of templates is empty"}};
    for (const auto& [letters, reason] : refusals)
        EXPECT_THAT([&] { YardWith(letters); },
                    testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(reason)));
}
