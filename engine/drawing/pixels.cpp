#include "engine/drawing/pixels.h"

#include <SDL_image.h>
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
    const Surface surface =
        Checked(SDL_ConvertSurfaceFormat(original.get(), SDL_PIXELFORMAT_RGBA32, 0));
    Pixels pixels{surface->w, surface->h, {}};
    pixels.data.reserve(size_t(surface->w) * size_t(surface->h));
    for (int y = 0; y < surface->h; y++) {
        const auto* from = static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch;
        for (int x = 0; x < surface->w; x++, from += 4) {
            const uint32_t a = from[3];
            const auto channel = [&](int i) { return (from[i] * a + 127) / 255 << 8 * i; };
            pixels.data.push_back(channel(0) | channel(1) | channel(2) | a << 24);
        }
    }
    return pixels;
}

} // namespace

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
    if (IMG_SavePNG(surface.get(), file.c_str()) != 0) throw std::runtime_error(SDL_GetError());
}

Pixels RasterizeSvg(const std::string& svg, int width, int height) {
    SDL_RWops* text = SDL_RWFromConstMem(svg.data(), int(svg.size()));
    SDL_Surface* surface = IMG_LoadSizedSVG_RW(text, width, height);
    SDL_RWclose(text);
    return Premultiplied(Checked(surface));
}

} // namespace engine
