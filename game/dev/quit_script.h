#pragma once

#include "engine/component.h"

// Quits the program at the Escape key. No scene of the game has it: there Escape means "back".
class QuitScript final : public engine::Component {
public:
    void OnFrame() override;
};
