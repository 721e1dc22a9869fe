/*
 * Declares the function that registers the component classes of the tutorial.
 */
#pragma once

void RegisterTutorial();
