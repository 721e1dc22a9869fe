/*
 * Declares the call that registers the look actions with the engine.
 */
#pragma once

void RegisterLookActions();
