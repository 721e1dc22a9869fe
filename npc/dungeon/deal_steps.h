/*
 * Small steps for building a deal: asking whether a price can be met, taking it with a sound, and
 * giving currency with a notice at the player's position.
 */
#pragma once

#include "actors/player/player.h"
#include "game/flow/currency/currency_manager.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "ui/widgets/interface_sound.h"

// What the deals of the dungeon are made of.
namespace deal {

inline bool CanPay(ZoDirovu::CurrencyType type, int cost) {
    return CurrencyManager::CheckHasEnoughCurrency(type, cost, true);
}

// Does not look at the balance, so ask CanPay first where that matters. The sign of cost is
// ignored: 5 and -5 both add -5.
inline void Pay(ZoDirovu::CurrencyType type, int cost) {
    CurrencyManager::AddCurrency(type, -std::abs(cost));
    if (cost != 0) PlayInterfaceSound(&AudioDatabase::Pay);
}

inline void GainAndShow(ZoDirovu::CurrencyType type, int amount) {
    CurrencyManager::AddCurrency(type, amount);
    BattleInfoShowMng::Instance()->SpawnCurrencyChangeInfo(type, amount,
                                                           Player::Current()->Position());
}

} // namespace deal
