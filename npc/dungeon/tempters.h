#pragma once

#include "data/definitions/enums.h"
#include "npc/basic_npc.h"
#include "world/interactive/loot_data.h"

class BasicPassiveAbility;

// The people of the event under-rooms who take no money. Their gifts come with a debuff, which
// lasts for the run.

// A weapon for structure, but never for the last point of it.
class NPCWeaponSeller : public BasicNPC {
public:
    static void Describe(engine::Fields<NPCWeaponSeller>& fields);

    void OnDespawned() override;

private:
    void Listen() override;
    bool ReserveWeapon();
    void HandOver();
    int Fee() const;

    engine::Ref<BasicPassiveAbility> m_DebuffAbility;
    engine::Ref<engine::Animator> m_Banner;
    std::vector<engine::Ref<engine::Animator>> m_Boxs;
    float m_DmgPercent = 0; // of maximum shield and structure together
    bool m_ableInteractive = true;

    std::optional<EquipmentLootData> m_weaponID; // it drops nowhere else meanwhile
};

// Money, and perhaps a curse.
class NPCCurseBox : public BasicNPC {
public:
    static void Describe(engine::Fields<NPCCurseBox>& fields);

private:
    void Listen() override;
    void Open();

    ZoDirovu::CurrencyType m_GainType{};
    int m_GainNum = 0;
    float m_CurseRate = 0;
    engine::Ref<BasicPassiveAbility> m_EffectPAb;
    engine::Ref<engine::SceneObject> m_LightEffect;
    float m_DelyCloseLightEffect = 0; // seconds
    bool m_GainThisTime = false;
};

// One ability, not to be chosen, with all its debuffs and one of them twice.
class NPCEvilStatue : public BasicNPC {
public:
    static void Describe(engine::Fields<NPCEvilStatue>& fields);

private:
    void Listen() override;
    bool CanBestow() const;
    void Bestow();

    std::vector<engine::Ref<BasicPassiveAbility>> m_RandomDebuffs;
    bool m_CompleteThisTime = false;
};
