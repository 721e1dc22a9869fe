#include "actions/gear/register.h"

#include "actions/gear/gear_animation.h"
#include "actions/gear/warp.h"
#include "engine/fields.h"

void RegisterGearActions() {
    engine::RegisterClasses<AbActBodyEq_Trans_Warp, Act_BodyEqPlayTargetAnim,
                            AbActPlayBEIndiePartAnim>();
}
