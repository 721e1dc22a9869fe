#pragma once

#include "abilities/buffs/property_buff.h"

class GlobalModifier;

// What one property is on an actor. Either it is a global modifier, after whose change the stat is
// worked out anew, or an operation that is told an amount, and the same negated at the end.
struct PropertyRule {
    enum class Calc { Multi, Plus, WholePlus, Once };

    TypeOfProperty property;
    Buff::LimitTypeOfTargetAva limit;
    Calc calc = Calc::Plus;
    GlobalModifier* (*modifier)(BasicAvatar&) = nullptr; // absent on an actor that lacks the stat
    void (*effect)(BasicAvatar&, const PropertyBuff&, float amount) = nullptr;

    static const PropertyRule& Of(TypeOfProperty property);
};
