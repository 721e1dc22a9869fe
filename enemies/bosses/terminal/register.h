/*
 * Declares the call that registers the terminal's classes.
 */
#pragma once

void RegisterTerminal();
