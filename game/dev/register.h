/*
 * Declares the single call by which the developer tools' classes are registered.
 */
#pragma once

void RegisterDev();
