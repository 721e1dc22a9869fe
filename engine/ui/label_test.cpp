/*
 * Checks the size, alignment, letters, reuse and links of labels in a scene without a window. The
 * fixture's Draw draws the whole world and collects the vertices of all passes, four for each
 * character, so that the tests can judge by what would be seen.
 */
#include "engine/ui/label.h"

#include "engine/drawing/draw_passes.h"
#include "engine/headless_scene.h"
#include "engine/localization/localization.h"
#include "engine/pool.h"
#include "engine/ui/canvas.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Labels : testing::Test {
    // The order of these members matters: the canvas is added to the scene and the label to the
    // canvas.
    HeadlessScene scene;
    Canvas& canvas = scene.Add<Canvas>();
    Label& label = scene.Add<Label>(&canvas.Object());

    std::vector<DrawList::Vertex> Draw() {
        scene.world.Draw();
        std::vector<DrawList::Vertex> all;
        for (const DrawPass& pass : scene.world.Get<DrawPasses>().Take())
            all.insert(all.end(), pass.list->Vertices().begin(), pass.list->Vertices().end());
        return all;
    }
};

} // namespace

TEST_F(Labels, GrowInHeightWhereTheyWrap) {
    label.SetFontSize(20);
    label.SetText("装甲过热后停止射击");
    // Nine characters of 20 units are 180 wide. Without wrapping, the offered 60 changes nothing.
    EXPECT_EQ(label.PreferredSize(60).x, 180);
    label.SetWraps(true);
    const Vec2 size = label.PreferredSize(60);
    EXPECT_EQ(size.x, 60);
    label.Place().SetSize(size);
    // Three characters fit into 60, which makes three lines, and the last begins with character 6.
    EXPECT_EQ(label.Layout().Size(), size);
    EXPECT_EQ(label.Layout().Lines().size(), 3u);
    EXPECT_EQ(label.Layout().Lines()[2].first, 6u);
}

TEST_F(Labels, StandWhereTheyAreAligned) {
    label.Place().SetSize({400, 100}); // from (760, 490) to (1160, 590)
    label.SetFontSize(20);
    label.SetText("火");
    const std::pair<TextAlign, TextHeight> aligns[] = {{TextAlign::Left, TextHeight::Top},
                                                       {TextAlign::Center, TextHeight::Middle},
                                                       {TextAlign::Right, TextHeight::Bottom}};
    // The letter is 20 wide, so its middle is 10 from the side: 760 + 10 = 770 and 1160 - 10 =
    // 1150. Upwards it is 12 from the edge: 590 - 12 = 578 and 490 + 12 = 502.
    const Vec2 centers[] = {{770, 578}, {960, 540}, {1150, 502}};
    for (int i = 0; i < 3; i++) {
        label.SetAlign(aligns[i].first, aligns[i].second);
        const auto vertices = Draw();
        // Vertices 0 and 2 are opposite corners, so half their sum is the middle of the letter.
        const Vec2 center = (vertices[0].position + vertices[2].position) * 0.5f;
        // Vertices count from the middle of the screen, hence the 960 and 540 that are taken off.
        EXPECT_NEAR(center.x, centers[i].x - 960, 2);
        EXPECT_NEAR(center.y, centers[i].y - 540, 2);
    }
}

TEST_F(Labels, TakeTheLettersOfTheLanguageThatIsSelected) {
    auto& languages = scene.world.Get<Localization>();
    scene.Frames(1);
    label.SetText("直ド12");
    const auto lettersIn = [&](const char* locale) {
        languages.Select(locale);
        std::vector<std::pair<float, float>> places; // in the atlas
        const auto vertices = Draw();
        // One vertex of each four is enough to tell which place in the atlas a letter has.
        for (size_t i = 0; i < vertices.size(); i += 4)
            places.emplace_back(vertices[i].pixel.x, vertices[i].pixel.y);
        return places;
    };
    const auto chinese = lettersIn("zh-Hans"), japanese = lettersIn("ja");
    ASSERT_EQ(chinese.size(), 4u);
    ASSERT_EQ(japanese.size(), 4u);
    // The first two characters must differ between the languages, while the digits 1 and 2 must be
    // the same.
    for (size_t i = 0; i < 4; i++) EXPECT_EQ(japanese[i] == chinese[i], i >= 2) << i;
    EXPECT_EQ(lettersIn("en"), chinese);
}

TEST_F(Labels, ShowTheirTemplatesTextAgainInEachLife) {
    auto& row = SceneObject::CreateTemplate("Row");
    row.Add<Label>().SetText("old");
    Pool& pool = Pool::Create("Rows");
    // The second round gets what the first has changed and given back, and must begin with the
    // template's text again.
    for (int life = 0; life < 2; life++) {
        SceneObject& copy = pool.Spawn(row, &canvas.Object());
        auto& text = *copy.Find<Label>();
        EXPECT_EQ(text.Layout().Characters(), U"old");
        text.SetText("something new");
        text.SetVisibleCount(4);
        EXPECT_EQ(text.Layout().Characters(), U"something new");
        // Four visible characters of four vertices each. The fixture's own label has no text and
        // adds none.
        EXPECT_EQ(Draw().size(), 4 * 4u);
        pool.Despawn(copy);
    }
}

TEST_F(Labels, TellTheLinkUnderAFinger) {
    label.Place().SetSize({400, 100});
    label.SetFontSize(100);
    label.SetText("读<link=terms>协议</link>");
    // Letters are 100 wide from 760 on: the first ends at 860, and the link goes on to 1060. So
    // 800 is before it and 900 in it, while a height of 700 is above the text.
    EXPECT_EQ(label.LinkAt({800, 540}), nullptr);
    ASSERT_NE(label.LinkAt({900, 540}), nullptr);
    EXPECT_EQ(*label.LinkAt({900, 540}), "terms");
    EXPECT_EQ(label.LinkAt({900, 700}), nullptr);
}
