/*
 * Makes the avatar, effect and stage actions known to the engine, with one call for each header.
 */
#include "actions/register.h"

#include "actions/looks/avatar_actions.h"
#include "actions/looks/effect_actions.h"
#include "actions/looks/stage_actions.h"
#include "engine/fields.h"

void RegisterLookActions() {
    engine::RegisterClasses<AbActAvaHideSelf, AbActAvaKeepAimTarget>();
    // AreaEffectAction is just the base of the last two and is not registered itself.
    engine::RegisterClasses<AbActSpawnEffectObj, AbActShowWarnAreaEffect, AbActShowSkillAreaHUD>();
    engine::RegisterClasses<AbActSpawnSoundEffect, AbActCameraShake, AbActRotateATrans,
                            AbActSpawnAvaShadow, AbActChangeAnimClip, AbActBlowPieceGizFly,
                            AbActShowWholeMap, AbActTriggerEnemyPosTip>();
}
