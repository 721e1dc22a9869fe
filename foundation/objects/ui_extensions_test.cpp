/*
 * Checks the interface helpers and the on-screen logger: listeners are replaced, text appears once
 * its task has finished, clips are matched by the end of their name, and the logger keeps the
 * latest lines only.
 */
#include "foundation/objects/ui_extensions.h"

#include "engine/animation/animator.h"
#include "engine/base/log.h"
#include "engine/content/json.h"
#include "engine/ui/headless_interface.h"
#include "engine/ui/label.h"
#include "foundation/text/logger.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using namespace Kelvane;

TEST(UiExtensions, ReplaceWhateverListenedBefore) {
    engine::Signal<> click;
    std::string heard;
    click.Connect([&] { heard += "old"; });
    UiExtensions::OverrideListener(click, {[&] { heard += 'a'; }, [&] { heard += 'b'; }});
    click.Raise();
    EXPECT_EQ(heard, "ab");
}

TEST(RichTextExtensions, ShowATextOnceItIsThere) {
    engine::HeadlessInterface scene;
    auto& label = scene.AddBox<engine::Label>({}, {300, 40});
    engine::TaskSource<std::string> text;
    RichTextExtensions::SetText(label, text.GetTask());
    // The task hasn't finished, so the label is still untouched.
    EXPECT_EQ(label.Text(), "");
    text.Finish("done");
    scene.Frames(1);
    EXPECT_EQ(label.Text(), "done");
}

TEST(AnimatorExtensions, FindAClipByTheEndOfItsName) {
    engine::HeadlessScene scene;
    engine::AnimationController controller(engine::ParseJson(
        R"({"states": {"SwitchWeapon": {"clip": {"position.x": {"0": 0, "2": 1}}},
                       "Weapon_Switch": {"clip": {"position.x": {"0": 0, "3": 1}}}}})",
        "test"));
    auto& animator = scene.Add<engine::Animator>();
    animator.SetController(&controller);
    // Both names contain the word, but only Weapon_Switch ends with it. Its last key is at 3
    // seconds, which is the length; SwitchWeapon would have given 2.
    EXPECT_EQ(AnimatorExtensions::GetClipLength(animator, "Switch"), 3);
    EXPECT_EQ(AnimatorExtensions::GetClipLength(animator, "Dash"), std::nullopt);
}

TEST(Logger, ShowsTheLatestFiveLines) {
    engine::HeadlessInterface scene;
    auto& logger = scene.Add<Logger>();
    // Writes the seven lines a to g; the latest five are c to g.
    for (char line = 'a'; line < 'h'; line++) engine::LogInfo("{}", line);
    scene.Frames(1);
    const auto& label = *logger.Object().FindBelow<engine::Label>();
    // Each line begins with a time and a space, so the first line's time is the text before the
    // first space.
    const std::string time = label.Text().substr(0, label.Text().find(' '));
    EXPECT_EQ(label.Text(), time + " - c\n" + time + " - d\n" + time + " - e\n" + time + " - f\n" +
                                time + " - g");
    logger.SetEnabled(false);
    engine::LogInfo("unseen");
    scene.Frames(1);
    // A disabled logger takes no new line but leaves the old text standing.
    EXPECT_TRUE(label.Text().ends_with("g"));
}
