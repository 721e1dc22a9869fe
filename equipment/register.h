#pragma once

// Tells content about the parts of the mecha, their skills and their fire.
void RegisterEquipment();
