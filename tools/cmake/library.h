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

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/component.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "engine/scene_object.h"
#include "engine/world.h"
