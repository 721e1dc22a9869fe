#pragma once

#include "engine/content/catalogue.h"

#include <memory>

class DialogueProfile;
namespace GraphSpace {
class DialogueGraph;
}

// Conversations are written like a play, see docs/people.md.
struct ScriptedTalk {
    std::string name;
    std::unique_ptr<GraphSpace::DialogueGraph> graph;
};

// Its words become variables of the profile. Throws a ContentError with the row that is wrong.
std::vector<ScriptedTalk> ReadTalkScript(std::string_view text, const engine::Catalogue::File& file,
                                         DialogueProfile& profile);

void LoadTalkScript(engine::Catalogue& catalogue, const engine::Catalogue::File& file);
