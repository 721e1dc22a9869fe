/*
 * Declares the one call that registers the range's classes.
 */
#pragma once

void RegisterRange();
