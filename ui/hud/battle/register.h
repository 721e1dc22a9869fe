/*
 * Declares the one call that registers the battle HUD's classes.
 */
#pragma once

void RegisterBattleHud();
