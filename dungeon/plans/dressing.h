#pragma once

#include "engine/content/json.h"

class RoomPlan;

// All that a room has to be looked at, as JSON to lay over its template: below "Scenery", which
// sleeps while the player is elsewhere, and for the mouths below "WallAreas/Up", "Openings/Up" and
// so on. The same key gives the same scattering.
engine::Json DressRoom(const RoomPlan& plan, const engine::Json& look, const std::string& key);
