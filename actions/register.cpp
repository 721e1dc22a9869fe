#include "actions/register.h"

#include "engine/fields.h"

void RegisterActions() {}
