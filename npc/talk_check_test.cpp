/*
 * Runs TalkCheck over the talks in the catalogue, and over small graphs with a known fault to
 * prove that the checker notices it. The fixture makes a BasicNPC from each person's template,
 * since the checker asks the person for checks, events and prices. Scripts pass through
 * ReadTalkScript; graphs that no script can express are read from JSON. Further tests hold the
 * painter's talk, the animators and the graph refs against the data.
 */
#include "npc/testing/talk_check.h"

#include "data/tables/skin_data.h"
#include "engine/animation/animator.h"
#include "engine/content/field_json.h"
#include "engine/templates.h"
#include "game/range/testing/played_range.h"
#include "npc/dialogue/talk_script.h"
#include "ui/manager/ui_manager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace {

using GraphSpace::DialogueGraph;
using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;

struct PeopleContent : testing::Test, PlayedRange {
    engine::Catalogue& catalogue = engine::Catalogue::Get();
    DialogueProfile profile;
    std::map<std::string, BasicNPC*> people; // a script is called like its person

    // A template without a BasicNPC is passed over. The key is the template's name, which a
    // graph's Host() must match.
    PeopleContent() {
        profile.Language = {"en"};
        for (const auto* source : catalogue.WithLabels<engine::Template>({"People"}))
            if (const auto* person = source->Root().Find<BasicNPC>())
                people[source->Name()] = &engine::Instantiate(*person);
    }

    // Puts the script under one heading, A, and takes the first graph that comes of it. The
    // profile is shared by all scripts, so its variables are cleared before each.
    std::unique_ptr<DialogueGraph> Written(const std::string& script) {
        profile.ReplaceVariable.clear();
        return std::move(ReadTalkScript("== A\n" + script, {"A.talk", "A"}, profile)[0].graph);
    }
};

TEST_F(PeopleContent, NoPathOfAnyGraphHasATrap) {
    const auto graphs = catalogue.WithLabels<DialogueGraph>({"People"});
    // Without a lower bound, a wrong label would find no graphs and the test would pass idly.
    ASSERT_GE(graphs.size(), 20u);
    for (const DialogueGraph* graph : graphs) {
        SCOPED_TRACE(graph->Key());
        // Must hold before the lookup below, because operator[] would add a null person for an
        // unknown name.
        ASSERT_TRUE(people.contains(graph->Host()));
        EXPECT_THAT(TalkCheck::Of(*graph, *people[graph->Host()]), IsEmpty());
    }
}

TEST_F(PeopleContent, OldGuPaintsEverySkinAndEveryPlainLookAndAsksForItsPrice) {
    std::set<uint32_t> painted, known;
    const auto& talk = catalogue.Load<DialogueGraph>("People/Talks/OldGu/Paint");
    for (const auto* event : talk.NodesOf<GraphSpace::EventNode>())
        painted.insert(uint32_t(event->EventValue.at(0).intValue));
    using ZoDirovu::Data::SkinData, ZoDirovu::Data::SkinDatabase;
    for (const auto& [gear, skins] : catalogue.Load<SkinDatabase>("SkinGroup/Database").Datas) {
        // The gear's own id counts beside those of its skins, so the talk must offer both; a
        // painted id that the database doesn't know fails the test too.
        known.insert(gear);
        for (uint32_t skin : skins.Keys()) {
            known.insert(skin);
            EXPECT_NO_THROW(UIManager::Instance()->OpenCommonConfirmPanel(
                SkinData::GetUnlockCondition(gear, skin), {}, "是", {}, "否", false))
                << skin;
        }
    }
    EXPECT_EQ(painted, known);
}

TEST_F(PeopleContent, EverybodyPlaysHisOwnGraphsAndHisClipsLeadSomewhere) {
    for (auto [name, person] : people) {
        SCOPED_TRACE(name);
        EXPECT_THAT(person->MyAnimator->FindFaults(), IsEmpty());
        // The lambda captures nothing; the person reaches it through the untyped owner pointer,
        // hence the cast back to BasicNPC**. Refs to things other than graphs are skipped.
        person->Class().ForEachRef(person, &person, [](void* owner, engine::UntypedRef& ref) {
            if (const auto* graph = dynamic_cast<DialogueGraph*>(ref.identity.Find()))
                EXPECT_EQ(graph->Host(), (*static_cast<BasicNPC**>(owner))->Object().Name());
        });
    }
}

TEST_F(PeopleContent, TrapsInScriptsAreFound) {
    const std::string hasNotGiven = "ask NPCMikoCheckCompleteThisTime\n = True\n  end\n = False\n";
    const std::string canPay = "ask NPCMikoCheckCost\n = False\n  end\n = True\n";
    const std::string pays = "do NPCMikoGainCurrency\n";
    // No comes first because a held key takes the first option; only a later one counts as
    // consent.
    const std::string offer = "* No\n end\n* Yes\n";
    // A talk without faults serves as the control: not given yet, agreed, able to pay, paid once,
    // and 50 and 10 are both among Miko's amounts.
    EXPECT_THAT(TalkCheck::Of(*Written(hasNotGiven + offer + canPay + pays + "A: 50 for 10"),
                              *people["Miko"]),
                IsEmpty());

    // A script may break further rules beside the one it is written for, so the text only has to
    // be among the faults. Where NPCMikoCheckCost is asked without an end, True and False both run
    // on to the payment, and the way with False gives the fault.
    const std::tuple<const char*, std::string, const char*> traps[] = {
        {"Miko", "", "leads nowhere"},
        {"Miko", "do Roll", "is never heard"},
        {"Tester", "do LeaveAndActiveRoomEvent", "is never heard"},
        {"Miko", "ask NPCMikoCheckCash\n = True\n = False", "is never answered"},
        {"Merchant", "ask WelcomeOrSaleOut\n = True\n = False", "is never answered"},
        {"Miko", "ask NPCMikoCheckCost\n = true\n = False", "needs True and False"},
        {"Merchant", "ask DecideMerchantWelcomeTip\n = A\n = B\n = C", "needs four answers"},
        {"Rookie", "with \"WaitCallback\": true\ndo ShowArmsDealer", "waits for ever"},
        {"Rookie", "do ShowArmsDealer\nA: Bye", "must come last"},
        {"Tester", "do LeaveAndActiveCURoomEvent\nA: Bye", "must come last"},
        {"RandomSmith", offer + "do IntoWork", "names no kind"},
        {"Miko", "label a\n" + canPay + "goto a", "circle without a line"},
        {"Miko", offer + canPay + pays, "is not behind NPCMikoCheckCompleteThisTime"},
        {"Miko", hasNotGiven + offer + "ask NPCMikoCheckCost\n = True\n = False\n" + pays,
         "is not behind NPCMikoCheckCost"},
        {"Miko", hasNotGiven + canPay + "* Yes\n " + pays + "* No", "is paid by a held key"},
        {"Miko", hasNotGiven + "label a\n" + offer + canPay + pays + "A: More?\ngoto a",
         "is paid twice"},
        {"CannonOperator", offer + "do AddRandomBombPAbToPlayer", "behind the cannon's check"},
        {"Miko", "A: Only <color=#F6C544>45</color> data", "names a wrong 45"},
        {"Miko", "with \"Dialogue\": [\"Hello\"]\nA: Hello", "has no words"},
    };
    for (const auto& [person, script, fault] : traps)
        EXPECT_THAT(TalkCheck::Of(*Written(script), *people.at(person)), Contains(HasSubstr(fault)))
            << script;
}

// No script can be written like these.
TEST_F(PeopleContent, TrapsInPlainGraphsAreFound) {
    // The port must be the one that StartNode follows: the second trap writes it as Output and so
    // leads nowhere.
    const std::string start = R"({"is": "StartNode", "m_name": "Start",
                                  "m_outputs": [{"port": "Ouput", "to": "A"}]},)";
    const std::pair<std::string, const char*> traps[] = {
        {start + R"({"is": "StartNode", "m_name": "A"})", "there is not one start"},
        {R"({"is": "StartNode", "m_name": "Start", "m_outputs": [{"port": "Output", "to": "A"}]},
            {"is": "DialogueNode", "m_name": "A"})",
         "leads nowhere"},
        {start + R"({"is": "OptionNode", "m_name": "A", "Option": [{"Text": "<$a>"}]})",
         "has a loose option"},
        {start + R"({"is": "ReceiveFromCode", "m_name": "A", "EventName": "NPCMikoCheckCost",
                     "ValueForCheck": [{"Value": "True"}, {"Value": "False"}]})",
         "has a loose answer"},
    };
    for (const auto& [nodes, fault] : traps) {
        DialogueGraph graph;
        const std::string all = R"([{"is": "ProfileNode", "m_name": "Profile"},)" + nodes + "]";
        engine::ReadRecord(graph, {{"m_nodes", engine::Json::parse(all)}});
        // The fixture's profile is set by hand, for the JSON gives none and the checker needs it
        // to read a line or an option.
        static_cast<GraphSpace::ProfileNode&>(*graph.Find("Profile")).dialogueProfile = &profile;
        graph.OnLoaded();
        EXPECT_THAT(TalkCheck::Of(graph, *people["Miko"]), Contains(HasSubstr(fault))) << nodes;
    }
}

} // namespace
