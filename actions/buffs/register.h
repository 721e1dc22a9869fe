/*
 * Declares the one function that registers the buff actions.
 */
#pragma once

void RegisterBuffActions();
