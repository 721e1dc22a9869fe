/*
 * Declares the one function that registers the movement actions.
 */
#pragma once

void RegisterMovementActions();
