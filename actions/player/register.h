/*
 * Declares the one call that registers the player's action classes.
 */
#pragma once

void RegisterPlayerActions();
