/*
 * Keeps at most one tip for each OffScreenTip: Update spawns it while the source is out of view
 * and no trip is under way, and closes it otherwise.
 */
#include "world/transport/off_screen_tip.h"

#include "engine/base/log.h"
#include "game/stage/camera_manager.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "world/transport/carrying.h"

void OffScreenTip::Update(engine::SceneObject& source, Mark mark) {
    if (Carrying::IsUnderWay() || CameraManager::Instance()->IsInMainView(source.Position()))
        return Close(source);
    if (m_tip) return;

    m_tip = BattleInfoShowMng::Instance()->SpawnGenPosTip(
        source, ZoDirovu::Data::IconManager::GetIconPre(mark));
    // The handle stays empty then, so the next Update tries again.
    if (!m_tip) engine::LogInfo("return null");
}

void OffScreenTip::Close(engine::SceneObject& source) {
    // Empties the handle as it tests it, so a repeated call despawns nothing.
    if (std::exchange(m_tip, {})) BattleInfoShowMng::Instance()->DespawnGenPosTip(source);
}
