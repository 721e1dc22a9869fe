#pragma once

#include "engine/component.h"

class BasicNPC;
class Corvala;
namespace engine {
class Picture;
}
namespace GraphSpace {
class DialogueGraph;
}

// Holds the conversations of the main level, one at a time: the mecha stands still, taps and keys
// go to the text player, and however it ends the person hears OnTalkEnd.
class DialogManager : public engine::Component {
public:
    static DialogManager* Ins(); // absent outside of the main level
    static bool IsInDialog();

    // Ends the one that is running.
    static void StartNPCDialog(GraphSpace::DialogueGraph& graph, BasicNPC* startNPC,
                               const engine::Picture* icon = nullptr);
    static void ChangeNPCIcon(const engine::Picture* targetImage);

    // The person of the running conversation, or of the last one.
    static BasicNPC* StartNPC();
};
