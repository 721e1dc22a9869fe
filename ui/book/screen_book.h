#pragma once

#include "engine/world.h"

#include <span>

// A page shows one family of controls or windows in all its states.
struct BookPage {
    const char* name;
    void (*build)(engine::SceneObject& page);
};
std::span<const BookPage> BookPages();

// The scene "ScreenBook": one page after another, turned with the arrow keys or at the upper edge.
engine::SceneSource ScreenBookScene();
