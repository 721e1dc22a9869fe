/*
 * Declares the one call that registers the content and classes of the modules.
 */
#pragma once

void RegisterModules();
