#pragma once

#include "engine/ref.h"

class AbstractProjectile;
class BasicAbAction;
class BasicAvatar;
class BasicProjectile;
class BasicTrap;
class Buff;
class Equipment;

// Who hit, healed or placed a buff: `target.GetHittedJudgement(*this, hit)`. What counts is the
// type that the caller names. It lives as long as the call; keep a SpawnRef to what is needed
// later.
struct SourceRef {
    SourceRef() = default; // nobody
    SourceRef(BasicAvatar& source) : avatar(&source) {}
    SourceRef(BasicProjectile& source);
    SourceRef(AbstractProjectile& source) : shot(&source) {}
    SourceRef(Buff& source) : buff(&source) {}
    SourceRef(BasicAbAction& source) : action(&source) {}
    SourceRef(Equipment& source) : equipment(&source) {}
    SourceRef(const engine::SpawnRef<BasicTrap>& source) : trap(source) {}

    // Who stands behind it: the owner of a shot, a buff or an action, the bearer of a part.
    BasicAvatar* AvatarBehind() const;
    engine::SpawnRef<BasicTrap> TrapBehind() const;

    BasicAvatar* avatar = nullptr;
    AbstractProjectile* shot = nullptr;
    BasicProjectile* projectile = nullptr; // the shot again, when it was named as one
    Buff* buff = nullptr;
    BasicAbAction* action = nullptr;
    Equipment* equipment = nullptr;
    engine::SpawnRef<BasicTrap> trap;
};
