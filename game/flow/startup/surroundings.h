/*
 * Answers the mechas' questions through an interface, so that their code needn't include the
 * player, the currency or the enhancements.
 */
#pragma once

#include "data/tables/mecha_surroundings.h"

// The game as the mechas know it.
class GameAroundMechas final : public ZoDirovu::Data::MechaSurroundings {
public:
    GameAroundMechas();

    ZoDirovu::Data::IMechaOwner* Player() const override;
    bool HasEnoughEmblems(int cost) const override;
    void AddEmblems(int count) override;
    void ApplyEnhancement(uint32_t id) override;
    void UnapplyEnhancement(uint32_t id) override;

private:
    // Holds the link to the player's signal that the constructor makes.
    engine::ScopedConnection m_createdNewPlayer;
};
