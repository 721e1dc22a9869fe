/*
 * Lets a bot play the range by itself, once briefly in every test run and once at length on
 * request.
 */
#include "game/range/testing/range_bot.h"

TEST(RangeBotTest, WinsWavesWithWhateverItFindsAndGoesHomeAndOutAgain) {
    RangeBot bot({.framesPerSecond = 30, .meddles = true});
    bot.Play(45);
    EXPECT_GE(bot.Room().WavesWon(), 1);
    // Giving up and playing on must lead to a fresh count of waves.
    bot.GiveUp();
    bot.Play(1);
    EXPECT_EQ(bot.Room().WavesWon(), 0);
}

// On request: --gtest_also_run_disabled_tests --gtest_random_seed=7
TEST(RangeBotTest, DISABLED_PlaysForAQuarterOfAnHour) {
    const auto seed = uint64_t(GTEST_FLAG_GET(random_seed));
    // An odd seed plays at 30 frames per second, an even one at 60, so 7 means 30. 900 s are the
    // quarter of an hour.
    RangeBot({.seed = seed, .framesPerSecond = seed % 2 ? 30 : 60, .meddles = true}).Play(900);
}
