#pragma once

#include "dungeon/boss_rooms/basic_boss_room.h"
#include "engine/content/catalogue.h"
#include "engine/pool.h"
#include "game/range/testing/played_range.h"

#include <gtest/gtest.h>

// The battle with one boss has just begun. The player stands still, and cannot be hurt.
template <class Boss, int Id> struct FightWith : testing::Test, PlayedRange {
    using PlayedRange::Run;

    MainLevelScene& level = *MainLevelScene::Instance();
    Player& player = Mecha();
    BasicBossRoom& room = Enter();
    Boss& boss = *room.CurMainBoss->As<Boss>();

    // Frame by frame; false when the time is up first.
    bool RunUntil(auto holds, double seconds) {
        for (int frames = int(seconds * 60); frames > 0 && !holds(); frames--) Frames(1);
        return holds();
    }
    static void Hit(BasicAvatar& target, int damage) {
        target.GetHittedJudgement({}, {.damage = damage, .position = target.Position()});
    }
    static bool CanBeHit(const BasicAvatar& target) { return target.LogicCollider->Active(); }

    template <class T> static std::vector<T*> AllIn(const engine::Pool& pool) {
        std::vector<T*> all;
        for (engine::SceneObject* object : pool.Spawned())
            if (T* found = object->Find<T>()) all.push_back(found);
        return all;
    }
    template <class T> std::vector<T*> Enemies() const { return AllIn<T>(level.EnemyPool()); }
    template <class T> std::vector<T*> Shots() const {
        return AllIn<T>(level.EnemyProjectilePool());
    }

private:
    BasicBossRoom& Enter() {
        Order("invincible; boss " + std::to_string(Id));
        BasicBossRoom& entered = *player.RelativeDungRoom()->As<BasicBossRoom>();
        if (!RunUntil([&] { return entered.IsInBattle(); }, 15))
            throw std::runtime_error("the battle did not begin");
        return entered;
    }
};
