/*
 * Lets a test spawn a thing from a template, move the player to it, and check the button and the
 * bans.
 */
#pragma once

#include "engine/pool.h"
#include "game/range/testing/played_range.h"
#include "ui/controls/action_buttons.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "ui/map/little_map_manager.h"

#include <gtest/gtest.h>

// The range without its targets, on which things are put and used by a finger.
struct UsableTest : testing::Test, PlayedRange {
    using PlayedRange::Run;

    UsableTest() { Order("targets off"); }

    Player& mecha = Mecha();
    InteractiveButton& button = VirtualButton::Get<InteractiveButton>();

    // The result of Find is dereferenced at once, so the template must hold a T.
    template <class T> T& Put(const std::string& name, engine::Vec3 place) {
        const auto& source = engine::Catalogue::Get().LoadTemplate("World/" + name);
        return *MainLevelScene::Instance()->InteractObjPool().Spawn(source, place).Find<T>();
    }
    // The short run gives the game time to react to the new position.
    void Go(engine::Vec3 place) {
        mecha.AssignNewPosition(place);
        Run(0.1);
    }
    bool ShowsButton() const { return button.Object().Active(); }
    // Covers the player's actions, the map and the weapon marker, each of which Carrying can ban.
    bool NothingIsBanned() const {
        return mecha.IsFreeToAct() && LittleMapManager::CanShowLMap() &&
               BattleInfoShowMng::Instance()->IfOpenWeaponRotHUD();
    }
};
