/*
 * Declares the one call that registers the classes of the screens.
 */
#pragma once

void RegisterScreens();
