/*
 * Carries one table row in ready-to-use form, with asset names already resolved to pointers.
 * ProjectileData::Build fills it, and the members that have a column bear its name. The pointers
 * lead to assets of the catalogue and own nothing.
 */
#pragma once

#include "projectiles/table/configure.h"
#include "projectiles/table/launch_act_data.h"

// One row of the projectile table.
struct ProjectileModel {
    // DAMAGE comes first, so a blank cell means damage; no effect has to be written out as Null.
    enum class EFFECT_TYPE { DAMAGE, HEAL, Null };
    enum class DMG_OR_HEAL_TYPE { NORMAL, ONLYSHIELD, ONLYSTRUCT };
    enum class SUB_PRO_TRIGGER_TYPE { ON_PRO_RECYCLE };
    enum class HURT_LV_TO_HOSTILE_PRO { Null, LV1, LV2 };

    int ID = 0;
    engine::SceneObject* LogicPrefab = nullptr;
    engine::SceneObject* ShellPrefab = nullptr;
    // The leading colons are needed, because the member takes the name of its type.
    const ::ShellConfigure* ShellConfigure = nullptr;
    std::vector<engine::SceneObject*> BuffPrefabs; // one for each of the configures
    std::vector<const BuffConfigure*> BuffConfigures;
    LaunchActData LaunchData;

    int Damage = 0;
    float Speed = 0;
    bool IsTimerLife = false;
    float Life = 0;
    float KnockBackStrength = 0;
    float KnockBackEffectTime = 0;
    bool IsAOE = false;
    bool CanProThrough = false;
    bool CanProBounce = false;
    int ProMaxBounceTime = 0;
    std::vector<int> SubProIDs; // rows that are launched where it ends
    // One for each of SubProIDs, in the same order; Build refuses a row where the counts differ.
    std::vector<SUB_PRO_TRIGGER_TYPE> SubProTriggerTypes;
    HURT_LV_TO_HOSTILE_PRO HurtHostileProLv{};
    EFFECT_TYPE EffectToTarget{};
    EFFECT_TYPE EffectToOwnerLayer{};
    bool IsHealValuePercent = false;
    float HealValue = 0;
    DMG_OR_HEAL_TYPE HealType{};
    bool IsBreakEffectPro = false; // it hurts in pulses
    float CloseContiTime = 0;
    float OpenContiTime = 0;
};
