#pragma once

#include "equipment/equipment.h"

// The heart of the mecha. It is never seen on it, and works through the passives of its template.
class BasicCore : public Equipment {
public:
    static void Describe(engine::Fields<BasicCore>& fields);

    EquipmentType TypeOfEquipment() const override { return EquipmentType::Core; }
    float ExtraElecMaxLim() const { return m_extraElecMaxLim; }
    float ExtraElecRecover() const { return m_extraElecRecover; }

    void SpecialInitAction() final;

protected:
    virtual void StartOwnEffect() {} // once for each installation, after its passives

    void InitData(uint32_t eid) override;
    void OnBeEquiped() override;
    void OnBeUnloaded() override;

private:
    float m_extraElecMaxLim = 0;
    float m_extraElecRecover = 0;
};
