#include "actions/register.h"

#include "actions/automata/register.h"
#include "actions/buffs/register.h"
#include "actions/combat/register.h"
#include "actions/control/register.h"
#include "actions/enemies/register.h"
#include "actions/gear/register.h"
#include "actions/launch/register.h"
#include "actions/looks/register.h"
#include "actions/movement/register.h"
#include "actions/player/register.h"
#include "actions/spawning/register.h"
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
