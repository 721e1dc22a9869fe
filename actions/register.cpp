#include "actions/register.h"

#include "actions/launch/register.h"
#include "engine/fields.h"

void RegisterActions() {
    RegisterLaunchActions();
}
