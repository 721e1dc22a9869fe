#include "engine/app/app.h"
#include "engine/base/log.h"
#include "engine/drawing/camera.h"
#include "engine/localization/localization.h"
#include "engine/scene_object.h"
#include "engine/storage/files.h"
#include "engine/testing/own_content.h"
#include "game/register.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Program, PlaysItsStagesAroundTheFirstSceneAndTellsOfErrors) {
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
    const TemporaryDataFolder data;
    const OwnContent content;
    const std::string picture = DataFolder() / "last.png";
    std::filesystem::create_directories(DataFolder());
    const char* const arguments[] = {"--headless", "--scene", "Second",    "--for",        "0.1",
                                     "--size",     "64x36",   "--picture", picture.c_str()};

    EXPECT_EQ(RunApp(program, arguments), 1);
    EXPECT_EQ(Log::ErrorCount(), 1);
    Log::Clear();
    EXPECT_EQ(story, (std::vector<std::string>{"ready", "before", "scene, language is chosen",
                                               "after Second, language is chosen"}));
    EXPECT_EQ(ReadFile(picture).substr(1, 3), "PNG");
}
