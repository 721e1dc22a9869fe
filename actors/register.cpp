/*
 * Registers the avatar classes first and those of the player after.
 */
#include "actors/register.h"

void RegisterActors() {
    RegisterAvatar();
    RegisterPlayer();
}
