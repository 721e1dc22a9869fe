#pragma once

// Teach content the classes of one folder each, before it is loaded. The first calls the others.

void RegisterNpcs();
void RegisterDialogue();
void RegisterDungeonNpcs();
void RegisterHallNpcs();
void RegisterShops();
