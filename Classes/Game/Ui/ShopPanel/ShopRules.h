#pragma once

#include "Game/Data/AwardTables.h"
#include "Game/Data/MallTables.h"
#include "Game/Runtime/IOSiAP.h"

// What the pages of the shop share, and no widget knows.

inline constexpr float kNoDiscount = 10; // in tenths of the list price

/// What is to pay of a price, at a discount in per cent of it.
int discountedPrice(float discount, int price);
template <class Goods> int discountedPrice(const Goods& goods) { return discountedPrice(goods.discount, goods.price); }
/// The tenths of the list price that are to pay; 0 of a list price of 0.
float tenthsOf(int price, int listPrice);
std::string discountText(float tenths);
/// A price in real money.
std::string moneyText(int price);

/// In the table's order.
std::vector<const TreasureConfig*> treasuresOf(TreasureType type);
/// What a treasure brings besides its gold, or null. A discount pack finds its row by id, the others by type and
/// parameter.
const TreasureAwardConfig* getTreasureAwardConfig(const TreasureConfig& treasure);
/// The road of every purchase with real money. Only the server tells what came of it.
void payForTreasure(int treasureId);

/// What a page with products hears of another platform's store.
class StoreListener : public IOSiAPDelegate {
public:
    void onRequestProductsFinish() override { }
    void onRequestProductsError(int) override { }
    void onPaymentEvent(std::string&, IOSiAPPaymentEvent, int) override { }
    void onPaymentError(int) override;
};
