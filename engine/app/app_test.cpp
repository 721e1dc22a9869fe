/*
 * Checks the command line, finger scripts, SDL touches, the mouse, and what Application does with
 * addresses and messages. Most tests build a HeadlessScene, feed its Input or Application, advance
 * frames by hand and then look at the state that results. Expected positions are in a screen of
 * 1920x1080 with its origin at the lower left. Wrong input is tested by the exact message or the
 * line number that it is answered with.
 */
#include "engine/app/application.h"
#include "engine/app/devices.h"
#include "engine/app/finger_script.h"
#include "engine/app/options.h"
#include "engine/base/log.h"
#include "engine/content/json.h"
#include "engine/drawing/draw_passes.h"
#include "engine/headless_scene.h"

#include <SDL2/SDL_events.h>
#include <gtest/gtest.h>

using namespace engine;

TEST(CommandLine, TellsWhatItWants) {
    const char* const all[] = {"--headless", "--scene", "MainLevel", "--for",    "2.5",
                               "--seed",     "7",       "--size",    "1280x720", "--help",
                               "--fingers",  "a.txt",   "--picture", "a.png"};
    const Options options = Options::Parse(all);
    EXPECT_TRUE(options.headless && options.help);
    // The three texts are joined so that one comparison covers them all.
    EXPECT_EQ(options.scene + options.fingers + options.picture, "MainLevela.txta.png");
    EXPECT_EQ(options.seconds, 2.5);
    EXPECT_EQ(options.seed, 7u);
    EXPECT_EQ(options.size->x, 1280);
    EXPECT_EQ(options.size->y, 720);

    // An option right after "--scene" isn't taken for its value, whereas "-1" after "--for" is,
    // and is then refused as a number. The last case is well formed and fails by its range alone.
    const struct {
        std::vector<const char*> arguments;
        const char* answer;
    } mistakes[] = {
        {{"--fast"}, "there is no option \"--fast\""},
        {{"--scene"}, "--scene wants a value"},
        {{"--scene", "--headless"}, "--scene wants a value"},
        {{"--for", "long"}, "--for wants a number of seconds, not \"long\""},
        {{"--for", "-1"}, "--for wants a number of seconds, not \"-1\""},
        {{"--for", "inf"}, "--for wants a number of seconds, not \"inf\""},
        {{"--seed", "1.5"}, "--seed wants a whole number, not \"1.5\""},
        {{"--size", "1280"}, "--size wants a size like 1280x720, not \"\""},
        {{"--language", "jp"}, "--language wants zh, ja or en, not \"jp\""},
        {{"--size", "0x720"}, "--size goes from 1x1 to 8192x8192"},
    };
    for (const auto& [arguments, answer] : mistakes) {
        try {
            Options::Parse(arguments);
            // Reached only when Parse accepts the mistake.
            ADD_FAILURE() << answer;
        } catch (const std::invalid_argument& mistake) {
            EXPECT_STREQ(mistake.what(), answer);
        }
    }
}

// The scene has to be declared first, because input refers into its world.
struct Hands : testing::Test {
    HeadlessScene scene;
    Input& input = scene.world.Get<Input>();
};

TEST_F(Hands, PlayWhatAScriptTells) {
    // Fractions are shares of the screen and larger numbers are taken as they are: 0.5 across is
    // 960 of 1920, 0.25 up is 270 of 1080, while 100 and 270 stay. The stick's values aren't
    // scaled. Comments, empty lines and a key name with a space in it are part of the test.
    WriteFile(DataFolder() / "fingers.txt", "# a tap and a key\n"
                                            "0.1 finger 0 press 0.5 270\n\n"
                                            "0.2 finger 0 move 100 0.25 # further\n"
                                            "0.2 key Left Shift press\n"
                                            "0.3 finger 0 lift\n"
                                            "0.4 mouse 1 press 0.5 90\n"
                                            "0.4 stick Right move 0.5 -1\n");
    FingerScript script(DataFolder() / "fingers.txt");
    // The script gets the time before each frame, as in the real loop. The ends passed in lie well
    // off the times in the script, so overshooting by a frame doesn't matter.
    const auto playUntil = [&](double end) {
        while (RealNow() < end) {
            script.Play(input, RealNow());
            scene.Frames(1);
        }
    };
    playUntil(0.05);
    EXPECT_TRUE(input.Touches().empty());
    playUntil(0.15);
    ASSERT_EQ(input.Touches().size(), 1u);
    EXPECT_TRUE(input.Touches()[0].position == Vec2(960, 270));
    playUntil(0.25);
    EXPECT_TRUE(input.Touches()[0].position == Vec2(100, 270));
    EXPECT_TRUE(input.IsHeld("Left Shift"));
    playUntil(0.5);
    // The finger was lifted at 0.3, and the press of mouse button 1 at 0.4 shows up as a held
    // button, not as a touch.
    EXPECT_TRUE(input.Touches().empty());
    EXPECT_TRUE(input.IsHeld("Mouse 1"));
    EXPECT_TRUE(input.MousePosition() == Vec2(960, 90));
    EXPECT_TRUE(input.Stick("Right") == Vec2(0.5f, -1));
}

// A script is read whole when it is constructed, so mistakes come out before anything is played.
// "0.5 finger 0 lift" is well formed by itself and wrong only because it follows 0.8: times may
// not go back.
TEST_F(Hands, AreToldWhereTheirScriptIsWrong) {
    for (const char* line :
         {"soon finger 0 press 1 1", "1 finger 0 press 1", "1 finger 0 press 1 x",
          "1 toe 0 press 1 1", "1 finger 0 wave", "1 key W press 3", "0.5 finger 0 lift", "1 key W",
          "1 key LeftShift press"}) {
        WriteFile(DataFolder() / "fingers.txt", std::string("0.8 finger 0 lift\n") + line);
        try {
            FingerScript script(DataFolder() / "fingers.txt");
            ADD_FAILURE() << line;
        } catch (const ContentError& error) {
            EXPECT_NE(std::string(error.what()).find("fingers.txt:2: "), std::string::npos);
        }
    }
}

// SDL counts a finger's height from the top as a share of the screen, so 0.25 becomes 1080 * (1 -
// 0.25) = 810. SDL's long ids are mapped to small numbers in order of arrival.
TEST_F(Hands, TouchTheScreenWithSmallNumbersFromTheLowerLeft) {
    Devices devices(input);
    const auto touch = [&](uint32_t type, int64_t id, float x, float y) {
        SDL_Event event{};
        event.type = type;
        event.tfinger.fingerId = id;
        event.tfinger.x = x;
        event.tfinger.y = y;
        devices.Take(event);
    };
    touch(SDL_FINGERDOWN, 7'000'000'001, 0.5f, 0.25f);
    touch(SDL_FINGERDOWN, 7'000'000'002, 0, 1);
    scene.Frames(1);
    ASSERT_EQ(input.Touches().size(), 2u);
    EXPECT_TRUE(input.Touches()[0].position == Vec2(960, 810));
    EXPECT_EQ(input.Touches()[1].id, 1);
    touch(SDL_FINGERUP, 7'000'000'001, 0.5f, 0.25f);
    // The first finger has gone, so the third takes over its number 0, though it stands behind the
    // second in the list.
    touch(SDL_FINGERDOWN, 7'000'000'003, 0, 1);
    scene.Frames(3);
    ASSERT_EQ(input.Touches().size(), 2u);
    EXPECT_EQ(input.Touches()[1].id, 0);
}

// At first button 0 acts as a finger and isn't held as a button. After SetMouseIsFinger(false) it
// is the other way round, and the position set before stays.
TEST_F(Hands, HoldAMouseThatIsAFingerOrAButton) {
    input.MoveMouse({30, 40});
    input.SetMouseButton(0, true);
    scene.Frames(1);
    ASSERT_EQ(input.Touches().size(), 1u);
    EXPECT_FALSE(input.IsHeld("Mouse 0"));

    input.SetMouseIsFinger(false);
    input.SetMouseButton(0, true);
    scene.Frames(2);
    EXPECT_TRUE(input.Touches().empty());
    EXPECT_TRUE(input.IsHeld("Mouse 0"));
    EXPECT_TRUE(input.MousePosition() == Vec2(30, 40));
}

TEST(TheProgram, OpensPagesAndNothingElse) {
    HeadlessScene scene;
    auto& application = scene.world.Get<Application>();
    application.OpenAddress("https://example.org/privacy?lang=ja");
    // Refused in turn for another scheme, no scheme, a space and a line break. Each logs one
    // error, and the address opened before stays remembered.
    for (const char* address : {"file:///etc/passwd", "--help", "https://a b", "http://a\n"})
        application.OpenAddress(address);
    EXPECT_EQ(application.OpenedAddress(), "https://example.org/privacy?lang=ja");
    EXPECT_EQ(Log::ErrorCount(), 4);
    // The errors were wanted, so they are cleared away and don't count against what runs later.
    Log::Clear();
}

TEST(TheProgram, ShowsAMessageAboveEverythingForTwoSeconds) {
    HeadlessScene scene;
    auto& passes = scene.world.Get<DrawPasses>();
    scene.world.Get<Application>().ShowMessage("请先阅读");
    // Looks at 0, 1.2 and 2.4 seconds. The message lasts 2 seconds by default, so the third look
    // finds no pass.
    for (const size_t shown : {1, 1, 0}) {
        scene.world.Draw();
        EXPECT_EQ(passes.Take().size(), shown);
        scene.Run(1.2);
    }
}
