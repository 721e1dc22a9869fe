#pragma once

// Teach content the classes of one folder each, before it is loaded. The first calls the others.

void RegisterWorld();
void RegisterCombatGizmos();
void RegisterInteractiveObjects();
void RegisterScenery();
void RegisterTransport();
void RegisterTraps();
