#pragma once

// Teach content the classes of one folder each, before it is loaded. The first calls the others.

void RegisterUi();
void RegisterControls();
void RegisterFramework();
void RegisterBattleHud();
void RegisterHud();
void RegisterManager();
void RegisterMap();
void RegisterScreens();
void RegisterWidgets();
