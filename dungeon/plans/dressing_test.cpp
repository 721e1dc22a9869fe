/*
 * Dresses one fixed plan with one fixed look and checks the JSON that comes out, without building
 * a scene. The tests flatten the result into a list of things through one helper. The wall and
 * floor tests then ask at chosen points how many tiled pictures cover them, while the others go by
 * template names, places or plain equality. The fixed rows, columns and heights in the tests
 * belong to this plan and must change along with it.
 */
#include "dungeon/plans/dressing.h"

#include "dungeon/plans/room_plan.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using engine::Json;
using engine::Vec2;

struct DressingTest : testing::Test {
    // With a notch above and below, a wall in its middle, one that grows out of the lower one, and
    // a pit.
    // clang-format off
    const RoomPlan plan{Json{
        "#######DDD#######",
        "####............#",
        "####............#",
        "####....###.....#",
        "D.......###.....D",
        "D.......###.....D",
        "D...............D",
        "#ooo............#",
        "#ooo.##......####",
        "#ooo.##......####",
        "#######DDD#######"}};
    // clang-format on
    const Json look = Json::parse(R"({
        "floor": "floor", "face": "face", "side": "rim", "south": "rim", "skirt": "skirt",
        "top": "top", "horizon": "Horizon", "air": "Air", "post": "Post", "pier": "Pier",
        "lamp": "Lamp", "blind": "Blind", "passage": "Passage",
        "bays": ["Poster"], "outerBays": ["Window"],
        "scatter": [{ "cells": [3, 1], "per100": 30, "aligned": true, "templates": ["Rug"] }] })");

    // All that is seen while the doors are shut, with places in the room.
    std::vector<Json> Things(const char* key = "Room") const {
        const Json room = DressRoom(plan, look, key)["children"];
        std::vector<Json> things;
        for (const Json& thing : room["Scenery"]["children"]) things.push_back(thing);
        // Mouths are read from "WallAreas" alone and not from "Openings", which is what makes the
        // doors count as shut.
        for (const Json& mouth : room["WallAreas"]["children"])
            for (const Json& thing : mouth["children"]["Look"]["children"]) things.push_back(thing);
        return things;
    }

    static Vec2 VecOf(const Json& pair) { return {pair[0], pair[1]}; }

    // How many tiled sprites show that picture there. Faces stand on their place, the others hang.
    static int Layers(const std::vector<Json>& things, const std::string& picture, Vec2 place) {
        return int(std::ranges::count_if(things, [&](const Json& thing) {
            const Json sprite = thing.value("/components/SpriteRenderer"_json_pointer, Json());
            if (sprite.is_null() || sprite.value("m_picture", "") != picture) return false;
            // The way is measured along the thing's own axes, so a scale of -1 mirrors the sprite.
            // A rim at (2, 5) with size (3, 1) and scale (-1, 1) covers x from -1 to 2 and y from
            // 4 to 5; a face there would reach from 5 up to 6.
            const Vec2 way = (place - VecOf(thing["position"])) *
                             VecOf(thing.value("scale", Json{1, 1})) *
                             Vec2{1, picture == "face" ? 1.0f : -1.0f};
            const Vec2 size = VecOf(sprite["m_size"]);
            return way.x > 0 && way.x < size.x && way.y > 0 && way.y < size.y;
        }));
    }
};

TEST_F(DressingTest, WallsCloseAroundTheFloorAndCoverNoneOfIt) {
    const auto things = Things();
    for (const char letter : {'.', 'o'})
        for (const RoomPlan::Cell cell : plan.Find(letter)) {
            SCOPED_TRACE(testing::Message() << "column " << cell.column << ", row " << cell.row);
            const Vec2 middle = plan.PlaceOf(cell);
            EXPECT_EQ(Layers(things, "floor", middle), letter == '.' ? 1 : 0);
            for (const Vec2 way : {Vec2{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
                const auto walls = [&](float far) {
                    // Layers counts a border as outside, so the small shift keeps the point off a
                    // seam that might run through the middle of a cell.
                    const Vec2 place = middle + way * far + Vec2{0.01f, 0.01f};
                    return Layers(things, "face", place) + Layers(things, "rim", place);
                };
                EXPECT_EQ(walls(0.45f), 0);
                // The cell ends at 0.5, so just beyond it a wall must show exactly where the
                // neighbour is wall or mouth. Upwards from row 1 no picture is asked for.
                EXPECT_EQ(walls(0.55f) > 0 || (way.y > 0 && cell.row == 1),
                          !plan.IsInside(plan.CellAt(middle + way)));
            }
        }
}

TEST_F(DressingTest, TheLowerWallGoesOnWhereAnInnerOneGrowsOutOfIt) {
    const auto things = Things();
    for (int column = 1; column < 13; column++) {
        SCOPED_TRACE(column);
        const Vec2 middle = plan.PlaceOf({column, plan.Rows() - 1});
        // The lowest row has its middle at y = -5, so the rim is sought at -4.7 and the skirt at
        // -5.4. Columns 5 and 6 are those below the inner wall.
        EXPECT_GT(Layers(things, "rim", middle + Vec2{0.01f, 0.3f}), 0);
        EXPECT_GT(Layers(things, "skirt", middle - Vec2{0.01f, 0.4f}), 0);
    }
}

TEST_F(DressingTest, RugsLieOnTheFloorAndWindowsLookOutwards) {
    int rugs = 0, windows = 0;
    for (const Json& thing : Things()) {
        const Vec2 place = VecOf(thing["position"]);
        if (thing.value("parent", "") == "Window") {
            windows++;
            // Faces in row 0 have their foot at 4.5, those of the notch at 1.5 and those of the
            // middle wall at -0.5.
            EXPECT_EQ(place.y, 4.5f);
        }
        if (thing.value("parent", "") != "Rug") continue;
        rugs++;
        // A rug is three cells wide, so 1.4 to either side still falls into its outer cells.
        for (const float x : {-1.4f, 0.0f, 1.4f})
            EXPECT_EQ(plan.At(plan.CellAt(place + Vec2{x, 0})), '.');
    }
    // Without this, a scattering with no rugs at all would pass the loop.
    EXPECT_GT(rugs, 10);
    EXPECT_EQ(windows, 1);
}

TEST_F(DressingTest, EveryRoomHasItsOwnScatteringAndKeepsIt) {
    EXPECT_EQ(Things("Courtyard"), Things("Courtyard"));
    EXPECT_NE(Things("Courtyard"), Things("Backyard"));
}
