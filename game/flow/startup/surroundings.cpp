/*
 * Passes what the mechas ask of the game on to the player, the currency manager and the
 * enhancement provider. News runs the other way: the player's signal is raised again as
 * OnCreatedNewPlayer.
 */
#include "game/flow/startup/surroundings.h"

#include "actors/player/player.h"
#include "equipment/progression/enhancement_providers.h"
#include "game/flow/currency/currency_manager.h"

// The lambda keeps this object's address, so the object must not move while it is connected.
GameAroundMechas::GameAroundMechas()
    : m_createdNewPlayer(::Player::OnCreatedNew.Connect(
          [this](::Player& player) { OnCreatedNewPlayer.Raise(player); })) {}

ZoDirovu::Data::IMechaOwner* GameAroundMechas::Player() const { return ::Player::Current(); }

bool GameAroundMechas::HasEnoughEmblems(int cost) const {
    return CurrencyManager::CheckHasEnoughCurrency(ZoDirovu::CurrencyType::DizedevEmblem, cost,
                                                   true);
}

void GameAroundMechas::AddEmblems(int count) {
    CurrencyManager::AddCurrency(ZoDirovu::CurrencyType::DizedevEmblem, count);
}

void GameAroundMechas::ApplyEnhancement(uint32_t id) {
    MechaEnhancementProvider::Instance().Apply(id);
}

void GameAroundMechas::UnapplyEnhancement(uint32_t id) {
    MechaEnhancementProvider::Instance().Unapply(id);
}
