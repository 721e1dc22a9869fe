#pragma once

#include "engine/world.h"

// From the start of the process to the born place: the scenes in the order in which they follow.
std::vector<engine::SceneSource> GameScenes();

// Teaches the catalogue the classes of these scenes.
void RegisterFlow();
