#pragma once

#include "engine/app/options.h"
#include "engine/world.h"

namespace engine {

// What a program gives to the engine. The three stages run once each, without any scene object.
struct Program {
    std::string name;  // of its data folder
    std::string title; // of its window
    std::string version;
    std::function<void()> onReady; // registers classes and kinds of content; none is read yet
    std::function<void()> beforeFirstScene;
    std::function<void()> afterFirstScene;
    std::vector<SceneSource> scenes; // the first one opens, unless the command line names another
};

// Plays the program as the command line asks and gives its exit code.
int RunApp(const Program& program, std::span<const char* const> arguments);

} // namespace engine
