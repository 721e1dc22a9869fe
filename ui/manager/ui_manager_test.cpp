/*
 * Plays the interface by taps and signals, and checks what the player would see. The fixture
 * brings a game home before each of its tests, and Note writes callbacks into story, so that the
 * order of answers and closings can be compared. Questions come first, then the pause and its
 * pages, then effects and toasts. Two tests do without the fixture: one builds the play field with
 * no level in it, the other starts at the title.
 */
#include "ui/manager/ui_manager.h"

#include "engine/app/application.h"
#include "engine/templates.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/startup/game_settings.h"
#include "game/flow/testing/played_game.h"
#include "ui/controls/player_sticks.h"
#include "ui/framework/toast.h"
#include "ui/manager/pause_window.h"
#include "ui/manager/setting_window.h"
#include "ui/text/hyperlink_ui.h"

#include <gmock/gmock.h>

using engine::Button;
using engine::SceneObject;
using Kelvane::Window;
using testing::ElementsAre;
using ZoDirovu::GameplaySetting;
using ZoDirovu::GameSettings;

namespace {

struct Interface : testing::Test {
    PlayedGame game;
    std::vector<std::string> story;

    Interface() { game.ArriveAtHome(); }
    UIManager& Manager() { return *UIManager::Instance(); }
    UIManager::Action Note(const char* what) {
        return [this, what] { story.push_back(what); };
    }
    void Tap(const char* button) {
        // The pause keeps this tap from counting as the second of a double tap. A test that wants
        // just that calls game.Tap itself.
        game.Run(0.3);
        game.Tap(game.On<Button>(button));
    }
};

} // namespace

// ---- Questions

TEST_F(Interface, OneTapAnswersOneQuestion) {
    Manager().OpenCommonConfirmPanel("货币不足", Note("first"), "是", {}, "否", Note("first left"),
                                     false);
    // Both calls pass false at the end and so share one panel, which makes the second question
    // replace the first.
    Manager().OpenCommonConfirmPanel("资金不足", Note("second"), "是", {}, "否",
                                     Note("second left"), false);
    // The first question was never answered, yet its closing is still reported, and the second's
    // is not.
    EXPECT_THAT(story, ElementsAre("first left"));
    Tap("ConfirmBtn");
    // The answer is told before the closing.
    EXPECT_THAT(story, ElementsAre("first left", "second", "second left"));
    EXPECT_FALSE(game.world.FindObject("ConfirmBtn"));
}

TEST_F(Interface, AnAnswerMayAskTheNextQuestion) {
    const auto askAgain = [this] {
        // Called from within the first answer, while the panel it opens again is the one being
        // answered.
        Manager().OpenCommonConfirmPanel("资金不足", Note("second"), "是", {}, "否", false);
    };
    Manager().OpenCommonConfirmPanel("货币不足", askAgain, "是", {}, "否", Note("first left"),
                                     false);
    Tap("ConfirmBtn");
    // Only the first question has ended here; the second is open and waits.
    EXPECT_THAT(story, ElementsAre("first left"));
    // Tapped with no pause after the last tap, so it must not answer the second question.
    game.Tap(game.On<Button>("ConfirmBtn"));
    EXPECT_EQ(story.size(), 1) << "the second tap of a double tap means the first question";
    Tap("ConfirmBtn");
    EXPECT_THAT(story, ElementsAre("first left", "second"));
}

TEST_F(Interface, AQuestionMayBeLeftUnanswered) {
    Manager().OpenCommonConfirmPanel("货币不足", Note("yes"), "是", Note("no"), "否", Note("left"),
                                     true);
    Tap("LeaveBtn");
    // Closing the panel calls neither answer, only the handler for leaving.
    EXPECT_THAT(story, ElementsAre("left"));
    EXPECT_FALSE(game.world.FindObject("LeaveBtn"));
    // The entry is a single space, which counts as blank just like an empty one.
    Manager().OpenCommonConfirmPanel("货币不足", {}, "是", {}, " ", false);
    EXPECT_FALSE(game.world.FindObject("RejectBtn")) << "a blank answer has no button";
}

// The program has not chosen its language yet.
TEST(InterfaceAtTheStart, QuestionsWaitForTheirTextsAndToastsAreDropped) {
    {
        PlayedGame readsAllContent;
    }
    engine::HeadlessScene scene;
    auto& catalogue = engine::Catalogue::Get();
    // The cameras have to be there first, since the manager takes its canvas camera from them on
    // its first frame.
    engine::Instantiate(catalogue.LoadTemplate("Stage/Cameras"));
    SceneObject& playField = CopyTemplate(catalogue.LoadTemplate("UiWindows/PlayField"));
    // These parts are taken out of the copy before it comes to life, as this scene has no level
    // for them.
    for (const char* needsTheLevel : {"Windows", "Widgets"})
        playField.Remove(*playField.Child(needsTheLevel));
    engine::Instantiate(playField);
    // No frame has run since the manager was made, so its tables are still loading and the
    // question has to wait.
    auto& panel = UIManager::Instance()->OpenCommonConfirmPanel("是否消耗10红币刷新商店", {}, "是",
                                                                {}, "否", true);
    UIManager::Instance()->ShowToast("货币不足");
    EXPECT_EQ(Kelvane::ToastFactory::Pool().Spawned().size(), 0);
    scene.Frames(3);
    EXPECT_TRUE(panel.Object().Active());
    // The text differs from the entry's name, which shows that the question was filled from the
    // table after the wait.
    EXPECT_EQ(panel.Object().FindBelow<engine::Label>()->Text(), "花10枚徽章换一批货？");
}

TEST(Agreement, ClosesWhenItIsAcceptedAndEndsTheGameWhenNot) {
    PlayedGame game;
    game.WaitForTitle();
    const auto& application = game.world.Get<engine::Application>();
    auto& panel = game.On<Kelvane::Panel>("PrivacyPolicyAgreementPanel");
    game.Tap(game.On<Button>("AgreeBtn"));
    EXPECT_FALSE(game.PanelIsOpen());
    EXPECT_FALSE(application.IsQuitting());

    // Accepting has closed the panel, so it is opened again by hand to try the other answer.
    panel.Enter();
    game.Frames(1);
    EXPECT_THAT(panel.Object().FindBelow<HyperlinkUI>()->Object().Find<engine::Label>()->Text(),
                testing::AllOf(testing::HasSubstr(ZoDirovu::GameManager::privacyAgreementUrl),
                               testing::HasSubstr(ZoDirovu::GameManager::userAgreementUrl)));
    game.Tap(game.On<Button>("RejectBtn"));
    EXPECT_TRUE(application.IsQuitting());
}

// ---- Windows

TEST_F(Interface, ThePauseStopsTheGameAndItsControls) {
    const auto& stick = Joystick::Get<MovementJoystick>();
    EXPECT_TRUE(stick.Object().Active());
    Window::Get<PauseWindow>().Enter();
    // The clock stops as the window is entered, before another frame has run.
    EXPECT_EQ(engine::TimeScale(), 0);
    game.Run(0.3);
    EXPECT_FALSE(stick.Object().Active());
    EXPECT_FALSE(game.On<Button>("BackToBornPlaceBtn").Interactable()); // at home already
    Tap("ContinueBtn");
    EXPECT_EQ(engine::TimeScale(), 1);
    EXPECT_TRUE(stick.Object().Active());
    // The firing stick was off before the pause, so closing the pause must not turn it on.
    EXPECT_FALSE(Joystick::Get<FiringJoystick>().Object().Active()); // as before
}

TEST_F(Interface, TheTouchBlockerCoversWindows) {
    Window::Get<PauseWindow>().Enter();
    game.Run(0.2);
    // The same tap is tried twice. The blocked one has to come first, because the other closes the
    // window.
    for (const bool blocks : {true, false}) {
        Manager().ToggleTouchBlocker(blocks);
        Tap("ContinueBtn");
        EXPECT_EQ(Window::Current() != nullptr, blocks);
    }
}

TEST_F(Interface, ThePauseLeadsHomeFromARun) {
    const auto isSeen = [this](const char* object) { return game.world.FindObject(object); };
    MainLevelScene::Instance()->LaunchRocketToStartLevel();
    game.Run(3);
    MainLevelScene::Instance()->ToggleGenerationCurtain(false); // as the first room does
    EXPECT_TRUE(isSeen("CurrencyInfoWidget"));
    EXPECT_TRUE(isSeen("FiringJoystick"));

    Tap("PasueFunctionWidget");
    game.Run(0.3);
    EXPECT_FALSE(isSeen("FiringJoystick"));
    Tap("BackToBornPlaceBtn");
    // Saying no must lead back to the pause, from where the question can be asked again.
    Tap("RejectBtn");
    EXPECT_TRUE(isSeen("PauseWindow"));
    Tap("BackToBornPlaceBtn");
    Tap("ConfirmBtn");
    game.Run(3);
    EXPECT_EQ(MainLevelScene::Instance()->GamePart(), PartOfGame::AtBornPlace);
    // The pause was left on the way home, and that has started the clock again.
    EXPECT_EQ(engine::TimeScale(), 1);
    EXPECT_FALSE(isSeen("PauseWindow"));
    EXPECT_FALSE(isSeen("CurrencyInfoWidget"));
    EXPECT_TRUE(isSeen("DizedevEmblemInfoWidget"));
    EXPECT_TRUE(isSeen("MovementJoystick"));
    // The pause hid this stick during the run. Arriving home has cleared the list of hidden
    // controls, so it does not come back, while the movement stick does.
    EXPECT_FALSE(isSeen("FiringJoystick"));
}

TEST_F(Interface, SettingsCountAtOnceAndAreStoredWhenTheyClose) {
    Window::Get<PauseWindow>().Enter();
    game.Run(0.2);
    Tap("EnterSettingWndBtn");
    game.Frames(1);
    game.Tap(game.On<engine::Toggle>("FixedStickToggle"));
    game.Tap(game.On<engine::Toggle>("OffScreenShakeToggle"));
    game.On<engine::Slider>("SeVolSlider").SetValue(0.25f);
    // The stick, the shake and the volume have changed already, with the page still open.
    EXPECT_EQ(Joystick::Get<MovementJoystick>().JoystickType(), JoystickType::Fixed);
    EXPECT_FALSE(ZoDirovu::GameManager::IsScreenShake());
    EXPECT_EQ(AudioManager::Instance()->SEVolRate(), 0.25f);
    // The option in memory still has its old value, since the controls are read back only when the
    // page closes.
    EXPECT_TRUE(GameSettings::Get<GameplaySetting>().Value().isShakeScreen);

    Tap("ReturnToDefaultSettingWndBtn");
    // Back on the default page the game is still paused.
    EXPECT_EQ(engine::TimeScale(), 0);
    // Loaded anew, so that the checks below see what was written and not what was left in memory.
    GameSettings::Load();
    const auto& stored = GameSettings::Get<GameplaySetting>().Value();
    EXPECT_EQ(stored.seVol, 0.25f);
    EXPECT_FALSE(stored.isShakeScreen);
    EXPECT_EQ(stored.movementJoystickType, JoystickType::Fixed);
}

TEST_F(Interface, SettingsAreStoredWhenTheProgramIsPutAwayOnTheirPage) {
    Window::Get<PauseWindow>().Enter();
    game.Run(0.2);
    Tap("EnterSettingWndBtn");
    game.On<engine::Slider>("SeVolSlider").SetValue(0.25f);
    // Raised by hand, in place of the player switching to another program.
    game.world.Get<engine::Application>().OnPutAway.Raise();
    EXPECT_TRUE(Window::Get<DefaultPauseWindow>().ActiveAndEnabled());
    EXPECT_EQ(Window::Current(), &Window::Get<PauseWindow>()) << "a phone shows it again";
    GameSettings::Load();
    EXPECT_EQ(GameSettings::Get<GameplaySetting>().Value().seVol, 0.25f);
}

// ---- Effects

TEST_F(Interface, OneDamageEffectAtATime) {
    const auto& shield = *game.world.FindObject("ShieldDamageEffect");
    const auto& structure = *game.world.FindObject("StructDamageEffect");
    UIManager::OnDamageEffect(true);
    // Comes while the first effect is still running, so it is dropped and not kept for later.
    UIManager::OnDamageEffect(false);
    EXPECT_EQ(shield.LocalScale().x, 1);
    EXPECT_EQ(structure.LocalScale().x, 0);
    // Longer than the 0.35 seconds of an effect, so the shield's has ended and the next may begin.
    game.Run(0.4);
    EXPECT_EQ(shield.LocalScale().x, 0);
    UIManager::OnDamageEffect(false);
    EXPECT_EQ(structure.LocalScale().x, 1);
}

TEST_F(Interface, ToastsTellWhatTheirEntrySays) {
    Manager().ShowToast("货币不足");
    EXPECT_EQ(Kelvane::ToastFactory::Pool().Spawned().size(), 1);
    // The entry is looked up before a toast is made, so the count below stays at one.
    EXPECT_THROW(Manager().ShowToast("no such entry"), std::exception);
    EXPECT_EQ(Kelvane::ToastFactory::Pool().Spawned().size(), 1);
}
