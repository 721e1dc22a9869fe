/*
 * Tests the game's buttons and tabs in a headless interface, with pointer, key and time driven by
 * hand. The signals under test are connected to Note, which writes a word into a shared list, and
 * Told hands over that list, so each check covers both what was raised and in which order.
 */
#include "engine/templates.h"
#include "engine/testing/authored.h"
#include "engine/ui/headless_interface.h"
#include "game/audio/audio_manager.h"
#include "game/flow/startup/game_settings.h"
#include "game/testing/game_content.h"
#include "ui/widgets/tag_button.h"

#include <gmock/gmock.h>

using engine::SceneObject;
using testing::ElementsAre;

namespace {

struct CustomButtons : testing::Test {
    engine::HeadlessInterface scene;
    std::vector<std::string> told;
    auto Note(std::string what) {
        return [this, what] { told.push_back(what); };
    }
    // Reading empties the list, so an expectation sees only what came since the last one.
    std::vector<std::string> Told() { return std::exchange(told, {}); }
};

} // namespace

TEST_F(CustomButtons, OneThatIsHeldSaysSoOnce) {
    auto& button = scene.AddBox<CustomButton>({}, {200, 80});
    button.OnPointerHoldEvent_Confirm.Connect(Note("hold"));
    button.OnPointerClickEvent_Confirm.Connect(Note("click"));
    for (int i = 0; i < 5; i++) { // time doesn't add up over several taps
        scene.Hold(0, button);
        scene.Run(0.3);
        scene.Lift(0);
    }
    // The touches last 1.5 seconds together, well over the 0.7 of a hold, yet each counts from
    // zero and ends as a mere click.
    EXPECT_EQ(Told(), std::vector<std::string>(5, "click"));

    scene.Hold(0, button);
    // The finger stays down for 2 seconds that don't count, as a hold is measured in game time.
    // After that the time runs again, and the hold is told once, with the click still following at
    // the release.
    engine::SetTimeScale(0);
    scene.Run(2);
    EXPECT_THAT(Told(), ElementsAre());
    engine::SetTimeScale(1);
    scene.Run(2);
    scene.Lift(0);
    EXPECT_THAT(Told(), ElementsAre("hold", "click"));
}

TEST_F(CustomButtons, TheConfirmKeyPressesHoldsAndReleases) {
    auto& button = scene.AddBox<CustomButton>({}, {200, 80});
    button.OnSubmitDownEvent.Connect(Note("down"));
    button.OnSubmitHoldEvent.Connect(Note("hold"));
    button.OnSubmitUpEvent.Connect(Note("up"));
    button.Select();
    scene.input.SetButton("Submit", true);
    scene.events.Submit();
    scene.Frames(2);
    scene.input.SetButton("Submit", false);
    scene.Frames(2);
    // Two frames with the key down give two holds, and the frame that sees the release gives the
    // third just before the up.
    EXPECT_THAT(Told(), ElementsAre("down", "hold", "hold", "hold", "up"));
}

TEST_F(CustomButtons, ATabIsChosenOnce) {
    auto& source = SceneObject::CreateTemplate("Tabs");
    auto& manager = source.Add<TagButtonManager>();
    auto& list =
        engine::Authored<std::vector<engine::Ref<BasicTagButton>>>(manager, "TagButtonList");
    for (int i = 0; i < 3; i++) {
        auto& tab = SceneObject::Create("Tab", &source).Add<BasicTagButton>();
        tab.Object().Add<engine::Image>().Place().SetAnchoredPosition({float(i) * 200, 0});
        // The tags 10 to 12 differ from the positions 0 to 2, so the test can tell which of the
        // two a call works with.
        engine::Authored<int>(tab, "m_tagIndex") = 10 + i;
        list.push_back(&tab);
    }
    // The list was filled with the tabs of the template, but from here on the test works with the
    // copies below the new object.
    auto& tabs = *engine::Instantiate(source, &scene.canvas.Object()).Find<TagButtonManager>();
    const auto buttons = tabs.Object().FindAllBelow<BasicTagButton>();
    for (BasicTagButton* tab : buttons)
        tab->OnChooseEvent.Connect(Note(std::to_string(tab->TagIndex())));
    scene.Frames(1);
    EXPECT_EQ(tabs.CurChosenTagIndex(), -1);

    tabs.AutoFirstTagChosen();
    scene.Tap(*buttons[0]);
    // Neither the automatic choice of the first tab nor a tap on the tab already chosen raises
    // OnChooseEvent.
    EXPECT_THAT(Told(), ElementsAre());
    scene.Tap(*buttons[2]);
    scene.Tap(*buttons[2]);
    // The argument is a position in the list: 1 chooses the tab with tag 11.
    tabs.ChooseTagByIndex(1);
    EXPECT_THAT(Told(), ElementsAre("12", "11"));
    EXPECT_EQ(tabs.CurChosenTag(), buttons[1]);
}

TEST_F(CustomButtons, APressIsHeardOnce) {
    LoadGameContent();
    ZoDirovu::GameSettings::Initialize();
    // The template comes from the catalogue, so the content has to be loaded before this.
    engine::Instantiate(engine::Catalogue::Get().LoadTemplate("sounds/AudioManager"));
    auto& button = scene.AddBox<CustomButton>({}, {200, 80});
    scene.Frames(2);
    for (int i = 0; i < 2; i++) { // the second cuts the first
        scene.Tap(button);
        EXPECT_EQ(AudioManager::Instance()->SEPool().Spawned().size(), 1u);
    }
}
