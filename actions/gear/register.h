/*
 * Declares the call that registers the gear action classes.
 */
#pragma once

void RegisterGearActions();
