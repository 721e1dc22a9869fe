#pragma once

#include "engine/drawing/pixels.h"

namespace engine {

// Artists draw flat plates. Bevels along their edges, the ink around the whole and the glow of its
// lights are the same for everything, and come from here.
struct Finish {
    bool isBaked = true;   // false: stays as it was drawn
    float outline = 3;     // width of the ink in pixels
    float shading = 0.22f; // how much the foot of a thing is darker than its top
    int density = 1;       // pixels made for each one of the drawing

    // Room around a baked drawing for ink and glow.
    static constexpr int k_margin = 10;
    int Margin() const { return isBaked ? k_margin * density : 0; }
};

// Grows with every change to the results, so that kept ones are made anew.
inline constexpr uint64_t k_bakeVersion = 1;

// Draws an SVG text in that many pixels, and its margin around them. Lights stand in one last
// <g id="glow"> that contains no other group. Throws when the text can't be drawn.
Pixels DrawSvg(const std::string& svg, int width, int height, const Finish& finish);

} // namespace engine
