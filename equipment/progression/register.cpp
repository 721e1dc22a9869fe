#include "equipment/register.h"

#include "engine/fields.h"
#include "equipment/progression/enhancement_choice_window.h"
#include "equipment/progression/equipment_delivery.h"
#include "equipment/progression/mecha_enhancements.h"
#include "equipment/progression/module_views.h"
#include "equipment/progression/module_window.h"

void RegisterProgression() {
    engine::RegisterClasses<EquipmentDelivery, LevelEnhancement, ItemLikeEnhancement,
                            BattleRoundLimitedEnhancement>();
    engine::RegisterClasses<StandardLevelEnhancement, HerculesLevelEnhancement,
                            NinjaLevelEnhancement, SuperHotLevelEnhancement,
                            WarriorLevelEnhancement, FlameLevelEnhancement, FrostLevelEnhancement,
                            ElectricFinderLevelEnhancement>();
    engine::RegisterClasses<ItemLikeEnhanceChoiceWindow, ItemLikeEnhanceChoiceBtn>();
    engine::RegisterClasses<PeripheralModuleModifierWindow, RespawnModulePanel, ModuleFloorDataView,
                            ModuleFloorLevelIndicator, PeripheralModuleNodeButton,
                            ModuleNodeStatusView, EventModuleWindow, PropertyModuleWindow>();
}
