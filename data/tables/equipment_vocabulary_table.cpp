/*
 * Turns equipment enums into the words shown on screens. Each overload for an enum lists its
 * values with their keys and leaves the search to WordOf, which reads the word from this table.
 * The overloads for an id first ask EquipmentData for the enum value, so they work only once the
 * equipment records are loaded.
 */
#include "data/tables/equipment_vocabulary_table.h"

#include "data/tables/equipment_data.h"

#include <fmt/core.h>

namespace ZoDirovu::Data {

template <class E>
const std::string&
EquipmentVocabularyTable::WordOf(E value,
                                 std::initializer_list<std::pair<E, const char*>> keys) const {
    // The first pair that matches wins. The result is a reference to the table's entry, not to the
    // key in the temporary list.
    for (const auto& [known, key] : keys)
        if (known == value) return (*this)[key];
    // A value that is missing from the list is an error and gets no substitute word, so a new
    // enumerator needs a pair in its overload.
    throw std::invalid_argument(
        fmt::format("there is no word for {} {}", engine::NamesOf<E>().type, int(value)));
}

const std::string& EquipmentVocabularyTable::GetQualityDesc(EquipmentQuality quality) const {
    using enum EquipmentQuality;
    return WordOf(quality,
                  {{General, "普通"}, {Superior, "精良"}, {Classified, "机密"}, {Titan, "泰坦"}});
}

const std::string& EquipmentVocabularyTable::GetQualityDesc(int qualityIdx) const {
    using enum EquipmentQuality;
    // The range is tested on the plain number before the cast, so no value outside the grades
    // reaches the strict overload. It relies on the grades from Superior to Titan following each
    // other without gaps.
    const bool isHigher = qualityIdx >= int(Superior) && qualityIdx <= int(Titan);
    return GetQualityDesc(isHigher ? EquipmentQuality(qualityIdx) : General);
}

const std::string& EquipmentVocabularyTable::GetFireActionTypeString(FIRE_ACTION_TYPE type) const {
    using enum FIRE_ACTION_TYPE;
    return WordOf(type, {{SEMI, "半自动"},
                         {FULL_AUTO, "全自动"},
                         {CHARGE_RELEASE_SEMI, "半自动蓄力"},
                         {CHARGE_PRESS_AUTO, "全自动蓄力"}});
}

const std::string& EquipmentVocabularyTable::GetFireActionTypeString(uint32_t id) const {
    return GetFireActionTypeString(EquipmentData::GetWeaponDetailInfo(id)->fireActionType);
}

const std::string& EquipmentVocabularyTable::GetEquipmentTypeString(EquipmentType type) const {
    using enum EquipmentType;
    // EquipmentType::Null has no pair here, so asking for its word throws.
    return WordOf(type, {{Weapon, "武器"}, {Armor, "躯体"}, {Engine, "机动系统"}, {Core, "核心"}});
}

const std::string& EquipmentVocabularyTable::GetEquipmentTypeString(uint32_t id) const {
    return GetEquipmentTypeString(EquipmentData::GetEquipmentType(id));
}

const std::string& EquipmentVocabularyTable::GetSkillTypeString(SkillType type) const {
    using enum SkillType;
    return WordOf(type,
                  {{NoSkill, "无技能"}, {ActiveSKill, "主动技能"}, {PassiveSkill, "被动技能"}});
}

const std::string& EquipmentVocabularyTable::GetSkillTypeString(uint32_t id) const {
    return GetSkillTypeString(EquipmentData::GetSkillType(id));
}

} // namespace ZoDirovu::Data
