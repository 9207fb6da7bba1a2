/*
 * Gathers the includes of the shop's sources and gives them short forms for what they ask about
 * the player, such as counters, VIP level and money held. The money helpers take a currency and
 * pass it on as the parameter of the type kAwardMoney, so money is looked up, checked and drawn
 * the way awards are.
 */
#pragma once

// For the sources of the shop's screens.

#include "Game/Assistance/RedDotManager.h"
#include "Game/Protocol/MallProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/ShopRules.h"

namespace shop {

inline constexpr int kDayGift = 1; // the row of the day's free goods

// Texts by number, with places to fill: the first takes the VIP level that is needed, the second
// the currency's name and the price.
inline constexpr int kNeedsVipFormat = 461;
inline constexpr int kConfirmPriceFormat = 405;

inline constexpr const char* kFurtherSheet = "ui/shopPanel/shopPanelExt.plist";
inline constexpr const char* kShineLayout = "ui/shopPanel/shopRechargeItemEffect.csb";

inline int counter(int index) { return player().getCounter(index); }
inline int vipLevel() { return player().attributes.vipLevel; }
inline int held(int currency) { return player().getEconomyByType(kAwardMoney, currency); }
/// A tip tells what lacks.
inline bool requireMoney(int currency, int price)
{
    return HelperUtils::checkPlayerRes(kAwardMoney, currency, price, true);
}
inline std::string currencyName(int currency) { return HelperUtils::getEconomyTypeName(kAwardMoney, currency); }
inline void showCurrency(engine::ImageView* icon, int currency)
{
    HelperUtils::setImageIconByRes(kAwardMoney, currency, icon, 0);
}
/// One for each column, also for the empty ones.
template <class Row> std::vector<AwardTriple> awardsIn(const Row* row)
{
    std::vector<AwardTriple> awards;
    // A null row gives an empty list, so a failed lookup can be passed straight in, as
    // treasureOffer does. Columns aren't skipped, so an award's index is that of its column.
    for (size_t i = 0; row && i < std::size(row->awardType); ++i)
        awards.push_back({ row->awardType[i], row->awardParam[i], row->awardCount[i] });
    return awards;
}
inline void takeDayGift()
{
    mall().requestBuyDayFree(kDayGift);
    beginWait();
}

} // namespace shop
