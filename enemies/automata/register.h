/*
 * Declares the single call that registers the automata classes.
 */
#pragma once

void RegisterAutomata();
