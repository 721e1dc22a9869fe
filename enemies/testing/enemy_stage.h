/*
 * Sets up a fight for enemy tests: a bare room, a player in it and ways to bring in enemies.
 * Construction switches off the room of PlayedRange, builds another, gets the player, lets him
 * enter and runs one frame, so a test body starts with the fight under way. Enemies come through
 * CallUp, or through SetToWork when the test spawned them by other means.
 */
#pragma once

#include "data/definitions/definitions.h"
#include "dungeon/dungeon_room.h"
#include "enemies/abilities/basic_enemy_ability.h"
#include "enemies/enemy.h"
#include "engine/navigation/navigation.h"
#include "engine/pool.h"
#include "engine/testing/authored.h"
#include "game/range/testing/played_range.h"

#include <gtest/gtest.h>

inline constexpr uint32_t k_pilferer = 1001, k_mite = 1101, k_crawler = 1102, k_stilt = 1103,
                          k_hornet = 1104, k_mechanic = 1105, k_turret = 1106, k_bulwark = 2101;
inline constexpr uint32_t k_pruner = 1201, k_sprinkler = 1202, k_compost = 1203,
                          k_pollinator = 1204, k_nightNurse = 1205, k_bigOne = 2201, k_stump = 2202;
inline constexpr uint32_t k_fireDog = 2302;
inline constexpr uint32_t k_cursor = 1401, k_popUp = 1402, k_wisp = 1403, k_backup = 1404,
                          k_smallPopUp = 1405, k_firewall = 2401, k_watchdog = 2402,
                          k_compiler = 2403;

// An empty room of 120 by 40 whose fight never ends, and in its middle a player who does nothing.
struct EnemyTest : testing::Test, PlayedRange {
    using PlayedRange::Run;

    MainLevelScene* level = MainLevelScene::Instance();
    // Set before player and by a static function, as the struct is still half built at this point.
    DungeonRoom& room = MakeRoom();
    Player& player = Mecha();

    EnemyTest() {
        room.OnPlayerEnterRoom();
        Frames(1);
    }

    Enemy& CallUp(uint32_t id, engine::Vec2 place) {
        return SetToWork(*level->SpawnEnemy(id, place));
    }
    Enemy& SetToWork(Enemy& enemy) {
        // The room comes first, so the enemy already has it when it gets ready.
        enemy.AssignEnemyRelatedRoom(room);
        enemy.ActiveAndGetReady();
        return enemy;
    }

    // Those that the player carries don't count.
    int BuffsOutOfPool() const {
        return int(std::ranges::count_if(level->BuffPool().Spawned(), [this](const auto* buff) {
            return !buff->IsBelow(player.Object());
        }));
    }
    int PlayersPoints() const { return player.ShieldValue() + player.StructValue(); }
    // What a hit costs him: his shield voids a share.
    int Felt(int damage) const {
        // Rounds to the nearest point, halves upwards: with a void rate of 0.25 a hit of 10 costs
        // 7.5, which counts as 8.
        return int(std::lround((1 - player.ShieldDmgVoidRate) * float(damage)));
    }

private:
    static DungeonRoom& MakeRoom() {
        using engine::SceneObject;
        Room().SetTargetsUp(false);
        Room().Object().SetActive(false);

        SceneObject& root = SceneObject::Create("Room");
        SceneObject& floor = SceneObject::Create("NavMeshGroup", &root);
        floor.SetLayer(Defination::LayerNTagDef::INavWalkable);
        floor.SetLocalPosition({0, 0, 0.5f});
        floor.Add<engine::BoxCollider>().SetSize({120, 40, 2});
        // By now the floor below the root has its layer, place and collider; keep it complete
        // before NavRoom is added.
        root.Add<engine::NavRoom>();
        DungeonRoom& made = root.Add<DungeonRoom>();
        made.RoomClass = DungeonRoom::ClassOfRoom::Null;
        return made;
    }
};
