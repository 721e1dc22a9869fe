/*
 * Makes the usable control and value actions known to the engine by class. Their shared bases,
 * ControlAction and AbActChangeGlobalValue, are not in the lists.
 */
#include "actions/register.h"

#include "actions/control/control_actions.h"
#include "actions/control/value_actions.h"
#include "engine/fields.h"

void RegisterControlActions() {
    engine::RegisterClasses<AbActDelayExeOrFailAnAct, AbActKeepBreakExeAct,
                            AbActTriggerExeOrFailActByPosCheck>();
    engine::RegisterClasses<AbActCounter, AbActChangeGlobalBoolValue, AbActChangeGlobalFloatValue,
                            AbActPlayerMaxDotLayer, AbActPlayerSpreadDotOnHopChance,
                            AbActUavMaxNum>();
}
