#pragma once

#include <optional>

enum class TotalTypeOfBuff {
    Null,
    PropertyBuff,
    PropertyDebuff,
    HotBuff,
    DotDebuff,
    BehavLimit,
    SpecialState,
    AdditShield
};
enum class SPE_SUB_TYPE_BUFF { NORMAL, COLD_SLOW, FREEZE };
enum class TypeOfDuration { ByTime, Forever };
enum class TypeOfEnding { NaturalEnding, BeSuspended, None };

enum class TypeOfSpecialState { Invincible, UnStoppable, IgnoreForceMove, IgnoreExplosion };
enum class TypeOfBehavLimit {
    Lv1, // cannot move
    Lv2  // cannot do anything
};
enum class DMG_CALC_TYPE { COUNT, VALUE }; // an extra shield counts hits, or damage

// What whoever places a buff tells it. Each kind takes what it knows; what is not said stays as the
// template has it.
//     {.effectValue = 0.1f, .duration = 4, .maxLayers = 3}
struct BuffValues {
    struct Hops {
        float valuePerHop;
        float breakTime;
    };
    struct Shield {
        DMG_CALC_TYPE dmgCalcType;
        int maxDmgTaken;
    };

    std::optional<float> effectValue;
    std::optional<Hops> hops;
    std::optional<TypeOfBehavLimit> limit;
    std::optional<TypeOfSpecialState> state;
    std::optional<Shield> shield;

    std::optional<float> duration; // without one it lasts until it is removed
    std::optional<int> maxLayers;  // with them it stacks
};

// A buff that is placed with one merges with its like: it adds layers to that, or refreshes it.
struct BuffStacking {
    int layers = 1;
    std::optional<int> maxLayers; // in place of the buff's own
};
