#pragma once

#include "dungeon/plans/room_plan.h"

// Pits and belts cover as many cells as bear their letter. These give place and size to the parts
// of a region's template, as JSON to lay over it.
bool IsGroundPiece(char letter);
engine::Json SpreadOver(const RoomPlan::Area& area, char letter);
