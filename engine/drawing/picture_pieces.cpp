/*
 * Fills an area with parts of a picture by treating each axis alone. Cut divides the width into
 * columns and the height into rows, each a range of pixels and the stretch it covers; PiecesOf
 * then pairs every row with every column. The strips are in pixels of the drawing and are
 * multiplied by the density at the end. The lists are static and shared by all calls, so calls
 * must not overlap on several threads.
 */
#include "engine/drawing/picture_pieces.h"

namespace engine {

namespace {

// Part of a column or row of pixels, and the distances from the left or upper side of the area
// between which it is drawn.
struct Strip {
    // Counted from the edge of the image, margin included; the end is exclusive.
    int pixel, pixelEnd;
    float begin, end;
};

struct Side {
    float length;         // of the area, in units
    float frame;          // the picture without its margin, in pixels
    float margin;         // at both ends
    float before, behind; // borders
    float tileStart;      // in units
};

void Cut(const Side& side, PictureShape shape, float unit, std::vector<Strip>& strips) {
    // The frame's pixels within the image; `whole` adds the margin behind it.
    const int start = RoundToInt(side.margin), end = start + CeilToInt(side.frame);
    const int whole = end + start;
    if (shape == PictureShape::Stretched) {
        // The margin stretches with the frame: 10 pixels beside a frame of 40, drawn 80 long,
        // reach 20 beyond each end.
        const float margin = side.margin * side.length / side.frame;
        return strips.assign({{0, whole, -margin, side.length + margin}});
    }
    if (shape == PictureShape::Framed) {
        const float borders = (side.before + side.behind) * unit;
        // Borders too large for the area shrink together. Two of 20 in an area of 30 get a fit of
        // 0.75 and 15 each, and the middle has length 0 instead of a negative one.
        const float fit = borders > side.length ? side.length / borders : 1;
        const float before = side.before * unit * fit;
        const float behind = side.length - side.behind * unit * fit;
        const int middle = start + RoundToInt(side.before), last = end - RoundToInt(side.behind);
        return strips.assign({{0, middle, -side.margin * unit, before},
                              {middle, last, before, behind},
                              {last, whole, behind, side.length + side.margin * unit}});
    }
    strips.clear();
    // In C++ the remainder keeps the sign. A start of -5 in a frame of 40 gives -5, and then 35:
    // the first tile shows its last five pixels.
    int skipped = RoundToInt(side.tileStart / unit) % CeilToInt(side.frame);
    if (skipped < 0) skipped += CeilToInt(side.frame);
    // Just the first tile is entered partway; the step sets `skipped` to 0 for the others.
    for (float at = 0; at < side.length; skipped = 0) {
        const float tile = side.frame - float(skipped);
        // The last tile is cut where the area ends: a length of 100 with tiles of 40 gives 40, 40
        // and 20.
        const float rest = std::min(tile, (side.length - at) / unit);
        strips.push_back(
            {start + skipped, start + skipped + CeilToInt(rest), at, at + rest * unit});
        at += tile * unit;
    }
}

} // namespace

std::span<const PicturePiece> PiecesOf(const Picture& picture, const Palette* palette,
                                       PictureShape shape, const Rect& area, float unitsPerPixel,
                                       Vec2 tileStart) {
    const AtlasImage& image = picture.Image(palette);
    if (image.width == 0) return {}; // it can't be drawn, which has been logged
    const Vec2 frame = picture.Frame().Size(), size = area.Size();
    const float margin = picture.Frame().min.x - picture.ImageFrame().min.x;
    const Borders& borders = picture.Borders();
    static std::vector<Strip> columns, rows; // kept, so that drawing asks for no memory
    static std::vector<PicturePiece> pieces;
    Cut({size.x, frame.x, margin, borders.left, borders.right, tileStart.x}, shape, unitsPerPixel,
        columns);
    Cut({size.y, frame.y, margin, borders.top, borders.bottom, tileStart.y}, shape, unitsPerPixel,
        rows);

    // Has to be the density that Image used above, or the parts would be cut from the wrong
    // pixels.
    const int density = picture.Density();
    pieces.clear();
    for (const Strip& row : rows)
        for (const Strip& column : columns) {
            // Without margin and borders the outer strips of a framed picture hold no pixels.
            if (column.pixel >= column.pixelEnd || row.pixel >= row.pixelEnd) continue;
            AtlasImage part = image;
            part.x += uint16_t(column.pixel * density);
            part.y += uint16_t(row.pixel * density);
            part.width = uint16_t((column.pixelEnd - column.pixel) * density);
            part.height = uint16_t((row.pixelEnd - row.pixel) * density);
            // Rows run downwards from the upper side, while y grows upwards.
            pieces.push_back({part,
                              {{area.min.x + column.begin, area.max.y - row.end},
                               {area.min.x + column.end, area.max.y - row.begin}}});
        }
    return pieces;
}

} // namespace engine
