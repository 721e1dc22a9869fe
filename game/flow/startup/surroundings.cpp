#include "game/flow/startup/surroundings.h"

#include "actors/player/player.h"
#include "game/flow/currency/currency_manager.h"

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
