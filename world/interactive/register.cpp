/*
 * Registers the interactive classes, with InteractiveObj and RoomLootBox ahead of the classes
 * derived from them. A new class has to be added here too.
 */
#include "world/register.h"

#include "engine/fields.h"
#include "world/interactive/ax_switch.h"
#include "world/interactive/loot_boxes.h"
#include "world/interactive/pick_ups.h"

void RegisterInteractiveObjects() {
    engine::RegisterClasses<InteractiveObj, RepairPackage, CurrencyHeapLoot, AXSwitch,
                            AXSwitchAnimEvent>();
    engine::RegisterClasses<RoomLootBox, CurrencyLootBox, EquipmentLootBox, RandomLootBox,
                            PAbLootBox, LootBoxAnimEvent>();
}
