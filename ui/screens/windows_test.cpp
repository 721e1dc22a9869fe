/*
 * Plays the windows of a run: a found piece of gear, the choice of an acquired ability, and the
 * reward after a death. The RunWindows tests get their game from the fixture, while the Reward
 * tests that need a game build their own PlayedScreens, because some of them let one game follow
 * another. Windows are opened by orders or direct calls and then worked by touch and key, and the
 * results are read from the player, the currencies and the cards on show.
 */
#include "data/tables/ability_data.h"
#include "game/flow/loot/loot_manager.h"
#include "ui/controls/action_buttons.h"
#include "ui/controls/player_sticks.h"
#include "ui/framework/gauge.h"
#include "ui/screens/acquired_ability_windows.h"
#include "ui/screens/dropped_equipment_window.h"
#include "ui/screens/reward_window.h"
#include "ui/screens/testing/played_screens.h"

#include <gmock/gmock.h>

using Kelvane::Window;
using testing::ElementsAre;
using ZoDirovu::AbilityObtainWay;

namespace {

struct RunWindows : ScreensTest {
    std::vector<AcquiredAbilityChoiceButton*> Offer() {
        return Cards<AcquiredAbilityChoiceButton>();
    }
};

} // namespace

TEST_F(RunWindows, AFindIsTakenOrTurnedDownAndNeverLeavesThePlayerBanned) {
    LootManager& loot = LootManager::LootMngIns();
    // Empties the pool of gear that can still drop, so that the rejected piece is the only one in
    // it afterwards.
    while (loot.RequestGearLoot()) {
    }
    Open("1000410");
    EXPECT_FALSE(Mecha().IsFreeToAct());
    // Escape must not close this window: the next Touch would throw if RejectBtn were gone.
    PressKey("Escape");
    Touch("RejectBtn");
    EXPECT_EQ(SecretData(), 20);
    EXPECT_THAT(loot.GetDropableEquipmentIds(), ElementsAre(1000410));
    EXPECT_TRUE(Mecha().IsFreeToAct());

    Open("1000610");
    Touch("ConfirmBtn");
    EXPECT_TRUE(Mecha().InventoryEquipmentIds().contains(1000610));
    EXPECT_EQ(SecretData(), 20);

    Open("1000510");
    Open("offer"); // takes its place
    // The player is free although the offer is open, so the ban set by the find ended when the
    // find was replaced.
    EXPECT_TRUE(Mecha().IsFreeToAct());
}

TEST_F(RunWindows, AnOfferEndsOnlyWithAChoiceUnlessNothingCanBeTaken) {
    auto& window = Window::Get<AcquiredAbilityChoiceWindow>();
    window.SpecialEnter(1);
    Run(0.2);
    EXPECT_EQ(Offer().size(), 1u);
    EXPECT_FALSE(Shows("SideImg"));
    PressKey("Escape");
    Touch("ConfirmBtn");
    ASSERT_EQ(Window::Current(), &window);
    // Confirming without a choice has left the window open. The id is read now, while its card is
    // still on show.
    const uint32_t offered = *Offer()[0]->Id();
    Touch(*Offer()[0]);
    Touch("ConfirmBtn");
    EXPECT_THAT(Abilities().GetInstalledIds(AbilityObtainWay::Acquire), ElementsAre(offered));

    Open("offer");
    EXPECT_EQ(Offer().size(), 3u);
    EXPECT_TRUE(Shows("SideImg"));
    window.Leave();

    window.SpecialEnter(0);
    Run(0.2);
    Touch("ConfirmBtn");
    EXPECT_EQ(Window::Current(), nullptr);

    // Installs until one is refused. With no slot left, ConfirmBtn closes an offer without a
    // choice, as it just did for an offer of no cards.
    for (const uint32_t id : Abilities().GetUnusedIds(AbilityObtainWay::Acquire))
        if (!Abilities().TryInstall(id)) break; // all slots are taken
    Open("offer");
    Touch("ConfirmBtn");
    EXPECT_EQ(Window::Current(), nullptr);
}

TEST_F(RunWindows, KeywordsOfAnOfferFollowTheChoice) {
    Open("offer");
    Offer()[0]->UpdateViewData(211201); // two of them
    Offer()[1]->UpdateViewData(231104);
    Offer()[0]->Object().Child("EntriesBtn")->SetActive(true);
    Touch("EntriesBtn");
    EXPECT_EQ(Cards<AbilityEntryView>().at(0)->ViewData().name, "寒滞");
    Touch(*Offer()[1]);
    EXPECT_EQ(Cards<AbilityEntryView>().at(0)->ViewData().name, "电标记");
    EXPECT_EQ(Cards<AbilityEntryView>().size(), 2u);
    // A second touch on the chosen card takes the choice back, and the list empties.
    Touch(*Offer()[1]);
    EXPECT_TRUE(Cards<AbilityEntryView>().empty());
}

TEST_F(RunWindows, TheMeterReaderIsOfferedOneElectricAbilityAndTwoAtItsBest) {
    const auto& rows = ZoDirovu::Data::AbilityData::Instance().Fixed();
    const auto isElectric = [&](uint32_t id) {
        return rows.At(id)->category == ZoDirovu::AbilityCategory::Electric;
    };
    for (const auto [levels, electric] : {std::pair(0, 1), {14, 2}}) {
        ChangeTo(1008, levels);
        Abilities().TryInstall(231104);
        // Starts at the number of cards, the most that the count below can reach.
        long fewest = 3;
        for (int openings = 0; openings < 200; openings++) {
            Window::Get<AcquiredAbilityChoiceWindow>().Enter();
            std::vector<uint32_t> ids;
            for (const auto* card : Offer()) ids.push_back(*card->Id());
            Window::Current()->Leave();
            const std::set different(ids.begin(), ids.end());
            ASSERT_TRUE(different.size() == 3 && !different.contains(231104));
            // Counts the electric ones at the front: electric, electric, other gives 2. Chance may
            // add more, so the least over 200 openings shows what is guaranteed.
            fewest = std::min(fewest, std::ranges::find_if_not(ids, isElectric) - ids.begin());
        }
        EXPECT_EQ(fewest, electric);
    }
}

TEST(Reward, IsPaidOnceAfterADeathAndIsThereAfterARestart) {
    // Outlives both games, so that the second one can load what the first one saved.
    engine::TemporaryDataFolder device;
    int emblems = 0;
    {
        PlayedScreens game;
        game.ChangeTo(1001, 2);
        game.Mechas().AddExp(30);
        game.Launch();
        auto& round = *MainLevelScene::Instance()->CurrentRoundInformation();
        round.AddExtraHammonReward(120);
        round.AddExtraExpRewardFactor(49); // of the 5 for its one room
        emblems = game.Emblems() + 120;
        game.LoseTheRun();
        // The 5 points times 1 + 49 make 250. With the 230 from before that is 480, or four levels
        // of 100 and 80 left over: level 4 in the data, "等级5" on the label and 0.8 on the gauge.
        EXPECT_EQ(round.RoundReward(), (RoundReward{120, 250}));
        EXPECT_EQ(game.TextOf("CurLvlabel"), "等级5");
        EXPECT_EQ(game.TextOf("MechaExpReward"), "+250经验值");
        EXPECT_FLOAT_EQ(game.On<Kelvane::Gauge>("ExpGauge").GaugeImage().FillAmount(), 0.8f);

        game.Touch("CollectBtn");
        for (const VirtualButton* button : VirtualButton::All())
            EXPECT_FALSE(button->Object().Active()) << button->Object().Name();
        for (const Joystick* stick : Joystick::All())
            EXPECT_EQ(stick->Object().Active(), stick == &Joystick::Get<MovementJoystick>());
        EXPECT_TRUE(game.Shows("DizedevEmblemInfoWidget") && game.Mecha().IsFreeToAct());
    }
    PlayedScreens game;
    EXPECT_EQ(game.Emblems(), emblems);
    EXPECT_EQ(game.Mechas().GetLevel(1001), 4);
    EXPECT_EQ(game.Mechas().GetExp(1001), 80);
}

TEST(Reward, CountsTheDeadlyHitAndIsReadBeforeTheDayPays) {
    PlayedScreens game;
    game.GoHome();
    game.Launch();
    // A day later the daily gift is due, but the reward comes first: its window is current when
    // LoseTheRun ends, and the gift can be confirmed only after Leave.
    game.world.SetLocalTime(engine::LocalTime() + 24 * 60 * 60);
    game.LoseTheRun();
    EXPECT_EQ(Window::Current(), &Window::Get<RewardWindow>());
    EXPECT_GE(MainLevelScene::Instance()->CurrentRoundInformation()->TookDamage(), 200);

    const int emblems = game.Emblems();
    Window::Current()->Leave();
    game.Run(0.3);
    game.Touch("ConfirmBtn");
    EXPECT_EQ(game.Emblems(), emblems + 300);
}

TEST(Reward, HidesNothingInTheNextSceneWhenItsOwnEndsBeneathIt) {
    // The first pass ends its scene with the window still open. The second must then find the
    // widget visible once its own window has been left.
    for (const bool isLeft : {false, true}) {
        PlayedScreens game(PlayedScreens::InTheHall{});
        Window::Get<RewardWindow>().Enter();
        game.Run(0.3);
        if (isLeft) Window::Current()->Leave();
        EXPECT_EQ(game.Shows("DizedevEmblemInfoWidget"), isLeft);
    }
}

TEST(Reward, TellsProgressInPercentAndTimeWithoutDays) {
    EXPECT_EQ(GameplayDataPanel::ProgressText(0.35f, 7, 20), "35.0%(7/20)");
    EXPECT_EQ(GameplayDataPanel::ProgressText(0, 0, {}), "0.0%(0/)");
    EXPECT_EQ(GameplayDataPanel::ProgressText(0.0004f, 1, 2500), "0.04%(1/2500)");
    EXPECT_EQ(GameplayDataPanel::DurationText(3909), "01:05:09");
    // Whole days are dropped, so 25 hours show as one. A negative time shows as zero.
    EXPECT_EQ(GameplayDataPanel::DurationText(25 * 3600), "01:00:00");
    EXPECT_EQ(GameplayDataPanel::DurationText(-2099), "00:00:00");
}
