/*
 * Plays a dialogue graph in the speech bubble, driven by events. CorvalaNext is the one way
 * forward: by the state it starts the graph, skips the typing, or goes on after a pause. Step
 * moves the graph to its next node and enters it as a line or as options, and OnFrame types the
 * line or waits for a called node. A typed line pauses until the next event, and options pause
 * until one is chosen. TalkingManager raises the same events from the keyboard.
 */
#include "npc/dialogue/text_player.h"

#include "actors/player/player.h"
#include "engine/audio/sound_clip.h"
#include "engine/input/input.h"
#include "engine/tween/curve.h"
#include "game/audio/audio_manager.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"
#include "npc/dialogue/dialogue_graph.h"
#include "npc/dialogue/dialogue_profile.h"
#include "npc/dialogue/event_center.h"
#include "npc/dialogue/speech_bubble.h"
#include "npc/dialogue/support_singletons.h"
#include "npc/dialogue/talk_events.h"
#include "npc/dialogue/text_effects.h"
#include "ui/widgets/custom_button.h"

using CorvalaSupport::EventCenter;
using engine::SceneObject;
using GraphSpace::DialogueGraph;
using GraphSpace::DialogueNode;
using GraphSpace::OptionNode;

static constexpr float k_lineVolume = 0.35f;
static constexpr float k_optionVolume = 0.6f;
static constexpr double k_optionInterval = 0.1;
static constexpr float k_cameraGlide = 0.2f;

static SceneObject* PlayersMecha() {
    return Player::Current() ? &Player::Current()->Object() : nullptr;
}

void Corvala::Describe(engine::Fields<Corvala>& fields) {
    fields.Add<&Corvala::m_bubble, &Corvala::dialogueProfile, &Corvala::Language,
               &Corvala::TypingSpeed, &Corvala::SkippingTypingSpeed, &Corvala::ConvertHalfToFull,
               &Corvala::AllowCameraFollow, &Corvala::VertexCurve>();
}

void Corvala::OnFirstFrame() {
    // The speeds are handed over once, so later changes to these two fields do not reach the
    // typing.
    m_typing.TypingSpeed = TypingSpeed;
    m_typing.SkippingTypingSpeed = SkippingTypingSpeed;

    using namespace TalkEvent;
    auto& center = EventCenter::GetInstance();
    center.AddEventListener<DialogueGraph*>(k_play, this, [this](auto* g) { StartTalking(g); });
    center.AddEventListener(k_next, this, [this] { CorvalaNext(); });
    center.AddEventListener(k_finished, this, [this] { FinishTalking(); });
    center.AddEventListener(k_stop, this, [this] { StopTalking(); });
    center.AddEventListener<std::string>(k_changeLanguage, this,
                                         [this](const auto& code) { ChangeLanguage(code); });
    center.AddEventListener<int>(k_optionSelect, this, [this](int i) { OptionSelect(i); });
    center.AddEventListener<int>(k_optionHover, this, [this](int i) { OptionHover(i); });
    center.AddEventListener(k_optionUp, this, [this] { OptionUp(); });
    center.AddEventListener(k_optionDown, this, [this] { OptionDown(); });
}

// ---- From node to node

void Corvala::StartTalking(DialogueGraph* graph) {
    // Playing the graph that is already running only takes it a step further, as the next event
    // does. One that has finished starts anew, because its state is off.
    if (dialogueGraph != graph) StopTalking();
    dialogueGraph = graph;
    CorvalaNext();
}

void Corvala::CorvalaNext() {
    if (!dialogueGraph) return;
    switch (state) {
    case STATE::OFF:
        dialogueGraph->SetStartPoint(Language);
        return Step(0);
    case STATE::TYPING:
        // Only a line can be hurried. While an event or a check is at work the call does nothing.
        if (current == Current::Dialogue) m_typing.Skip();
        return;
    case STATE::PAUSED:
        return GoOn();
    }
}

void Corvala::GoOn() {
    m_bubble->ShowNextIcon(false);
    if (current == Current::Option) {
        // The voice is that of the current node, so it must sound before the step leaves it.
        Sound(GetCurVoice(), k_optionVolume);
        // Options that are still appearing cannot be chosen yet. The state stays paused, so a
        // later call can choose.
        if (IsOptionShowing()) return;
        m_bubble->RemoveOptions();
        Step(m_optionIndex);
    } else if (m_typing.IsWaiting()) {
        // The pause was inside the line, so the same line types on and the graph stays where it
        // is.
        m_typing.Resume();
        state = STATE::TYPING;
    } else
        Step(0);
}

void Corvala::Step(int option) {
    // While the graph's listeners are at work, nothing that they do can take the same step again.
    state = STATE::TYPING;
    current = Current::Event;
    // A listener may end this talk, and even begin another, before Continue returns. The state
    // could then look the same as before, but the count differs, and the graph may be gone.
    const int talksEnded = m_talksEnded;
    dialogueGraph->Continue(option);
    if (talksEnded != m_talksEnded) return;

    if (const auto* line = dialogueGraph->CurrentAs<DialogueNode>())
        EnterLine(*line);
    else if (const auto* options = dialogueGraph->CurrentAs<OptionNode>())
        EnterOptions(*options);
    else if (dialogueGraph->CurrentAs<GraphSpace::ReceiveFromCode>())
        current = Current::ReceiveFromCode;
    else if (!dialogueGraph->Current()) // it has no start
        EventCenter::GetInstance().EventTriggered(TalkEvent::k_finished);
}

void Corvala::OnFrame() {
    // While typing there is always a graph, since StopTalking switches off before it lets go of
    // it.
    if (state != STATE::TYPING) return;
    if (const auto* line = dialogueGraph->CurrentAs<DialogueNode>())
        Type(*line);
    else if (const auto* call = dialogueGraph->CurrentAs<GraphSpace::CallingNode>();
             call && !call->IsWaiting())
        Step(0);
}

// The graph is kept, so the same talk can be played again from its start. StopTalking also lets go
// of it.
void Corvala::FinishTalking() {
    state = STATE::OFF;
    m_talksEnded++;
    m_optionsAppearing.Stop();
    m_characterAnimation.Stop();
    // Forgotten so that the next talk moves the camera even to the same speaker.
    m_cameraTarget = nullptr;
    m_bubble->Close();
}

void Corvala::StopTalking() {
    if (state != STATE::OFF) m_typing.ResetSpeedAndVolume(); // their closing tags will never come
    FinishTalking();
    // The graph is let go before it is stopped, so a listener that asks for the next step then
    // finds nothing to continue.
    if (const auto graph = std::exchange(dialogueGraph, nullptr)) graph->Stop();
}

// ---- Lines

ParsedLine Corvala::LoadContent(const std::string& written) const {
    return ParseLine(ConvertHalfToFull ? WithHalfWidthMarks(written) : written,
                     dialogueProfile.Get(), Language);
}

void Corvala::EnterLine(const DialogueNode& node) {
    current = Current::Dialogue;
    const ParsedLine line = LoadContent(node.Dialogue.empty() ? "" : node.Dialogue[node.curIndex]);
    m_typing.Begin(line);

    SceneObject* speaker = FindPerson(node.TalkingPerson);
    if (!speaker && node.CameraFollow && AllowCameraFollow && CameraManager::Find())
        engine::LogWarning("Couldn't Find Talking Person");
    // Without the speaker in the scene the bubble turns to the player's mecha, and the line is
    // still read.
    TurnTo(speaker ? speaker : PlayersMecha(), node.CameraFollow);

    m_bubble->ShowLine(line.text, node.Width, node.TalkingPerson == dialogueGraph->Host());
    // The bubble gets the whole text first and then hides it, so its characters can appear one by
    // one without changing the layout.
    m_bubble->Line().SetVisibleCount(0);
    m_bubble->SetShown(node.ShowBubble);
    // Two animations on one label would undo each other's corners at every step.
    m_characterAnimation.Stop();
    m_characterAnimation = Start(AnimateCharacters(&m_bubble->Line(), line, *VertexCurve));
    // A recording for the whole line sounds once here. One that is played per character is left to
    // Type.
    if (!node.PlayPerChar) Sound(node.Audio.Get(), k_lineVolume);
    // This comes last, because a listener may stop the talk and close the bubble that was set up
    // above.
    AnnounceLine(node);
}

// For whatever in the scene wants to make a face, or turn round.
void Corvala::AnnounceLine(const DialogueNode& node) {
    auto& center = EventCenter::GetInstance();
    const std::string person = "Corvala." + node.TalkingPerson;
    // A person "Smith" with the expression "Happy" raises "Corvala.Smith.Happy". The facing is
    // then added to the name both without and with the expression, so a listener can choose how
    // exact to be.
    const std::string expression = person + "." + node.Expression;
    center.EventTriggered("Corvala.NextDialogue");
    center.EventTriggered(expression);
    for (const std::string& who : {person, expression}) {
        const std::string turn = fmt::format("{}.{}", who, engine::NameOf(node.Facing));
        if (node.Facing == GraphSpace::FacingDirection::FacingPerson)
            center.EventTriggered(turn, node.FacingPerson);
        else
            center.EventTriggered(turn);
    }
}

void Corvala::Type(const DialogueNode& node) {
    const auto [heard, shake] = m_typing.Advance(FrameTime());
    m_bubble->Line().SetVisibleCount(m_typing.VisibleCount());
    if (shake) m_bubble->Shake(shake->value, shake->seconds);
    // Several characters in one frame make one sound.
    if (heard > 0 && node.PlayPerChar) Sound(node.Audio.Get(), k_lineVolume);
    // The voice speaks when the line has no sound of its own, or when it is wanted besides it.
    if (heard > 0 && (!node.Audio || node.PlayTyping)) Sound(GetCurVoice(), k_lineVolume);

    if (!m_typing.IsDone() && !m_typing.IsWaiting()) return;
    // Paused both in the middle of a line and at its end. GoOn tells them apart by asking whether
    // the typing is waiting.
    state = STATE::PAUSED;
    m_bubble->ShowNextIcon(true);
}

// ---- Options

// The last line stays in the bubble: it is the question.
void Corvala::EnterOptions(const OptionNode& node) {
    state = STATE::PAUSED;
    current = Current::Option;
    m_optionIndex = 0;
    TurnTo(PlayersMecha(), node.CameraFollow);
    // Room is made for all of them before the first one comes.
    m_bubble->MakeRoomForOptions(int(node.GetOptions().size()), node.Width);
    m_bubble->SetShown(true);
    m_optionsAppearing = Start(ShowOptions(&node));
}

engine::Routine Corvala::ShowOptions(const OptionNode* node) {
    for (int index = 0; const GraphSpace::OptionClass& option : node->GetOptions()) {
        // The pause comes before each option, so the third one appears after 0.3 seconds.
        co_await engine::Seconds(k_optionInterval);
        CustomButton& entry = m_bubble->AddOption(LoadContent(option.Text).text);
        // The index is captured by value, as the counter has moved on by the time the button is
        // used.
        entry.OnPointerEnterEvent_Confirm.Connect(this, [this, index] { OptionHover(index); });
        entry.OnClicked.Connect(this, [this, index] { OptionSelect(index); });
        // Set again after each option, so that the new button also shows whether it is the chosen
        // one.
        m_bubble->Highlight(m_optionIndex);
        Sound(GetCurVoice(), k_optionVolume);
        index++;
    }
}

void Corvala::OptionHover(int index) {
    // An index that has no option, also one that has not appeared yet, falls back to the first.
    m_optionIndex = index >= 0 && index < std::ssize(m_bubble->Options()) ? index : 0;
    m_bubble->Highlight(m_optionIndex);
}

void Corvala::OptionSelect(int index) {
    // The choice is stored first, because GoOn takes the option from it.
    OptionHover(index);
    CorvalaNext();
}

void Corvala::MoveHighlight(int by) {
    const int count = int(m_bubble->Options().size());
    if (count == 0) return;
    // The count is added because a remainder can be negative: from the first of three, one up is
    // (0 - 1 + 3) % 3 = 2, the last. Without options the division would be by zero, hence the
    // return above.
    OptionHover((m_optionIndex + by + count) % count);
    Sound(GetCurVoice(), k_optionVolume);
}

// ---- Speakers

SceneObject* Corvala::FindPerson(const std::string& name) const {
    // The host is known already, so an object of the same name elsewhere in the scene is not taken
    // for him.
    if (m_host && name == dialogueGraph->Host()) return m_host.Get();
    return name == "Player" ? PlayersMecha() : engine::World::Current().FindObject(name);
}

void Corvala::TurnTo(SceneObject* speaker, bool withCamera) {
    // The second one is the partner: the player's mecha while the host speaks, and the host for
    // everybody else.
    m_bubble->Follow(speaker, m_host == speaker ? PlayersMecha() : m_host.Get());
    CameraManager* cameras = CameraManager::Find();
    if (!speaker || !withCamera || !AllowCameraFollow || !cameras) return;
    // Several lines by the same speaker move the camera once, so it does not set off again with
    // each line.
    if (std::exchange(m_cameraTarget, speaker) == speaker) return;

    CameraController& camera = *cameras->MainCameraController();
    camera.MoveToAssignedPos(speaker->Position() + camera.PosOffset(), k_cameraGlide);
}

// The options have the voice of the profile's first speaker.
engine::SoundClip* Corvala::GetCurVoice() const {
    if (!dialogueProfile) return nullptr;
    const auto& people = dialogueProfile->TalkingPerson;
    if (const auto* line = dialogueGraph->CurrentAs<DialogueNode>()) {
        // A speaker who is not in the profile, or has no voice there, gets the default one.
        for (const TalkingPersonClass& person : people)
            if (person.Name == line->TalkingPerson && person.Voice) return person.Voice.Get();
    } else if (!people.empty() && people.front().Voice)
        return people.front().Voice.Get();
    return dialogueProfile->DefaultVoice.Get();
}

void Corvala::Sound(engine::SoundClip* clip, float usualVolume) const {
    if (!clip) return;
    // A volume set by the line's tags replaces the usual one. The player's settings are multiplied
    // in here, since AudioMgr does not know them: 0.35 at rates of 0.5 and 0.8 gives 0.14.
    float volume = m_typing.VolumeOr(usualVolume);
    if (const AudioManager* audio = AudioManager::Find())
        volume *= audio->GlobalVolRate() * audio->SEVolRate();
    CorvalaSupport::AudioMgr::GetInstance().PlayAudio(*clip, volume, false);
}

// ---- TalkingManager

void TalkingManager::Describe(engine::Fields<TalkingManager>& fields) {
    fields.Add<&TalkingManager::Graph>();
}

void TalkingManager::OnFrame() {
    const auto& input = engine::World::Current().Get<engine::Input>();
    auto& center = EventCenter::GetInstance();
    // Pressing it again during the talk goes on with it, because the graph is the same.
    if (input.IsPressed("E")) center.EventTriggered(TalkEvent::k_play, Graph.Get());
    // Up wins when both directions are pressed in one frame, so the highlight moves by one at
    // most.
    if (input.IsPressed("W") || input.IsPressed("Up"))
        center.EventTriggered(TalkEvent::k_optionUp);
    else if (input.IsPressed("S") || input.IsPressed("Down"))
        center.EventTriggered(TalkEvent::k_optionDown);
    if (input.IsPressed("P")) center.EventTriggered(TalkEvent::k_stop);
}
