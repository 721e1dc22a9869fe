#pragma once

#include "engine/content/json.h"

namespace engine {

// JSON in the binary form that saves have. They may be anybody's: what is broken, or nests without
// end, throws std::runtime_error.
Json ParseCbor(std::string_view bytes);

} // namespace engine
