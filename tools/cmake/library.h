// Read once and given to every source: what nearly all of them include, and what seldom changes.
#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <ranges>
#include <set>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include <fmt/format.h>

#include "engine/animation/animator.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/collision/queries.h"
#include "engine/content/catalogue.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/localization/localization.h"
#include "engine/pool.h"
#include "engine/tween/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
