/*
 * Declares the one call that registers the launch actions.
 */
#pragma once

void RegisterLaunchActions();
