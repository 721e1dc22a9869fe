#pragma once

#include <cstdint>
#include <limits>

namespace engine {

inline constexpr double k_never = std::numeric_limits<double>::infinity();
inline constexpr float k_stepLength = 0.02f; // seconds of game time between two physics steps

// All times are seconds and stand still within a frame. Game time follows the time scale, real
// time runs on through pauses and slow motion.
double Now();
double RealNow();
float FrameTime();
float RealFrameTime();
float SinceStep(); // game time since the last physics step was due
int64_t FrameNumber();

float TimeScale();
void SetTimeScale(float scale); // counts from the next frame

// Local date and time as seconds since 1970-01-01 00:00 local time. Driven by hand in headless
// play, so that a test can sleep until tomorrow.
int64_t LocalTime();

} // namespace engine
