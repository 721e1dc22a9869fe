#pragma once

#include "engine/signal.h"

namespace ZoDirovu::Data {

// The player's mecha, as far as a change of it goes.
class IMechaOwner {
public:
    virtual ~IMechaOwner() = default;
    // Armor and engine of the present mecha take the place of those that are installed.
    virtual void ReplaceArmorAndEngine() = 0;
    virtual void RecoverToBestState(bool ifMaxShield) = 0;
};

// What the mechas ask of the game around them.
class MechaSurroundings {
public:
    engine::Signal<IMechaOwner&> OnCreatedNewPlayer;

    virtual ~MechaSurroundings() = default;
    virtual IMechaOwner* Player() const = 0; // absent until it has been made
    virtual bool HasEnoughEmblems(int cost) const = 0;
    virtual void AddEmblems(int count) = 0;
    virtual void ApplyEnhancement(uint32_t id) = 0;
    virtual void UnapplyEnhancement(uint32_t id) = 0;
};

} // namespace ZoDirovu::Data
