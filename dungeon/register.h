#pragma once

// Teach content the classes of one folder each, before it is loaded. The first calls the others.

void RegisterDungeon();
void RegisterBossRooms();
