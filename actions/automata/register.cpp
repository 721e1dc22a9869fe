/*
 * Registers the six automata action classes with the engine, grouped by the header that declares
 * them.
 */
#include "actions/register.h"

#include "actions/automata/am_attacks.h"
#include "actions/automata/summon_actions.h"
#include "engine/fields.h"

void RegisterAutomataActions() {
    engine::RegisterClasses<AbActSummonAm, AbActCallAMAndRecycle, AbActRecycleAM>();
    engine::RegisterClasses<AbActAmLaunchPro, AbActSelectAmPosToPro, AbActAmP2PDmgOrHeal>();
}
