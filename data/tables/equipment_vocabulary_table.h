/*
 * Declares the lookups of equipment words, most of them once for an enum value and once for an
 * equipment id. The words belong to the table, and callers get references to them.
 */
#pragma once

#include "data/definitions/asset_keys.h"
#include "data/definitions/enums.h"
#include "data/framework/localized.h"

namespace ZoDirovu::Data {

// The words that screens use for equipment.
class EquipmentVocabularyTable final : public Kelvane::Data::VocabularyTable {
public:
    // Stricter than the overload for an int: a value that is no known grade throws.
    const std::string& GetQualityDesc(EquipmentQuality quality) const;
    const std::string& GetQualityDesc(int qualityIdx) const; // whatever is no grade is the lowest
    const std::string& GetFireActionTypeString(FIRE_ACTION_TYPE type) const;
    const std::string& GetFireActionTypeString(uint32_t id) const;
    const std::string& GetEquipmentTypeString(EquipmentType type) const;
    const std::string& GetEquipmentTypeString(uint32_t id) const;
    const std::string& GetSkillTypeString(SkillType type) const;
    const std::string& GetSkillTypeString(uint32_t id) const;

protected:
    std::string_view TableName() const override {
        return ResourceKey::EquipmentGroup::VocabularyTable;
    }

private:
    // The body is in the source file, so the template can be used only from there.
    template <class E>
    const std::string& WordOf(E value, std::initializer_list<std::pair<E, const char*>> keys) const;
};

} // namespace ZoDirovu::Data
