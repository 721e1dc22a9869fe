/*
 * Blends colors and reads them from text. ParseColor tries the names first, then six or eight hex
 * digits, and writes to its result only on success.
 */
#include "engine/base/color.h"

#include <algorithm>
#include <charconv>
#include <utility>

namespace engine {

static constexpr std::pair<std::string_view, uint32_t> k_names[] = {
    {"white", 0xffffff}, {"black", 0x000000},   {"red", 0xff0000},    {"green", 0x008000},
    {"blue", 0x0000ff},  {"yellow", 0xffff00},  {"orange", 0xffa500}, {"purple", 0x800080},
    {"cyan", 0x00ffff},  {"magenta", 0xff00ff}, {"grey", 0x808080},   {"gray", 0x808080},
    {"lime", 0x00ff00},
};

Color Lerp(Color from, Color to, float t) {
    // Outside 0 to 1 the result stays at the nearer end.
    t = std::clamp(t, 0.0f, 1.0f);
    return {from.r + (to.r - from.r) * t, from.g + (to.g - from.g) * t,
            from.b + (to.b - from.b) * t, from.a + (to.a - from.a) * t};
}

bool ParseColor(std::string_view text, Color& color) {
    for (auto [name, rgb] : k_names)
        if (text == name) {
            color = Rgb(rgb);
            return true;
        }
    if (text.starts_with('#')) text.remove_prefix(1);
    if (text.size() != 6 && text.size() != 8) return false;

    uint32_t value = 0;
    const char* end = text.data() + text.size();
    // from_chars stops at the first character that is no hex digit, so anything short of the end
    // means bad text. Eight digits just fill the 32 bits.
    if (std::from_chars(text.data(), end, value, 16).ptr != end) return false;
    color = text.size() == 6 ? Rgb(value) : Rgb(value >> 8, float(value & 255) / 255);
    return true;
}

} // namespace engine
