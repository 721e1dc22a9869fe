/*
 * Registers the classes of the progression system with the engine in three calls.
 */
#include "equipment/register.h"

#include "engine/fields.h"
#include "equipment/progression/enhancement_choice_window.h"
#include "equipment/progression/equipment_delivery.h"
#include "equipment/progression/mecha_enhancements.h"

void RegisterProgression() {
    engine::RegisterClasses<EquipmentDelivery, LevelEnhancement, ItemLikeEnhancement,
                            BattleRoundLimitedEnhancement>();
    // MechaLevelEnhancement and AcquireRelativeLevelEnhancement don't stand here: GetDesc is still
    // pure in both, so no object of them can exist. A new concrete enhancement belongs in this
    // list.
    engine::RegisterClasses<StandardLevelEnhancement, HerculesLevelEnhancement,
                            NinjaLevelEnhancement, SuperHotLevelEnhancement,
                            WarriorLevelEnhancement, FlameLevelEnhancement, FrostLevelEnhancement,
                            ElectricFinderLevelEnhancement>();
    engine::RegisterClasses<ItemLikeEnhanceChoiceWindow, ItemLikeEnhanceChoiceBtn>();
}
