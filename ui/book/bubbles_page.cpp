/*
 * Fills a page with speech bubbles that hold extreme samples of the game's dialogue, to show how
 * the bubble copes with them. BuildBubblesPage only starts a task, which waits for the
 * localization, collects the samples in the selected language and then adds the bubbles. They can
 * therefore appear after the call has returned.
 */
#include "ui/book/bubbles_page.h"

#include "engine/localization/localization.h"
#include "engine/templates.h"
#include "engine/ui/image.h"
#include "npc/dialogue/dialogue_graph.h"
#include "npc/dialogue/dialogue_profile.h"
#include "npc/dialogue/line_parser.h"
#include "npc/dialogue/speech_bubble.h"

namespace {

struct SpokenSamples {
    std::vector<std::string> lines; // the longest first
    std::vector<std::string> options;
};

SpokenSamples CollectSpokenSamples() {
    auto& catalogue = engine::Catalogue::Get();
    const auto& profile = catalogue.Load<DialogueProfile>(DialogueProfile::k_key);
    const auto language = DialogueProfile::LanguageOf(
        engine::World::Current().Get<engine::Localization>().Selected());
    // Length is compared on the parsed text, which is what the bubble shows, not on the line as
    // written.
    const auto said = [&](const std::string& written) {
        return ParseLine(written, &profile, language).text;
    };

    SpokenSamples samples;
    for (const auto* graph : catalogue.WithLabels<GraphSpace::DialogueGraph>({"People"})) {
        // Only the first entry of each node is taken, so a node must have one.
        for (const auto* lines : graph->NodesOf<GraphSpace::DialogueNode>())
            samples.lines.push_back(said(lines->Dialogue.front()));
        for (const auto* menu : graph->NodesOf<GraphSpace::OptionNode>()) {
            // The largest menu wins as a whole; among equals the first one found stays.
            if (menu->GetOptions().size() <= samples.options.size()) continue;
            samples.options.clear();
            for (const auto& option : menu->GetOptions())
                samples.options.push_back(said(option.Text));
        }
    }
    // Greater on the size puts the longest first, and lines of equal length keep their order.
    std::ranges::stable_sort(samples.lines, std::greater(), &std::string::size);
    return samples;
}

SpeechBubble& AddBubble(engine::SceneObject& page, engine::Vec2 speaker, const std::string& line,
                        const char* portrait) {
    auto& catalogue = engine::Catalogue::Get();
    auto& look = engine::Instantiate(catalogue.LoadTemplate("People/Bubble/Look"), &page);
    auto& bubble = *look.Find<SpeechBubble>();
    bubble.SetPortrait(portrait ? &catalogue.Load<engine::Picture>(portrait) : nullptr);
    bubble.ShowLine(line, 0, true);
    bubble.StandAt({.top = speaker});
    bubble.SetShown(true);
    return bubble;
}

engine::Task<> AddBubbles(engine::Ref<engine::SceneObject> page) {
    co_await engine::World::Current().Get<engine::Localization>().Started();
    // The page may have been destroyed during the wait, which is why the task holds a Ref and not
    // a plain reference.
    if (!page) co_return;
    const auto [lines, options] = CollectSpokenSamples();
    // The three bubbles on the left show the longest, the shortest and the middle line, the last
    // without a portrait.
    AddBubble(*page, {-700, 160}, lines.front(), "art/portrait_old_gu").ShowNextIcon(true);
    AddBubble(*page, {-700, -120}, lines.back(), "art/portrait_rookie");
    AddBubble(*page, {-700, -400}, lines[lines.size() / 2], nullptr);

    // The second longest line goes with the menu, so the dialogues must give at least two.
    SpeechBubble& menu = AddBubble(*page, {80, 0}, lines[1], "art/portrait_auntie_mei");
    menu.MakeRoomForOptions(int(options.size()), 0);
    for (const std::string& option : options) menu.AddOption(option);
    menu.Highlight(1);
}

} // namespace

void BuildBubblesPage(engine::SceneObject& page) { AddBubbles(&page); }
