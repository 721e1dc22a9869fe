#pragma once

#include "actors/player/player.h"
#include "engine/content/catalogue.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/testing/played_game.h"
#include "game/range/range.h"
#include "game/range/range_orders.h"
#include "game/range/range_room.h"

// The whole game, with the player standing at (0, 0) on the range and its first target at (5, 0).
//     PlayedRange range;
//     range.Order("give 1000310");
//     Enemy& mite = *range.Room().CallUp(1101, {4, 0});
//     range.Run(2);
struct PlayedRange : PlayedGame {
    PlayedRange() : PlayedGame(RangeScene()) {
        const auto hasArrived = [] { return Range::Room() && Range::Room()->CurIfPlayerInRoom; };
        if (!RunUntil(hasArrived, 5))
            throw std::runtime_error("the player did not get onto the range");
        Frames(2);
    }
    // As a player begins instead: by the title into the hall, whose pad leads into the dungeon.
    struct InTheHall {};
    explicit PlayedRange(InTheHall) { ArriveAtHome(); }

    static void Hit(BasicAvatar& target, int damage, TypeOfDmgOrHeal type = {}) {
        target.GetHittedJudgement({}, {type, damage, target.Position()});
    }

    static engine::SceneObject& Template(const std::string& key) {
        return engine::Catalogue::Get().LoadTemplate(key);
    }
    static RangeRoom& Room() { return *Range::Room(); }
    static engine::Pool& Shots() { return MainLevelScene::Instance()->PlayerProjectilePool(); }
    static Enemy& Target(size_t number = 0) { return *Room().Targets().at(number); }
};
