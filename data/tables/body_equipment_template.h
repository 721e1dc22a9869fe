#pragma once

namespace ZoDirovu::Data {

// What the table of equipment asks of the template of an armor or an engine.
class IBodyEquipmentTemplate {
public:
    virtual ~IBodyEquipmentTemplate() = default;
    virtual bool HasMainSkill() const = 0;
};

} // namespace ZoDirovu::Data
