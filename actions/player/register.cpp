/*
 * Makes player actions known to the engine by registering their classes, together with the relay
 * that passes the events of the reborn bracket's clip to its action.
 */
#include "actions/register.h"

#include "actions/player/reborn.h"
#include "actions/player/resource_actions.h"
#include "actions/player/state_actions.h"

void RegisterPlayerActions() {
    engine::RegisterClasses<AbActChangeElecV, AbActCurrencyChange, AbActPlayerReborn,
                            RebornBracketAnimEvent>();
    engine::RegisterClasses<AbActChangeSpecialKeyFunction, AbActAbleHeatVFXPermission,
                            OpenProSpecialPermit, AbActSwitchWeapon, AbActSwitchWFireAbFireAct,
                            AbActChangeSuperCoolState, AbActBanCommonEngineDash, AbActBulletTime>();
}
