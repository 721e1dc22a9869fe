#pragma once

#include "engine/component.h"
#include "engine/tween/tween.h"

#include <optional>

class BasicNPC;
class Corvala;
namespace engine {
class Group;
class Input;
class Picture;
} // namespace engine
namespace GraphSpace {
class DialogueGraph;
}

// Holds the conversations of the main level, one at a time: the mecha stands still, taps and keys
// go to the text player, and however it ends the person hears OnTalkEnd.
class DialogManager : public engine::Component {
public:
    static void Describe(engine::Fields<DialogManager>& fields);

    static DialogManager* Ins() { return s_ins.Get(); } // absent outside of the main level
    static bool IsInDialog() { return s_ins && s_ins->m_IsInDialog; }
    // The person of the running conversation, or of the last one.
    static BasicNPC* StartNPC() { return s_ins ? s_ins->m_StartNPC.Get() : nullptr; }
    Corvala& TextPlayer() const { return *m_textPlayer; }

    // Ends the one that is running.
    static void StartNPCDialog(GraphSpace::DialogueGraph& graph, BasicNPC* startNPC,
                               const engine::Picture* icon = nullptr);
    static void ChangeNPCIcon(const engine::Picture* targetImage); // none takes it away
    static void ChangeLang();                                      // to that of the game
    void PlayEndDialog();

    void OnCreate() override { s_ins = this; }
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void EndNPCDialog();
    void ToggleBans(bool allow);

    bool IsScreenTapped(const engine::Input& input);
    void MoveHighlight(const engine::Input& input);
    void LeaveAndActiveCURoomEvent();

    static inline engine::Ref<DialogManager> s_ins;

    engine::Ref<Corvala> m_textPlayer;
    engine::Ref<engine::Group> m_view; // lies above the widgets, and so gives way to windows
    engine::Ref<GraphSpace::DialogueGraph> EndDialog;
    engine::Ref<const engine::Picture> EndIcon;

    bool m_IsInDialog = false;
    engine::Ref<BasicNPC> m_StartNPC;
    engine::Ref<GraphSpace::DialogueGraph> m_graph;
    engine::Tween m_wayHome;
    std::optional<int> m_tappingFinger; // the last one that came down while a line was shown
    bool m_wasListening = false;        // in the last frame
    bool m_isAxisReady = true;
};
