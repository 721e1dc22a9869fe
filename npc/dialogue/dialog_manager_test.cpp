/*
 * Plays short scripted conversations through the main level and checks what they leave behind. The
 * fixture reads the script into graphs and adds a person who counts the ends of the talks; a test
 * begins a talk by its name, then drives it with fingers, keys, the pad or the talk helper. Lines
 * are typed and options appear over time, so the waits between two steps decide what a tap or key
 * meets. Many tests close with ExpectNothingLeft, which also sets the count of ended talks back to
 * zero for the next part.
 */
#include "npc/dialogue/dialog_manager.h"

#include "engine/audio/sound_source.h"
#include "engine/base/random.h"
#include "engine/testing/authored.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"
#include "npc/basic_npc.h"
#include "npc/dialogue/dialogue_graph.h"
#include "npc/dialogue/dialogue_profile.h"
#include "npc/dialogue/event_center.h"
#include "npc/dialogue/talk_events.h"
#include "npc/dialogue/talk_script.h"
#include "npc/dialogue/testing/played_talk.h"
#include "ui/manager/pause_window.h"
#include "ui/manager/ui_manager.h"
#include "ui/screens/testing/played_screens.h"

#include <gtest/gtest.h>

namespace {

// Each == heads a talk, and the bars part its languages; the tests read the third, English. Two
// options of Chat share the text Same, so only their place in the list tells them apart, and Again
// leads back to the menu. Mute has neither a line nor an option.
constexpr const char* k_chatScript = R"(
== Chat
Chatter: 一 | 一 | Good evening.
Chatter: 二 | 二 | Some<wi> soup?
label menu
* 同 | 同 | Same
    Chatter: 三 | 三 | First of two.
* 同 | 同 | Same
    Chatter: 四 | 四 | Second of two.
* 再 | 再 | Again
    goto menu
== Menu
* 一 | 一 | One
* 二 | 二 | Two
    do Deed
== Mute
do Deed
== Drawl
Chatter: 慢 | 慢 | <sp=2>Good night</sp>
== Farewell
Chatter: 别 | 别 | That was all.
do ContinueEnd
== Song
Chatter: 歌 | 歌 | a<wa=4>bc</wa>d<sh=1,8>e</sh><p=20,0.5>
)";

// Counts the calls, so that an end which is missing shows up as well as one told twice.
struct Chatter : BasicNPC {
    int talksEnded = 0;
    void OnTalkEnd() override { talksEnded++; }
};

} // namespace

struct DialogManagerTest : ScreensTest {
    using Lines = std::vector<std::string>;

    DialogueProfile& profile =
        engine::Catalogue::Get().Load<DialogueProfile>(DialogueProfile::k_key);
    // Must stand above talks: members are initialised in the order of their declaration, and the
    // length is needed from before ReadTalkScript gets the profile. The destructor cuts the list
    // back to it, because the profile belongs to the catalogue and not to the test.
    const size_t gamesVariables = profile.ReplaceVariable.size();
    std::vector<ScriptedTalk> talks = ReadTalkScript(k_chatScript, {"", "Chatter"}, profile);
    CorvalaSupport::EventCenter& center = CorvalaSupport::EventCenter::GetInstance();
    Chatter& chatter = Add<Chatter>();
    PlayedTalk talk{*this};
    Corvala& player = PlayedTalk::TextPlayer();
    int deeds = 0;

    DialogManagerTest() {
        chatter.Object().SetPlace({-3, 1});
        player.ChangeLanguage("en");
        center.AddEventListener<GraphSpace::EventValues>("Deed", {}, [this](auto&) { deeds++; });
    }
    ~DialogManagerTest() override { profile.ReplaceVariable.resize(gamesVariables); }

    // The name has to be one of those in k_chatScript, since the result of the search is
    // dereferenced straight away.
    GraphSpace::DialogueGraph& Graph(std::string_view name) {
        return *std::ranges::find(talks, name, &ScriptedTalk::name)->graph;
    }
    void Begin(std::string_view name) {
        DialogManager::StartNPCDialog(
            Graph(name), &chatter,
            &engine::Catalogue::Get().Load<engine::Picture>("People/Bubble/hud_bubble_next"));
    }
    int Visible() { return player.Bubble().Line().VisibleCount(); }

    // The manager has to be free at once, while the bubble and the options get half a second to
    // go. talksEnded counts from the previous call on, because the exchange puts the counter back
    // to 0.
    void ExpectNothingLeft(int talksEnded) {
        EXPECT_FALSE(DialogManager::IsInDialog());
        Run(0.5);
        EXPECT_EQ(player.State(), Corvala::STATE::OFF);
        EXPECT_FALSE(player.Bubble().IsShown());
        EXPECT_EQ(talk.OptionCount(), 0);
        EXPECT_TRUE(Mecha().IsFreeToAct());
        EXPECT_TRUE(CameraManager::Instance()->MainCameraController()->CanFollowPlayer());
        EXPECT_EQ(std::exchange(chatter.talksEnded, 0), talksEnded);
    }
};

TEST_F(DialogManagerTest, TapsSkipGoOnAndChooseAndEveryTalkTypesItsFirstLine) {
    // The second round plays the same graph again, so a position, a typed line or a ban left over
    // from the first would show.
    for (int round = 0; round < 2; round++) {
        Begin("Chat");
        Run(0.2);
        EXPECT_EQ(Visible(), 6);
        EXPECT_FALSE(Mecha().IsFreeToAct() || Shows("NextIcon"));
        // The first tap only completes the line: "Good evening." has 13 characters, 6 of them
        // typed so far. The next tap goes on.
        talk.TapScreen();
        Frames(1);
        EXPECT_EQ(Visible(), 13);
        EXPECT_TRUE(Shows("NextIcon"));

        talk.TapScreen();
        Run(1);
        // The second line halts at its <wi> after "Some", however long one waits; a tap lets the
        // typing go on with the fifth character.
        EXPECT_EQ(Visible(), 4);
        talk.TapScreen();
        Frames(1);
        EXPECT_EQ(Visible(), 5);

        // Again leads back to the menu, so ReadOn has to find options once more.
        talk.Choose(2);
        ASSERT_TRUE(talk.ReadOn());
        talk.TapScreen(); // beside the options
        EXPECT_EQ(talk.OptionCount(), 3);
        talk.Choose(1);
        EXPECT_EQ(talk.Line(), "Second of two.");
        Run(1);
        talk.TapScreen();
        EXPECT_FALSE(Mecha().IsFreeToAct());
        ExpectNothingLeft(1);
    }
}

TEST_F(DialogManagerTest, AThumbOnTheStickNeitherBlocksTapsNorIsOne) {
    // Both fingers come down before the talk begins. Lifting the first must not count as a tap,
    // and the second stays down while another finger taps.
    for (int thumb : {1, 2}) input.PressFinger(thumb, {300, 300});
    Frames(2);
    Begin("Chat");
    Run(1);
    Lift(1);
    EXPECT_EQ(talk.Line(), "Good evening.");
    talk.TapScreen();
    EXPECT_EQ(talk.Line(), "Some soup?");

    ASSERT_TRUE(talk.ReadOn());
    // Finger 3 rests on the first option while the second is tapped. Its lifting afterwards must
    // neither choose nor go on: this line is the last one, so a stray tap would end the talk.
    Hold(3, *player.Bubble().Options()[0]); // two options at once
    Tap(*player.Bubble().Options()[1]);
    Run(1);
    Lift(3);
    EXPECT_EQ(talk.Line(), "Second of two.");
}

TEST_F(DialogManagerTest, TheVoiceSoundsAsLongAsTheLineIsTyped) {
    Begin("Chat");
    // After 0.3 seconds the 13 characters are still being typed; a second later they are all there
    // and the voice has to be silent.
    Run(0.3);
    const auto& voice = *Named("Sound").Find<engine::SoundSource>();
    EXPECT_TRUE(voice.IsPlaying());
    Run(1);
    EXPECT_FALSE(voice.IsPlaying());
}

TEST_F(DialogManagerTest, KeysAndPadMoveTheHighlightAndChoose) {
    Begin("Menu");
    Run(0.15);
    // The key comes too early and must choose nothing, which is why both options are still there
    // half a second later.
    PressKey("E"); // they are still appearing
    Run(0.5);
    ASSERT_EQ(talk.OptionCount(), 2);
    // The highlight starts at 0 and wraps at both ends: S leads to 1, Down past the end to 0, W
    // past the start to 1, and Up back to 0.
    for (const auto& [key, highlighted] : {std::pair("S", 1), {"Down", 0}, {"W", 1}, {"Up", 0}}) {
        PressKey(key);
        EXPECT_EQ(player.OptionIndex(), highlighted) << key;
    }
    input.SetButton("Pad Down", true);
    // A held pad moves the highlight once. A move in each of the six frames, an even number, would
    // bring it back to 0.
    Frames(6);
    EXPECT_EQ(player.OptionIndex(), 1);
    input.SetButton("Pad Down", false);
    PressKey("Pad X");
    EXPECT_EQ(deeds, 1);
    ExpectNothingLeft(1);

    Begin("Chat");
    // Return held down carries the talk through its lines and the choice to its end.
    input.SetButton("Return", true);
    Run(1.5);
    ExpectNothingLeft(1);
}

TEST_F(DialogManagerTest, HoweverATalkEndsNothingStays) {
    // The only node is an event with nothing behind it, so the end comes while the talk is still
    // being started.
    Begin("Mute"); // over before its start returns
    ExpectNothingLeft(1);
    EXPECT_EQ(deeds, 1);

    Begin("Chat"); // one takes the place of another
    Run(0.3);
    // Beginning Menu ends Chat, and the person hears of both, hence the 2 below. Menu has no line,
    // so the text of Chat must be gone as well.
    Begin("Menu");
    Run(0.5);
    EXPECT_FALSE(Mecha().IsFreeToAct());
    EXPECT_EQ(talk.Line(), "");
    talk.Play({0});
    ExpectNothingLeft(2);

    // Option 1 of Menu raises Deed, whose listener begins Chat before the event returns. The step
    // of Menu that is still under way must not touch the new talk, which is then read to its end.
    auto followUp = center.AddEventListener<GraphSpace::EventValues>( // from within its event
        "Deed", {}, [this](auto&) { Begin("Chat"); });
    Begin("Menu");
    talk.Play({1, 0});
    EXPECT_EQ(talk.heard, (Lines{"Good evening.", "Some soup?", "First of two."}));
    ExpectNothingLeft(2);
    followUp.Disconnect();

    // The stop arrives while the options are still appearing.
    Begin("Menu");
    Run(0.15);
    center.EventTriggered(TalkEvent::k_stop);
    ExpectNothingLeft(1);

    Begin("Chat");
    talk.ReadOn();
    GoHome();
    ExpectNothingLeft(1);

    // Drawl is broken off inside its <sp> tag. Chat must then type 6 characters in 0.2 seconds, as
    // in the first test, and not at the speed left open.
    Begin("Drawl"); // before its speed is closed
    Run(0.3);
    Begin("Chat");
    Run(0.2);
    EXPECT_EQ(Visible(), 6);
    // No time passes between the death and the check, so the bubble has to vanish at once.
    Mecha().Death();
    EXPECT_FALSE(DialogManager::IsInDialog() || player.Bubble().IsShown());
}

TEST_F(DialogManagerTest, TheClosingTalkNeedsNobodyAndMayLeadHome) {
    std::vector<LeaveDungeonReason> left;
    const engine::ScopedConnection listening = MainLevelScene::OnLeaveDungeon.Connect(
        [&](LeaveDungeonReason reason) { left.push_back(reason); });
    DialogManager& manager = *DialogManager::Ins();
    // EndDialog is a private authored field, so the test fills it through Authored.
    engine::Authored<engine::Ref<GraphSpace::DialogueGraph>>(manager, "EndDialog") =
        &Graph("Farewell");

    // The talk begins with a delay: nothing runs after 0.4 seconds, but it can be played after
    // 0.6. The way home is delayed too, as left is still empty right after the last line.
    manager.PlayEndDialog();
    Run(0.4);
    EXPECT_FALSE(DialogManager::IsInDialog());
    Run(0.2);
    talk.Play();
    EXPECT_EQ(talk.heard, Lines{"That was all."});
    EXPECT_TRUE(left.empty());
    Run(0.8);
    EXPECT_EQ(left, std::vector{LeaveDungeonReason::Null});
    ArriveInTheHall();
    // No person started this talk, so the chatter must not have heard of an end.
    ExpectNothingLeft(0);

    Launch();
    left.clear();
    manager.PlayEndDialog();
    Run(0.6);
    talk.Play();
    // Leaving by hand comes first, so only this reason may be reported and not the one of the talk
    // as well.
    GoHome(); // before the talk would lead there
    EXPECT_EQ(left, std::vector{LeaveDungeonReason::Manually});
}

TEST_F(DialogManagerTest, AGraphCanBeTriedByKeysWithoutTheManager) {
    // Here the keys E and S work on the text player through TalkingManager: E opens the talk and
    // chooses, P breaks it off. The manager takes no part, so the chatter's count stays at 0.
    engine::Authored<engine::Ref<GraphSpace::DialogueGraph>>(Add<TalkingManager>(), "Graph") =
        &Graph("Menu");
    PressKey("E");
    Run(0.5);
    PressKey("S");
    PressKey("E");
    EXPECT_EQ(deeds, 1);
    PressKey("E");
    EXPECT_TRUE(player.IsAsking());
    PressKey("P");
    ExpectNothingLeft(0);
}

TEST_F(DialogManagerTest, NoMashingOfKeysAndFingersLeavesTheMechaBanned) {
    static constexpr const char* k_keys[] = {"E", "Return", "Escape", "W", "S", "M", "I"};
    engine::Rng chance;
    int begun = 0;
    for (int i = 0; i < 600; i++) {
        // One round in forty begins a talk over a running one. Whichever way each ends, the person
        // has to hear exactly begun ends.
        if (!DialogManager::IsInDialog() || chance.IntBelow(0, 40) == 0) {
            Begin(begun++ % 2 ? "Chat" : "Menu");
        }
        input.SetButton(k_keys[chance.IntBelow(0, 7)], chance.IntBelow(0, 4) == 0);
        input.PressFinger(chance.IntBelow(0, 3), {chance.Float(700, 1500), chance.Float(300, 800)});
        input.LiftFinger(chance.IntBelow(0, 3));
        Frames(chance.IntBelow(1, 6));
    }
    input.SetFocus(false); // lifts them all
    Run(0.5);
    input.SetFocus(true);
    // Escape may have opened a window during the mashing, and a talk doesn't go on behind one.
    if (Kelvane::Window::Current()) PressKey("Escape");
    Run(0.5);
    // A talk may still be running; option 0 leads to the end in Chat and in Menu alike.
    if (talk.ReadOn()) talk.Play({0});
    ExpectNothingLeft(begun);
}

TEST_F(DialogManagerTest, NothingGoesOnBehindAWindowOrAQuestion) {
    Begin("Chat");
    // The line is fully typed by now, so a key that got through the window or the question would
    // go on to the next one.
    Run(1);
    Touch("PasueFunctionWidget");
    PressKey("E");
    Touch("ContinueBtn");
    UIManager::Instance()->OpenCommonConfirmPanel("确认返回大厅？", {}, "是", {}, "否", false);
    Run(0.3);
    PressKey("E");
    Touch("RejectBtn");
    EXPECT_EQ(talk.Line(), "Good evening.");

    PressKey("E");
    EXPECT_EQ(talk.Line(), "Some soup?");
}

TEST_F(DialogManagerTest, BubbleAndCameraGoToWhoeverHasTheWordOnEveryScreen) {
    const engine::Camera& camera = CameraManager::Instance()->MainCamera();
    // One wide screen and one of 4:3. The chatter stands at (-3, 1), and the point looked at is
    // 2.2 above that.
    for (const engine::Vec2 screen : {engine::Vec2{2400, 1080}, {1024, 768}}) {
        engine::SetScreenSize(screen);
        Begin("Chat");
        Run(1);
        const engine::Vec2 head = camera.ToScreen({-3, 3.2f, 0});
        const engine::Vec2 pointer = CenterOf(engine::Rectangle::Of(Named("BubblePointer")));
        EXPECT_NEAR(head.x, screen.x / 2, 1);
        EXPECT_LT(Distance(pointer, head), 25);

        // At the options the word is the player's, so the camera has to have moved to the mecha.
        talk.ReadOn();
        EXPECT_NEAR(camera.ToScreen(Mecha().Position()).x, screen.x / 2, 1);
        talk.Play({0});
    }
}

TEST_F(DialogManagerTest, OnlyTheMarkedCharactersMoveAndAShakeEndsWhereItBegan) {
    Begin("Song");
    // The shake is under way after 0.3 seconds and over a second later, when the place must be
    // exactly zero again.
    Run(0.3);
    const engine::SceneObject& shaken = *Named("Bubble").Parent();
    EXPECT_NE(shaken.LocalPosition().XY(), engine::Vec2{});
    Run(1);
    EXPECT_EQ(shaken.LocalPosition().XY(), engine::Vec2{});

    // Two layouts 0.1 seconds apart are compared character by character. Of "abcde", b and c stand
    // inside <wa> and e inside <sh>; a and d must stay still.
    const engine::TextLayout before = player.Bubble().Line().Layout();
    Run(0.1);
    std::string moved;
    for (size_t i = 0; i < 5; i++)
        if (player.Bubble().Line().Layout().CornersOf(i) != before.CornersOf(i))
            moved += talk.Line()[i];
    EXPECT_EQ(moved, "bce");
}
