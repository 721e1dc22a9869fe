#include "abilities/register.h"

#include "engine/fields.h"

void RegisterAbilities() {}
