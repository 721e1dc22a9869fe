/*
 * Declares the one call that registers the shop classes.
 */
#pragma once

void RegisterShops();
