#pragma once

#include "equipment/body_equipment.h"

struct SourceRef;
enum class TypeOfDmgOrHeal;

// The body of the mecha. Shield and structure are the player's, but the armor decides their maxima
// and takes every hit and every repair. Taken off, it keeps the points that it had.
class BasicArmor : public BodyEquipment {
public:
    static constexpr int MaxShieldVLowerLim = 1;
    static constexpr int MaxShieldVUpperLim = 5000;
    static constexpr int MaxStructVLowerLim = 50;
    static constexpr int MaxStructVUpperLim = 5000;

    static void Describe(engine::Fields<BasicArmor>& fields);

    EquipmentType TypeOfEquipment() const override { return EquipmentType::Armor; }
    int CurMaxShieldV() const { return m_curMaxShieldV; }
    int CurMaxStructV() const { return m_curMaxStructV; }
    float MyShieldDmgVoidRate() const { return m_myShieldDmgVoidRate; }
    int currentShieldV() const; // the player's while it is installed
    int currentStructV() const;
    float ShieldValueRate() const { return float(currentShieldV()) / float(m_curMaxShieldV); }
    float StructValueRate() const { return float(currentStructV()) / float(m_curMaxStructV); }
    int FinalHurtVThisTime() const { return m_finalHurtVThisTime; }

    // Without the shield's own reduction and the attacker's extra rates.
    bool CheckDmgCauseDeathThisTime(TypeOfDmgOrHeal dmgVType, int dmgV) const;

    void Hurt(const SourceRef& source, TypeOfDmgOrHeal dmgVType, int damage);
    void NormalShieldHurt(const SourceRef& source, int damageV); // the rest goes to the structure
    void PureShieldHurt(const SourceRef& source, int damageV);
    void StructHurt(const SourceRef& source, int damageV);
    void BeHealed(TypeOfDmgOrHeal healType, int value);
    int RecoverStruct(int value); // what of it there was room for

    void SetArmorFullStruct() { SetArmorAssignedStruct(m_curMaxStructV); }
    void SetArmorAssignedStruct(int assignedV);
    void SetArmorAssignedShield(int value);
    void LimitStructToOne() { SetArmorAssignedStruct(1); }

    // The player's rates have changed.
    void UpdateMaxShieldV();
    void UpdateMaxStructV();
    void UpdateDmgVoidRate();

    void UpdateERenderSort(int baseSpriteSort) override;

protected:
    void InitData(uint32_t eid) override;
    void OnBeEquiped() override; // gives the player its maxima and its points
    void OnBeUnloaded() override;

private:
    struct Points {
        int shield;
        int structure;
    };

    int DamageThatArrives(TypeOfDmgOrHeal dmgVType, int damage) const;
    int LoseShield(int damageV);
    int GainShield(int value);
    void ShowRepair(int points, bool isStructure) const;

    int OriMaxShieldValue = 0;
    int OriMaxStructValue = 0;
    float m_myShieldDmgVoidRate = 0;
    int m_curMaxShieldV = 1;
    int m_curMaxStructV = 1;
    int m_finalHurtVThisTime = 0;
    std::optional<Points> m_keptPoints; // none on an armor that was never worn: it comes full
};
