#pragma once

#include "engine/base/vec.h"

#include <cstdint>

namespace CommonProjectileCheck {

// Whether a shot would be born in terrain, as when the mecha stands against a wall. Bunkers don't
// count. The box is turned by an angle in degrees.
bool CheckProSpawnPosObs(engine::Vec3 proSpawnPos, engine::Vec3 checkBoxHalfSize, float checkBoxOri,
                         uint32_t layerMask);

} // namespace CommonProjectileCheck
