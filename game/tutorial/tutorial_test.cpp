/*
 * Plays the tutorial and its manual through real input and checks what the player sees. FirstRun
 * brings a game into a run; its helpers walk to the first fight, name the open page and press its
 * button. The cases cover the order of the pages, the ways to end the tutorial, the range where it
 * is left out, the key captions, the manual and the room for its words in each language.
 */
#include "game/tutorial/in_game_tutorial.h"

#include "engine/localization/localization.h"
#include "engine/storage/files.h"
#include "foundation/persistence/archive.h"
#include "game/range/run_shortcuts.h"
#include "game/range/testing/played_range.h"
#include "game/tutorial/tutorial_pages.h"
#include "ui/book/show_look.h"
#include "ui/controls/player_sticks.h"
#include "ui/manager/pause_window.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// From the title of a game with its tutorial to the first room of a run.
struct FirstRun : PlayedGame {
    FirstRun() : PlayedGame({}, Tutorial::Shown) {
        ArriveAtHome();
        MainLevelScene::Instance()->LaunchRocketToStartLevel();
        Run(4);
    }

    void WalkIntoTheFirstFight() {
        WalkOn();
        const auto isThere = [] {
            return Mecha().RelativeDungRoom()->RoomClass == DungeonRoom::ClassOfRoom::Normal &&
                   Mecha().IsFreeToAct();
        };
        // ASSERT_TRUE leaves only this helper when it fails; the test that called it goes on.
        ASSERT_TRUE(RunUntil(isThere, 10));
        // Gives the tutorial a frame to notice the fight and open its page.
        Frames(1);
    }

    // The name of the one that is shown, whose marks must all have found their controls.
    std::string Page() {
        auto* pages = world.FindFirst<InGameTutCombatUIMask>();
        std::string shown;
        if (!pages) return shown;
        // Names are joined, so two pages open at once give a string that matches neither.
        for (const auto* page : pages->Object().Children())
            if (page->Active()) shown += page->Name();
        for (const auto* mark : pages->Object().FindAllBelow<TutorialMark>())
            EXPECT_TRUE(mark->Target()) << mark->Object().Name();
        // Time must stand exactly while a page is open. Once the pages exist, Page() can't be
        // called while the pause window holds the time.
        EXPECT_EQ(engine::TimeScale() == 0, !shown.empty());
        return shown;
    }
    void Touch(const char* control) {
        Tap(On<engine::Selectable>(control));
        Frames(1);
    }
    void Read() {
        // Just over the 0.5 s for which the button is dead.
        Run(0.55);
        Touch("TutorialContinueBtn");
    }
};

} // namespace

TEST(Tutorial, StopsTheGameOnceAtEachOfFiveFirstTimes) {
    FirstRun game;
    auto& stick = Joystick::Get<FiringJoystick>();
    // Finger 1 holds the stick before the page opens, to see that the page makes it let go.
    game.Hold(1, stick);
    EXPECT_EQ(game.Page(), "");
    game.WalkIntoTheFirstFight();
    EXPECT_EQ(game.Page(), "EnterCombat");
    EXPECT_FALSE(stick.IsTouching());
    game.Lift(1);

    // Only 0.3 s of the 0.5 s have passed, so the button must ignore the tap, and the pause button
    // must be out of reach behind the page.
    game.Run(0.3);
    game.Touch("TutorialContinueBtn");
    game.Touch("PasueFunctionWidget");
    EXPECT_EQ(game.Page(), "EnterCombat") << "too early";
    EXPECT_FALSE(Kelvane::Window::Current());
    game.Read();
    EXPECT_EQ(game.Page(), "");

    game.Order("clear");
    game.Frames(2);
    EXPECT_EQ(game.Page(), "ClearRoom");
    game.Read();
    game.Order("stock 1000410 4001810");
    game.Frames(2);
    EXPECT_EQ(game.Page(), "GetNewGear");
    using enum InGameTutorial::TARGET_GEAR;
    // The set is sorted by the enum, where CORE stands before WEAPON, not by the order of the ids.
    EXPECT_THAT(InGameTutorial::Instance()->TargetGearSet(), ElementsAre(CORE, WEAPON));
    game.Read();

    game.Touch("AvatarWidget");
    game.Run(0.3);
    game.Touch("NatureAbilityTab");
    EXPECT_EQ(game.Page(), "OpenNatureAbilityPanel");
    // Moving the stick while the page is open must not keep Pad A from reaching the page's button.
    game.input.SetStick("Left", {1, 0});
    game.Run(0.55);
    game.input.SetStick("Left", {});
    game.PressKey("Pad A"); // the button bears its picture
    EXPECT_EQ(game.Page(), "");
    game.Touch("CloseBtn");

    // Four of the five pages have been shown, and the offer is still to come.
    EXPECT_FALSE(InGameTutorial::Instance()->HasCompletedTutorial());
    game.Order("open offer");
    game.Run(0.6);
    EXPECT_EQ(game.Page(), "GetAcquireAbility");
    game.PressKey("Return");
    EXPECT_EQ(game.Page(), "");
    EXPECT_TRUE(Kelvane::Window::Current()) << "the key was meant for the page alone";
    EXPECT_TRUE(InGameTutorial::Instance()->HasCompletedTutorial());
}

TEST(Tutorial, PointsAtNoDashThatTheMechaMayNotUse) {
    FirstRun game;
    game.Order("give 4001610 3000310"); // a core that bans the dash of these legs
    game.WalkIntoTheFirstFight();
    // Time for the marks to settle, as they set their scale in the late frame.
    game.Run(0.1);
    ASSERT_EQ(game.Page(), "EnterCombat");
    const auto isSeen = [&](const char* mark) {
        // A mark hides by a scale of zero and stays active, so Active() wouldn't tell.
        return game.On<TutorialMark>(mark).Object().LocalScale().x > 0;
    };
    EXPECT_TRUE(isSeen("Skill"));
    EXPECT_FALSE(isSeen("Dash"));
}

TEST(Tutorial, TellsOfAPieceFromHomeOnlyAfterTheFirstPageWasReadAndTheWorkshopShowsIt) {
    FirstRun game;
    // The piece is there before the fight, so its check would apply at once if it were already in
    // the list.
    game.Order("stock 4001810");
    game.WalkIntoTheFirstFight();
    // A second with the page open shows that the next one doesn't push it aside.
    game.Run(1);
    EXPECT_EQ(game.Page(), "EnterCombat");
    game.Read();
    EXPECT_EQ(game.Page(), "GetNewGear");
    game.Read();
    game.Order("clear");
    game.Run(0.1);
    // The page for the cleared room has to go first, as it would catch the tap on the avatar.
    game.Read(); // of the cleared room
    game.Touch("AvatarWidget");
    game.Run(0.5);
    // CheckGetNewGear told the workshop to open on the type of the new piece, which is a core.
    EXPECT_TRUE(game.On<engine::Toggle>("CoreFilter").IsOn());
}

TEST(Tutorial, IsOverForGoodOnceTheDungeonIsLeft) {
    // The first way leaves while the page is still open, so leaving has to close it; the second
    // reads the page and then falls.
    const std::function<void(FirstRun&)> waysOut[] = {
        [](FirstRun&) {
            MainLevelScene::Instance()->BackToBornPlace(LeaveDungeonReason::Manually);
        },
        [](FirstRun& game) {
            game.Read();
            game.HurtUntilItFalls();
            game.Run(15);
        }};
    for (const auto& leave : waysOut) {
        // A fresh folder for each way out, shared by the two games below, so that the second one
        // reads what the first has saved.
        engine::TemporaryDataFolder device;
        {
            // Lives in a block of its own, so that it is gone before the second game starts.
            FirstRun game;
            game.WalkIntoTheFirstFight();
            leave(game);
            game.Run(0.5);
            // Page() also checks that the time runs again.
            EXPECT_EQ(game.Page(), "");
        }
        FirstRun game;
        game.WalkIntoTheFirstFight();
        // The same walk that opened EnterCombat in the first game now shows nothing.
        EXPECT_EQ(game.Page(), "");
    }
}

TEST(Tutorial, IsNeitherShownNorSpentOnTheRange) {
    PlayedRange range;
    EXPECT_EQ(engine::TimeScale(), 1);
    MainLevelScene::Instance()->BackToBornPlace(LeaveDungeonReason::Manually);
    range.Run(0.5);
    const auto& archive = SaveManager::Instance().PersistentSave();
    // Proves that the archive was written, without which the missing entry below would mean
    // nothing.
    EXPECT_TRUE(archive.HasEntry("MainLevelScene"));
    EXPECT_FALSE(archive.HasEntry("InGameTutorial"));
}

TEST(Tutorial, NamesWhatWalksOnTheDeviceInHandUntilItWasFound) {
    PlayedRange game;
    const auto& caption =
        *game.world.FindObject("MovementJoystick")->Child("Background/Keys/Cap/Key");
    const auto shown = [&]() -> std::string {
        game.Frames(2);
        if (!caption.Active()) return "nothing";
        if (caption.Child("Pad")->Active())
            return caption.Child("Pad")->Find<engine::Image>()->Picture()->Key();
        return caption.Child("Key/Name")->Find<engine::Label>()->Text();
    };
    // A tap makes fingers the last device, for which there is no key to name.
    game.Tap(game.On<engine::Selectable>("DissHeatButton"));
    EXPECT_EQ(shown(), "nothing");
    game.input.MoveMouse({700, 500});
    EXPECT_EQ(shown(), "W A S D");
    game.PressKey("Pad A");
    EXPECT_EQ(shown(), "Controls/Pad/hud_LStrick");
    // A is one of the keys that walk, so the stick is now moved by a key and the caption goes for
    // good.
    game.PressKey("A");
    EXPECT_EQ(shown(), "nothing");
}

TEST(Tutorial, TheManualTurnsRoundAndOpensAtTheFirstPageOfItsTopic) {
    PlayedRange game;
    const auto touch = [&](std::initializer_list<const char*> controls) {
        for (const char* control : controls) {
            game.Tap(game.On<engine::Button>(control));
            game.Run(0.3);
        }
    };
    const auto shown = [&] {
        std::string pages;
        // Each name is tried under both topics, and those found active are joined: a second
        // visible page would spoil the match.
        for (const char* page : {"Walking", "Heat", "Dodging", "Boxes", "Ways", "Home"})
            for (const std::string topic : {"Fight/", "Rooms/"})
                if (const auto* found = game.world.FindObject("Manual")->Child(topic + page);
                    found && found->Active())
                    pages += page;
        return pages;
    };

    touch({"PasueFunctionWidget", "EnterManualBtn"});
    EXPECT_EQ(shown(), "Walking");
    // Back from the first page wraps to the last.
    touch({"PreviousBtn"});
    EXPECT_EQ(shown(), "Dodging");
    touch({"NextBtn"});
    EXPECT_EQ(shown(), "Walking");
    touch({"RoomsTab", "NextBtn"});
    EXPECT_EQ(shown(), "Ways");
    // The window comes back on the topic last chosen, but at its first page: Boxes, not Ways.
    touch({"CloseBtn", "PasueFunctionWidget", "EnterManualBtn"});
    EXPECT_EQ(shown(), "Boxes");
    touch({"BackBtn"});
    EXPECT_TRUE(Kelvane::Window::Get<DefaultPauseWindow>().ActiveAndEnabled());
    EXPECT_EQ(engine::TimeScale(), 0);
}

TEST(Tutorial, AllItsWordsFitTheirPlacesInEveryLanguage) {
    PlayedGame game;
    game.Frames(5);
    auto& canvas = game.Add<engine::Canvas>().Object(); // the fixture's has gone with its scene
    auto& sheet = game.AddBox({}, {1072, 868}, &canvas).Object(); // the page of the pause window
    for (const char* key : {"Tutorial/Pages", "Tutorial/Manual"})
        ShowLook<Kelvane::Window>(key, sheet);

    for (const auto& locale : engine::Localization::Locales()) {
        game.world.Get<engine::Localization>().Select(locale);
        // The first round wakes the topics, whose first frame hides their pages again; the second
        // round then shows them for good.
        for (int round = 0; round < 2; round++) { // a topic that wakes up hides its pages
            game.Frames(2);
            for (auto* part : sheet.FindAllBelow<engine::Rectangle>())
                part->Object().SetActive(true);
        }
        // The new language has changed the texts, so the layout must be brought up to date before
        // measuring.
        game.world.Get<engine::Layouts>().ArrangeChanged();
        for (auto* label : sheet.FindAllBelow<engine::Label>()) {
            // The height is asked for at the label's own width, so wrapped lines count. One unit
            // of slack is allowed: a label 40 high may need 41, not 42.
            const engine::Vec2 room = label->Place().Size(), needed = label->PreferredSize(room.x);
            EXPECT_TRUE(needed.x <= room.x + 1 && needed.y <= room.y + 1) << label->Text();
        }
    }
}
