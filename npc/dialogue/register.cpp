/*
 * Tells the engine which classes the dialogue brings, then gives the catalogue what it needs for
 * content: the "profile" kind, held as a DialogueProfile, and LoadTalkScript as the loader for
 * "talk".
 */
#include "npc/register.h"

#include "npc/dialogue/dialog_manager.h"
#include "npc/dialogue/dialogue_graph.h"
#include "npc/dialogue/dialogue_profile.h"
#include "npc/dialogue/speech_bubble.h"
#include "npc/dialogue/talk_script.h"
#include "npc/dialogue/text_player.h"

void RegisterDialogue() {
    using namespace GraphSpace;
    engine::RegisterClasses<StartNode, DialogueNode, OptionNode, EventNode, ReceiveFromCode,
                            ProfileNode, CommentNode>();
    engine::RegisterClasses<DialogManager, Corvala, SpeechBubble, TalkingManager>();
    auto& catalogue = engine::Catalogue::Get();
    catalogue.AddKind<DialogueProfile>("profile");
    catalogue.AddLoader("talk", LoadTalkScript);
}
