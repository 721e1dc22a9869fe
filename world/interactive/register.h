/*
 * Declares the call that registers the interactive classes with the engine.
 */
#pragma once

void RegisterInteractiveObjects();
