/*
 * Declares the one call that registers everything about projectiles.
 */
#pragma once

void RegisterProjectiles();
