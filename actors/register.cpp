#include "actors/register.h"

#include "actors/hall_walker.h"
#include "actors/player/register.h"
#include "engine/fields.h"

void RegisterActors() {
    engine::RegisterClasses<HallWalker, HallWorkshop>();
    RegisterPlayer();
}
