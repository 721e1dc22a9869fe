/*
 * Declares the one call that registers the buff classes.
 */
#pragma once

void RegisterBuffs();
