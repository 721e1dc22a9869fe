/*
 * Checks how a plan drawn as rows of characters is read: where its mouths lie, how its floor is
 * merged into rectangles, and which drawings are refused. The tests share one notched drawing, and
 * the refusals replace a single row in a copy of it.
 */
#include "dungeon/plans/room_plan.h"

#include "engine/content/field_json.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

static const std::vector<std::string> k_notchedPlan = {
    "#####DDD#####", //
    "###.........#", //
    "###.........#", //
    "#...........#", //
    "D...........D", //
    "D...........D", //
    "D...........D", //
    "#...........#", //
    "#...........#", //
    "#...........#", //
    "#####DDD#####",
};

// The drawing has 13 columns and 11 rows, with the origin in its middle cell and y pointing up, so
// the inner edge of the top row lies at 5 - 0.5 = 4.5. The order up, down, left, right matters
// too, since the room writer picks a mouth by its index.
TEST(RoomPlan, FindsItsMouthsOnTheEdgeOfTheFloor) {
    const RoomPlan plan(k_notchedPlan);
    std::vector<engine::Vec2> places;
    for (const auto& mouth : plan.Mouths()) places.push_back(mouth.place);
    EXPECT_EQ(places, (std::vector<engine::Vec2>{{0, 4.5f}, {0, -4.5f}, {-5.5f, 0}, {5.5f, 0}}));
}

TEST(RoomPlan, CoversANotchedFloorOnceWithFewRectangles) {
    const RoomPlan plan(k_notchedPlan);
    const auto areas = plan.Merged([&](RoomPlan::Cell cell) { return plan.IsInside(cell); });
    ASSERT_EQ(areas.size(), 2u);
    // Columns 3 to 11 over rows 1 to 9 come first. What is left below the notch is columns 1 and 2
    // over rows 3 to 9.
    EXPECT_EQ(areas[0].UpperLeft(), engine::Vec2(-3.5f, 4.5f));
    EXPECT_EQ(areas[0].size, engine::Vec2(9, 9));
    EXPECT_EQ(areas[1].UpperLeft(), engine::Vec2(-5.5f, 2.5f));
    EXPECT_EQ(areas[1].size, engine::Vec2(2, 7));
}

TEST(RoomPlan, RefusesWhatCanBeNoRoomAndTellsTheRow) {
    const struct {
        size_t row;
        const char *drawn, *reason;
    } cases[] = {
        {3, "#..........#", "not as long"},        {8, "#............", "outline is open"},
        {8, "#....D......#", "into the outline"},  {7, "#....##.....#", "three rows"},
        {10, "#####DD######", "three cells wide"}, {10, "#DDD#DDD#####", "one mouth on each side"},
        {8, "#...s.......#", "too near"},          {8, "#...ooo.....#", "3 x 3"},
    };
    for (const auto& [row, drawn, reason] : cases) {
        auto rows = k_notchedPlan;
        rows[row] = drawn;
        // An error of another type is not caught here and fails the test as well.
        try {
            RoomPlan{rows};
            ADD_FAILURE() << drawn << " was taken";
        } catch (const engine::FieldError& error) {
            EXPECT_THAT(error.what(), testing::HasSubstr(reason));
            EXPECT_EQ(error.path, engine::JsonPath{std::to_string(row)}) << reason;
        }
    }
}
