#pragma once

#include "engine/component.h"
#include "engine/routine.h"
#include "engine/scene_object.h"
#include "npc/dialogue/typing_clock.h"

class DialogueProfile;
class SpeechBubble;
namespace engine {
class Curve;
class SoundClip;
} // namespace engine
namespace GraphSpace {
class DialogueGraph;
class DialogueNode;
class OptionNode;
} // namespace GraphSpace

// Plays a graph in a speech bubble: types its lines with the speaker's voice, offers its options,
// and turns the camera to whoever has the word. It is driven through the event centre, by the names
// in talk_events.h.
class Corvala : public engine::Component {
public:
    enum class STATE { OFF, TYPING, PAUSED };
    enum class Current { Dialogue, Option, Event, ReceiveFromCode };

    static constexpr int k_order = -1; // hears of the end before those who may begin the next talk
    static void Describe(engine::Fields<Corvala>& fields);

    STATE State() const { return state; }
    bool IsAsking() const { return state != STATE::OFF && current == Current::Option; }
    bool IsOptionShowing() const { return m_optionsAppearing.IsRunning(); }
    int OptionIndex() const { return m_optionIndex; }
    SpeechBubble& Bubble() const { return *m_bubble; }

    void SetHost(engine::SceneObject* host) { m_host = host; } // see DialogueGraph::Host
    void ChangeLanguage(const std::string& language) { Language = language; }

    void StartTalking(GraphSpace::DialogueGraph* graph);
    void CorvalaNext(); // begins, skips, goes on or chooses, whichever is due
    void StopTalking();

    void OptionHover(int index);
    void OptionSelect(int index);
    void OptionUp() { MoveHighlight(-1); }
    void OptionDown() { MoveHighlight(1); }

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void GoOn();
    void Step(int option);
    void FinishTalking();

    void EnterLine(const GraphSpace::DialogueNode& node);
    void AnnounceLine(const GraphSpace::DialogueNode& node);
    void Type(const GraphSpace::DialogueNode& node);
    ParsedLine LoadContent(const std::string& written) const;

    void EnterOptions(const GraphSpace::OptionNode& node);
    engine::Routine ShowOptions(const GraphSpace::OptionNode* node);
    void MoveHighlight(int by);

    engine::SceneObject* FindPerson(const std::string& name) const;
    void TurnTo(engine::SceneObject* speaker, bool withCamera);
    engine::SoundClip* GetCurVoice() const;
    void Sound(engine::SoundClip* clip, float usualVolume) const;

    engine::Ref<SpeechBubble> m_bubble;
    engine::Ref<DialogueProfile> dialogueProfile;
    std::string Language = "en";
    float TypingSpeed = 30; // characters a second
    float SkippingTypingSpeed = 5000;
    bool ConvertHalfToFull = false;
    bool AllowCameraFollow = true;
    engine::Ref<const engine::Curve> VertexCurve; // the shape of a wave; it repeats

    engine::Ref<GraphSpace::DialogueGraph> dialogueGraph;
    STATE state = STATE::OFF;
    Current current = Current::Dialogue;
    int m_talksEnded = 0; // tells a step that its conversation has ended under its feet
    TypingClock m_typing;
    int m_optionIndex = 0;
    engine::RoutineHandle m_optionsAppearing, m_characterAnimation;
    engine::Ref<engine::SceneObject> m_host, m_cameraTarget;
};

// For trying a graph without the game around it: E plays, W and S choose, P stops.
class TalkingManager : public engine::Component {
public:
    static void Describe(engine::Fields<TalkingManager>& fields);
    void OnFrame() override;

private:
    engine::Ref<GraphSpace::DialogueGraph> Graph;
};
