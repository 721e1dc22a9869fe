/*
 * Plays whole screens with nothing but a controller. The fixture steers the stick by the distance
 * left between cursor and control, then presses "Pad A"; the tests check what was installed,
 * closed or bought, and when the cursor may be seen.
 */
#include "ui/controls/stick_cursor.h"

#include "npc/shops/mecha_seller_window.h"
#include "npc/shops/mecha_views.h"
#include "ui/screens/equipment_views.h"
#include "ui/screens/testing/played_screens.h"

namespace {

struct ByControllerAlone : ScreensTest {
    engine::Vec2 CursorPlace() {
        const auto& cursor = On<StickCursor>("StickCursor").Object();
        return engine::Canvas::Of(cursor)->ToScreen(cursor.Position().XY());
    }
    void LeadTo(const engine::Component& control) {
        // The limit lets a control that can't be reached fail the test instead of hanging it.
        for (int frames = 0; frames < 300; frames++) {
            const engine::Vec2 way = CenterOf(control) - CursorPlace();
            if (Length(way) < 10) break;
            // The push is full from 100 units away and weakens closer in, 0.4 at 40 units, so the
            // cursor doesn't shoot past.
            input.SetStick("Left", ClampLength(way / 100, 1));
            Frames(1);
        }
        input.SetStick("Left", {});
        Frames(1);
    }
    void Choose(const engine::Component& control) {
        LeadTo(control);
        PressKey("Pad A");
        Run(0.3);
    }
    bool IsCursorShown() { return On<engine::Image>("StickCursor").Enabled(); }
};

} // namespace

TEST_F(ByControllerAlone, AStoredWeaponIsInstalled) {
    Order("stock 1000410 1000510");
    PressKey("Pad Start");
    Run(0.3);
    // Opening the window isn't enough; the stick has to be moved first.
    EXPECT_FALSE(IsCursorShown());

    const auto cells = Named("Cells").FindAllBelow<EquipmentChoiceButton>();
    Choose(*cells[1]);
    EXPECT_TRUE(IsCursorShown());
    EXPECT_EQ(EquipmentChoiceButton::ChosenId(), 1000510u);

    Choose(On<engine::Button>("InstallBtn"));
    EXPECT_FALSE(IsCursorShown()); // the question has buttons of its own
    // The stick has rested since the question appeared, so the button gives the main answer
    // without a cursor.
    PressKey("Pad A");
    EXPECT_EQ(On<EquipmentChoiceButton>("Weapon1Slot").GearId(), 1000510u);

    Choose(*cells[0]); // what was taken off
    PressKey("Pad A"); // the same again installs it
    Run(0.3);
    PressKey("Pad A");
    EXPECT_EQ(On<EquipmentChoiceButton>("Weapon1Slot").GearId(), 1000210u);

    PressKey("Pad B");
    // With the window closed, the same stick walks the mecha again.
    input.SetStick("Left", {1, 0});
    Run(0.5);
    EXPECT_FALSE(IsCursorShown());
    EXPECT_GT(Mecha().Position().x, 1);
}

TEST_F(ByControllerAlone, WhoStillWalksWhenAFindIsShownTakesIt) {
    // Pushed before the window opens and never let go, so the cursor stays hidden and "Pad A" goes
    // to the main answer.
    input.SetStick("Left", {1, 0});
    Run(0.3);
    Open("1000510");
    Run(0.3);
    PressKey("Pad A");
    Run(0.5);
    EXPECT_FALSE(Kelvane::Window::Current());
}

TEST_F(ByControllerAlone, ASecondPressAtOnceEndsNoRunAndBuysNoMecha) {
    // No time passes between the two presses beyond what they take themselves.
    const auto pressTwice = [this] {
        PressKey("Pad A");
        PressKey("Pad A");
        Run(0.3);
    };
    PressKey("Pad B");
    Run(0.3);
    LeadTo(On<engine::Button>("BackToBornPlaceBtn"));
    pressTwice();
    // The first press opened the question, and the second must not have answered it.
    EXPECT_TRUE(Shows("Confirm"));
    PressKey("Pad A");
    ArriveInTheHall();
    ASSERT_FALSE(Range::Room());

    SetEmblems(9000);
    Kelvane::Window::Get<MechaSellerWindow>().Enter();
    Run(0.3);
    const auto* locked = Cards<MechaChoiceButton>()[1];
    LeadTo(*locked);
    pressTwice();
    // The first press only chose the card. A second this soon must not buy, while the one after
    // the pause does.
    EXPECT_EQ(Emblems(), 9000);
    EXPECT_TRUE(locked->IsTheChosen());
    PressKey("Pad A");
    EXPECT_LT(Emblems(), 9000);
}
