#pragma once

#include "data/tables/mecha_surroundings.h"

// The game as the mechas know it.
class GameAroundMechas final : public ZoDirovu::Data::MechaSurroundings {
public:
    GameAroundMechas();

    ZoDirovu::Data::IMechaOwner* Player() const override;
    bool HasEnoughEmblems(int cost) const override;
    void AddEmblems(int count) override;
    // There are no enhancements yet: a mecha is its armor and its engine.
    void ApplyEnhancement(uint32_t) override {}
    void UnapplyEnhancement(uint32_t) override {}

private:
    engine::ScopedConnection m_createdNewPlayer;
};
