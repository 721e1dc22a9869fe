/*
 * Resolves a source to the actor or trap behind it by testing which pointer its constructor set;
 * the plain avatar or trap is the fallback, empty for nobody.
 */
#include "actors/avatar/source_ref.h"

#include "abilities/ability_action.h"
#include "abilities/buffs/buff.h"
#include "actors/player/player.h"
#include "equipment/equipment.h"
#include "projectiles/basic_projectile.h"

// Fills shot as well, because both lookups below test only that one.
SourceRef::SourceRef(BasicProjectile& source) : shot(&source), projectile(&source) {}

BasicAvatar* SourceRef::AvatarBehind() const {
    if (shot)
        return shot->OwnerType() == AbstractProjectile::TypeOfOwner::Trap ? nullptr
                                                                          : shot->RelativeAvatar();
    if (buff) return buff->MyAvatarOwner.Get();
    if (action) return action->MyAvaOwner.Get();
    if (equipment) return equipment->RelativePlayer();
    return avatar;
}

engine::SpawnRef<BasicTrap> SourceRef::TrapBehind() const {
    if (shot) return shot->RelativeTrap();
    if (buff) return buff->MyTrapOwner;
    if (action) return action->RelativeTrap;
    return trap;
}
