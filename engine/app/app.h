#pragma once

#include "engine/app/options.h"
#include "engine/world.h"

namespace engine {

// The running program in the hands of a tool that plays it.
class Remote {
public:
    // With a window it is shown, and takes so long. False when the program is to end.
    virtual bool PlayFrame(float seconds) = 0;
    virtual void SavePicture(const std::string& file) = 0;

protected:
    ~Remote() = default;
};

// What a program gives to the engine. The three stages run once each, without any scene object.
struct Program {
    std::string name;  // of its data folder
    std::string title; // of its window
    std::string version;
    std::string firstMusic;        // its key: it is made while the program starts
    std::function<void()> onReady; // registers classes and kinds of content; none is read yet
    std::function<void()> beforeFirstScene;
    std::function<void()> afterFirstScene;
    std::vector<SceneSource> scenes;   // the first one opens, unless the command line names another
    std::function<void(Remote&)> play; // in place of a person, and with an empty data folder
};

// Plays the program as the command line asks and gives its exit code.
int RunApp(const Program& program, std::span<const char* const> arguments);

} // namespace engine
