/*
 * Registers the data of the game with the engine in one call: classes of rows, then the kinds of
 * tables and databases under their names in the catalogue, then the classes that load or offer
 * this data at run time.
 */
#include "data/register.h"

#include "data/definitions/colours.h"
#include "data/holders/automata_database.h"
#include "data/holders/template_holders.h"
#include "data/tables/ability_data.h"
#include "data/tables/buff_prefab_base.h"
#include "data/tables/enemy_data.h"
#include "data/tables/equipment_data.h"
#include "data/tables/icon_manager.h"
#include "data/tables/level_enhancement_data.h"
#include "data/tables/mecha_data.h"
#include "data/tables/skin_data.h"
#include "data/tables/words.h"
#include "engine/content/catalogue.h"

void ZoDirovu::RegisterData() {
    using namespace ZoDirovu::Data;
    auto& catalogue = engine::Catalogue::Get();

    // The equipment table below is declared with the shared row type, yet its rows are of these
    // four classes. They are registered by class, since the type of the table alone does not tell
    // which one a row is.
    engine::RegisterClasses<WeaponFixedDataRecord, ArmorFixedDataRecord, EngineFixedDataRecord,
                            CoreFixedDataRecord>();
    catalogue.AddKind<DataTable<EquipmentFixedDataRecord>>("equipment");
    AddWords<EquipmentLocalizedDataRecord>("equipmentWords");
    catalogue.AddKind<DataTable<AbilityFixedDataRecord>>("abilities");
    AddWords<AbilityLocalizedDataRecord>("abilityWords");
    // Enemies get a table but no words, unlike equipment, abilities, enhancements and mechas.
    catalogue.AddKind<DataTable<EnemyFixedDataRecord>>("enemies");
    catalogue.AddKind<DataTable<LevelEnhancementFixedDataRecord>>("enhancements");
    AddWords<LevelEnhancementLocalizedDataRecord>("enhancementWords");
    catalogue.AddKind<DataTable<MechaFixedDataRecord>>("mechas");
    AddWords<MechaLocalizedDataRecord>("mechaWords");
    // These two are kinds of their own and not a DataTable of rows.
    catalogue.AddKind<SkinDatabase>("skins");
    catalogue.AddKind<AutomataDatabase>("automata");

    engine::RegisterClasses<EquipmentData, SkinData, AbilityData, EnemyData, LevelEnhancementData,
                            MechaData, IconManager, BuffPrefabBase>();
    engine::RegisterClasses<ColorDef, QualityColor, PrefabLoader, EffectLoader>();
}
