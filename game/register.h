#pragma once

// Teach content the classes of one folder each, before it is loaded.

void RegisterAllFolders(); // calls all others
void RegisterGame();
void RegisterDev();
void RegisterMissions();
void RegisterModules();
void RegisterRange();
void RegisterTutorial();
