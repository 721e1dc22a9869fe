#include "actions/movement/register.h"

#include "actions/movement/axis_moves.h"
#include "actions/movement/dash_action.h"
#include "actions/movement/move_actions.h"
#include "engine/fields.h"

void RegisterMovementActions() {
    engine::RegisterClasses<AbActDashOnce, AbActMoveToTargetPos, AbActMoveToTargetTransform>();
    engine::RegisterClasses<AbActTrackPlayerInCoordinate, AbActMoveToTargetSideByPlayerPos>();
}
