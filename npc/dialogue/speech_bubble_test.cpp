/*
 * Checks PlaceBubble against worked positions and a grid of speakers, then checks the talks of the
 * game itself. The placement tests are plain arithmetic and need no scene. The content test takes
 * each graph labelled People, parses its lines and options for each locale and lays them out at a
 * fixed width, so that a text with too many rows fails here.
 */
#include "npc/dialogue/speech_bubble.h"

#include "engine/headless_scene.h"
#include "engine/localization/localization.h"
#include "engine/text/text_layout.h"
#include "game/testing/game_content.h"
#include "npc/dialogue/dialogue_graph.h"
#include "npc/dialogue/dialogue_profile.h"
#include "npc/dialogue/line_parser.h"

#include <gtest/gtest.h>

static constexpr engine::Rect k_bubbleRange{{-900, -500}, {900, 500}};

TEST(SpeechBubble, StandsAboveItsSpeakerOrElseBesideHimAndPointsAtHim) {
    const struct {
        engine::Vec2 size;
        BubbleSpeaker speaker;
        engine::Vec2 middle, pointer;
        float angle;
    } cases[] = {
        {{700, 180}, {{0, 100}, 80}, {0, 220}, {0, 130}, 0},
        {{700, 180}, {{400, 100}, 80}, {200, 220}, {400, 130}, 0},
        {{700, 500}, {{0, 100}, 80, -1}, {460, 20}, {110, 20}, -90}, // behind his back
        {{700, 500}, {{0, 100}, 80, 1}, {-460, 20}, {-110, 20}, 90},
        {{700, 500}, {{500, 100}, 80, -1}, {40, 20}, {390, 20}, 90}, // no room there
        {{700, 180}, {{1500, 0}, 80}, {550, 120}, {900, 86}, 90},    // out of sight
        {{700, 180}, {{0, 900}, 80}, {0, 410}, {0, 500}, 180},
        {{700, 180}, {{0, -900}, 80}, {0, -410}, {0, -500}, 0},
    };
    // In the first case the lower edge is at 220 - 180 / 2 = 130, where the pointer stands. In the
    // third, 130 + 500 would pass the upper edge at 500, so the bubble goes beside the speaker:
    // the pointer is at x 110 and the middle at 110 + 700 / 2 = 460.
    for (const auto& [size, speaker, middle, pointer, angle] : cases) {
        SCOPED_TRACE(testing::Message() << "at " << middle.x << ", " << middle.y);
        const BubblePlace place = PlaceBubble(size, speaker, k_bubbleRange, 0.5f);
        EXPECT_EQ(place.area.Center(), middle);
        EXPECT_EQ(place.pointer, pointer);
        EXPECT_EQ(place.pointerAngle, angle);
    }
}

TEST(SpeechBubble, StaysOnTheScreenAlsoInItsCorners) {
    // The grid reaches past the range on all four sides, so speakers out of sight are tried too.
    for (float x = -1200; x <= 1200; x += 150)
        for (float y = -750; y <= 750; y += 125) {
            const auto area = PlaceBubble({760, 500}, {{x, y}, 80}, k_bubbleRange, 1).area;
            // What lies outside the range is cut off first, so a smaller size means that a part
            // was lost. The tenth leaves room for rounding.
            EXPECT_GT(area.Within(k_bubbleRange).Size().x, 759.9f) << x << ", " << y;
            EXPECT_GT(area.Within(k_bubbleRange).Size().y, 499.9f) << x << ", " << y;
        }
}

// A bad number in a tag is logged, which fails it too.
TEST(TalkContent, EveryLineAndOptionFitsItsBubbleInEveryLanguage) {
    LoadGameContent();
    engine::HeadlessScene scene;
    auto& languages = scene.world.Get<engine::Localization>();
    scene.Frames(1);
    auto& catalogue = engine::Catalogue::Get();
    const auto& profile = catalogue.Load<DialogueProfile>(DialogueProfile::k_key);
    const auto expectToFit = [&](const std::string& written, float width, size_t rows) {
        for (const std::string& locale : engine::Localization::Locales()) {
            languages.Select(locale);
            const std::string text =
                ParseLine(written, &profile, DialogueProfile::LanguageOf(locale)).text;
            engine::TextLayout layout;
            layout.SetText(text, engine::Font::Default(), 34, {.width = width, .wraps = true});
            EXPECT_LE(layout.Lines().size(), rows) << written << " " << text;
            // A bracket that is still in the text belongs to a tag that was not parsed.
            EXPECT_EQ(layout.Characters().find(U'<'), std::u32string::npos) << written << text;
        }
    };
    const auto graphs = catalogue.WithLabels<GraphSpace::DialogueGraph>({"People"});
    // Without graphs the loops below would pass and check nothing.
    ASSERT_FALSE(graphs.empty());
    for (const auto* graph : graphs) {
        for (const auto* lines : graph->NodesOf<GraphSpace::DialogueNode>())
            for (const std::string& line : lines->Dialogue) expectToFit(line, 560, 3);
        for (const auto* menu : graph->NodesOf<GraphSpace::OptionNode>())
            for (const auto& option : menu->GetOptions()) expectToFit(option.Text, 660, 1);
    }
}
