#pragma once

#include <vector>

namespace engine {
class Template;
struct SceneSource;
} // namespace engine

class DungeonRoom;

enum class Visit { AsItIs, InPeace };

// Builds any room beside the range, in the light of its region, and puts the player into it. Its
// doors lead around, to the opposite side. The room of the last visit is taken away.
DungeonRoom& VisitRoom(const engine::Template& room, Visit visit);

std::vector<engine::Template*> AllRooms();

// Visits one room after another in peace: Page Down and Page Up turn through them.
engine::SceneSource RoomsScene();
