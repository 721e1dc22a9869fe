/*
 * Declares the call that registers the passive ability classes.
 */
#pragma once

void RegisterPassives();
