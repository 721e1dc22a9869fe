#include "actions/register.h"

#include "actions/enemies/register.h"
#include "actions/launch/register.h"
#include "actions/movement/register.h"
#include "engine/fields.h"

void RegisterActions() {
    RegisterLaunchActions();
    RegisterMovementActions();
    RegisterEnemyActions();
}
