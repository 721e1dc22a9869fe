#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

// An image in memory: rows from top to bottom, one premultiplied 0xAABBGGRR for each pixel.
struct Pixels {
    int width = 0;
    int height = 0;
    std::vector<uint32_t> data;
};

// Such a pixel, of parts from 0 to 1.
uint32_t PackedPixel(float r, float g, float b, float a);

// Pictures of one size in rows of so many.
Pixels SideBySide(const std::vector<Pixels>& pictures, int columns);

// All of these throw when it can't be done.
Pixels ReadPng(const std::string& file);
void WritePng(const std::string& file, const Pixels& pixels); // without its alpha
Pixels RasterizeSvg(const std::string& svg, int width, int height);

} // namespace engine
