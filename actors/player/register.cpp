/*
 * Hands the six classes of the player to the engine in one call; a new one joins the list, with
 * its header above.
 */
#include "actors/register.h"

#include "actors/player/fake_player_image.h"
#include "actors/player/mecha_carriage.h"
#include "actors/player/mecha_glimpse.h"
#include "actors/player/player.h"
#include "actors/player/player_special_state_effect.h"
#include "actors/player/weapon_manager.h"

void RegisterPlayer() {
    engine::RegisterClasses<Player, MechaCarriage, MechaGlimpse, FakePlayerImage,
                            PlayerSpecialStateEffect, WeaponManager>();
}
