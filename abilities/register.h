#pragma once

// Teach content the classes of one folder each, before it is loaded. The first calls the others.

void RegisterAbilities();
void RegisterBuffs();
void RegisterConditions();
void RegisterPassives();
void RegisterSkills();
