#include "pilot/inspection.h"

#include "actors/player/player.h"
#include "data/tables/mecha_data.h"
#include "engine/base/log.h"
#include "engine/drawing/camera.h"
#include "engine/pool.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"
#include "ui/map/little_map_manager.h"

namespace pilot {

static int LevelOfTheMecha() { return ZoDirovu::Data::MechaData::Instance().CurrentLevel(); }

// But for what pools keep, and the templates that were put together on the way.
static int CountObjects(std::span<engine::SceneObject* const> objects) {
    int count = 0;
    for (const engine::SceneObject* object : objects)
        if ((object->Active() || !engine::TemplateOf(*object)) &&
            object != &MainLevelScene::UnactiveNode())
            count += 1 + CountObjects(object->Children());
    return count;
}

Inspection::Values Inspection::OfTheGame() {
    const MainLevelScene& level = *MainLevelScene::Instance();
    const CameraController& camera = level.MainCamControl();
    Values values{
        {"the time scale", engine::TimeScale()},
        {"the camera's size", CameraManager::Instance()->MainCamera().Size()},
        {"the camera's offset", Length(camera.PosOffset().XY())},
        {"that the camera follows", camera.CanFollowPlayer() && camera.CanAnchorMove()},
        {"that the map may be shown", LittleMapManager::CanShowLMap()},
    };
    for (const engine::Pool* pool :
         {&level.EnemyPool(), &level.EnemyProjectilePool(), &level.PlayerProjectilePool(),
          &level.AutomataPool(), &level.GizmosPool(), &level.InteractObjPool()})
        values["what is out of the pool " + pool->Name()] = float(pool->Spawned().size());

    const Player& mecha = *Player::Current();
    values["that the mecha is free"] = mecha.IsAlive() && mecha.IsFreeToAct() &&
                                       mecha.MoveConditionByGO() && mecha.CanFireByOutsideGo();
    values["that the mecha is seen"] = !mecha.IsInvisible();
    return values;
}

Inspection::Values Inspection::OfTheMecha() {
    Player& mecha = *Player::Current();
    int buffs = 0;
    for (const BuffList* list : mecha.ListsOfAllKinds()) buffs += list->Count();
    return {
        {"the number of buffs", float(buffs)},
        {"the number of passives", float(mecha.AllTPAbList.Count() + mecha.AllLTWPAbList.Count())},
        {"the structure", float(mecha.StructValue())},
        {"the most structure", float(mecha.CurMaxStructV)},
        {"the most shield", float(mecha.CurMaxShieldV)},
        {"the most electricity", mecha.CurElecMaxLim},
        {"the speed", mecha.CurMoveSpeed},
        {"the mass", float(mecha.TotalMass())},
        {"the carry weight", float(mecha.CurMaxCarryWeight)},
        {"the rate of damage", mecha.GlobalDamageRate * mecha.GlobalWDmgRate},
        {"the rate of attacks", mecha.GlobalAttackSpeedRate},
        {"the rate of heat", mecha.GlobalHeatIncreaseRate},
        {"the extra critical chance", mecha.GlobalCritChanceDeltaValue},
        {"the share of damage voided", mecha.CurDamageVoidRate},
    };
}

Inspection::Inspection()
    : m_game(OfTheGame()), m_mecha(OfTheMecha()), m_mechaLevel(LevelOfTheMecha()) {}

void Inspection::AfterRun(int run) {
    static constexpr int k_warmedUp = 3, k_settled = 10; // runs

    const auto compare = [&](const Values& first, const Values& now) {
        for (const auto& [name, value] : first)
            if (std::abs(now.at(name) - value) > 1e-3f)
                engine::LogError("After run {} {} is {}, and was {}", run, name, now.at(name),
                                 value);
    };
    compare(m_game, OfTheGame());
    if (std::exchange(m_mechaLevel, LevelOfTheMecha()) == m_mechaLevel)
        compare(m_mecha, OfTheMecha());
    m_mecha = OfTheMecha();

    const int objects = CountObjects(engine::World::Current().Roots());
    if (run <= k_warmedUp) m_mostObjects = std::max(m_mostObjects, objects);
    if (run >= k_settled && objects > m_mostObjects)
        engine::LogError("After run {} there are {} objects, and were {}", run, objects,
                         m_mostObjects);
}

} // namespace pilot
