#include "npc/register.h"

#include "npc/dialogue/register.h"

void RegisterNpcs() { RegisterDialogue(); }
