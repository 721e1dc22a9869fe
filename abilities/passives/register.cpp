/*
 * Registers the passive classes with the engine, from the common base to the kinds built on it.
 */
#include "abilities/register.h"

#include "abilities/passive_ability.h"
#include "abilities/passives/basic_sp.h"
#include "abilities/passives/long_term.h"
#include "abilities/passives/variants.h"
#include "engine/fields.h"

void RegisterPassives() {
    engine::RegisterClasses<PAbLvEffect, BasicPassiveAbility>();
    engine::RegisterClasses<Spell::BasicSP>();
    engine::RegisterClasses<LTWPropertyPAb, LTWProp_MaxShieldV, LTWPropByCountLayers,
                            LTWPropByWeaponNum, LTWReducePAbCDPAb>();
    // The last three add nothing to LocalPrefabTPAb, yet each is a type of its own and needs its
    // own entry.
    engine::RegisterClasses<CustomConditionPositiveToggleWorkPassiveAbility, PAb_RandomBombInRoom,
                            LocalPrefabTPAb, LocalPAbAddTimelessBuff, LocPrePAbAddBuff,
                            LocPrePAbLaunchPro>();
}
