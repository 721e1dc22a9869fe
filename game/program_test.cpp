/*
 * Runs small programs through RunApp, as a start from the command line would, and checks the order
 * of the stages, the exit code and the picture that is saved. The fixture gives each test a data
 * folder of its own and drivers without screen or sound. Most accidents, such as a lost context or
 * a lost focus, are staged from inside a running scene by a function that is told the number of
 * each frame.
 */
#include "engine/app/app.h"
#include "engine/app/application.h"
#include "engine/base/log.h"
#include "engine/drawing/pixels.h"
#include "engine/localization/localization.h"
#include "engine/scene_object.h"
#include "engine/storage/files.h"
#include "engine/testing/own_content.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "game/register.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

using namespace engine;

namespace {

class EachFrame : public Component {
public:
    // Must be set before the first frame, since OnFrame calls it without asking.
    std::function<void(int64_t)> play;
    void OnFrame() override { play(FrameNumber()); }
};

// SDL copies the event into its queue, so the address of a parameter is enough.
void Push(SDL_Event event) { SDL_PushEvent(&event); }

void LoseContext(bool getsAnother) {
    // Window and context are asked for first, because both answers may change with the next call.
    SDL_Window* const window = SDL_GL_GetCurrentWindow();
    const SDL_GLContext lost = SDL_GL_GetCurrentContext();
    // The other context, or none, becomes current before the lost one is deleted, so that no
    // deleted context is in use.
    SDL_GL_MakeCurrent(window, getsAnother ? SDL_GL_CreateContext(window) : nullptr);
    SDL_GL_DeleteContext(lost);
}

struct APlayedProgram : testing::Test {
    const TemporaryDataFolder data;
    const OwnContent content;
    // Declared after the data folder, since members are made in this order and DataFolder() is
    // asked here.
    const std::string picture = DataFolder() / "last.png";

    APlayedProgram() {
        std::filesystem::create_directories(DataFolder());
        // The 1 overwrites what the environment already says, so the tests behave alike on every
        // desktop.
        setenv("SDL_VIDEODRIVER", "offscreen", 1); // a window that nobody sees
        setenv("SDL_AUDIODRIVER", "none", 1);
    }

    // Before a white screen.
    static int Play(std::function<void(int64_t frame)> each, std::vector<const char*> arguments) {
        // The scene holds a reference to the parameter; both live until RunApp has returned.
        const Program program{
            .name = "test",
            .onReady = RegisterAllFolders,
            .scenes = {{"White",
                        [&] {
                            auto& canvas = SceneObject::Create("Canvas").Add<Canvas>();
                            auto& white = SceneObject::Create("White", &canvas.Object());
                            Rectangle::Of(white.Add<Image>().Object()).Fill();
                            white.Add<EachFrame>().play = each;
                        }}},
        };
        // Added last for every caller: a picture of 64 by 36 is enough to tell white from anything
        // else.
        arguments.insert(arguments.end(), {"--size", "64x36"});
        return RunApp(program, arguments);
    }
};

} // namespace

TEST_F(APlayedProgram, PlaysItsStagesAroundTheFirstSceneAndTellsOfErrors) {
    std::vector<std::string> story;
    const auto tell = [&](const std::string& stage) {
        // Empty as long as no language is chosen, which lets the story show at which stage that
        // happens.
        const std::string& locale = World::Current().Get<Localization>().Selected();
        story.push_back(stage + (locale.empty() ? "" : ", language is chosen"));
    };
    const Program program{
        .name = "test",
        .onReady =
            [&] {
                RegisterAllFolders();
                tell("ready");
            },
        .beforeFirstScene = [&] { tell("before"); },
        .afterFirstScene =
            [&] {
                tell("after " + World::Current().SceneName());
                LogError("something is wrong");
            },
        .scenes = {{"First", [&] { story.push_back("never"); }},
                   {"Second", [&] { tell("scene"); }}},
    };
    // The second scene is asked for by name, so the builder of the first must not add its "never".
    const char* const arguments[] = {"--headless", "--scene", "Second",    "--for",        "0.1",
                                     "--size",     "64x36",   "--picture", picture.c_str()};

    // The error logged after the first scene turns the exit code into 1, though the program runs
    // to its end.
    EXPECT_EQ(RunApp(program, arguments), 1);
    EXPECT_EQ(Log::ErrorCount(), 1);
    // The log is shared, so the intended error is removed from it.
    Log::Clear();
    EXPECT_EQ(story, (std::vector<std::string>{"ready", "before", "scene, language is chosen",
                                               "after Second, language is chosen"}));
    // A PNG file begins with one byte that is no letter, followed by these three.
    EXPECT_EQ(ReadFile(picture).substr(1, 3), "PNG");
}

// Phones take the drawing context from a hidden game. It gets another one when it is shown again.
TEST_F(APlayedProgram, DrawsAllAnewWhenItsDrawingContextWasLost) {
    const auto accident = [](int64_t frame) {
        if (frame == 10) LoseContext(true);
        if (frame == 20) Push({.type = SDL_APP_LOWMEMORY}); // gives all pictures back
    };
    // A picture each 0.1 s for 0.6 s makes the six frames of the strip.
    const std::vector<const char*> sixFrames{"--headless", "--for",     "0.6",          "--strip",
                                             "0.1",        "--picture", picture.c_str()};
    EXPECT_EQ(Play(accident, sixFrames), 0);
    // The last pixel belongs to the last picture, taken after both accidents. It is opaque white
    // only if the image was drawn again.
    EXPECT_EQ(ReadPng(picture).data.back(), 0xffffffffu) << "the last one, below on the right";
}

// Here no other context follows, and the game still has to handle the wish to quit and return 0.
TEST_F(APlayedProgram, EndsWithoutADrawingContext) {
    const auto end = [](int64_t frame) {
        if (frame != 10) return;
        LoseContext(false);
        Push({.type = SDL_QUIT});
    };
    EXPECT_EQ(Play(end, {"--headless"}), 0);
}

// Or nobody would learn that nothing is kept.
TEST_F(APlayedProgram, TakesNoOtherFolderWhenThePlayersCantBeMade) {
    // /dev/null is no folder, so none can be made below it.
    setenv("XDG_DATA_HOME", "/dev/null", 1);
    std::filesystem::path folder;
    EXPECT_EQ(Play([&](int64_t) { folder = DataFolder(); }, {"--for", "0.1"}), 0);
    EXPECT_EQ(folder, "/dev/null/test");
    // The variable belongs to the whole process and would reach the tests that follow.
    unsetenv("XDG_DATA_HOME");
}

TEST_F(APlayedProgram, StandsStillWhileItsWindowIsWithoutFocus) {
    static constexpr uint32_t k_away = 300; // ms
    // SDL takes a plain function here, hence no captures. It calls it on a thread of its own, and
    // the returned 0 keeps the timer from firing again.
    static const auto comeBack = [](uint32_t, void*) -> uint32_t {
        Push({.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_GAINED}});
        return 0;
    };
    // If frame 11 never comes, wentOn stays 0 and the last check fails.
    uint32_t left = 0, wentOn = 0;
    const auto leave = [&](int64_t frame) {
        if (frame == 10) {
            left = SDL_GetTicks();
            Push({.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_LOST}});
            SDL_AddTimer(k_away, comeBack, nullptr);
        } else if (frame == 11)
            wentOn = SDL_GetTicks();
    };
    EXPECT_EQ(Play(leave, {"--for", "0.2"}), 0);
    // Without the pause, frame 11 would follow a mere frame after the tenth, far sooner than 300
    // ms.
    EXPECT_GE(wentOn, left + k_away);
}
