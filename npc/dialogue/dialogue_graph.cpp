/*
 * Walks a conversation through its nodes, one step for each call of Continue. Open or
 * SetStartPoint puts the current node on a start, Continue asks that node where to go, and then
 * passes the events and after them the checks that follow, until it stands on something the player
 * has to see. Nodes reach the game through the event centre by name, and the end of a talk is
 * announced there too. Listeners run inside these calls and may stop the graph, so Stop changes a
 * run number that each step compares before it writes its result.
 */
#include "npc/dialogue/dialogue_graph.h"

#include "engine/audio/sound_clip.h"
#include "engine/base/log.h"
#include "npc/dialogue/dialogue_profile.h"
#include "npc/dialogue/event_center.h"
#include "npc/dialogue/talk_events.h"

namespace GraphSpace {

using CorvalaSupport::EventCenter;

// No conversation needs so many events and checks without a word between them.
static constexpr int k_mostCallsInARow = 100;

// The listeners are called before this returns, so the graph may have been stopped or started anew
// by the time the caller goes on.
static void RaiseFinished() { EventCenter::GetInstance().EventTriggered(TalkEvent::k_finished); }

// The guid makes the name differ from node to node, so letting go of one node doesn't release
// another that waits as well.
static std::string ReleaseEvent(const std::string& guid) { return "Corvala.FinishWait." + guid; }

// A missing node counts as an end, just like one that can't be played, such as a start or a
// comment. The caller then gets its own node back, or null if it passed null.
static Node* MoveOrFinish(Node* from, Node* to) {
    if (DialogueGraph::IsVaildNodeForMoveNext(to)) return to;
    RaiseFinished();
    return from;
}

// Works on a copy, so the authored values of the node stay as they are. An empty list gets one
// element, because FinishThisNode reads the guid from the first.
template <class Values> static Values WithGuid(Values values, const std::string& guid) {
    if (values.empty()) values.emplace_back();
    values.front().guid = guid;
    return values;
}

void EventValueClass::Describe(engine::Fields<EventValueClass>& fields) {
    using Self = EventValueClass;
    fields.Add<&Self::ValueType, &Self::intValue, &Self::floatValue, &Self::stringValue,
               &Self::boolValue>();
}

void ReceiveValueClass::Describe(engine::Fields<ReceiveValueClass>& fields) {
    fields.Add<&ReceiveValueClass::Value>();
}

void StartNode::Describe(engine::Fields<StartNode>& fields) {
    fields.Base<Node>();
    fields.Add<&StartNode::Language>();
}

Node* StartNode::MoveNext() {
    Node* next = MoveOrFinish(this, Next(k_port));
    // A start is no valid goal, so getting itself back can only mean that the talk has just been
    // finished for want of a next node.
    if (next == this) engine::LogWarning("Start Node isn't connected");
    return next;
}

void DialogueNode::Describe(engine::Fields<DialogueNode>& fields) {
    using Self = DialogueNode;
    fields.Base<Node>();
    fields.Add<&Self::I18NID, &Self::TalkingPerson, &Self::Expression, &Self::Facing,
               &Self::FacingPerson, &Self::Width, &Self::ShowBubble, &Self::CameraFollow,
               &Self::Audio, &Self::PlayPerChar, &Self::PlayTyping, &Self::Dialogue>();
}

Node* DialogueNode::MoveNext() {
    // With three lines the index goes 0, 1, 2 and the node keeps returning itself; the third call
    // reaches 3 and leaves. The index is put back first, so that a talk which returns here begins
    // with the first line again.
    if (++curIndex < std::ssize(Dialogue)) return this;
    curIndex = 0;
    return MoveOrFinish(this, Next("Output"));
}

void OptionClass::Describe(engine::Fields<OptionClass>& fields) {
    fields.Add<&OptionClass::Text>();
}

void OptionNode::Describe(engine::Fields<OptionNode>& fields) {
    using Self = OptionNode;
    fields.Base<Node>();
    fields.Add<&Self::I18NID, &Self::CameraFollow, &Self::Width, &Self::Option>();
}

Node* OptionNode::MoveNext(int index) {
    const std::string port = fmt::format("Option {}", index);
    // An output that exists but leads nowhere keeps the talk at the options. An index without an
    // output, such as 7 among four options, ends it.
    if (FindOutput(port) && !Next(port)) return this; // the options are offered again
    return MoveOrFinish(this, Next(port));
}

void CallingNode::Describe(engine::Fields<CallingNode>& fields) {
    fields.Base<Node>();
    fields.Add<&CallingNode::EventName>();
}

std::string CallingNode::GetBriefEvent() const {
    constexpr size_t k_longest = 14;
    // The search starts at the second character, so a line break in front doesn't leave the name
    // empty. Longer names are cut after 14 bytes: "TreasureChestOpen" becomes "TreasureChestO…".
    const std::string name = EventName.substr(0, EventName.find('\n', 1));
    return name.size() > k_longest ? name.substr(0, k_longest) + "…" : name;
}

// Counted, not drawn: the game's chance must not depend on who has been talked to.
const std::string& CallingNode::Guid() {
    // The counter is shared by the nodes of all graphs, and each node takes a number once, when
    // first asked. The first guid ends in 000000000001, the tenth in 00000000000a.
    static int made = 0;
    if (guid.empty()) guid = fmt::format("00000000-0000-4000-8000-{:012x}", ++made);
    return guid;
}

void EventNode::Describe(engine::Fields<EventNode>& fields) {
    fields.Base<CallingNode>();
    fields.Add<&EventNode::WaitCallback, &EventNode::EventValue>();
}

// For listeners of a waiting event: hand back the values as they came, since the first element
// carries the guid. An empty list makes at() throw.
void EventNode::FinishThisNode(const EventValues& values) {
    EventCenter::GetInstance().EventTriggered(ReleaseEvent(values.at(0).guid));
}

void EventNode::Trigger() {
    auto& center = EventCenter::GetInstance();
    if (!WaitCallback) return center.EventTriggered(EventName, EventValue);

    // Has to listen before the event is raised, because a listener may let go from within it; that
    // release would otherwise be lost and the node would wait on.
    m_release = center.AddEventListener(ReleaseEvent(Guid()), {}, [this] { StopWaiting(); });
    center.EventTriggered(EventName, WithGuid(EventValue, Guid()));
}

Node* EventNode::MoveNext() {
    // Returning itself makes PassAll halt here. The next Continue raises the event again, as the
    // node is still the current one.
    if (IsWaiting()) return this;
    Node* next = Next("Output");
    // Without any next node the position becomes null. With one that can't be played, the talk is
    // finished as well but stays on this event, and PassAll stops without raising it a second
    // time.
    return MoveOrFinish(next ? this : nullptr, next);
}

void ReceiveFromCode::Describe(engine::Fields<ReceiveFromCode>& fields) {
    fields.Base<CallingNode>();
    fields.Add<&ReceiveFromCode::ValueForCheck>();
}

// The index counts the outputs of the node from 0.
void ReceiveFromCode::FinishThisNode(const ReceiveValues& values, int index) {
    EventCenter::GetInstance().EventTriggered(ReleaseEvent(values.at(0).guid), index);
}

void ReceiveFromCode::Trigger() {
    auto& center = EventCenter::GetInstance();
    // Connected first, as in EventNode, since the answer arrives while the event is being raised.
    m_release = center.AddEventListener<int>(ReleaseEvent(Guid()), {},
                                             [this](int answer) { FinishWaiting(answer); });
    center.EventTriggered(EventName, WithGuid(ValueForCheck, Guid()));
}

void ReceiveFromCode::FinishWaiting(int answer) {
    // The first answer counts: after it nobody listens for another one.
    StopWaiting();
    index = answer;
}

Node* ReceiveFromCode::MoveNext() {
    if (IsWaiting()) return this;
    if (index < 0 || index >= std::ssize(Outputs())) {
        engine::LogError("{}: {} has no answer {}", Owner().Key(), EventName, index);
        return MoveOrFinish(this, nullptr);
    }
    Node* next = Next(Outputs()[index].port);
    // An answer whose output leads nowhere doesn't end the talk. It stands at the check, and the
    // next Continue asks again.
    return next ? MoveOrFinish(this, next) : this;
}

void ProfileNode::Describe(engine::Fields<ProfileNode>& fields) {
    fields.Base<Node>();
    fields.Add<&ProfileNode::dialogueProfile>();
}

void CommentNode::Describe(engine::Fields<CommentNode>& fields) {
    fields.Base<Node>();
    fields.Add<&CommentNode::Comment>();
}

void DialogueGraph::Describe(engine::Fields<DialogueGraph>& fields) {
    fields.Base<Graph>();
    fields.Add<&DialogueGraph::m_host>();
}

void DialogueGraph::OnLoaded() {
    Graph::OnLoaded();
    ProfileUpdate();
}

// The casts turn null into null, so a missing node is refused too. CallingNode covers events and
// checks alike.
bool DialogueGraph::IsVaildNodeForMoveNext(const Node* node) {
    return dynamic_cast<const DialogueNode*>(node) || dynamic_cast<const OptionNode*>(node) ||
           dynamic_cast<const CallingNode*>(node);
}

void DialogueGraph::SetStartPoint(std::string_view) {
    Stop();
    // The language isn't looked at: the last start in the list wins, and without one the position
    // stays null after Stop.
    for (StartNode* start : NodesOf<StartNode>()) current = start;
}

void DialogueGraph::Open() {
    // Unlike SetStartPoint this clears nothing. Without a profile, a language or a matching start
    // the position remains what it was.
    const DialogueProfile* profile = GetProfile();
    if (!profile || profile->Language.empty()) return;
    for (StartNode* start : NodesOf<StartNode>())
        if (start->Language == profile->Language.front()) current = start;
}

void DialogueGraph::Stop() {
    current = nullptr;
    // Tells a step that is still on the stack to give up. No end is announced here; whoever stops
    // the graph knows of it.
    m_run++;
    m_callsInARow = 0;
    for (DialogueNode* lines : NodesOf<DialogueNode>()) lines->curIndex = 0;
    for (CallingNode* call : NodesOf<CallingNode>()) call->StopWaiting();
}

void DialogueGraph::Continue(int index) {
    const int run = m_run;
    Node* next = current;
    if (auto* options = CurrentAs<OptionNode>())
        next = options->MoveNext(index);
    else if (auto* lines = CurrentAs<DialogueNode>())
        next = lines->MoveNext();
    else if (auto* start = CurrentAs<StartNode>())
        next = start->MoveNext();
    // MoveNext may have raised the end, and a listener may have stopped or restarted the graph.
    // Writing next now would bring the old talk back to life.
    if (run != m_run) return;

    // Asks about the node being left, so it must come before the assignment. The count goes on
    // across steps as long as they start at an event or a check.
    if (!CurrentAs<CallingNode>()) m_callsInARow = 0;
    current = next;
    // An event behind a check isn't raised in this step; the talk stands on it until the next
    // Continue.
    if (PassAll<EventNode>()) PassAll<ReceiveFromCode>();
}

// Whether the step goes on behind them.
template <class Kind> bool DialogueGraph::PassAll() {
    const int run = m_run;
    while (Kind* call = CurrentAs<Kind>()) {
        // The hundredth call still happens, the next one ends the talk. The count covers both
        // kinds, so a circle of events and checks is caught as well.
        if (++m_callsInARow > k_mostCallsInARow) {
            engine::LogError("{} goes round and round at {}", Key(), call->EventName);
            current = nullptr;
            RaiseFinished();
            return false;
        }
        call->Trigger();
        // If Trigger has ended the run, MoveNext must not be asked, as it could announce a second
        // end. The run is compared again afterwards because MoveNext can raise the end itself.
        Node* next = run == m_run ? call->MoveNext() : nullptr;
        if (run != m_run || next == call) return false;
        current = next;
    }
    return true;
}

DialogueProfile* DialogueGraph::GetProfile() const {
    if (!profileNode)
        engine::LogError("Didn't create a Profile Node yet");
    else if (!profileNode->dialogueProfile)
        engine::LogError("Didn't assign profile to Profile Node");
    return profileNode ? profileNode->dialogueProfile.Get() : nullptr;
}

int DialogueGraph::ProfileUpdate() {
    const auto profiles = NodesOf<ProfileNode>();
    // With none or several the former choice stays, which at first is null. The result is 0, 1 or
    // 2, so five nodes also give 2.
    if (profiles.size() == 1) profileNode = profiles.front();
    return std::min(int(profiles.size()), 2);
}

void DialogueGraph::UpdateI18NData(std::span<const DialogLanguage> rows) {
    const auto add = [](auto& map, const std::string& id, auto value) {
        if (!map.emplace(id, std::move(value)).second)
            throw std::invalid_argument(
                "An element with the same key already exists in the dictionary.");
    };
    // Only the node maps are rebuilt. The texts stay, so the same rows a second time throw unless
    // ClearAll came between. Nodes without an id share one default for their kind, so two such
    // nodes of a kind throw too.
    m_idToDialogNode.clear();
    m_idToOptionNode.clear();
    for (const DialogLanguage& row : rows)
        add(m_idToI18NText, row.idx,
            std::array{row.CN, row.EN, row.JP, row.IT, row.ES, row.POR, row.FR, row.KO});
    for (auto* node : NodesOf<DialogueNode>()) add(m_idToDialogNode, node->GetI18NId(), node);
    for (auto* node : NodesOf<OptionNode>()) add(m_idToOptionNode, node->GetI18NId(), node);
}

void DialogueGraph::ClearAll() {
    m_idToI18NText.clear();
    m_idToDialogNode.clear();
    m_idToOptionNode.clear();
}

} // namespace GraphSpace
