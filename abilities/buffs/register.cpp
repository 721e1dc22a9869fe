/*
 * Registers the property, duration and state buff classes with the engine; a new buff class that
 * the engine should know belongs in these lists.
 */
#include "abilities/register.h"

#include "abilities/buffs/duration_buff.h"
#include "abilities/buffs/electric_mark.h"
#include "abilities/buffs/state_buffs.h"
#include "engine/fields.h"

void RegisterBuffs() {
    engine::RegisterClasses<PropertyBuff, ElectricMark, ElectricMarkManager, AlternatorManager>();
    engine::RegisterClasses<DurationBuff, DotWithDynParam, DotFromPlayer, DurBuffParamCurWeight>();
    engine::RegisterClasses<SpecialStateBuff, BehavLimitDebuff, ShutDownBuff, AdditShieldBuff>();
}
