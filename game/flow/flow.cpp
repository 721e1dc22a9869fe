/*
 * Lists the game's scenes in their order and says how each is made from its template. A scene
 * source calls CreateScene with its name, which first adds the companions if they are missing.
 * RegisterFlow registers the classes of this part of the game with the engine.
 */
#include "game/flow/flow.h"

#include "engine/content/catalogue.h"
#include "engine/templates.h"
#include "game/audio/audio_manager.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/level/midway_save_manager.h"
#include "game/flow/loot/loot_manager.h"
#include "game/flow/scenes/loading_scene.h"
#include "game/flow/scenes/scene_curtain_ctrl.h"
#include "game/flow/scenes/title_scene.h"

using engine::Catalogue;
using engine::World;

// What outlives all scenes comes with the first one. Who begins right in the main level gets there
// by way of the loading scene.
static void CreateScene(const std::string& name) {
    // An AudioManager in the world is the sign that the companions have come.
    const bool isFirst = !World::Current().FindFirst<AudioManager>();
    if (isFirst) engine::InstantiateScene(Catalogue::Get().LoadTemplate("Scenes/Companions"));
    // MainLevel has index 2 in GameScenes, so this loads index 1, the LoadingScene.
    if (isFirst && name == "MainLevel")
        World::Current().LoadScene(World::Current().SceneIndex() - 1);
    else
        engine::InstantiateScene(Catalogue::Get().LoadTemplate("Scenes/" + name));
}

std::vector<engine::SceneSource> GameScenes() {
    std::vector<engine::SceneSource> scenes;
    // The name is captured by value, because the loop variable is gone when the source is called.
    for (const std::string name : {"GameTitle", "LoadingScene", "MainLevel"})
        scenes.push_back({name, [name] { CreateScene(name); }});
    return scenes;
}

void RegisterFlow() {
    using namespace ZoDirovu::Scene;
    engine::RegisterClasses<TitleScene, LoadingScene, MainLevelScene, SceneCurtainCtrl,
                            CurrencyManager, MidwaySaveManager, LootManager>();
}
