/*
 * Holds the arithmetic of discounts, the lookups of treasures and the request for real money that
 * the shop's pages share. Discounts come in two scales: per cent, as discountedPrice takes them,
 * and tenths for display, where 10 is the full price.
 */
#include "Game/Ui/ShopPanel/ShopRules.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Protocol/MallProcessor.h"
#include "Game/Runtime/GameText.h"

static constexpr int kDiscountText = 1004;
static constexpr int kMoneyFormat = 191;

// The fraction is dropped: 85 per cent of 99 is 84.15, so 84 is to pay.
int discountedPrice(float discount, int price) { return truncate(discount * static_cast<float>(price) / 100); }

float tenthsOf(int price, int listPrice)
{
    // A price of 30 on a list price of 40 gives 7.5; the test keeps a list price of 0 from being
    // divided by.
    return listPrice == 0 ? 0 : static_cast<float>(price) * kNoDiscount / static_cast<float>(listPrice);
}

std::string discountText(float tenths) { return formatted("%.1f%s", tenths, gameText(kDiscountText)); }
std::string moneyText(int price) { return formatText(kMoneyFormat, price); }

std::vector<const TreasureConfig*> treasuresOf(TreasureType type)
{
    std::vector<const TreasureConfig*> treasures;
    for (const TreasureConfig* treasure : allConfigs<TreasureConfig>())
        if (treasure->treasureType == type)
            treasures.push_back(treasure);
    return treasures;
}

const TreasureAwardConfig* getTreasureAwardConfig(const TreasureConfig& treasure)
{
    if (treasure.treasureType == kTreasureDiscount)
        return findConfig<TreasureAwardConfig>(treasure.treasureParam);
    // The award table counts its types one higher than the treasure table, so treasure type 1
    // matches award type 2. The first matching row is taken.
    for (const TreasureAwardConfig* award : allConfigs<TreasureAwardConfig>())
        if (award->treasureType == treasure.treasureType + 1 && award->treasureParam == treasure.treasureParam)
            return award;
    return nullptr;
}

void payForTreasure(int treasureId)
{
    // Leaves before beginWait, so an id without a row doesn't start a wait for a request that is
    // never sent.
    if (treasureId == 0 || !findConfig<TreasureConfig>(treasureId))
        return;
    beginWait();
    mall().requestThirdPartyRecharge(treasureId);
}

// Ends the wait that payForTreasure began.
void StoreListener::onPaymentError(int) { endWait(); }
