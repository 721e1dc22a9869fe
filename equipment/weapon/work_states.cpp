/*
 * Entering the firing state ends the weapon's keep-firing passives; entering the drawing state
 * makes it current during an exchange.
 */
#include "equipment/weapon/work_states.h"

#include "actors/player/player.h"
#include "equipment/weapon/basic_weapon.h"

void FiringState::Begin() { Context().EndKeepFiringPassives(); }

void DrawingState::Begin() {
    Player& player = *Context().RelativePlayer();
    if (player.WTransPurpose == PurposeOfWTransform::Exchange)
        player.AssignCurrentWeapon(&Context());
}
