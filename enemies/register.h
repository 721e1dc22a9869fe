#pragma once

// Teach content the classes of one folder each, before it is loaded. The first calls the others.

void RegisterEnemies();
void RegisterAutomata();
void RegisterBomber();
void RegisterDominator();
void RegisterInquisitor();
void RegisterBosses();
void RegisterSpider();
void RegisterTerminal();
