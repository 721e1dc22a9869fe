/*
 * Declares the registration of the progression classes, which RegisterEquipment calls last.
 */
#pragma once

void RegisterProgression();
