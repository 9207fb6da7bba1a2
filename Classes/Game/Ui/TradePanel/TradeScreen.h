/*
 * Gives the trade's screens short ways to the shared processor, the player's coins and stock, and
 * the texts for goods and prices.
 */
#pragma once

// For the sources of the trade's screens.

#include "Game/Data/CountryWarTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/TradeProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/TradePanel/TradeRules.h"

namespace trade {

inline TradeProcessor& hall() { return *TradeProcessor::sharedTradeProcessor(); }
inline int coins() { return player().attributes.coin; }
// Relies on the materials being numbered in the same order as the goods.
inline int held(int itemType) { return player().getEconomyByType(kAwardMoney, kFirstMaterial + itemType); }
// May be null, so callers test it.
inline const CityConfig* findCapital() { return findConfig<CityConfig>(player().getCapitalCityId()); }

inline std::string nameOf(int itemType)
{
    // The names of the goods follow one another from this text on.
    static constexpr int kWoodText = 893;
    return gameText(kWoodText + itemType);
}

inline std::string priceText(int thousandths) { return formatted("%.3f", thousandths / 1000.0); }

} // namespace trade
