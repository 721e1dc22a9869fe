/*
 * Hands the gear action classes, the dash, the warp and two animation players, to the engine's
 * class registry.
 */
#include "actions/register.h"

#include "actions/gear/engine_dash.h"
#include "actions/gear/gear_animation.h"
#include "actions/gear/warp.h"
#include "engine/fields.h"

void RegisterGearActions() {
    engine::RegisterClasses<AbAct_EngineTurningDash, AbActBodyEq_Trans_Warp,
                            Act_BodyEqPlayTargetAnim, AbActPlayBEIndiePartAnim>();
}
