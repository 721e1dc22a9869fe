/*
 * Declares the single entry point for registering the combat gizmo classes.
 */
#pragma once

void RegisterCombatGizmos();
