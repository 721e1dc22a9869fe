#pragma once

// Teach content the classes of one folder each, before it is loaded. The first calls the others.

void RegisterActors();
void RegisterAvatar();
void RegisterPlayer();
