/*
 * Holds the equipment tables behind static getters that take an id and go through the one
 * instance. FixedOf and LocalizedOf are the two doors to the records: figures come from the first,
 * texts from the second. Both need the tables to be loaded, and an id that was dropped during
 * loading is as unknown to them as one that never existed. ContainsKey is the question to ask
 * first when an id may be such a one.
 */
#pragma once

#include "data/records/equipment_records.h"
#include "data/tables/body_equipment_template.h"
#include "data/tables/equipment_vocabulary_table.h"
#include "data/tables/framework.h"
#include "data/tables/id_lookup.h"

#include <set>

namespace ZoDirovu::Data {

// Everything that a mecha can carry. Asking for a piece that there isn't is an error.
class EquipmentData final : public Data<EquipmentData> {
public:
    static constexpr uint32_t OriginWeapon01 = 1000210;
    static constexpr uint32_t OriginWeapon02 = 1000310;
    static constexpr uint32_t TutorialWeapon01 = 1000010;
    static constexpr uint32_t TutorialWeapon02 = 1000110;
    static constexpr uint32_t TutorialArmor = 2000110;
    static constexpr uint32_t TutorialEngine = 3000110;
    static constexpr uint32_t TutorialCore = 4000110;
    // These are removed from both tables during loading, so ContainsKey is false for them although
    // the constants exist. The two origin weapons are not among them: 1000210 stays available if
    // the table has it, while 1000010 does not.
    static constexpr uint32_t BanIds[] = {2001410,          3000610,       TutorialWeapon01,
                                          TutorialWeapon02, TutorialArmor, TutorialCore,
                                          TutorialEngine};

    const EquipmentVocabularyTable& Vocabulary() const { return m_vocabularyTable; }
    const Records<EquipmentFixedDataRecord>& Fixed() const { return m_idToFixed; }
    const Records<EquipmentLocalizedDataRecord>& Localized() const { return m_idToLocalized; }
    // Filled after the unwanted pieces are gone, so the ids found here can be passed to the
    // getters below.
    const IdLookup<EquipmentType>& EquipmentTypeLookup() const { return m_equipmentTypeToIds; }
    const IdLookup<EquipmentQuality>& EquipmentQualityLookup() const {
        return m_equipmentQualityToIds;
    }

    static bool ContainsKey(uint32_t id) { return Instance().Fixed().ContainsKey(id); }
    static EquipmentType GetEquipmentType(uint32_t id);
    static EquipmentQuality GetQuality(uint32_t id) { return FixedOf(id).quality; }
    static int GetMass(uint32_t id) { return FixedOf(id).mass; }
    static const std::string& GetName(uint32_t id) { return LocalizedOf(id).name; }
    static const std::string& GetDescript(uint32_t id) { return LocalizedOf(id).story; }
    static const std::string& GetAbilityInfo(uint32_t id) { return LocalizedOf(id).abilityDesc; }
    // Depends on the localized ability text as well as on the kind and the prefab, so it needs
    // more than the fixed record.
    static SkillType GetSkillType(uint32_t id);

    // Absent for a piece of another kind.
    static const WeaponFixedDataRecord* GetWeaponDetailInfo(uint32_t id);
    // The pointer leads into the table's own record. It is not the caller's to delete.
    static const ArmorFixedDataRecord* GetArmorDetailInfo(uint32_t id);
    static const EngineFixedDataRecord* GetEngineDetailInfo(uint32_t id);
    static const CoreFixedDataRecord* GetCoreDetailInfo(uint32_t id);

    static bool IsInitialEquipment(uint32_t id) { return FixedOf(id).isInitial; }
    // Sorted by id, unlike the lookups, which keep the order of the table.
    static const std::set<uint32_t>& InitialEquipmentIds() { return Instance().m_initialIds; }

    // Whether it belongs to the present mecha.
    static bool IsStyleArmor(uint32_t id);
    static bool IsStyleEngine(uint32_t id);

protected:
    engine::Task<> InitializeAsyncImpl() override;

private:
    static const EquipmentFixedDataRecord& FixedOf(uint32_t id) {
        return *Instance().m_idToFixed.At(id);
    }
    static const EquipmentLocalizedDataRecord& LocalizedOf(uint32_t id) {
        return *Instance().m_idToLocalized.At(id);
    }
    void DropWhatCannotBeShown();

    // Loaded together with the records, so the words are there once this table has finished.
    EquipmentVocabularyTable m_vocabularyTable;
    AssetTableLoader<DataTableBase> m_localizedDataTableLoader;
    Records<EquipmentFixedDataRecord> m_idToFixed;
    Records<EquipmentLocalizedDataRecord> m_idToLocalized;
    IdLookup<EquipmentType> m_equipmentTypeToIds;
    IdLookup<EquipmentQuality> m_equipmentQualityToIds;
    std::set<uint32_t> m_initialIds;
};

} // namespace ZoDirovu::Data
