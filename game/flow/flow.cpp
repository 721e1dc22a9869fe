#include "game/flow/flow.h"

#include "engine/content/catalogue.h"
#include "engine/templates.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/level/born_place_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/scenes/loading_scene.h"
#include "game/flow/scenes/scene_curtain_ctrl.h"
#include "game/flow/scenes/title_scene.h"

std::vector<engine::SceneSource> GameScenes() {
    std::vector<engine::SceneSource> scenes;
    for (const char* name : {"GameTitle", "LoadingScene", "MainLevel"})
        scenes.push_back({name, [key = std::string("Scenes/") + name] {
                              engine::InstantiateScene(engine::Catalogue::Get().LoadTemplate(key));
                          }});
    return scenes;
}

void RegisterFlow() {
    using namespace ZoDirovu::Scene;
    engine::RegisterClasses<TitleScene, LoadingScene, MainLevelScene, SceneCurtainCtrl,
                            BornPlaceManager, CurrencyManager>();
}
