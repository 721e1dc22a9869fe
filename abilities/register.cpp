/*
 * Introduces abilities to the engine: the container as a kind of content, two base classes
 * directly, and the rest through one call per group.
 */
#include "abilities/register.h"

#include "abilities/gear_skill.h"
#include "abilities/pab_container.h"
#include "abilities/weapon_fire.h"
#include "engine/content/catalogue.h"
#include "engine/fields.h"

void RegisterAbilities() {
    engine::Catalogue::Get().AddKind<PAbContainer>("container");
    engine::RegisterClasses<BasicWeaponFireAb, BasicBEActiveAb>();
    RegisterBuffs();
    RegisterPassives();
    RegisterConditions();
    RegisterSkills();
}
