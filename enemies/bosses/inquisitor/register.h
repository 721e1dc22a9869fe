/*
 * Declares the call that registers the Inquisitor's classes with the engine.
 */
#pragma once

void RegisterInquisitor();
