#pragma once

#include "Game/Protocol/CommonRecords.h"

#include <optional>
#include <string>
#include <vector>

// What the page of limited offers sells. It knows no widget.

/// Also the page's tabs. The first four are the kinds of the server's list.
enum OfferKind { kLimitedOffer, kGrowthPack, kSpeedPack, kOtherPack, kDayOffer, kWeekOffer, kOfferKinds };

struct LimitedOffer {
    bool isRealMoney() const { return kind >= kDayOffer; }

    int kind = kLimitedOffer;
    int goodsId = -1; // for real money the treasure; -1 without a row of the table
    std::string name;
    int priceType = 0;
    int listPrice = 0;
    int price = 0;
    float tenths = 1; // of the list price
    int vipLevel = 0;
    bool isDayGift = false;
    bool isHot = false;
    bool isSoldOut = false;
    std::vector<AwardTriple> awards;
};

/// The indexes of a tab's list; the day's offers have none. For the week's an index is a row of the treasure table, for
/// the others it counts the server's entries of that kind.
std::vector<int> offerIndexesOf(int kind);
std::optional<LimitedOffer> findLimitedOffer(int kind, int index);
/// Slot 0 is the free gift, the others are the day's treasures.
std::optional<LimitedOffer> findDayOffer(int slot);
/// Until midnight of the game's day; for the week's treasures until the end of Sunday.
int secondsLeftOf(int kind, int serverTime);
/// Asks first where the price is in the game's own money.
void buyOffer(const LimitedOffer& offer);
