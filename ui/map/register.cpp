/*
 * Registers the classes of the big map and the mini map with the engine in one call, which
 * RegisterUi makes.
 */
#include "ui/register.h"

#include "engine/fields.h"
#include "ui/map/little_map_manager.h"
#include "ui/map/little_map_room.h"
#include "ui/map/map_drag_action.h"
#include "ui/map/mini_map_widget.h"

void RegisterMap() {
    engine::RegisterClasses<LittleMapManager, LittleMapRoom, LittleMapRoad, LMTransfer,
                            MapDragAction, MiniMapWidget>();
}
