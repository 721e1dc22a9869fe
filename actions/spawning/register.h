/*
 * Declares the one call that registers the spawning actions.
 */
#pragma once

void RegisterSpawningActions();
