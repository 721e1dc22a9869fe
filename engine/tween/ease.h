#pragma once

namespace engine {

// How a change goes over its time. The first one is what an unset ease means.
enum class Ease { OutQuad, Linear, InSine, InOutSine, OutCubic, InOutCirc, InElastic };

// From 0 at the start to 1 at the end; times outside count as these.
float Eased(Ease ease, float time);

} // namespace engine
