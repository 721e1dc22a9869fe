/*
 * Gathers the folders' registrations behind one call, so a new folder needs its line here besides
 * its declaration.
 */
#include "actions/register.h"

#include "engine/fields.h"

void RegisterActions() {
    RegisterCombatActions();
    RegisterControlActions();
    RegisterLookActions();
    RegisterBuffActions();
    RegisterLaunchActions();
    RegisterGearActions();
    RegisterMovementActions();
    RegisterEnemyActions();
    RegisterPlayerActions();
    RegisterSpawningActions();
    RegisterAutomataActions();
}
