#pragma once

#include "data/definitions/enums.h"

class InteractiveObj;

// Short cuts through a real run, for orders and tests. Each of them only begins what it says, as
// the player would: the game carries it out in its own time. What can't be done throws.

void SkipToSubLevel(ZoDirovu::DungeonLevel level, int subLevelIndex);
// Into the doorway that leads on; or it uses the gate to the boss, the cabin or the safe room's
// guide, whose offer it passes over.
void WalkOn();
void WalkDown(); // clears the room above the sub-level's under-room, and uses its portal
void StepUpAndUse(InteractiveObj& thing);
