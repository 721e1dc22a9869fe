#pragma once

#include "engine/routine.h"

struct ParsedLine;
namespace engine {
class Curve;
class Label;
} // namespace engine

// Lets the characters of the line's waves rise and fall, and those of its jitters tremble, for as
// long as it runs.
engine::Routine AnimateCharacters(engine::Ref<engine::Label> label, ParsedLine line,
                                  const engine::Curve& waveShape);
