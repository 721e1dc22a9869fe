/*
 * Offers the single call that registers the trap classes.
 */
#pragma once

void RegisterTraps();
