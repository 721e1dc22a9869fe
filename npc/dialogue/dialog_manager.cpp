/*
 * Runs one conversation at a time, turns taps and keys into events for it and gives control back
 * afterwards. StartNPCDialog stores the host and the graph and triggers TalkEvent::k_play, which
 * OnFrame triggers again for each tap; k_finished or k_stop leads to EndNPCDialog, which informs
 * the host through OnTalkEnd. The static methods reach the conversation through s_ins, so they
 * need a living manager. During a talk the player's actions and the following camera are held back
 * under the manager's own object.
 */
#include "npc/dialogue/dialog_manager.h"

#include "engine/drawing/picture.h"
#include "engine/input/input.h"
#include "engine/localization/localization.h"
#include "engine/ui/group.h"
#include "game/flow/level/main_level_scene.h"
#include "npc/dialogue/dialogue_graph.h"
#include "npc/dialogue/dialogue_profile.h"
#include "npc/dialogue/event_center.h"
#include "npc/dialogue/speech_bubble.h"
#include "npc/dialogue/talk_events.h"
#include "npc/dialogue/text_player.h"
#include "npc/dungeon/tester.h"
#include "ui/framework/window.h"
#include "ui/manager/ui_manager.h"

using CorvalaSupport::EventCenter;
using GraphSpace::EventValues;

// So that the press which ends a talk does not begin the next one.
static constexpr float k_endDiaWait = 0.1f;
static constexpr float k_closingTalkWait = 0.5f;
static constexpr float k_wayHomeWait = 1;

// Goes through the event instead of calling EndNPCDialog, so that whoever else listens for k_stop
// hears of it too.
static void BreakOffTalk() { EventCenter::GetInstance().EventTriggered(TalkEvent::k_stop); }

void DialogManager::Describe(engine::Fields<DialogManager>& fields) {
    using Self = DialogManager;
    fields.Add<&Self::m_textPlayer, &Self::m_view, &Self::EndDialog, &Self::EndIcon>();
}

void DialogManager::OnFirstFrame() {
    auto& center = EventCenter::GetInstance();
    center.AddEventListener(TalkEvent::k_finished, this, [this] { EndNPCDialog(); });
    center.AddEventListener(TalkEvent::k_stop, this, [this] { EndNPCDialog(); });
    center.AddEventListener<EventValues>("LeaveAndActiveCURoomEvent", this,
                                         [this](const auto&) { LeaveAndActiveCURoomEvent(); });
    center.AddEventListener<EventValues>("ContinueEnd", this, [this](const auto&) {
        // A second ContinueEnd replaces the first, so there is one way home and its wait counts
        // from the latest event.
        m_wayHome.Kill();
        m_wayHome = engine::Tween(this).Wait(k_wayHomeWait).Then([] {
            MainLevelScene::Instance()->BackToBornPlace(LeaveDungeonReason::Null);
        });
    });
    MainLevelScene::OnLeaveDungeon.Connect(this, [this](LeaveDungeonReason) {
        m_wayHome.Kill(); // there is another one already
        BreakOffTalk();
    });
    MainLevelScene::OnEnterSubLevel.Connect(this, BreakOffTalk);
    ChangeLang();
}

void DialogManager::ChangeLang() {
    const std::string& locale = engine::World::Current().Get<engine::Localization>().Selected();
    s_ins->m_textPlayer->ChangeLanguage(DialogueProfile::LanguageOf(locale));
}

// ---- Beginning and end

void DialogManager::StartNPCDialog(GraphSpace::DialogueGraph& graph, BasicNPC* startNPC,
                                   const engine::Picture* icon) {
    if (!s_ins) throw std::logic_error("there is no DialogManager to play " + graph.Key());
    DialogManager& self = *s_ins;
    self.m_textPlayer->StopTalking();
    while (self.m_IsInDialog) { // whoever hears of its end may begin another one
        // The flag is cleared before OnTalkEnd is called. If the host begins another talk there,
        // the flag is true again and the loop goes round once more.
        self.EndNPCDialog();
        self.m_textPlayer->StopTalking();
    }

    self.m_IsInDialog = true;
    self.m_StartNPC = startNPC;
    self.m_graph = &graph;
    self.m_tappingFinger.reset();
    // Makes OnFrame treat the next frame as the first one, even if this talk directly follows
    // another and the flag was still true.
    self.m_wasListening = false;
    self.m_isAxisReady = true;
    self.ToggleBans(false);
    ChangeNPCIcon(icon);
    self.m_textPlayer->SetHost(startNPC ? &startNPC->Object() : nullptr);
    // Triggered last, because a listener may at once ask for the host or write to the bubble.
    EventCenter::GetInstance().EventTriggered(TalkEvent::k_play, &graph);
}

// The closing talk has no host: IsTalking is false for every person while it runs, and no
// OnTalkEnd follows. EndDialog is read after the wait, and without one nothing happens.
void DialogManager::PlayEndDialog() {
    engine::Tween(this).Wait(k_closingTalkWait).Then([this] {
        if (EndDialog) StartNPCDialog(*EndDialog, nullptr, EndIcon.Get());
    });
}

void DialogManager::EndNPCDialog() {
    // One talk may be ended by both k_finished and k_stop; the second call finds the flag cleared
    // and returns, so the host hears of the end once.
    if (!std::exchange(m_IsInDialog, false)) return;
    ChangeNPCIcon(nullptr);
    engine::Tween(this).Wait(k_endDiaWait).Then([this] { ToggleBans(true); });
    if (m_StartNPC) m_StartNPC->OnTalkEnd();
}

void DialogManager::ChangeNPCIcon(const engine::Picture* targetImage) {
    s_ins->m_textPlayer->Bubble().SetPortrait(targetImage);
}

void DialogManager::ToggleBans(bool allow) {
    MainLevelScene* level = MainLevelScene::Instance();
    if (!level) return;
    level->TogglePlayerActionPermit(allow, Object());
    level->ToggleCameraFollowPlayer(allow, Object());
}

void DialogManager::LeaveAndActiveCURoomEvent() {
    if (!m_StartNPC) return engine::LogInfo("npc not exist ");
    if (auto* tester = m_StartNPC->As<AWCTesterNPC>())
        tester->LeaveAndStartQuest();
    else
        engine::LogError("{} has no quest to start", m_StartNPC->Object().Name());
}

// ---- Taps and keys

static bool IsTalkCovered() {
    const UIManager* ui = UIManager::Find();
    return Kelvane::Window::Current() || (ui && ui->IsAsking());
}

// It listens from the second frame on: a press in the first one has begun the talk, or closed a
// window over it.
void DialogManager::OnFrame() {
    // A window or a question on top hides the talk and takes away its touches, but does not end
    // it: m_IsInDialog stays true, and the talk goes on when the cover is gone.
    const bool isListening = m_IsInDialog && !IsTalkCovered();
    const bool wasListening = std::exchange(m_wasListening, isListening);
    m_view->SetAlpha(isListening ? 1 : 0);
    m_view->SetCatchesTouches(isListening);

    const auto& input = engine::World::Current().Get<engine::Input>();
    const bool takesTaps = isListening && !m_textPlayer->IsAsking(); // options are buttons
    // Forgets a finger that went down before the options or a window appeared, so lifting it
    // afterwards does not move the talk on.
    if (!takesTaps) m_tappingFinger.reset();
    const bool isTapped = takesTaps && IsScreenTapped(input);
    if (!isListening || !wasListening) return;

    if (isTapped || input.IsPressed("Interact") || input.IsHeld("Submit"))
        EventCenter::GetInstance().EventTriggered(TalkEvent::k_play, m_graph.Get());
    MoveHighlight(input);
}

// A thumb that still rests on the stick is not in the way, and lifting it is no tap.
bool DialogManager::IsScreenTapped(const engine::Input& input) {
    bool isTapped = input.IsPressed("Mouse 0");
    for (const engine::Touch& touch : input.Touches()) {
        if (touch.phase == engine::TouchPhase::Began) m_tappingFinger = touch.id;
        // If finger 1 has rested since before the talk and finger 2 goes down and up, only the
        // lifting of 2 counts. After a reset no id matches.
        isTapped |= touch.phase == engine::TouchPhase::Ended && touch.id == m_tappingFinger;
    }
    return isTapped;
}

void DialogManager::MoveHighlight(const engine::Input& input) {
    const float axis = input.Axis("DPadVertical");
    // Makes the axis act like a key: readings of 0, 1, 1, 0, 1 in successive frames move the
    // highlight in the second and the fifth, because the frame before has to have read 0.
    const bool isReady = std::exchange(m_isAxisReady, axis == 0);
    if (input.IsPressed("W") || input.IsPressed("Up") || (isReady && axis > 0))
        EventCenter::GetInstance().EventTriggered(TalkEvent::k_optionUp);
    else if (input.IsPressed("S") || input.IsPressed("Down") || (isReady && axis < 0))
        EventCenter::GetInstance().EventTriggered(TalkEvent::k_optionDown);
}
