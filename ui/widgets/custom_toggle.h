/*
 * Declares an engine toggle that adds a sound to its click, on by default.
 */
#pragma once

#include "engine/ui/toggle.h"

// A switch that is heard.
class CustomToggle : public engine::Toggle {
public:
    static void Describe(engine::Fields<CustomToggle>& fields);
    void OnPointerClick(engine::Pointer& pointer) override;

private:
    bool m_NeedInteractSEAsCB = true;
};
