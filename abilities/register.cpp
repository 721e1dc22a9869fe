#include "abilities/register.h"

#include "abilities/buffs/register.h"
#include "abilities/conditions/register.h"
#include "abilities/pab_container.h"
#include "abilities/passives/register.h"
#include "abilities/skills/register.h"
#include "engine/content/catalogue.h"
#include "engine/fields.h"

void RegisterAbilities() {
    engine::Catalogue::Get().AddKind<PAbContainer>("container");
    RegisterBuffs();
    RegisterPassives();
    RegisterConditions();
    RegisterSkills();
}
