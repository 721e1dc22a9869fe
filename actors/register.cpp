#include "actors/register.h"

#include "actors/player/register.h"
#include "engine/fields.h"

void RegisterActors() { RegisterPlayer(); }
