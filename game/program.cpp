/*
 * Describes the game to the engine: its name, its scenes and what happens at each stage of the
 * start. The folders are registered before GameManager's first step, its second step precedes the
 * first scene, and the third follows it. Only then does the writing of the rooms begin, one to a
 * frame.
 */
#include "game/program.h"

#include "engine/base/log.h"
#include "engine/content/catalogue.h"
#include "game/dev/decorations.h"
#include "game/effects/effect_gallery.h"
#include "game/flow/flow.h"
#include "game/flow/startup/game_manager.h"
#include "game/range/range.h"
#include "game/range/room_visits.h"
#include "game/register.h"
#include "ui/book/screen_book.h"

using ZoDirovu::GameManager;

static std::vector<engine::SceneSource> AllScenes() {
    std::vector<engine::SceneSource> scenes = GameScenes();
    scenes.push_back(RangeScene());
    scenes.push_back(DungeonScene());
    scenes.push_back(RoomsScene());
    scenes.push_back({"Effects", BuildEffectGallery});
    scenes.push_back(DecorationsScene());
    scenes.push_back(ScreenBookScene());
    return scenes;
}

// They are written when a run first needs them. What is wrong in one shall be told now.
static engine::Task<> WriteAllRooms() {
    for (const auto* room : engine::Catalogue::Get().WithLabels<engine::Template>({"Rooms"})) {
        // One room to a frame, so that the work is spread out and the game can go on drawing in
        // between.
        co_await engine::NextFrame();
        engine::LogFailures("while the rooms were written", [&] { room->Root(); });
    }
}

engine::Program GameProgram() {
    return {
        .name = "zodirovu",
        .title = "ZoDirovu",
        .version = "0.1.0.0",
        .firstMusic = "music/Title",
        .onReady =
            [] {
                RegisterAllFolders();
                GameManager::PreInitialize();
            },
        .beforeFirstScene = GameManager::Initialize,
        .afterFirstScene =
            [] {
                GameManager::PostInitialize();
                // Nobody awaits this task; it goes on over the frames that follow while the game
                // is already running.
                WriteAllRooms();
            },
        .scenes = AllScenes(),
    };
}
