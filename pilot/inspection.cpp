/*
 * Describes the state of the game in words and in numbers, to find what blocks the pilot and what
 * a run leaves behind. Situation gives one text about the moment. Inspection compares named values
 * after a run with earlier ones: the game's from its construction, the mecha's from BeforeRun, and
 * the counts of objects from an early run. BeforeRun has to come before AfterRun, or the mecha is
 * compared with nothing. All of it needs a current player and a main level.
 */
#include "pilot/inspection.h"

#include "abilities/buffs/buff.h"
#include "abilities/passive_ability.h"
#include "actors/player/player.h"
#include "data/tables/mecha_data.h"
#include "dungeon/dungeon_room.h"
#include "enemies/enemy.h"
#include "engine/base/log.h"
#include "engine/drawing/camera.h"
#include "engine/pool.h"
#include "equipment/progression/level_enhancement.h"
#include "game/audio/music_obj.h"
#include "game/flow/level/level_dungeon.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"
#include "npc/shops/mecha_views.h"
#include "pilot/clerk.h"
#include "ui/map/little_map_manager.h"
#include "ui/map/little_map_room.h"

namespace pilot {

// A cast of a null pointer gives null, so a holder that isn't found falls through to the last
// line, as does one that is neither object nor component.
static std::string NameOf(const engine::Identity& somebody) {
    if (const auto* object = dynamic_cast<engine::SceneObject*>(somebody.Find()))
        return object->Name();
    if (const auto* part = dynamic_cast<engine::Component*>(somebody.Find()))
        return part->Object().Name();
    return "one who is gone";
}

// A sentence for each.
static std::vector<std::string> Bans() {
    std::vector<std::string> bans;
    const auto tell = [&](const char* what, std::span<const engine::Identity> holders) {
        for (const engine::Identity& holder : holders)
            bans.push_back(fmt::format("{} is banned by {}", what, NameOf(holder)));
    };
    const Player& mecha = *Player::Current();
    const CameraController& camera = MainLevelScene::Instance()->MainCamControl();
    tell("the mecha", mecha.BanActPermitObjList().Requesters());
    tell("walking", mecha.LimitMovingGOList.Requesters());
    tell("firing", mecha.LimitFireGOList.Requesters());
    tell("turning", mecha.LimitFlipBodyGoList.Requesters());
    tell("the map", LittleMapManager::Bans().Requesters());
    tell("the camera", camera.RestrictedCameraObjects());
    if (!camera.CanAnchorMove()) bans.push_back("the camera's anchor is banned");
    return bans;
}

std::string Situation() {
    const Player& mecha = *Player::Current();
    const DungeonRoom* room = mecha.RelativeDungRoom();
    const auto place = [&](const BasicAvatar& avatar) {
        // Counted from the room's own position, or from the world's origin when there is no room.
        const auto local = avatar.Position() - (room ? room->Object().Position() : engine::Vec3());
        return fmt::format("at ({:.1f}, {:.1f}) with {} + {}", local.x, local.y,
                           avatar.StructValue(), avatar.ShieldValue());
    };

    std::string text =
        fmt::format("  the mecha {}, the time scale {}", place(mecha), engine::TimeScale());
    if (room) {
        text +=
            fmt::format("\n  in {} {}, {}", engine::NameOf(LevelDungeon::Current()->CurrentLevel()),
                        room->Object().Name(), room->IsCleared() ? "cleared" : "not cleared");
        for (const Enemy& enemy : room->CurRoomAliveEnemyList)
            text += fmt::format("\n  {} {}{}", enemy.Object().Name(), place(enemy),
                                enemy.Invincible ? ", invincible" : "");
    }
    if (const std::string open = Clerk::WhatIsOpen(); !open.empty())
        text += fmt::format("\n  {} is open", open);
    for (const std::string& ban : Bans()) text += "\n  " + ban;
    return text;
}

// ---- After a run

// What sleeps in a pool, the templates that were put together on the way, and the map of the last
// sub-level, which stays until the next is drawn. Also what comes of the visits in the hall: the
// garage's lines, and the enhancements, which are counted for each run.
static bool IsKept(const engine::SceneObject& object) {
    return (engine::TemplateOf(object) && !engine::IsSpawned(object)) ||
           &object == &MainLevelScene::UnactiveNode() || object.Find<LittleMapRoom>() ||
           object.Find<MechaAbilityDataPanel>() || object.Find<LevelEnhancement>();
}

static void CountObjects(std::span<engine::SceneObject* const> objects, const std::string& above,
                         std::map<std::string, float>& counts) {
    for (const engine::SceneObject* object : objects) {
        // What is kept is left out with all that lies below it, since the walk goes no further
        // down there.
        if (IsKept(*object)) continue;
        // Which piece the hall plays is a matter of chance, and a pool is made when it is needed.
        const std::string path =
            above + "/" + (object->Find<MusicObj>() ? "music" : object->Name());
        // A pool's own node isn't counted, but its children are. Objects with the same path share
        // one count: three named Box under /Hall give /Hall/Box = 3.
        const engine::Pool* pool = engine::Pool::Find(object->Name());
        if (!pool || pool->Node() != object) counts[path]++;
        CountObjects(object->Children(), path, counts);
    }
}

Inspection::Values Inspection::OfTheGame() {
    const MainLevelScene& level = *MainLevelScene::Instance();
    Player& mecha = *Player::Current();
    Values values{
        {"the time scale", engine::TimeScale()},
        {"the camera's size", CameraManager::Instance()->MainCamera().Size()},
        {"the camera's offset", Length(level.MainCamControl().PosOffset().XY())},
        {"that the mecha lives", mecha.IsAlive()},
        {"that the mecha is seen", !mecha.IsInvisible()},
    };
    // A new name starts at 0 and goes up by one for each object that is out. A name with none out
    // has no entry, which Compare takes as 0.
    for (const engine::Pool* pool :
         {&level.EnemyPool(), &level.EnemyProjectilePool(), &level.PlayerProjectilePool(),
          &level.AutomataPool(), &level.GizmosPool(), &level.InteractObjPool()})
        for (const engine::SceneObject* object : pool->Spawned())
            values[fmt::format("the number of {} out of the pool {}", object->Name(),
                               pool->Name())]++;
    for (const BuffList* list : mecha.ListsOfAllKinds())
        for (const Buff& buff : *list) values["the number of buffs " + buff.Object().Name()]++;
    return values;
}

// Those of its parts rest from the return to the next launch.
static float PassivesOfNoPart(const Player& mecha) {
    float count = 0;
    for (const auto* passives : {&mecha.AllTPAbList, &mecha.AllLTWPAbList})
        for (const BasicPassiveAbility& passive : *passives)
            if (!passive.PAbRelativeEquipment) count++;
    return count;
}

Inspection::Values Inspection::OfTheMecha() {
    Player& mecha = *Player::Current();
    // IsKept leaves these out of the count of objects, so it is here that one too many shows. They
    // are looked for among the roots, by the component they carry.
    const auto enhancements = std::ranges::count_if(
        engine::World::Current().Roots(),
        [](const engine::SceneObject* object) { return object->Find<LevelEnhancement>(); });
    return {
        {"the number of enhancements", float(enhancements)},
        {"the number of passives", PassivesOfNoPart(mecha)},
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

// These values of the game are not renewed later: what drifts a little with each run is measured
// against the first arrival, and so shows in the end.
Inspection::Inspection() : m_game(OfTheGame()) {}

void Inspection::BeforeRun() { m_mecha = OfTheMecha(); }

void Inspection::Compare(int run, Values before, Values now) {
    // Both maps are copies because they are filled up here: try_emplace adds a 0 for names that
    // are new, and now[name] does so for those that are gone. A projectile that is out now and
    // wasn't before is thus logged as 1, and was 0.
    for (const auto& [name, value] : now) before.try_emplace(name);
    for (const auto& [name, value] : before)
        if (std::abs(now[name] - value) > 1e-3f)
            engine::LogError("After run {} {} is {}, and was {}", run, name, now[name], value);
}

void Inspection::AfterRun(int run) {
    static constexpr int k_warmedUp = 3, k_settled = 10; // runs

    // A ban needs no earlier value to compare with: one that still holds after the return is an
    // error by itself.
    for (const std::string& ban : Bans()) engine::LogError("After run {} {}", run, ban);
    Compare(run, m_game, OfTheGame());
    Compare(run, m_mecha, OfTheMecha());

    Values objects;
    CountObjects(engine::World::Current().Roots(), "", objects);
    const uint32_t mecha = ZoDirovu::Data::MechaData::Instance().CurrentMechaId;
    // The counts to compare with are taken when the mecha is another than after the last run, and
    // once more after the third run. The exchange stands first, so that the mecha is remembered in
    // either case.
    if (std::exchange(m_mechaOfObjects, mecha) != mecha || run == k_warmedUp) m_objects = objects;
    // Up to the ninth run the counts are gathered but not compared.
    if (run < k_settled) return;
    // Only growth is an error, and a path that wasn't there before counts from 0. The older counts
    // stay as they are, so what has grown is told again after later runs.
    for (const auto& [path, count] : objects)
        if (count > m_objects[path])
            engine::LogError("After run {} there are {} of {}, and were {}", run, count, path,
                             m_objects[path]);
}

} // namespace pilot
