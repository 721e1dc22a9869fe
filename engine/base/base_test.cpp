/*
 * Pins down the edge cases of the base library: vectors and angles, rounding, chance, colors and
 * the log. Chance and log are global state, so their tests set it themselves before they look at
 * it.
 */
#include "engine/base/color.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/vec.h"

#include <gtest/gtest.h>
#include <limits>
#include <set>

using namespace engine;

TEST(Vec, TinyVectorsHaveNoDirection) {
    // The limit for having a direction lies between these two lengths; below it the result is the
    // zero vector.
    EXPECT_EQ(Length(Normalized(Vec2{1e-5f, 0})), 0);
    EXPECT_FLOAT_EQ(Length(Normalized(Vec2{3e-5f, 0})), 1);
    EXPECT_EQ(AngleBetween({0, 0}, {1, 0}), 0);
    // Equality allows for rounding: a difference of 0.000005 passes and one of 0.0001 doesn't.
    EXPECT_TRUE((Vec2{1, 1} == Vec2{1, 1.000005f}));
    EXPECT_FALSE((Vec2{1, 1} == Vec2{1, 1.0001f}));
}

TEST(Vec, AnglesCountCounterClockwise) {
    EXPECT_NEAR(SignedAngle({1, 0}, {0, 1}), 90, 1e-3);
    EXPECT_NEAR(SignedAngle({0, 1}, {1, 0}), -90, 1e-3);
    EXPECT_EQ(WrapAngle(-90), 270);
    // Adding 360 to so small a number gives exactly 360 as a float, which is outside the range and
    // has to become 0.
    EXPECT_EQ(WrapAngle(-1e-9f), 0);
    EXPECT_EQ(AngleDifference(350, 10), 20);
    EXPECT_TRUE(Rotated({2, 0}, 90) == (Vec2{0, 2}));
}

TEST(Vec, TurningTowardsATargetNeverPassesIt) {
    EXPECT_NEAR(AngleOf(RotateTowards({2, 0}, {0, 1}, 0.5f)), 28.6479, 1e-3);
    EXPECT_NEAR(AngleOf(RotateTowards({2, 0}, {0, -1}, 9)), -90, 1e-3);
    EXPECT_NEAR(Length(RotateTowards({2, 0}, {0, 1}, 0.5f)), 2, 1e-5);
}

TEST(Vec, RoundingIsHalfToEvenAndSaturates) {
    const struct {
        float value;
        int rounded, truncated, floor, ceiling;
    } cases[] = {{2.5f, 2, 2, 2, 3}, {3.5f, 4, 3, 3, 4}, {-2.5f, -2, -2, -3, -2}};
    for (auto [value, rounded, truncated, floor, ceiling] : cases) {
        EXPECT_EQ(RoundToInt(value), rounded);
        EXPECT_EQ(TruncateToInt(value), truncated);
        EXPECT_EQ(FloorToInt(value), floor);
        EXPECT_EQ(CeilToInt(value), ceiling);
    }
    // Converting a float that doesn't fit an int is undefined in C++, so the ends of the range are
    // checked.
    EXPECT_EQ(RoundToInt(1e20f), std::numeric_limits<int>::max());
    EXPECT_EQ(FloorToInt(-1e20f), std::numeric_limits<int>::min());
}

TEST(Chance, OneSeedRepeatsBothGenerators) {
    SeedChance(7);
    // The order in which these two arguments are evaluated is open, but each has a generator of
    // its own, so the pair comes out the same.
    const auto first = std::pair(Draws().Bits(), Shuffles().Pick(3, 10));
    SeedChance(7);
    EXPECT_EQ(std::pair(Draws().Bits(), Shuffles().Pick(3, 10)), first);
}

TEST(Chance, RangesKeepTheirEnds) {
    Rng rng(3);
    std::set<int> below, through;
    // Enough draws for all of three or four values to turn up, and the fixed seed makes the
    // outcome repeatable.
    for (int i = 0; i < 200; i++) {
        below.insert(rng.IntBelow(1, 4));
        through.insert(rng.IntThrough(1, 4));
    }
    EXPECT_EQ(below, (std::set{1, 2, 3}));
    EXPECT_EQ(through, (std::set{1, 2, 3, 4}));
    EXPECT_EQ(rng.IntBelow(5, 5), 5);
    EXPECT_FALSE(rng.Chance(0));
    EXPECT_TRUE(rng.Chance(1));
}

TEST(Color, ReadsHexAndNames) {
    const std::pair<const char*, Color> readable[] = {{"#ff8000", Rgb(0xff8000)},
                                                      {"ff800080", Rgb(0xff8000, 128 / 255.0f)},
                                                      {"red", Rgb(0xff0000)}};
    for (auto [text, expected] : readable) {
        Color color;
        EXPECT_TRUE(ParseColor(text, color)) << text;
        EXPECT_EQ(color, expected) << text;
    }
    Color untouched = k_clear;
    for (const char* text : {"", "#12345", "#gggggg", "reddish"})
        EXPECT_FALSE(ParseColor(text, untouched)) << text;
    EXPECT_EQ(untouched, k_clear);
}

TEST(Log, ErrorsCountWhileInformationIsOff) {
    Log::Clear();
    Log::SetInfoOn(false);
    LogInfo("unheard {}", 1);
    LogError("heard {}", 2);
    // Switched back before the checks, because a failing ASSERT leaves the test at once.
    Log::SetInfoOn(true);
    ASSERT_EQ(Log::Recent().size(), 1u);
    EXPECT_EQ(Log::Recent()[0].text, "heard 2");
    EXPECT_EQ(Log::ErrorCount(), 1);
    Log::Clear();
}
