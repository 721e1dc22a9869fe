/*
 * Offers the one call that registers boss room classes with the engine.
 */
#pragma once

void RegisterBossRooms();
