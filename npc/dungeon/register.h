/*
 * Declares the one call that registers the dungeon's NPC classes.
 */
#pragma once

void RegisterDungeonNpcs();
