#pragma once

#include "engine/base/vec.h"

class BasicBEActiveAb;

// Sets the SkillOrderedTargetPos of an armor's skill: as far out as its stick is pushed, or at the
// enemy that is aimed at, and never behind an obstacle.
void OrderTargetByAim(BasicBEActiveAb& skill, engine::Vec3 origin, float reach);
