#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace engine {

// Pictures and sounds as the disk cache keeps them. Both ways are quick enough not to be noticed.

// Drawings repeat themselves, and shrink to about a twelfth. Nothing is lost. What was not packed
// here throws std::runtime_error.
std::vector<uint32_t> PackPixels(std::span<const uint32_t> pixels);
void UnpackPixels(std::span<const uint32_t> packed, std::span<uint32_t> pixels);

// Sounds shrink to a half. What is lost lies 40 dB and more below whatever sounds at that moment.
std::vector<int8_t> PackSound(std::span<const int16_t> values, int channels);
std::vector<int16_t> UnpackSound(std::span<const int8_t> packed, int channels);

} // namespace engine
