/*
 * Gives boss tests a range in which the player can't be hurt, a way into a boss's room, and lists
 * of what the pools and the screen hold. FightWith builds on that and waits in its constructor, so
 * a test body starts inside the battle.
 */
#pragma once

#include "dungeon/boss_rooms/basic_boss_room.h"
#include "engine/content/catalogue.h"
#include "engine/pool.h"
#include "game/range/testing/played_range.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "ui/hud/battle/boss_bars.h"

#include <gtest/gtest.h>

// The range, from which a player who cannot be hurt visits the bosses.
struct BossRange : testing::Test, PlayedRange {
    using PlayedRange::Run;

    MainLevelScene& level = *MainLevelScene::Instance();
    Player& player = Mecha();

    BossRange() { Order("invincible"); }

    BasicBossRoom& EnterRoomOf(uint32_t bossId) {
        Order("boss " + std::to_string(bossId));
        return *player.RelativeDungRoom()->As<BasicBossRoom>();
    }

    static bool CanBeHit(const BasicAvatar& target) { return target.LogicCollider->Active(); }

    template <class T> static std::vector<T*> AllIn(const engine::Pool& pool) {
        std::vector<T*> all;
        // Objects without a T are skipped. The pointers own nothing and hold only while their
        // objects stay spawned.
        for (engine::SceneObject* object : pool.Spawned())
            if (T* found = object->Find<T>()) all.push_back(found);
        return all;
    }
    template <class T> std::vector<T*> Enemies() const { return AllIn<T>(level.EnemyPool()); }
    template <class T> std::vector<T*> Shots() const {
        return AllIn<T>(level.EnemyProjectilePool());
    }
    static std::vector<BossIndieHPBar*> BossBarsOnScreen() {
        auto bars = BattleInfoShowMng::Instance()->Object().FindAllBelow<BossIndieHPBar>();
        std::erase_if(bars, [](const auto* bar) { return !bar->Object().Active(); });
        return bars;
    }
};

// The battle with one boss has just begun. The player stands still.
template <class Boss, int Id> struct FightWith : BossRange {
    // Members are initialised in the order of their declaration, so the room has to stay above the
    // boss that is read from it.
    BasicBossRoom& room = EnterRoomOf(Id);
    Boss& boss = *room.CurMainBoss->As<Boss>();

    FightWith() {
        // A constructor can't use a fatal assertion; throwing keeps the test body from running
        // without a battle.
        if (!RunUntil([&] { return room.IsInBattle(); }, 15))
            throw std::runtime_error("the battle did not begin");
    }
};
