/*
 * Plays the hall through touches, keys and raised events, and checks what the player is left with:
 * a window, a talk, a paint, a stick that answers. Hall bundles the steps a player takes, from
 * walking up to a person to leaving the talk, and ExpectToBeFree closes many of the cases by
 * proving that the hold on mecha and camera is gone. Cases that start in the hall share the
 * HallPeople fixture. Those that need a certain state before the start, or a second start, build a
 * Hall themselves.
 */
#include "npc/hall/hall_npcs.h"

#include "engine/drawing/picture.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/storage/files.h"
#include "equipment/basic_engine.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/stage/camera_controller.h"
#include "npc/dialogue/dialogue_graph.h"
#include "npc/dialogue/event_center.h"
#include "npc/dialogue/testing/played_talk.h"
#include "ui/screens/testing/played_screens.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>

namespace {

using Kelvane::Window;
using testing::ElementsAre;

struct Hall : PlayedScreens {
    Hall() : PlayedScreens(InTheHall()) {}

    PlayedTalk talk{*this};

    static CameraController& Camera() { return MainLevelScene::Instance()->MainCamControl(); }
    static std::string OpenWindow() {
        return Window::Current() ? Window::Current()->GetName() : "";
    }

    // Goes by way of a fixed spot first, so that a person addressed twice in a row is approached
    // anew and not merely stood beside. The waits let the hall notice both moves.
    void StepUpTo(std::string_view person) {
        Mecha().AssignNewPosition({0, -1.5f});
        Run(0.6);
        Mecha().AssignNewPosition(Named(person).Position() + engine::Vec3{0, -0.9f});
        Run(0.2);
    }
    // A failed ASSERT leaves only this helper, not the case that called it, so later failures in
    // the same case may stem from here.
    void Address(std::string_view person) {
        StepUpTo(person);
        Touch("InteractiveButton");
        ASSERT_TRUE(DialogManager::IsInDialog());
    }
    // Relies on the farewell being the last option: of three options it plays number 2. A talk
    // that ends without options needs no answer.
    void TakeLeave() {
        if (talk.ReadOn()) talk.Play({talk.OptionCount() - 1});
    }
    void ExpectToBeFree() {
        // Longer than the mecha's way out and the camera's return together, 0.6 + 0.2 = 0.8
        // seconds.
        Run(1.2);
        EXPECT_TRUE(Camera().CanFollowPlayer());
        const float before = Mecha().Position().x;
        // The camera and the stick are checked apart, since either may stay held without the
        // other. The stick is pushed to the right only, so a case may still compare the mecha's y
        // afterwards.
        const auto& stick = engine::Rectangle::Of(Named("MovementJoystick"));
        Hold(0, stick);
        Slide(0, CenterOf(stick) + engine::Vec2{90, 0});
        Run(0.2);
        Lift(0);
        EXPECT_GT(Mecha().Position().x, before + 0.3f);
    }
    void Raise(std::string_view event) {
        CorvalaSupport::EventCenter::GetInstance().EventTriggered(event, GraphSpace::EventValues());
    }
};

struct HallPeople : testing::Test, Hall {
    using Hall::Run;
};

} // namespace

TEST_F(HallPeople, TalkAgainToAFingerThatStays) {
    Address("Rookie");
    TakeLeave();
    Run(1);
    // The mecha hasn't moved since the first talk, so the button has to come back without a new
    // approach.
    Touch("InteractiveButton");
    EXPECT_TRUE(DialogManager::IsInDialog());
}

TEST_F(HallPeople, LetThePlayerGoHoweverTheTalkEnds) {
    const std::pair<const char*, const char*> keepers[] = {
        {"OldGu", "MechaSellerWindow"},
        {"Rookie", "ArmsDealerWindow"},
        {"Accounts", "MissionCenterWindow"},
        {"AuntieMei", "PeripheralModuleModifierWindow"},
        {"Stockkeeper", "PeripheralModuleModifierWindow"}};
    for (const auto& [person, window] : keepers) {
        SCOPED_TRACE(person);
        // Option 0 opens the window. Option 1 only asks something and comes back to the options,
        // hence the second answer after it.
        for (const auto& answers : {std::vector{1, 0}, std::vector{0}}) { // first with a question
            Address(person);
            talk.Play(answers);
            ASSERT_EQ(OpenWindow(), window);
            Run(0.5);
            Touch("CloseBtn");
            ExpectToBeFree();
        }
        Address(person);
        TakeLeave();
        EXPECT_EQ(OpenWindow(), "");
        ExpectToBeFree();
    }
    // Stands outside the table because this talk runs to its end without answers and opens no
    // window.
    Address("SafetyManual");
    talk.Play();
    ExpectToBeFree();
}

TEST_F(HallPeople, LetThePlayerGoHomeInTheMiddleOfATalk) {
    for (const char* person : {"OldGu", "Rookie"}) {
        Address(person);
        GoHome();
        ExpectToBeFree();
    }
    // Rookie's last talk was cut off by going home, so this shows that nothing of it blocks the
    // next one.
    Address("Rookie");
    talk.Play({0});
    EXPECT_EQ(OpenWindow(), "ArmsDealerWindow");
}

// Accounts is the one who doesn't hold the mecha.
TEST_F(HallPeople, AreNotAddressedByAKeyThroughAWindow) {
    Address("Accounts");
    talk.Play({0});
    Run(2);
    // The mecha still stands beside Accounts, so the key would start a second talk if the open
    // window didn't keep it from doing so.
    input.SetButton("E", true);
    Frames(2);
    EXPECT_FALSE(DialogManager::IsInDialog());
}

TEST_F(HallPeople, TheMechaWalksIntoTheCourtAndOutAndTheShopKeepsTheCamera) {
    const auto isAt = [&](const engine::SceneObject& object, const char* place) {
        // Compares x and y only, because the camera needn't share the depth of the mark it looks
        // at.
        return Distance(object.Position().XY(), Named("OldGu").Child(place)->Position().XY()) <
               0.1f;
    };
    Address("OldGu");
    talk.Play({0});
    Run(1);
    EXPECT_TRUE(isAt(Mecha().Object(), "InCourt"));
    EXPECT_TRUE(isAt(Camera().Object(), "Focus"));
    Touch("CloseBtn");
    ExpectToBeFree();
    // Only y can be compared, for ExpectToBeFree has just driven the mecha to the right.
    EXPECT_NEAR(Mecha().Position().y, Named("OutOfCourt").Position().y, 0.1);
}

TEST_F(HallPeople, OpenTheirWindowsWithoutATalkAndAsOftenAsTheyAreAsked) {
    Raise("ShowArmsDealer");
    Raise("ShowArmsDealer");
    Run(0.5);
    EXPECT_EQ(OpenWindow(), "ArmsDealerWindow");
    EXPECT_FALSE(Camera().CanFollowPlayer());
    // Asked for while the dealer's window is still open. A single touch of CloseBtn must then be
    // enough to free the player.
    Raise("ShowPeripheralModule");
    Run(0.5);
    Touch("CloseBtn");
    ExpectToBeFree();
}

TEST_F(HallPeople, HaveAKindWordAfterALostRunAndDoNotRepeatThemselves) {
    const auto nextTalk = [&] {
        Address("AuntieMei");
        TakeLeave();
        // Read after the talk is over, so it counts on the person keeping the graph until the next
        // one is picked.
        return Named("AuntieMei").Find<BasicNPC>()->RelDialogueGraph;
    };
    const auto& smallTalk = Named("AuntieMei").Find<BasicNPC>()->DialogGroup;
    std::set<const GraphSpace::DialogueGraph*> heard;
    for (int night = 0; night < 5; night++) {
        MainLevelScene::OnLeaveDungeon.Raise(LeaveDungeonReason::Died);
        // The first talk after a lost run must come from outside DialogGroup, the second from
        // inside it. Over five nights that makes 5 × 2 = 10 talks, and the insert into heard fails
        // on the first one that comes twice.
        for (const bool isSmallTalk : {false, true}) {
            const auto graph = nextTalk();
            EXPECT_EQ(std::ranges::count(smallTalk, graph), isSmallTalk);
            EXPECT_TRUE(heard.insert(graph.Get()).second);
        }
    }
}

// A new player who goes straight to the pad has met nobody either.
TEST(HallPeopleInTheEvening, IntroduceThemselvesOnlyBeforeTheFirstRunIsOver) {
    for (const bool isRegular : {false, true}) {
        Hall game;
        auto& tutorial = *InGameTutorial::Instance();
        tutorial.Restore(Kelvane::PersistentData(isRegular));
        game.Launch();
        // Both rounds come home with the same value, so only what stood at the launch can make the
        // difference.
        tutorial.Restore(Kelvane::PersistentData(true));
        game.GoHome();
        int introductions = 0;
        for (const std::string person :
             {"OldGu", "Rookie", "Accounts", "AuntieMei", "Stockkeeper", "SafetyManual"}) {
            const auto& hello = engine::Catalogue::Get().Load<GraphSpace::DialogueGraph>(
                "People/Talks/" + person + "/Hello");
            game.Address(person);
            game.TakeLeave();
            introductions += game.Named(person).Find<BasicNPC>()->RelDialogueGraph.Get() == &hello;
        }
        EXPECT_EQ(introductions == 6, !isRegular) << introductions;
    }
}

TEST(OldGu, PaintsForEmblemsAndThePaintLastsBeyondARestart) {
    // The values are option numbers in his lists, so their order matters. Option 0 is missing here
    // because it ends the talk, as played further down.
    enum Part { Body = 1, Legs, Rifle, Blade };
    enum Paint { Plain = 1, First, Second };
    const auto looks = [] {
        std::vector<std::string> pictures;
        for (const Equipment* part : Hall::Mecha().InstalledEquipments())
            if (part != Hall::Mecha().EngineMode()) // its clips have pictures of their own
                pictures.push_back(part->MySpriteRender().Picture()->Name());
        const auto* palette = Hall::Mecha().EngineMode()->MySpriteRender().Palette();
        pictures.push_back(palette ? palette->Name() : "");
        return pictures;
    };
    // Outlives both games below, so that the second one reads what the first one wrote.
    engine::TemporaryDataFolder device;
    {
        Hall game;
        const auto paint = [&](Part part, Paint paint) {
            game.talk.Choose(part);
            game.talk.Choose(paint);
            game.Run(0.5);
        };
        game.SetEmblems(240);
        game.Address("OldGu");
        game.talk.Choose(2);
        paint(Body, Second);
        game.Touch("RejectBtn");
        EXPECT_EQ(game.Emblems(), 240);
        // The three paints cost 240 together, which leaves exactly nothing for the blade.
        for (Part part : {Body, Legs, Rifle}) {
            paint(part, part == Rifle ? First : Second);
            game.Touch("ConfirmBtn");
        }
        EXPECT_EQ(game.Emblems(), 0);
        paint(Blade, First);
        game.Touch("ConfirmBtn"); // he can't pay for it
        EXPECT_THAT(looks(), ElementsAre("1000211", "1000310", "2000212", "Pyjamas"));

        paint(Rifle, Plain); // what is his goes on and off for nothing
        EXPECT_EQ(looks()[0], "1000210");
        // With no emblems left and no question to confirm, this works only because the rifle's
        // paint is already paid for. The rifle is the first of the looks: 1000211 painted, 1000210
        // plain.
        paint(Rifle, First);
        game.talk.Play({0});
        game.ExpectToBeFree();
        game.Launch();
        game.Hold(0, engine::Rectangle::Of(game.Named("FiringJoystick")));
        game.Run(0.5);
        // A painted weapon must still fire, and heat shows that it did.
        EXPECT_GT(game.Mecha().CurrentWeapon()->CurHeatRate(), 0);
        game.Lift(0);
        game.GoHome();
    }
    Hall game;
    EXPECT_THAT(looks(), ElementsAre("1000211", "1000310", "2000212", "Pyjamas"));
    game.Launch();
    game.GoHome();
    EXPECT_THAT(looks(), ElementsAre("1000211", "1000310", "2000212", "Pyjamas"));
}
