/*
 * Checks text layout from the tags to the vertices that are drawn: line breaks, sizes, colours,
 * gradual appearance, bent letters, links and sharp placement. The fixture keeps one layout and
 * one draw list in a headless scene, and the tests set a text, then compare its lines, corners or
 * vertices. Widths are mostly given in Han squares, each as wide as the font size, so the expected
 * breaks can be counted by hand.
 */
#include "engine/text/text_layout.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/draw_passes.h"
#include "engine/headless_scene.h"
#include "engine/text/characters.h"
#include "engine/text/world_text.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;
using testing::ElementsAre;

namespace {

constexpr float k_size = 20;

struct Texts : testing::Test {
    HeadlessScene scene;
    TextLayout layout;
    DrawList list;

    void Set(std::string_view text, float width = 1e6f) {
        layout.SetText(text, Font::Default(), k_size, {.width = width, .wraps = true});
    }
    std::vector<std::u32string> Lines() const {
        std::vector<std::u32string> lines;
        const std::u32string_view text = layout.Characters();
        // A line stores only its first character, so it ends where the next begins. After a final
        // newline the last line begins at the end of the text and comes out empty.
        for (size_t i = 0; i < layout.Lines().size(); i++) {
            const size_t first = layout.Lines()[i].first;
            const bool isLast = i + 1 == layout.Lines().size();
            const size_t end = isLast ? text.size() : layout.Lines()[i + 1].first;
            lines.emplace_back(text.substr(first, end - first));
        }
        return lines;
    }
    // The list is cleared each time, so vertices that are to be compared with a later drawing have
    // to be copied first.
    std::span<const DrawList::Vertex> Draw(const TextPlace& place = {}) {
        list.Clear();
        layout.Draw(list, place, k_white);
        return list.Vertices();
    }
};

} // namespace

TEST_F(Texts, BreakWhereTheirLanguageAllowsIt) {
    struct Case {
        std::string_view text;
        float squares; // width of the column in Han characters
        std::vector<std::u32string> lines;
    };
    // The breaks follow from counting squares. In 伤害提升125%， the Han fill 4 of 5, the number
    // doesn't fit into the rest and can't be split, so it moves down with its signs. A width of 0
    // still leaves one character on each line, and 好， stays together because a comma can't begin a
    // line.
    const Case cases[] = {
        {"装甲过热，停火", 4, {U"装甲过", U"热，停火"}},
        {"他说“停火”。", 3, {U"他说", U"“停", U"火”。"}},
        {"シールドを回復", 3, {U"シール", U"ドを", U"回復"}},
        {"ロケット", 2, {U"ロ", U"ケッ", U"ト"}},
        {"ゲームを終了します。", 8, {U"ゲームを", U"終了します。"}},
        {"ゲームを終了します。", 5, {U"ゲームを終", U"了します。"}},
        {"ああ。お気をつけて！", 7, {U"ああ。", U"お気をつけて！"}},
        {"オオマタ・パジャマ", 7, {U"オオマタ・", U"パジャマ"}},
        {"秒間ダメージが", 5, {U"秒間", U"ダメージが"}},
        {"武器已经过热了\n好", 6, {U"武器已经过", U"热了\n", U"好"}},
        {"伤害提升125%，", 5, {U"伤害提升", U"125%，"}},
        {"heavy water", 3.5f, {U"heavy ", U"water"}},
        {"anti-armour", 3.5f, {U"anti-", U"armour"}},
        {"a\n\nb\n", 9, {U"a\n", U"\n", U"b\n", U""}},
        {"Mecha", 0, {U"M", U"e", U"c", U"h", U"a"}},
        {"好，好", 0, {U"好，", U"好"}},
        {"", 5, {U""}},
    };
    for (const Case& c : cases) {
        Set(c.text, c.squares * k_size);
        EXPECT_EQ(Lines(), c.lines) << c.text;
    }
}

TEST_F(Texts, KeepEveryCharacterAndEveryMarkInItsPlaceInAnyColumn) {
    const std::string_view paragraphs[] = {
        "“过热”的武器会停止射击，直到冷却完毕（约3.5秒）。提升12%的伤害——最多三层……",
        "「シールド」が切れると、アーマーがダメージを受けます。ゆっくり、あせらずに！",
        "An over-heated weapon falls silent (for 3.5 seconds), then it starts cold again...",
    };
    for (std::string_view paragraph : paragraphs) {
        Set(paragraph);
        // Starts at the width of the unbroken text and narrows it by one unit at a time, so the
        // breaks pass through many positions.
        for (float width = layout.SizeIn({}).x; width >= 0; width--) {
            layout.Arrange({.width = width, .wraps = true});
            std::u32string all;
            for (const std::u32string& line : Lines()) {
                ASSERT_FALSE(line.empty());
                if (!all.empty())
                    ASSERT_NE(BreakBetween(all.back(), line[0]), LineBreak::Never) << width;
                all += line;
            }
            ASSERT_EQ(all, layout.Characters());
            // Narrower columns are left out, since a stretch without any place to break may stick
            // out of them.
            if (width > 5 * k_size) ASSERT_LE(layout.Size().x, width * 1.001f);
        }
    }
}

TEST_F(Texts, KnowTheirSizeAtOnce) {
    Set("过热");
    EXPECT_FLOAT_EQ(layout.SizeIn({}).x, 2 * k_size);
    const float oneLine = layout.Size().y;
    Set("过热过热", 2 * k_size);
    EXPECT_FLOAT_EQ(layout.Size().x, 2 * k_size);
    // More than twice the height, because the second line also brings its leading.
    EXPECT_GT(layout.Size().y, 2 * oneLine);
    // Nothing wraps here: four squares in a column of six leave two free, and aligned right these
    // lie before the first character.
    layout.Arrange({.width = 6 * k_size, .align = TextAlign::Right});
    EXPECT_FLOAT_EQ(layout.CornersOf(0)[0].x, 2 * k_size);
}

TEST_F(Texts, ReadTagsThatNestAndLeaveOtherBracketsAlone) {
    const std::pair<std::string_view, std::u32string_view> shown[] = {
        {"<color=#FF0000>a<size=30>b</size></color>c", U"abc"},
        {"1 < 2 <b>ja</b> <nonsense> <color=nosuch>", U"1 < 2 ja <nonsense> <color=nosuch>"},
        {"a</color>b<size=-1>c<", U"ab<size=-1>c<"},
        {"<link=\"https://a.b/?c=>\">x</link>", U"x"},
    };
    for (auto [text, characters] : shown) {
        Set(text);
        EXPECT_EQ(layout.Characters(), characters) << text;
    }

    Set("a<color=#FF0000>b<color=00FF0080>c</color>d</color>e<color=blue>f");
    std::vector<uint32_t> colors;
    // Each letter is a quad of four vertices. Red is the lowest byte and alpha the highest, with
    // the colours premultiplied: green at alpha 0x80 is stored as 0x80 too.
    for (size_t i = 0; i < 6; i++) colors.push_back(Draw()[i * 4].color);
    EXPECT_THAT(colors, ElementsAre(0xffffffff, 0xff0000ff, 0x80008000, 0xff0000ff, 0xffffffff,
                                    0xffff0000));
}

TEST_F(Texts, AppearCharacterByCharacterWithoutMoving) {
    Set("<b>A</b> 火x", k_size * 2);
    const auto whole = Draw();
    const std::vector<DrawList::Vertex> before(whole.begin(), whole.end());
    const size_t quads[] = {0, 1, 1, 2, 3, 3}; // the space is a character without a picture
    // Goes one beyond the four characters, where the count must change nothing more.
    for (size_t count = 0; count < std::size(quads); count++) {
        layout.SetVisibleCount(count);
        ASSERT_EQ(Draw().size(), quads[count] * 4) << count;
        for (size_t i = 0; i < quads[count] * 4; i++)
            EXPECT_EQ(Draw()[i].position, before[i].position);
    }
    layout.SetVisibleCount(1);
    EXPECT_TRUE(layout.IsVisible(0));
    EXPECT_FALSE(layout.IsVisible(2));
}

TEST_F(Texts, LettersFollowTheirCornersUntilTheTextIsArrangedAnew) {
    Set("wave");
    const float before = Draw()[4].position.y;
    TextLayout::Corners corners = layout.CornersOf(1);
    for (Vec2& corner : corners) corner.y += 100;
    layout.SetCorners(1, corners);
    EXPECT_EQ(layout.CornersOf(1), corners);
    // Vertices 4 to 7 are the second letter and 8 begins the third, which must stay. A bent letter
    // isn't rounded to pixels, so it may be off by up to one.
    EXPECT_NEAR(Draw()[4].position.y, before + 100, 1);
    EXPECT_LT(Draw()[8].position.y, before + 50);
    layout.Arrange({});
    EXPECT_EQ(Draw()[4].position.y, before);
}

TEST_F(Texts, FindTheLinkUnderAPoint) {
    // Three squares to a line give 读协议 and 和政策, so both links fill the squares from 1 to 3 of
    // their line.
    Set("读<link=\"terms\">协议</link>和<link=policy>政策</link>", 3 * k_size);
    const auto linkAt = [&](float column, float y) {
        const std::string* link = layout.LinkAt({column * k_size, y});
        return link ? *link : "none";
    };
    const float second = layout.Lines()[1].baseline;
    EXPECT_EQ(linkAt(0.5f, -10), "none");
    EXPECT_EQ(linkAt(1.5f, -10), "terms");
    EXPECT_EQ(linkAt(1.5f, second), "policy");
    EXPECT_EQ(linkAt(4, second), "none");
    EXPECT_EQ(linkAt(1.5f, second - 50), "none");
}

TEST_F(Texts, StandOnWholePixelsAtEveryScale) {
    Set("火力 Power 25");
    for (float scale : {0.5f, 0.667f, 1.0f, 1.37f, 2.0f}) {
        // Neither whole nor positive, so rounding that ignored the corner would fail here.
        const Vec2 corner{-480.3f, 12.8f};
        for (const auto& vertex : Draw({{3.3f, 7.7f}, scale, corner})) {
            const Vec2 pixel = (vertex.position - corner) * scale;
            EXPECT_NEAR(pixel.x, std::round(pixel.x), 0.01f);
            EXPECT_NEAR(pixel.y, std::round(pixel.y), 0.01f);
        }
    }
}

TEST_F(Texts, StandInTheWorldWithTheirMiddleAtTheirObject) {
    scene.Add<Camera>().SetClearMode(ClearMode::Nothing);
    auto& text = scene.Add<WorldText>();
    text.SetText("火");
    text.SetFontSize(2);
    text.Object().SetPosition({3, 1});
    // One Han of size 2 centred at x = 3 reaches from 2 to 4.
    EXPECT_NEAR(text.Bounds().min.x, 2, 1e-4f);
    EXPECT_EQ(text.Bounds().Center(), Vec2(3, 1));

    scene.world.Draw();
    const auto passes = scene.world.Get<DrawPasses>().Take();
    const auto vertices = passes[0].list->Vertices();
    ASSERT_EQ(vertices.size(), 4u);
    EXPECT_NEAR(vertices[2].position.x - vertices[0].position.x, 2, 0.3f);
}
