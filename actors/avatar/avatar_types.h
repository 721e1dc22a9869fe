#pragma once

#include "engine/base/vec.h"

enum class TypeOfClass { Player, Enemy, Automata };
enum class TotalStateOfAvatar { Alive, Dead };
enum class SizeOfAvatar { Small, Middle, Large };
enum class CharacterToward { Right, Left };
enum class StructOfBody { WithIndieWeapon, Whole };

enum class TypeOfDmgOrHeal {
    Normal, // the shield first, what is left goes to the structure
    OnlyShield,
    OnlyStruct
};

enum class ClassOfHurtHealSource {
    Null,
    AvaDirHurt,
    AvaDirHeal,
    ProDirHurt,
    ProDirHeal,
    BuffDirHurt,
    BuffDirHeal,
    TrapDirHurt = 9,
    TrapDirHeal
};

// One blow on its way to an actor.
struct HitInfo {
    TypeOfDmgOrHeal type = TypeOfDmgOrHeal::Normal;
    int damage = 0;
    engine::Vec3 position;
    bool triggersPassives = true;

    HitInfo Weakened(float share) const {
        return {type, engine::TruncateToInt((1 - share) * float(damage)), position,
                triggersPassives};
    }
};
