/*
 * Declares the function that registers the classes of this boss with the engine.
 */
#pragma once

void RegisterDominator();
