/*
 * Moves pictures between image files or SVG text and the engine's own pixels, with SDL surfaces as
 * the step between. What is loaded passes through Checked, which turns a null surface into an
 * exception, then Premultiplied, and for an SVG also Fitted. Saving goes the other way, through a
 * 24-bit surface and a PNG built in memory. The engine's rows follow each other without gaps,
 * while a surface has its own pitch, so loops step through the two differently.
 */
#include "engine/drawing/pixels.h"

#include <SDL_image.h>
#include <algorithm>
#include <fstream>
#include <memory>
#include <stdexcept>

namespace engine {

namespace {

struct SurfaceDeleter {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, SurfaceDeleter>;

Surface Checked(SDL_Surface* surface) {
    if (!surface) throw std::runtime_error(SDL_GetError());
    return Surface(surface);
}

Pixels Premultiplied(const Surface& original) {
    // This format has the bytes in the order r, g, b, a on either endianness, so from[3] is alpha
    // whatever the file held.
    const Surface surface =
        Checked(SDL_ConvertSurfaceFormat(original.get(), SDL_PIXELFORMAT_RGBA32, 0));
    Pixels pixels{surface->w, surface->h, {}};
    pixels.data.reserve(size_t(surface->w) * size_t(surface->h));
    for (int y = 0; y < surface->h; y++) {
        const auto* from = static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch;
        for (int x = 0; x < surface->w; x++, from += 4) {
            const uint32_t a = from[3];
            // Adding 127 rounds to the nearest value: 101 at alpha 128 makes 12928, which gives 51
            // where plain division gives 50. Opaque colours stay exact.
            const auto channel = [&](int i) { return (from[i] * a + 127) / 255 << 8 * i; };
            pixels.data.push_back(channel(0) | channel(1) | channel(2) | a << 24);
        }
    }
    return pixels;
}

// Cut off or filled up on the right and below.
Pixels Fitted(Pixels pixels, int width, int height) {
    if (pixels.width == width && pixels.height == height) return pixels;
    // Zeroed pixels are transparent, so what the source doesn't cover stays clear.
    Pixels fitted{width, height, std::vector<uint32_t>(size_t(width) * size_t(height))};
    for (ptrdiff_t y = 0; y < std::min(height, pixels.height); y++)
        std::copy_n(pixels.data.begin() + y * pixels.width, std::min(width, pixels.width),
                    fitted.data.begin() + y * width);
    return fitted;
}

} // namespace

uint32_t PackedPixel(float r, float g, float b, float a) {
    const auto byte = [](float value) {
        return uint32_t(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
    };
    return byte(r) | byte(g) << 8 | byte(b) << 16 | byte(a) << 24;
}

Pixels SideBySide(const std::vector<Pixels>& pictures, int columns) {
    // An empty list throws here. The first picture sets the cell size for the others.
    const int width = pictures.at(0).width, height = pictures[0].height,
              count = int(pictures.size());
    // Rounds the rows up: 5 pictures in 3 columns need (5 + 2) / 3 = 2 rows, and the sixth cell
    // stays transparent.
    Pixels sheet{width * std::min(count, columns), height * ((count + columns - 1) / columns), {}};
    sheet.data.resize(size_t(sheet.width) * size_t(sheet.height));
    for (int i = 0; i < count; i++)
        for (ptrdiff_t y = 0; y < height; y++)
            std::copy_n(pictures[size_t(i)].data.begin() + y * width, width,
                        sheet.data.begin() + (i / columns * height + y) * sheet.width +
                            i % columns * width);
    return sheet;
}

Pixels ReadPng(const std::string& file) { return Premultiplied(Checked(IMG_Load(file.c_str()))); }

void WritePng(const std::string& file, const Pixels& pixels) {
    const Surface surface = Checked(
        SDL_CreateRGBSurfaceWithFormat(0, pixels.width, pixels.height, 24, SDL_PIXELFORMAT_RGB24));
    const uint32_t* from = pixels.data.data();
    for (int y = 0; y < pixels.height; y++) {
        auto* to = static_cast<uint8_t*>(surface->pixels) + y * surface->pitch;
        for (int x = 0; x < pixels.width; x++, from++)
            for (int shift = 0; shift < 24; shift += 8) *to++ = uint8_t(*from >> shift);
    }

    // The library says nothing when the disk is full.
    std::string png(pixels.data.size() * 4 + 1024, 0);
    SDL_RWops* memory = SDL_RWFromMem(png.data(), int(png.size()));
    const int result = IMG_SavePNG_RW(surface.get(), memory, false);
    // The position after saving is the length of the PNG; it has to be read before the stream is
    // closed.
    png.resize(size_t(SDL_RWtell(memory)));
    SDL_RWclose(memory);
    if (result != 0) throw std::runtime_error(SDL_GetError());
    // Flushing inside the condition makes a failed write show up here instead of in the
    // destructor, which would swallow it.
    if (!(std::ofstream(file, std::ios::binary) << png << std::flush))
        throw std::runtime_error("can't write " + file);
}

Pixels RasterizeSvg(const std::string& svg, int width, int height) {
    SDL_RWops* text = SDL_RWFromConstMem(svg.data(), int(svg.size()));
    SDL_Surface* surface = IMG_LoadSizedSVG_RW(text, width, height);
    // Loading leaves the stream open, and closing it before the check frees it on failure too.
    SDL_RWclose(text);
    return Fitted(Premultiplied(Checked(surface)), width, height); // the library keeps the aspect
}

} // namespace engine
