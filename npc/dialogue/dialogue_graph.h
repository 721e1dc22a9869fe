#pragma once

#include "engine/content/graph.h"
#include "engine/signal.h"
#include "npc/dialogue/event_values.h"

#include <array>
#include <map>

class DialogueProfile;
namespace engine {
class SoundClip;
}

namespace GraphSpace {

using Node = engine::GraphNode;

// Where a conversation begins.
class StartNode : public Node {
public:
    static constexpr const char* k_port = "Ouput";

    static void Describe(engine::Fields<StartNode>& fields);
    Node* MoveNext();

    std::string Language;
};

enum class FacingDirection { Up, Down, Left, Right, FacingPerson };

// What somebody says, line by line. It leads on through "Output".
class DialogueNode : public Node {
public:
    static void Describe(engine::Fields<DialogueNode>& fields);
    std::string GetI18NId() const { return I18NID.empty() ? "Dialogue" : I18NID; }
    Node* MoveNext();

    std::string I18NID;
    std::string TalkingPerson;
    std::string Expression;
    FacingDirection Facing = FacingDirection::Up;
    std::string FacingPerson;
    float Width = 0; // 0 leaves it to the text player
    bool ShowBubble = true;
    bool CameraFollow = true;
    engine::Ref<engine::SoundClip> Audio; // in the place of the voice
    bool PlayPerChar = false;
    bool PlayTyping = false; // the voice is heard beside the clip
    std::vector<std::string> Dialogue;
    int curIndex = 0;
};

struct OptionClass {
    std::string Text;
    static void Describe(engine::Fields<OptionClass>& fields);
};

// What the player may answer. The first answer leads on through "Option 0".
class OptionNode : public Node {
public:
    static void Describe(engine::Fields<OptionNode>& fields);
    std::string GetI18NId() const { return I18NID.empty() ? "Option:" : I18NID; }
    const std::vector<OptionClass>& GetOptions() const { return Option; }
    Node* MoveNext(int index);

    std::string I18NID;
    bool CameraFollow = true;
    float Width = 0;
    std::vector<OptionClass> Option;
};

// A node that turns to the game, by a name in the event centre, and may wait for it.
class CallingNode : public Node {
public:
    static void Describe(engine::Fields<CallingNode>& fields);

    std::string GetBriefEvent() const;
    bool IsWaiting() const { return m_release.IsConnected(); }
    virtual void Trigger() = 0;
    virtual Node* MoveNext() = 0;
    void StopWaiting() { m_release.Disconnect(); }

    std::string EventName;

protected:
    const std::string& Guid();

    engine::ScopedConnection m_release;

private:
    std::string guid;
};

// Has the game do something: its listeners get EventValues. It leads on through "Output".
class EventNode : public CallingNode {
public:
    static void Describe(engine::Fields<EventNode>& fields);
    static void FinishThisNode(const EventValues& values);

    void Trigger() override;
    Node* MoveNext() override;

    bool WaitCallback = false;
    EventValues EventValue;
};

// Asks the game something: a listener gets ReceiveValues, and answers before it returns. Each
// value has an output, in the same order.
class ReceiveFromCode : public CallingNode {
public:
    static void Describe(engine::Fields<ReceiveFromCode>& fields);
    static void FinishThisNode(const ReceiveValues& values, int index);

    void Trigger() override;
    Node* MoveNext() override;

    ReceiveValues ValueForCheck;

private:
    void FinishWaiting(int answer);

    int index = 0;
};

class ProfileNode : public Node {
public:
    static void Describe(engine::Fields<ProfileNode>& fields);

    engine::Ref<DialogueProfile> dialogueProfile;
};

// Has no part in the play: a conversation that is led here is over.
class CommentNode : public Node {
public:
    static void Describe(engine::Fields<CommentNode>& fields);

    std::string Comment;
};

// A row of a table of translations.
struct DialogLanguage {
    std::string dialogName, idx, CN, EN, JP, IT, ES, POR, FR, KO;
};

// One conversation, and the place where it stands. A step that leads nowhere raises
// "Corvala.TalkingFinished". docs/people.md tells how to write one.
class DialogueGraph : public engine::Graph {
public:
    static void Describe(engine::Fields<DialogueGraph>& fields);
    static bool IsVaildNodeForMoveNext(const Node* node);

    // The speaker whose lines belong to the person who has started the conversation.
    const std::string& Host() const { return m_host; }
    DialogueProfile* GetProfile() const; // absent, with an error in the log

    Node* Current() const { return current; }
    template <class T> T* CurrentAs() const { return dynamic_cast<T*>(current); }
    template <class T> std::vector<T*> NodesOf() const {
        std::vector<T*> found;
        for (const auto& node : Nodes())
            if (auto* match = dynamic_cast<T*>(node.Get())) found.push_back(match);
        return found;
    }

    void SetStartPoint(std::string_view language); // nothing stays of an earlier conversation
    void Open();                                   // at the start of the profile's first language
    // One step, and on through the events and then the checks that follow it. The index is the
    // chosen option.
    void Continue(int index);
    void Stop(); // also from within one of its own events: nothing behind that one happens

    int ProfileUpdate(); // the number of profile nodes, 2 for more than one
    void UpdateI18NData(std::span<const DialogLanguage> rows);
    void ClearAll();

    void OnLoaded() override;

private:
    template <class Kind> bool PassAll();

    std::string m_host;
    ProfileNode* profileNode = nullptr;
    Node* current = nullptr;
    int m_run = 0;         // tells a step that its conversation has ended under its feet
    int m_callsInARow = 0; // since the last line or option
    std::map<std::string, std::array<std::string, 8>> m_idToI18NText;
    std::map<std::string, DialogueNode*> m_idToDialogNode;
    std::map<std::string, OptionNode*> m_idToOptionNode;
};

} // namespace GraphSpace
