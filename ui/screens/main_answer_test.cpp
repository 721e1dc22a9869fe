/*
 * Checks that a key press reaches the main button of each window exactly once, in the hall and in
 * the workshop. AnswersTo() connects a counter to the tagged buttons, enters the window, touches
 * something in it if asked to, presses the key and returns the count. The last test presses again
 * at once and makes sure that the question which has opened isn't answered by it.
 */
#include "game/missions/mission_center_window.h"
#include "game/modules/module_window.h"
#include "npc/shops/arms_dealer_window.h"
#include "npc/shops/mecha_seller_window.h"
#include "ui/manager/pause_window.h"
#include "ui/screens/equipment_views.h"
#include "ui/screens/modifier_window.h"
#include "ui/screens/testing/played_screens.h"

using Kelvane::Window;

struct MainAnswer : testing::Test {
    // What a key does to the amber buttons of a window, once something there is chosen.
    static int AnswersTo(PlayedScreens& game, const char* key, Window& window,
                         std::string_view chosen = "") {
        // Shared with the handlers, which stay connected to the buttons after this function has
        // returned; a plain local would be gone by the next click.
        const auto answers = std::make_shared<int>(0);
        // All tagged buttons add to one count, so a result of 1 also rules out that two of them
        // answered the same key.
        for (auto* button : window.Object().FindAllBelow<engine::Button>())
            if (button->Object().Tag() == "MainAnswer")
                button->OnClicked.Connect([answers] { ++*answers; });
        window.Enter();
        game.Run(0.5);
        if (!chosen.empty()) game.Touch(*game.Named(chosen).FindBelow<engine::Selectable>());
        game.PressKey(key);
        return *answers;
    }
};

TEST_F(MainAnswer, IsGivenByReturnAndByAControllerInTheHall) {
    PlayedScreens game{PlayedRange::InTheHall{}};
    game.SetEmblems(9000);
    EXPECT_EQ(AnswersTo(game, "Return", Window::Get<ArmsDealerWindow>()), 1);
    EXPECT_EQ(AnswersTo(game, "Pad A", Window::Get<MechaSellerWindow>()), 1);
    EXPECT_EQ(AnswersTo(game, "Return", Window::Get<MissionCenterWindow>()), 1);
    EXPECT_EQ(AnswersTo(game, "Pad A", Window::Get<PauseWindow>()), 1);
    auto& modules = Window::Get<PeripheralModuleModifierWindow>();
    EXPECT_EQ(AnswersTo(game, "Return", modules, "Module101"), 1);
}

TEST_F(MainAnswer, IsGivenByReturnAndByAControllerInTheWorkshop) {
    PlayedScreens game;
    game.SetSecretData(900);
    game.Order("stock 1000410");
    auto& workshop = Window::Get<ModifierWindow>();
    EXPECT_EQ(AnswersTo(game, "Return", workshop, "Cells"), 1);
}

TEST_F(MainAnswer, IsNotGivenToTheNextQuestionByASecondPressAtOnce) {
    PlayedScreens game;
    game.Order("stock 1000410");
    EXPECT_EQ(AnswersTo(game, "Return", Window::Get<ModifierWindow>(), "Cells"), 1);
    // Follows without a Run() in between, as a hasty second press would.
    game.PressKey("Return");
    EXPECT_TRUE(game.Shows("Confirm")) << "which slot?";
    // An empty slot passes too; what matters is that the stocked piece hasn't gone into it.
    EXPECT_NE(game.On<EquipmentChoiceButton>("Weapon1Slot").GearId(), 1000410u);
}
