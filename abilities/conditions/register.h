/*
 * Declares the one function that registers the condition classes.
 */
#pragma once

void RegisterConditions();
