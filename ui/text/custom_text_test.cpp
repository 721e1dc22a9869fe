/*
 * Checks how line breaks are moved, first in single passes with given line starts, then on a label
 * laid out at ever smaller widths.
 */
#include "ui/text/custom_text.h"

#include "engine/headless_scene.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(CustomText, BringsWhatBelongsToAMarkDownToItsLine) {
    struct {
        std::u32string_view text;
        std::vector<size_t> lines;
        // In the second case a line begins at 6, with the percent sign. Its digits stand at 4 and
        // 5, so the break goes in at 4.
        std::u32string_view cleared;
    } const cases[] = {
        {U"冷却完成，继续", {0, 4}, U"冷却完\n成，继续"},
        {U"伤害增加12%以上", {0, 6}, U"伤害增加\n12%以上"},
        {U"伤害增加！！好", {0, 5}, U"伤害增\n加！！好"},
        {U"冷却完成\n，继续", {0, 5}, U"冷却完成，继续"},
        {U"冷却完成继续", {0, 4}, U"冷却完成继续"},
        {U"！！！！", {0, 1, 2, 3}, U"！！！！"},
        {U"", {0}, U""},
    };
    for (const auto& [text, lines, cleared] : cases)
        EXPECT_EQ(CustomText::MClearUpExplainMode(text, lines), cleared);
}

TEST(CustomText, EndsInAnyColumnAndLosesNoCharacter) {
    HeadlessScene scene;
    auto& text = scene.Add<CustomText>();
    text.SetWraps(true);
    text.SetFontSize(20);
    const std::string given = "！？《冷却》完成，伤害（提升12%）：“继续”、50%%+、……";
    for (float width = 400; width >= 0; width -= 7) {
        text.SetText(given);
        text.Place().SetWidth(width);
        // Late frames break the text anew. Apart from breaks nothing may come or go, down to a
        // width of 1.
        scene.Frames(2);
        std::string shown = text.Text();
        std::erase(shown, '\n');
        ASSERT_EQ(shown, given) << width;
    }
}
