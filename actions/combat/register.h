/*
 * Declares the one call that registers the combat action classes.
 */
#pragma once

void RegisterCombatActions();
