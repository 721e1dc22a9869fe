/*
 * Declares the one call that registers the scenery's component classes.
 */
#pragma once

void RegisterScenery();
