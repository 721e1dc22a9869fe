/*
 * Explores a dialogue graph by depth-first recursion and gathers faults as texts. Walk sends each
 * kind of node to its own method, which judges the node and walks on with a Way, the part of the
 * past that later rules need. Ways are passed by value, so branches don't disturb each other,
 * while m_walked, m_events and m_faults are shared by the whole walk. The person supplies the
 * known checks and events, and the authored amounts that numbers in the texts are held against.
 */
#pragma once

#include "engine/testing/authored.h"
#include "npc/basic_npc.h"
#include "npc/dialogue/dialogue_graph.h"
#include "npc/dialogue/dialogue_profile.h"
#include "npc/dialogue/line_parser.h"
#include "npc/dungeon/merchant.h"
#include "npc/dungeon/tester.h"

#include <fmt/format.h>
#include <set>

// Walks every path of a graph as that person would play it, and finds what could hold the player,
// cheat him or tell him a wrong price.
class TalkCheck {
public:
    using Faults = std::set<std::string>;

    static Faults Of(const GraphSpace::DialogueGraph& graph, BasicNPC& person) {
        TalkCheck check(graph, person);
        check.WalkFromTheStart();
        return check.m_faults;
    }

private:
    using Node = GraphSpace::Node;
    using Answers = std::map<std::string, std::string>; // by the name of their check

    // What an event asks of its place in a graph.
    struct Rule {
        bool costs = false;  // money, hit points or a debuff
        bool isLast = false; // it opens a window, or starts a follow-up or a quest
        Answers behind = {};
    };

    // An event that isn't listed gets isLast, so it must end the talk. That is why Paint has an
    // empty entry: without it, a node after Paint would be a fault.
    static Rule RuleOf(const std::string& event) {
        static const std::map<std::string, Rule> k_rules{
            {"CheckMoneyToStartCannon", {.costs = true, .isLast = true}},
            {"AddRandomBombPAbToPlayer", {.costs = true}},
            {"Roll",
             {.costs = true,
              .behind = {{"StrangeMerchantCheckCash", "True"},
                         {"StrangeMerchantCheckComplete", "False"}}}},
            {"NPCEngineerShowAdvAdjustPanel",
             {.isLast = true, .behind = {{"NPCEnignnerCheckIfComplete", "False"}}}},
            {"NPCShieldBlackSmithAddShield",
             {.costs = true,
              .behind = {{"NPCShieldBlackSmithCheckCash", "True"},
                         {"NPCShieldBlackSmithIsTraded", "False"}}}},
            {"NPCWeaponSellerGetWeapon",
             {.costs = true, .behind = {{"NPCWeaponSellerCheckIfWeaponExist", "True"}}}},
            {"NPCCurseBoxGainCurrency", {.costs = true}},
            {"NPCMikoGainCurrency",
             {.costs = true,
              .behind = {{"NPCMikoCheckCost", "True"}, {"NPCMikoCheckCompleteThisTime", "False"}}}},
            {"NPCEvilStatueGetAbility",
             {.costs = true,
              .isLast = true,
              .behind = {{"NPCEvilStatueCheckCompleteThisTime", "False"}}}},
            {"IntoWork", {.costs = true, .isLast = true}},
            {"FinalBuild", {.costs = true, .isLast = true}},
            {"Paint", {}}, // asks before it costs anything
        };
        const auto found = k_rules.find(event);
        return found != k_rules.end() ? found->second : Rule{.isLast = true};
    }

    // All that matters of the way to a node.
    struct Way {
        Answers answers;
        bool hasAgreed = false; // the last option taken was not the first
        bool hasPaid = false;
        // Emptied by a spoken line; meeting a node that is still in it means a circle without one.
        std::set<const Node*> sinceLastWord;

        // Gives m_walked its order. Nodes compare by address, which is enough to tell them apart.
        auto operator<=>(const Way&) const = default;
    };

    TalkCheck(const GraphSpace::DialogueGraph& graph, BasicNPC& person)
        : m_graph(graph), m_person(person) {}

    void Expect(bool holds, const Node& node, std::string_view otherwise) {
        if (!holds) m_faults.insert(fmt::format("{}: {}", node.Name(), otherwise));
    }

    bool HasField(std::string_view name) const { return m_person.Class().FindField(name); }
    bool IsTheGraph(std::string_view field) const {
        return HasField(field) && engine::Authored<BasicNPC::Graph>(m_person, field) == &m_graph;
    }

    // With no start or several, the check stops at that one fault, since it wouldn't know where to
    // begin.
    void WalkFromTheStart() {
        const auto starts = m_graph.NodesOf<GraphSpace::StartNode>();
        if (starts.size() != 1) return void(m_faults.insert("there is not one start"));

        const Node* first = starts[0]->Next(GraphSpace::StartNode::k_port);
        Expect(GraphSpace::DialogueGraph::IsVaildNodeForMoveNext(first), *starts[0],
               "leads nowhere");
        // Thanks4Buying begins as agreed, so an event that costs may follow there without an
        // option before it.
        Walk(first, {.hasAgreed = IsTheGraph("Thanks4Buying")});
        // Comes after the walk, because only then is m_events complete.
        if (IsTheGraph("MainDia") || IsTheGraph("BuyingLoop"))
            Expect(m_events.contains("CheckMoneyToStartCannon"), *starts[0], "sells nothing");
    }

    void Walk(const Node* node, Way way) {
        // Ends the recursion: the same node with the same way has nothing new to show. With
        // another way it is walked again, and so a loop back to a payment is found: hasPaid is
        // false on the first arrival and true on the next.
        if (!node || !m_walked.emplace(node, way).second) return;
        if (!way.sinceLastWord.insert(node).second)
            return Expect(false, *node, "lies on a circle without a line");

        if (const auto* lines = dynamic_cast<const GraphSpace::DialogueNode*>(node)) {
            for (const std::string& line : lines->Dialogue) Read(*node, line);
            // A line breaks the circle, so nodes from before it may be met again.
            way.sinceLastWord.clear();
            Walk(node->Next("Output"), way);
        } else if (const auto* options = dynamic_cast<const GraphSpace::OptionNode*>(node))
            Choose(*options, way);
        else if (const auto* check = dynamic_cast<const GraphSpace::ReceiveFromCode*>(node))
            Ask(*check, way);
        else if (const auto* event = dynamic_cast<const GraphSpace::EventNode*>(node))
            Raise(*event, way);
    }

    // Options are no line: a held key would go round for ever.
    void Choose(const GraphSpace::OptionNode& node, Way way) {
        for (size_t i = 0; i < node.Option.size(); i++) {
            Read(node, node.Option[i].Text);
            const Node* next = node.Next(fmt::format("Option {}", i));
            Expect(next, node, "has a loose option");
            // Set anew for each option: 0 takes away an agreement given earlier, 1 and above give
            // one.
            way.hasAgreed = i > 0;
            Walk(next, way);
        }
    }

    void Ask(const GraphSpace::ReceiveFromCode& node, Way way) {
        const std::string& name = node.EventName;
        // WelcomeOrSaleOut counts as unanswered even for a person who lists it.
        Expect(std::ranges::count(m_person.KnownChecks(), name) && name != "WelcomeOrSaleOut", node,
               "is never answered");

        std::multiset<std::string> values;
        for (const auto& value : node.ValueForCheck) values.insert(value.Value);
        // Checks other than these two need exactly True and False, in either order: "true" fails,
        // and so does a third answer. AddTalkCount is free in its answers.
        if (name == "DecideMerchantWelcomeTip")
            Expect(values.size() == MerchantNPC::k_welcomeTips, node, "needs four answers");
        else if (name != "AddTalkCount")
            Expect(values == decltype(values){"True", "False"}, node, "needs True and False");

        // Answer i leaves by output i. With fewer outputs than answers, next is null, which is
        // noted as a fault and ends that branch.
        for (size_t i = 0; i < values.size(); i++) {
            const Node* next =
                i < node.Outputs().size() ? node.Next(node.Outputs()[i].port) : nullptr;
            Expect(next, node, "has a loose answer");
            way.answers[name] = node.ValueForCheck[i].Value;
            Walk(next, way);
        }
    }

    void Raise(const GraphSpace::EventNode& node, Way way) {
        const std::string& name = node.EventName;
        m_events.insert(name);
        Expect(m_person.As<AWCTesterNPC>() ? name == "LeaveAndActiveCURoomEvent"
                                           : std::ranges::count(m_person.KnownEvents(), name),
               node, "is never heard");
        Expect(!node.WaitCallback, node, "waits for ever");
        Expect(name != "IntoWork" || !node.EventValue.empty(), node, "names no kind");
        Expect(name != "AddRandomBombPAbToPlayer" || IsTheGraph("Thanks4Buying"), node,
               "is not behind the cannon's check");

        const Rule rule = RuleOf(name);
        const Node* next = node.Next("Output");
        Expect(!rule.isLast || !next, node, "must come last");
        // A check that wasn't asked on this way has no entry; operator[] makes it an empty string,
        // which matches no demanded answer.
        for (const auto& [check, answer] : rule.behind)
            Expect(way.answers[check] == answer, node, "is not behind " + check);
        if (rule.costs) {
            Expect(way.hasAgreed, node, "is paid by a held key");
            // exchange gives the old value and leaves true: the first payment passes, and a second
            // on the same way is a fault.
            Expect(!std::exchange(way.hasPaid, true), node, "is paid twice");
        }
        Walk(next, way);
    }

    // ---- Words

    void Read(const Node& node, const std::string& written) {
        const DialogueProfile& profile = *m_graph.GetProfile();
        const std::set<int> terms = TermsOfTheDeal();
        for (const std::string& language : profile.Language) {
            const std::string text = ParseLine(written, &profile, language).text;
            // Plain words such as Hello fail even if they parse to text, for what is written has
            // to start with "<$". It must also yield text in each language of the profile.
            Expect(written.starts_with("<$") && !text.empty(), node, "has no words in " + language);
            if (terms.empty()) continue;
            for (int number : NumbersIn(text))
                Expect(terms.contains(number), node, fmt::format("names a wrong {}", number));
        }
    }

    // Whoever has any of these writes no other number in figures.
    std::set<int> TermsOfTheDeal() const {
        std::set<int> terms;
        for (const char* amount :
             {"CannonCost", "m_Cost", "m_cost", "m_CostNum", "m_GainNum", "Cost"})
            if (HasField(amount)) terms.insert(engine::Authored<int>(m_person, amount));
        // Shares are fractions that are compared as percent: 0.15 becomes 15. Rounding matters,
        // for a product just under a whole number would otherwise be cut one too low.
        for (const char* share : {"m_maxShieldAddend", "m_DmgPercent", "HPCostRate"})
            if (HasField(share))
                terms.insert(engine::RoundToInt(100 * engine::Authored<float>(m_person, share)));
        return terms;
    }

    static std::vector<int> NumbersIn(const std::string& text) {
        std::vector<int> numbers;
        // Tags are jumped over, so that digits in a colour such as #F6C544 don't count and only
        // the 45 between the tags does. An unclosed tag ends the search: find returns npos, and
        // nothing is found from there.
        for (size_t at = 0, length; (at = text.find_first_of("<0123456789", at)) != text.npos;)
            if (text[at] == '<')
                at = text.find('>', at);
            else {
                // length is how many characters were read, so 45 moves on by 2 and isn't read
                // again as 5.
                numbers.push_back(std::stoi(text.substr(at), &length));
                at += length;
            }
        return numbers;
    }

    const GraphSpace::DialogueGraph& m_graph;
    BasicNPC& m_person;
    std::set<std::pair<const Node*, Way>> m_walked;
    std::set<std::string> m_events;
    Faults m_faults;
};
