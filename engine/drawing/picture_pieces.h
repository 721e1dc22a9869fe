#pragma once

#include "engine/drawing/picture.h"

namespace engine {

enum class PictureShape {
    Stretched,
    Framed, // stretched, but for its borders
    Tiled   // repeated in its own size, from the upper left corner
};

// A part of a picture's image and the place where it is drawn.
struct PicturePiece {
    AtlasImage image;
    Rect place;
};

// Fills an area with a picture. Ink and glow of a stretched one reach beyond the area as they do
// beyond its frame. Tiles begin `tileStart` into their pattern, to the right and downwards. The
// pieces are good until the next call.
std::span<const PicturePiece> PiecesOf(const Picture& picture, const Palette* palette,
                                       PictureShape shape, const Rect& area, float unitsPerPixel,
                                       Vec2 tileStart = {});

} // namespace engine
