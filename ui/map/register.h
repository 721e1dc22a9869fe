/*
 * Declares the function through which RegisterUi reaches the map's classes.
 */
#pragma once

void RegisterMap();
