/*
 * Makes the classes of the screens known to the engine in one call. They are handed over as
 * template arguments, grouped by use: equipment views, the workshop, abilities, and what is found
 * or earned in a run.
 */
#include "ui/register.h"

#include "engine/fields.h"
#include "ui/screens/acquired_ability_windows.h"
#include "ui/screens/dropped_equipment_window.h"
#include "ui/screens/equipment_panels.h"
#include "ui/screens/modifier_window.h"
#include "ui/screens/nature_ability_window.h"
#include "ui/screens/preserve_ability_window.h"
#include "ui/screens/reward_window.h"
#include "ui/screens/trade_button.h"

void RegisterScreens() {
    using engine::RegisterClasses;
    // These are the parts that show equipment: thumbnails, choices, performance and details.
    RegisterClasses<TradeButton, GearDataPropertyView, QualityMark, EquipmentDataThumbnail,
                    EquipmentChoiceButton, EquipmentSummaryPanel, WeaponPerformanceEntryPanel,
                    ArmorPerformanceEntryPanel, EnginePerformanceEntryPanel,
                    CorePerformanceEntryPanel, EquipmentPerformancePanel, EquipmentAbilityDataPanel,
                    EquipmentDetailPanel>();
    RegisterClasses<ModifierWindow, ModifierWindowChoiceButton, EquipmentModifierWindow,
                    EquipmentChoicePanel, CurrentEquipmentPanel, EquipmentPreviewPanel, SkinWindow,
                    SkinButton>();
    // The window for preserved abilities belongs here too, although it is opened by the death
    // trade and not by a tab of the workshop.
    RegisterClasses<AbilityChoiceButton, AbilityEntryView, AbilityDetailPanel, NatureAbilityWindow,
                    NatureABilityGenerTypeBtn, NatureAbilityGenerTypeSelectPanel,
                    InstalledAbilityMiniPanel, AcquiredAbilityWindow, AcquiredAbilityChoiceWindow,
                    AcquiredAbilityChoiceButton, PickPreserveAbilityWindow,
                    PreserverAbilityButton>();
    RegisterClasses<PickDroppedEquipmentWindow, RewardWindow, PlayerStatePanel,
                    GameplayDataPanel>();
}
