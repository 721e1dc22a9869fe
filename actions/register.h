#pragma once

// Teach content the classes of one folder each, before it is loaded. The first calls the others.

void RegisterActions();
void RegisterAutomataActions();
void RegisterBuffActions();
void RegisterCombatActions();
void RegisterControlActions();
void RegisterEnemyActions();
void RegisterGearActions();
void RegisterLaunchActions();
void RegisterLookActions();
void RegisterMovementActions();
void RegisterPlayerActions();
void RegisterSpawningActions();
