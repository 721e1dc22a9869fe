/*
 * Loads the fixed and localized records of equipment, removes those that must not appear, and
 * builds the lookups by kind and quality from what is left. The lookups are filled once during
 * loading, so the filtering has to come before them. The kind of a piece is taken from the C++
 * type of its record rather than from a field, and both the detail getters and the skill query
 * rest on that test.
 */
#include "data/tables/equipment_data.h"

#include "data/tables/mecha_data.h"
#include "foundation/text/cells.h"

namespace ZoDirovu::Data {

engine::Task<> EquipmentData::InitializeAsyncImpl() {
    Report(0);
    auto words = m_vocabularyTable.InitializeAsync();
    auto localized = BindLocalized(m_localizedDataTableLoader,
                                   ResourceKey::EquipmentGroup::LocalizedData, m_idToLocalized);
    m_idToFixed =
        co_await LoadFixed<EquipmentFixedDataRecord>(ResourceKey::EquipmentGroup::FixedData);
    co_await localized;
    co_await words;
    // Needs both tables complete: while the texts were still on their way, pieces would count as
    // having none and be removed.
    DropWhatCannotBeShown();

    // Pieces are made in the middle of a fight: none of them is loaded then.
    std::vector<engine::Task<engine::SceneObject*>> templates;
    for (const auto& [id, record] : m_idToFixed)
        templates.push_back(Kelvane::AAExtensions::GetGameObjectAsync(record->prefab));
    co_await engine::All(std::move(templates));

    for (const auto& [id, record] : m_idToFixed) {
        // GetEquipmentType reads the record back through Instance(), so m_idToFixed must be
        // assigned by now. A record of no known kind throws here and ends the loading.
        m_equipmentTypeToIds.Add(GetEquipmentType(id), id);
        m_equipmentQualityToIds.Add(record->quality, id);
        if (record->isInitial) m_initialIds.insert(id);
    }
    Report(1);
}

// A text without a fixed record stays, so Localized() may hold ids that Fixed() lacks.
void EquipmentData::DropWhatCannotBeShown() {
    for (uint32_t id : m_idToFixed.Keys())
        if (!m_idToLocalized.ContainsKey(id)) m_idToFixed.Remove(id);
    for (uint32_t id : BanIds) {
        m_idToFixed.Remove(id);
        m_idToLocalized.Remove(id);
    }
}

// Null when the record is of another type, which is how callers tell the kinds apart.
template <class TRecord> static const TRecord* Detail(const EquipmentFixedDataRecord& record) {
    return dynamic_cast<const TRecord*>(&record);
}

EquipmentType EquipmentData::GetEquipmentType(uint32_t id) {
    const EquipmentFixedDataRecord& record = FixedOf(id);
    if (Detail<WeaponFixedDataRecord>(record)) return EquipmentType::Weapon;
    if (Detail<ArmorFixedDataRecord>(record)) return EquipmentType::Armor;
    if (Detail<EngineFixedDataRecord>(record)) return EquipmentType::Engine;
    if (Detail<CoreFixedDataRecord>(record)) return EquipmentType::Core;
    throw std::logic_error("no kind of equipment: " + record.ToString());
}

const WeaponFixedDataRecord* EquipmentData::GetWeaponDetailInfo(uint32_t id) {
    return Detail<WeaponFixedDataRecord>(FixedOf(id));
}
const ArmorFixedDataRecord* EquipmentData::GetArmorDetailInfo(uint32_t id) {
    return Detail<ArmorFixedDataRecord>(FixedOf(id));
}
const EngineFixedDataRecord* EquipmentData::GetEngineDetailInfo(uint32_t id) {
    return Detail<EngineFixedDataRecord>(FixedOf(id));
}
const CoreFixedDataRecord* EquipmentData::GetCoreDetailInfo(uint32_t id) {
    return Detail<CoreFixedDataRecord>(FixedOf(id));
}

SkillType EquipmentData::GetSkillType(uint32_t id) {
    // Blank ability text settles the answer before kind or prefab is looked at.
    if (Kelvane::StringExtensions::IsNullOrWhiteSpace(GetAbilityInfo(id)))
        return SkillType::NoSkill;
    const EquipmentType type = GetEquipmentType(id);
    if (type == EquipmentType::Weapon || type == EquipmentType::Core)
        return SkillType::PassiveSkill;
    // Only armor and engines get this far. Their prefab decides, and one that is missing or has no
    // body template counts as passive.
    const engine::SceneObject* prefab = Kelvane::AAExtensions::GetGameObject(FixedOf(id).prefab);
    const auto* part = prefab ? prefab->Find<IBodyEquipmentTemplate>() : nullptr;
    return part && part->HasMainSkill() ? SkillType::ActiveSKill : SkillType::PassiveSkill;
}

// Looked up afresh on each call, so the answer follows CurrentMechaId as mechas are changed.
static const MechaFixedDataRecord& PresentMecha() {
    const MechaData& mechas = MechaData::Instance();
    return *mechas.Fixed().At(mechas.CurrentMechaId);
}

bool EquipmentData::IsStyleArmor(uint32_t id) { return id == PresentMecha().relativeArmorId; }
bool EquipmentData::IsStyleEngine(uint32_t id) { return id == PresentMecha().relativeEngineId; }

} // namespace ZoDirovu::Data
