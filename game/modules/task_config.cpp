/*
 * Gives a node's config its owner and the range of its level, turns its raw words into text, and
 * lets configs that count deaths listen to the game once they are bought.
 */
#include "game/modules/task_config.h"

#include "actors/player/player.h"
#include "engine/fields.h"
#include "game/flow/level/main_level_scene.h"
#include "game/modules/formatters.h"

namespace ZoDirovu::ModuleStack {

void TaskConfig::Describe(engine::Fields<TaskConfig>& fields) {
    fields.Add<&TaskConfig::UpgradeCost, &TaskConfig::MaxLevel, &TaskConfig::InitialLevel>();
}

void TaskConfig::Init(ModuleNode& owner) {
    if (IsInitialized()) return;
    // The level begins at 0 here; InitialLevel has no effect before Activate.
    CurrentLevel = {0, 0, MaxLevel};
    m_owner = &owner;
    InitImpl(owner);
}

std::string TaskConfig::ToString(std::string_view rawDesc) const {
    return Formatter::TaskConfigFormatterProvider::GetFormat(*this).Format(rawDesc, *this);
}

void RecordDeathNumberTaskConfig::Activate() {
    // The base comes first, since it sets the level that the handler below asks for.
    TaskConfig::Activate();
    m_dying = Player::OnDie.Connect([this](Player&) {
        if (CurrentLevel > 0) m_consecutiveDeathNum++;
    });
    m_winning = MainLevelScene::OnFinalBossDefeated.Connect([this] { m_consecutiveDeathNum = 0; });
}

} // namespace ZoDirovu::ModuleStack
