/*
 * Declares the one call that registers the classes of the player.
 */
#pragma once

void RegisterPlayer();
