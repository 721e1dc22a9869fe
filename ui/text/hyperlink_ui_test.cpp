/*
 * Checks how HyperlinkUI puts addresses into the link tags of a label and which of them a tap
 * opens. Tags are matched by their place in the text, so the addresses outlive a change of text.
 */
#include "ui/text/hyperlink_ui.h"

#include "engine/app/application.h"
#include "engine/localization/localization.h"
#include "engine/ui/headless_interface.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(HyperlinkUI, OpensTheAddressUnderTheFinger) {
    HeadlessInterface scene;
    auto& label = scene.AddBox<Label>({}, {600, 100});
    label.SetFontSize(100);
    label.SetText("<link=a>协</link>和<link=b>议</link><link=c>书</link>");
    auto& links = label.Object().Add<HyperlinkUI>();

    links.SetLink(0, "https://first.example/?a=<b>");
    links.SetLink(1, "https://second.example");
    // The text has links 0 to 2 only, so this address finds no tag and changes nothing.
    links.SetLink(3, "https://nowhere.example");
    EXPECT_EQ(label.Text(), "<link=\"https://first.example/?a=<b>\">协</link>和"
                            "<link=\"https://second.example\">议</link><link=c>书</link>");

    const auto tap = [&](float x) {
        scene.input.PressFinger(0, {x, 540});
        scene.Frames(1);
        scene.Lift(0);
        return scene.world.Get<Application>().OpenedAddress();
    };
    // The taps lie one character of size 100 apart: 710 hits 协, 810 和 and 910 议.
    EXPECT_EQ(tap(810), ""); // between the links
    EXPECT_EQ(tap(910), "https://second.example");
    EXPECT_EQ(tap(710), "https://first.example/?a=<b>");

    // The tag named b comes first now, so it gets address 0 and no longer address 1.
    label.SetText("and <link=b>terms</link>, <link=c>rules</link>");
    scene.world.Get<Localization>().Select("en");
    EXPECT_EQ(label.Text(), "and <link=\"https://first.example/?a=<b>\">terms</link>, "
                            "<link=\"https://second.example\">rules</link>");
}
