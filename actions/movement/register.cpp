/*
 * Makes the movement actions known to the engine by class. The lists are written out by hand, so a
 * new action has to be added to one of them to be registered here.
 */
#include "actions/register.h"

#include "actions/movement/air_moves.h"
#include "actions/movement/axis_moves.h"
#include "actions/movement/charge.h"
#include "actions/movement/dash_action.h"
#include "actions/movement/keep_follow.h"
#include "actions/movement/move_actions.h"
#include "actions/movement/select_pos.h"
#include "engine/fields.h"

void RegisterMovementActions() {
    engine::RegisterClasses<AbActDashOnce, AbActMoveToTargetPos, AbActMoveToTargetTransform,
                            AbActMoveToPlayerPos, AbActEnemyKeepFollowTarget>();
    engine::RegisterClasses<AbActEnterByLand, AbActLeaveByFlyUp, AbActJumpMove>();
    // Their shared base, RingSearchAction, is not listed.
    engine::RegisterClasses<AbActEnemySelectPos, AbActEnemyWarp, AbActSelectPosInCoordinate,
                            AbActSelectPosInRange>();
    engine::RegisterClasses<AbActTrackPlayerInCoordinate, AbActMoveToTargetSideByPlayerPos>();
}
