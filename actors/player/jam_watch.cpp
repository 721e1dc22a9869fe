/*
 * Measures how long the mecha has been stuck without a break, warns the player after one second
 * and moves it after three. Step has to run once in each physics step, because it adds a fixed
 * step length.
 */
#include "actors/player/jam_watch.h"

#include "actors/player/player.h"
#include "data/definitions/definitions.h"
#include "dungeon/dungeon_room.h"
#include "engine/collision/queries.h"
#include "game/flow/level/main_level_scene.h"
#include "ui/manager/ui_manager.h"

void JamWatch::Step(const Player& player) {
    static constexpr float k_untilItIsSaid = 1, k_untilTheRescue = 3;
    if (!IfJammed(player)) {
        // Only the clock starts again; the message isn't repeated until a rescue has reset
        // everything.
        m_LastJammedTime = 0;
        return;
    }
    // The flag is touched only once the second has passed, as the left side is tested first.
    if (m_LastJammedTime > k_untilItIsSaid && !std::exchange(m_ShowToast, true))
        UIManager::Instance()->ShowToast("检测到卡住，2秒后传送至进入房间位置");
    m_LastJammedTime += engine::k_stepLength;
    if (m_LastJammedTime < k_untilTheRescue) return;
    JamRescue(player);
    Reset();
}

bool JamWatch::IfJammed(const Player& player) {
    using namespace Defination::LayerNTagDef;
    static constexpr float k_height = 10;
    static std::vector<engine::Hit> hits; // so that a step allocates nothing
    engine::RaycastAll({player.Position().XY(), -k_height}, {0, 0, 1}, k_height,
                       engine::LayerBits(IObstacle, INavWalkable), hits);
    bool hasGround = false;
    for (const engine::Hit& hit : hits) {
        // An obstacle decides at once, even where there is ground too, while triggers don't block.
        if (hit.Layer() == IObstacle && !hit.IsTrigger()) return true;
        hasGround |= hit.Layer() == INavWalkable;
    }
    return !hasGround;
}

void JamWatch::JamRescue(const Player& player) {
    // Outside a room nobody is moved, but the caller still resets the watch, and the count begins
    // again.
    if (DungeonRoom* room = player.RelativeDungRoom())
        MainLevelScene::Instance()->TransportPlayerToARoomPos(room, room->RescuePlace(), false);
}
