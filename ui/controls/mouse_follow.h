#pragma once

#include "engine/component.h"

// Turns its object so that it points away from the mouse.
class MouseFollow : public engine::Component {
public:
    void OnPhysicsStep() override;
};
