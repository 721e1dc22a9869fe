#pragma once

#include "engine/content/asset.h"

namespace engine {

// A file of plain text, as it is: a table "Shots.csv", to be split with ReadDelimitedText.
struct TextAsset : Asset {
    std::string text;
};

void RegisterTextAssets();

} // namespace engine
