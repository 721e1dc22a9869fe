#pragma once

#include "engine/ui/image.h"

namespace Kelvane {

namespace UI {

// Draws nothing and catches touches all the same.
class EmptyRaycastTarget : public engine::TouchTarget {};

} // namespace UI

using namespace UI;

} // namespace Kelvane
