/*
 * Declares the one function that registers the mission classes with the engine.
 */
#pragma once

void RegisterMissions();
