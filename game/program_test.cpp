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

// In the tenth frame.
class Accident : public Component {
public:
    std::function<void()> happen;
    void OnFrame() override {
        if (FrameNumber() == 10) happen();
    }
};

void LoseContext(bool getsAnother) {
    SDL_Window* const window = SDL_GL_GetCurrentWindow();
    const SDL_GLContext lost = SDL_GL_GetCurrentContext();
    SDL_GL_MakeCurrent(window, getsAnother ? SDL_GL_CreateContext(window) : nullptr);
    SDL_GL_DeleteContext(lost);
}

struct APlayedProgram : testing::Test {
    const TemporaryDataFolder data;
    const OwnContent content;
    const std::string picture = DataFolder() / "last.png";

    APlayedProgram() { std::filesystem::create_directories(DataFolder()); }

    // A white screen, and after ten frames this.
    static int PlayWith(std::function<void()> accident, std::vector<const char*> arguments) {
        const Program program{
            .name = "test",
            .onReady = RegisterAllFolders,
            .scenes = {{"White",
                        [&] {
                            auto& canvas = SceneObject::Create("Canvas").Add<Canvas>();
                            auto& white = SceneObject::Create("White", &canvas.Object());
                            Rectangle::Of(white.Add<Image>().Object()).Fill();
                            white.Add<Accident>().happen = accident;
                        }}},
        };
        arguments.insert(arguments.end(), {"--headless", "--size", "64x36"});
        return RunApp(program, arguments);
    }
};

} // namespace

TEST_F(APlayedProgram, PlaysItsStagesAroundTheFirstSceneAndTellsOfErrors) {
    std::vector<std::string> story;
    const auto tell = [&](const std::string& stage) {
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
    const char* const arguments[] = {"--headless", "--scene", "Second",    "--for",        "0.1",
                                     "--size",     "64x36",   "--picture", picture.c_str()};

    EXPECT_EQ(RunApp(program, arguments), 1);
    EXPECT_EQ(Log::ErrorCount(), 1);
    Log::Clear();
    EXPECT_EQ(story, (std::vector<std::string>{"ready", "before", "scene, language is chosen",
                                               "after Second, language is chosen"}));
    EXPECT_EQ(ReadFile(picture).substr(1, 3), "PNG");
}

// Phones take the drawing context from a hidden game. It gets another one when it is shown again.
TEST_F(APlayedProgram, DrawsAllAnewWhenItsDrawingContextWasLost) {
    // Six frames, the last one below on the right.
    const int exitCode = PlayWith([] { LoseContext(true); },
                                  {"--for", "0.6", "--strip", "0.1", "--picture", picture.c_str()});
    EXPECT_EQ(exitCode, 0);
    EXPECT_EQ(ReadPng(picture).data.back(), 0xffffffffu);
}

TEST_F(APlayedProgram, EndsWithoutADrawingContext) {
    const auto end = [] {
        LoseContext(false);
        SDL_Event quit{.type = SDL_QUIT};
        SDL_PushEvent(&quit);
    };
    EXPECT_EQ(PlayWith(end, {}), 0);
}
