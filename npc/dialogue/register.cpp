#include "npc/dialogue/register.h"

#include "npc/dialogue/dialogue_graph.h"
#include "npc/dialogue/dialogue_profile.h"
#include "npc/dialogue/talk_script.h"

void RegisterDialogue() {
    using namespace GraphSpace;
    engine::RegisterClasses<StartNode, DialogueNode, OptionNode, EventNode, ReceiveFromCode,
                            ProfileNode, CommentNode>();
    auto& catalogue = engine::Catalogue::Get();
    catalogue.AddKind<DialogueProfile>("profile");
    catalogue.AddLoader("talk", LoadTalkScript);
}
