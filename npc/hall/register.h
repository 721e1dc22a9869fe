/*
 * Declares the one call through which the hall's classes get registered.
 */
#pragma once

void RegisterHallNpcs();
