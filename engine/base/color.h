#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

// Straight alpha, every channel from 0 to 1.
struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    constexpr bool operator==(const Color&) const = default;
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};

inline constexpr Color k_white{1, 1, 1, 1};
inline constexpr Color k_clear{0, 0, 0, 0};

// 0xRRGGBB
constexpr Color Rgb(uint32_t hex, float alpha = 1) {
    return {float(hex >> 16 & 255) / 255, float(hex >> 8 & 255) / 255, float(hex & 255) / 255,
            alpha};
}

constexpr Color operator*(Color c, Color d) { return {c.r * d.r, c.g * d.g, c.b * d.b, c.a * d.a}; }

Color Lerp(Color from, Color to, float t);

// Reads "#RRGGBB" or "#RRGGBBAA", with or without "#", and the common names ("red").
bool ParseColor(std::string_view text, Color& color);

} // namespace engine
