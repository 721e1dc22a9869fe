/*
 * Makes the classes of the modules known to the engine in one call. The catalogue gets its kinds
 * of content and the word table first; the classes follow in groups, data before tasks and tasks
 * before the windows and views that show them.
 */
#include "game/register.h"

#include "data/tables/words.h"
#include "game/modules/death_trade.h"
#include "game/modules/module_views.h"
#include "game/modules/module_window.h"
#include "game/modules/peripheral_module_data.h"
#include "game/modules/property_tasks.h"

void RegisterModules() {
    using namespace Modules;
    using namespace ZoDirovu::Data;

    auto& catalogue = engine::Catalogue::Get();
    catalogue.AddKind<ModuleStack>("moduleStack");
    catalogue.AddKind<PeripheralModuleFixedDataTable>("modules");
    AddWords<PeripheralModuleLocalizedDataRecord>("moduleWords");
    engine::RegisterClasses<PeripheralModuleData>();

    RegisterPropertyTasks();
    // Tasks and configs stand side by side here. Of the tasks that drop boxes, the two final
    // classes are listed and their common base is not.
    engine::RegisterClasses<BadgeRecycleTask, ProvideDizedevEmblemWhenDiedTaskConfig,
                            EquipmentRecycleWhenDiedTask, WeaponRecycleWhenDiedTask,
                            DroppingEquipmentWhenDiedTaskConfig,
                            RetainCurrencyProportionallyAfterDiedTask, RetainCurrencyConfig>();
    engine::RegisterClasses<DeathTradeTask, DeathTradeConfig, ImmortalizeTask, ImmortalizeConfig>();

    engine::RegisterClasses<PeripheralModuleModifierWindow, RespawnModulePanel, ModuleFloorDataView,
                            ModuleFloorLevelIndicator, PeripheralModuleNodeButton,
                            ModuleNodeStatusView, EventModuleWindow, PropertyModuleWindow>();
}
