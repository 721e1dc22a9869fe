#pragma once

#include "engine/component.h"

namespace engine {

// Fills the described references of a component that its content left empty. "m_confirmBtn" finds
// its button on the object "ConfirmBtn" somewhere below, a list "m_quitBtns" those on "QuitBtn",
// "QuitBtn 2" and so on, or all in an object "QuitBtns".
//
// What is missing and of a known kind is made with a plain look, one below the other: a window
// works and is tidy before anybody has drawn it. Call it first thing in OnCreate.
void BindChildren(Component& component);

// Elements, controls and scroll views are known. So is whatever else a folder registers, with all
// classes that derive from it.
void MakeMissing(const ClassInfo& kind);

} // namespace engine
