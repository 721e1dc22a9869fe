/*
 * Plays the game as far as the hall and checks its info widgets by the names of their objects. The
 * fixture arrives at home before each test, so every test begins in the hall. Input goes in as
 * keys and finger presses, and what is then found in the world tells the outcome.
 */
#include "ui/hud/info_widgets.h"

#include "engine/ui/label.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/testing/played_game.h"
#include "ui/manager/pause_window.h"
#include "ui/screens/modifier_window.h"

#include <gtest/gtest.h>

namespace {

struct InfoWidgets : testing::Test {
    PlayedGame game;

    InfoWidgets() { game.ArriveAtHome(); }
    bool IsPaused() { return game.world.FindObject("PauseWindow"); }
    bool IsSeen(const char* widget) { return game.world.FindObject(widget); }
};

} // namespace

TEST_F(InfoWidgets, TheHallShowsEmblemsAndThePauseButton) {
    EXPECT_TRUE(IsSeen("DizedevEmblemInfoWidget"));
    EXPECT_TRUE(IsSeen("PasueFunctionWidget"));
    EXPECT_FALSE(IsSeen("CurrencyInfoWidget"));
    EXPECT_FALSE(IsSeen("PassportWidget"));

    CurrencyManager::SetCurrency(ZoDirovu::CurrencyType::DizedevEmblem, 12345);
    const auto& emblems = *game.world.FindObject("DizedevEmblemInfoWidget");
    EXPECT_EQ(emblems.FindBelow<engine::Label>()->Text(), "12345");
}

TEST_F(InfoWidgets, OneKeyOpensThePauseAndClosesIt) {
    // Each row goes on from the state the row before has left, so their order matters: a key opens
    // the pause, and the same key must close it.
    const std::pair<const char*, bool> keysAndPauses[] = {
        {"Escape", true}, {"Escape", false}, {"AC Back", true}, {"AC Back", false}};
    for (const auto& [key, isPausedAfter] : keysAndPauses) {
        game.PressKey(key);
        game.Run(0.3);
        EXPECT_EQ(IsPaused(), isPausedAfter);
        EXPECT_EQ(IsSeen("PasueFunctionWidget"), !isPausedAfter);
    }
}

TEST_F(InfoWidgets, ADoubleTapOnAWayOutDoesNotPause) {
    Kelvane::Window::Get<ModifierWindow>().Enter();
    game.Run(0.3);
    const engine::Vec2 wayOut = game.CenterOf(game.On<engine::Button>("CloseBtn"));
    // Both taps land on the same spot, with six frames between them. The first can close the
    // window, so the second may meet whatever lies beneath. No window may be open afterwards.
    for (int tap = 0; tap < 2; tap++) {
        game.input.PressFinger(0, wayOut);
        game.Frames(3);
        game.Lift(0);
        game.Frames(6);
    }
    EXPECT_FALSE(Kelvane::Window::Current());
}
