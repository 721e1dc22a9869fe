/*
 * Declares the function through which the automata actions get registered.
 */
#pragma once

void RegisterAutomataActions();
