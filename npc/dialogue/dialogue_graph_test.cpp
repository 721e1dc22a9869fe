/*
 * Plays conversation graphs without a screen and compares a short record of what happened. Write
 * builds a graph from a script and WritePlain from bare nodes; Played starts it from the
 * beginning, feeds it the chosen options and returns the record. Listeners in the fixture add a
 * mark for each event, check and end, and Played adds the text of each line it stops at, so one
 * string shows the order of everything. The last test leaves graphs aside and tries the event
 * centre itself.
 */
#include "npc/dialogue/dialogue_graph.h"

#include "engine/base/log.h"
#include "engine/headless_scene.h"
#include "game/testing/game_content.h"
#include "npc/dialogue/dialogue_profile.h"
#include "npc/dialogue/event_center.h"
#include "npc/dialogue/line_parser.h"
#include "npc/dialogue/talk_events.h"
#include "npc/dialogue/talk_script.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

struct DialogueGraphTest : testing::Test {
    engine::HeadlessScene scene;
    CorvalaSupport::EventCenter& center = CorvalaSupport::EventCenter::GetInstance();
    DialogueProfile profile;
    std::unique_ptr<GraphSpace::DialogueGraph> graph;
    std::string story; // all that was said, done and asked
    // The output that Rich chooses: in the scripts 0 is True and 1 is False.
    int answer = 0;

    // The marks are $ for a payment, ? for a question and a full stop for the end. So "a?$d."
    // reads: line a, the question, a payment, line d, the end.
    DialogueGraphTest() {
        LoadGameContent();
        profile.Language = {"en"};
        center.AddEventListener(TalkEvent::k_finished, {}, [this] { story += "."; });
        center.AddEventListener<GraphSpace::EventValues>("Pay", {},
                                                         [this](auto&) { story += "$"; });
        center.AddEventListener<GraphSpace::ReceiveValues>("Rich", {}, [this](auto& values) {
            story += "?";
            GraphSpace::ReceiveFromCode::FinishThisNode(values, answer);
        });
    }

    void Write(const std::string& script) {
        // The heading put in front takes row 1, so the first row of a test's script is row 2 in
        // messages.
        graph = std::move(ReadTalkScript("== A\n" + script, {"Gu.talk", "Gu"}, profile)[0].graph);
    }
    // For graphs given node by node, such as one with a port that leads nowhere. OnLoaded is
    // called by hand, as no loader does it here.
    void WritePlain(const char* nodes) {
        graph = std::make_unique<GraphSpace::DialogueGraph>();
        engine::ReadRecord(*graph, {{"m_nodes", engine::Json::parse(nodes)}});
        graph->OnLoaded();
    }

    // Up to its end, or for so many steps.
    std::string Played(std::vector<int> options = {}, int steps = 300) {
        // Each stop at options uses up the next entry, and at(0) throws when a test has given too
        // few. The limit of steps lets a test leave in the middle of a talk, and keeps a graph
        // that never ends from hanging it.
        story.clear();
        graph->SetStartPoint("en");
        while (steps-- > 0) {
            int option = 0;
            if (graph->CurrentAs<GraphSpace::OptionNode>()) {
                option = options.at(0);
                options.erase(options.begin());
            }
            graph->Continue(option);
            if (story.ends_with('.')) break;
            if (const auto* line = graph->CurrentAs<GraphSpace::DialogueNode>())
                story += ParseLine(line->Dialogue[line->curIndex], &profile, "en").text;
        }
        return story;
    }
};

TEST_F(DialogueGraphTest, BranchesOfAScriptMeetAgainJumpOrEnd) {
    Write(R"(
Gu: a
label offer
* leave
    end
* chat
    Gu: b
    goto offer
* buy
    ask Rich
        = True
            do Pay
        = False
            Gu: c
* nod
Gu: d
)");
    EXPECT_EQ(Played({0}), "a.");
    // Chat says b and jumps back to the offer, twice; nod has no branch of its own and falls
    // through to d.
    EXPECT_EQ(Played({1, 1, 3}), "abbd.");
    EXPECT_EQ(Played({2}), "a?$d.");
    answer = 1;
    EXPECT_EQ(Played({2}), "a?cd.");
    // There are four options, so the index 7 has no output and the talk ends.
    EXPECT_EQ(Played({7}), "a.");
    EXPECT_EQ(graph->Host(), "Gu");
    EXPECT_EQ(graph->GetProfile(), &profile);
}

TEST_F(DialogueGraphTest, AFaultyScriptIsRefusedWithItsRow) {
    // The first case is found in row 3: the heading, Gu's line, then the faulty one. The second
    // has two columns, while the profile knows one language.
    const std::pair<const char*, const char*> cases[] = {
        {"Gu: a\nhello there", "Gu.talk:3"},      {"Gu: a\n  | b", "in 1 languages"},
        {"Gu: a\ngoto nowhere", "no such label"}, {"end\nGu: a", "nothing leads here"},
        {"ask Rich\nGu: a", "= Answer"},          {"ask Rich\n  = True\n  = True", "twice"},
        {"with \"Colour\": 1\nGu: a", "Colour"},
    };
    for (const auto& faulty : cases)
        EXPECT_THAT([&] { Write(faulty.first); }, testing::ThrowsMessage<engine::ContentError>(
                                                      testing::HasSubstr(faulty.second)));
}

TEST_F(DialogueGraphTest, EachStartBeginsAtTheFirstLineAndALooseOptionIsOfferedAgain) {
    WritePlain(R"([
        {"is": "StartNode", "m_name": "S", "m_outputs": [{"port": "Ouput", "to": "L"}]},
        {"is": "DialogueNode", "m_name": "L", "Dialogue": ["a", "b", "c"],
         "m_outputs": [{"port": "Output", "to": "O"}]},
        {"is": "OptionNode", "m_name": "O",
         "m_outputs": [{"port": "Option 0"}, {"port": "Option 1", "to": "E"}]},
        {"is": "EventNode", "m_name": "E", "EventName": "Pay",
         "m_outputs": [{"port": "Output", "to": "S"}]}])");
    // Leaves the talk at its second line. The next play must still begin with a, so the index has
    // to have been put back. There option 0 leads nowhere and is offered again twice, before
    // option 1 leads to the payment.
    EXPECT_EQ(Played({}, 2), "ab");
    EXPECT_EQ(Played({0, 0, 1}), "abc$."); // an event that leads to no line is paid once
}

TEST_F(DialogueGraphTest, ACircleWithoutAWordEndsWithAnError) {
    for (const char* script :
         {"label a\ndo Pay\ndo Pay\ngoto a", "label a\ndo Pay\nask Rich\n  = True\n    goto a"}) {
        Write(script);
        // 100 calls and the full stop. The first script makes them in a single step, the second in
        // pairs of payment and question, one pair a step, so the count must last from one step to
        // the next.
        EXPECT_EQ(Played().size(), 101);
        EXPECT_EQ(engine::Log::ErrorCount(), 1);
        engine::Log::Clear();
    }
}

TEST_F(DialogueGraphTest, AnEventThatWaitsIsPassedOnlyWhenItsListenerLetsGo) {
    Write("with \"WaitCallback\": true\ndo Pay\nGu: a");
    // Nobody lets go, so the second step finds the node still waiting and raises Pay again.
    EXPECT_EQ(Played({}, 2), "$$");
    // This listener comes after the one that writes $, and lets go while Pay is still being
    // raised; the same step then reaches the line.
    center.AddEventListener<GraphSpace::EventValues>("Pay", {},
                                                     GraphSpace::EventNode::FinishThisNode);
    EXPECT_EQ(Played(), "$a.");
}

TEST_F(DialogueGraphTest, NothingHappensBehindAnEventThatStopsTheGraph) {
    Write("do Pay\ndo Pay");
    center.AddEventListener<GraphSpace::EventValues>("Pay", {}, [this](auto&) { graph->Stop(); });
    // Neither the second payment nor a full stop follows: Stop clears the position without
    // announcing an end, and the two later steps find nothing to do.
    EXPECT_EQ(Played({}, 3), "$");
}

TEST_F(DialogueGraphTest, TranslationsAreTakenOnceUntilTheyAreCleared) {
    Write("Gu: a\n* b");
    const GraphSpace::DialogLanguage rows[] = {{.idx = "Dialogue"}};
    graph->UpdateI18NData(rows);
    // The texts of the first call are still held, so the same idx is refused.
    EXPECT_THROW(graph->UpdateI18NData(rows), std::invalid_argument);
    graph->ClearAll();
    EXPECT_NO_THROW(graph->UpdateI18NData(rows));

    // Both lines fall back to the id "Dialogue", which throws even without a single row.
    Write("Gu: a\nGu: b"); // neither has an id of its own
    EXPECT_THROW(graph->UpdateI18NData({}), std::invalid_argument);
}

TEST_F(DialogueGraphTest, AnEventKeepsTheKindOfItsFirstListener) {
    auto listener = center.AddEventListener<int>("Count", {}, [this](int) { story += "1"; });
    center.AddEventListener<int>("Count", {}, [this](int) { story += "2"; });
    center.EventTriggered("Count", 5);
    // The first call wrote 12; with the first listener gone, the next adds only 2.
    center.RemoveEventListener(listener);
    center.EventTriggered("Count", 5);
    center.EventTriggered("Nobody");
    EXPECT_EQ(engine::Log::ErrorCount(), 0);

    // The kind stays int although the first listener has left. Raising the event without a value
    // and listening without one are both refused, with one error each.
    center.EventTriggered("Count");
    EXPECT_FALSE(center.AddEventListener("Count", {}, [] {}).IsConnected());
    EXPECT_EQ(story, "122");
    EXPECT_EQ(engine::Log::ErrorCount(), 2);
    engine::Log::Clear();
}
