/*
 * Checks the mecha's HUD against a running range: the bars in the corner, the low structure
 * warning, the heat dial, and what vanishes when a run is left. Tests change the mecha by orders
 * or direct calls, let time pass, then read fill amounts, texts and active states from the scene.
 * The times they wait are tied to the waits and tweens of the widgets.
 */
#include "engine/ui/group.h"
#include "engine/ui/label.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/flow/level/main_level_scene.h"
#include "game/range/testing/played_range.h"
#include "ui/hud/status_widgets.h"
#include "ui/manager/ui_manager.h"

#include <gtest/gtest.h>

using engine::Image;
using engine::Label;

namespace {

struct MechaHudTest : testing::Test, PlayedRange {
    using PlayedRange::Run;

    Player& mecha = Mecha();
    engine::SceneObject& corner = Kelvane::Widget::Get<PlayerPropertyWidget>().Object();
    engine::SceneObject& dial = *mecha.Object().FindBelow<MechaHud>()->Object().Child("Dial");

    float Fill(const engine::SceneObject& view, const char* image) {
        return view.Child(image)->Find<Image>()->FillAmount();
    }
    bool Shows(const char* mark) { return dial.Child(mark)->Find<engine::Element>()->Enabled(); }
};

} // namespace

TEST_F(MechaHudTest, BarsBeginFullAndKeepALossInSightForAMoment) {
    EXPECT_EQ(Fill(corner, "Shield/Points"), 1);
    EXPECT_EQ(corner.Child("Structure/Figure")->Find<Label>()->Text(), "140");
    Order("hurt 50");
    // PointsBar holds the loss for 0.35 s and then drains it over 0.3 s. At 0.2 s it still stands
    // at 1, and at 0.8 s it has come down to the new fill.
    Run(0.2);
    EXPECT_EQ(Fill(corner, "Shield/Points"), 0.25f);
    EXPECT_EQ(Fill(corner, "Shield/Loss"), 1);
    Run(0.6);
    EXPECT_EQ(Fill(corner, "Shield/Loss"), 0.25f);
}

TEST_F(MechaHudTest, ScreenWarnsFromThreeTenthsOfTheStructureDown) {
    // The full structure is 140, so 42 is exactly three tenths and must warn, while 43 must not.
    // The last pair checks that the warning goes away again.
    for (const auto& [structure, warns] : {std::pair{43, false}, {42, true}, {43, false}}) {
        mecha.AdjustCurStructV(structure);
        EXPECT_EQ(bool(world.FindObject("LowStructCautionEffect")), warns) << structure;
    }
}

TEST_F(MechaHudTest, DialTellsEachStateOfTheHeatAndIsGoneWhenTheWeaponIsCold) {
    const auto& fading = *dial.Find<engine::Group>();
    EXPECT_EQ(fading.Alpha(), 0);

    // 126 gives a fill of about 0.9, which is above the default warning threshold of 0.85. The 140
    // added next overheats the weapon, and the warning gives way to the countdown.
    mecha.CurrentWeapon()->IncreaseHeat(126);
    Frames(1);
    EXPECT_NEAR(Fill(dial, "Heat"), 0.9f, 0.01f);
    EXPECT_TRUE(Shows("Warning"));

    mecha.CurrentWeapon()->IncreaseHeat(140);
    Run(1);
    EXPECT_FALSE(Shows("Warning"));
    EXPECT_EQ(dial.Child("Overheated")->Find<Label>()->Text(), "2");

    Run(3);
    EXPECT_TRUE(Shows("Recovering"));
    EXPECT_NEAR(Fill(dial, "Heat"), 0.5f, 0.05f);

    Run(1.1);
    EXPECT_EQ(fading.Alpha(), 0);
}

TEST_F(MechaHudTest, ARunThatIsLeftTakesItsBannerAndTheBarsOfTheMechaAlong) {
    const engine::SceneObject& bars = mecha.Object().FindBelow<WorldSpaceStatusBar>()->Object();
    const engine::SceneObject& banner = *world.FindObject("RoomCompleteTip");
    Order("hurt 50");
    UIManager::ShowRoomCompTip();
    Run(0.2);
    EXPECT_TRUE(bars.Active());

    MainLevelScene::Instance()->BackToBornPlace(LeaveDungeonReason::Manually);
    // Short of the 3.5 s after which the bars hide by default, so it must be the return that hid
    // them and not their timer.
    Run(1.5); // it has been healed
    EXPECT_FALSE(bars.Active());
    EXPECT_EQ(banner.LocalScale().x, 0);
}
