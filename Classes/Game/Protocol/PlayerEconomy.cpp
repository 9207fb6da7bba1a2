// What the player holds of each currency.

#include "Game/Framework/MessageTips.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/DuplicateRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"

// Ties a currency number to the attribute field that holds its amount, so that one table serves
// both storing and reading.
struct Economy {
    int type;
    int32_t S2CPlayerAttribute::* amount;
    bool isSynced = true; // the server changes it one by one
    // When false, getEconomyByType() treats the type as unknown: it warns and returns 0, though
    // the amount may still be synced.
    bool isReadable = true;
};

static constexpr Economy kEconomies[] = {
    { kGold, &S2CPlayerAttribute::gold },
    { kCoins, &S2CPlayerAttribute::coin },
    { kWood, &S2CPlayerAttribute::wood },
    { kStone, &S2CPlayerAttribute::stone },
    { kIron, &S2CPlayerAttribute::iron },
    { kMerit, &S2CPlayerAttribute::merit },
    { kHonor, &S2CPlayerAttribute::honor },
    { kGuildCoins, &S2CPlayerAttribute::guildCoin },
    { kTokens, &S2CPlayerAttribute::token },
    { kContestPoints, &S2CPlayerAttribute::contestScore, true, false },
    { kSymbols, &S2CPlayerAttribute::symbol },
    { kPrestige, &S2CPlayerAttribute::prestige },
    { kExploit, &S2CPlayerAttribute::exploit },
    { kVipPoints, &S2CPlayerAttribute::vipPoints, false },
    { kFortunePoints, &S2CPlayerAttribute::fortunePoints, false },
    { kWounded, &S2CPlayerAttribute::injuredSoldiers, true, false },
    { kJade, &S2CPlayerAttribute::jade },
    { kSoldierCurrency, &S2CPlayerAttribute::soldiers },
    { kForageCurrency, &S2CPlayerAttribute::forage },
    { kWarCoins, &S2CPlayerAttribute::warCoin },
    { kVersusPoints, &S2CPlayerAttribute::versusScore },
};

// Returns null for a type without a row, so callers test the result first.
static const Economy* findEconomy(int type)
{
    const auto* found = std::find_if(
        std::begin(kEconomies), std::end(kEconomies), [type](const Economy& economy) { return economy.type == type; });
    return found == std::end(kEconomies) ? nullptr : found;
}

void PlayerProcessor::processSyncEconomyChange(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CEconomyChange>(record, length);
    if (!arrived)
        return;
    const int type = arrived->economyType, value = arrived->value;
    // Only a gain resets the stored count: a change of 0 or a spending of -50 leaves it alone.
    if (type == kGold && arrived->change >= 1)
        HelperUtils::setDefualtDataByPlayer("CHARGEGOLDCOUNT", 0);
    // Has to run before the new amount is stored below, since the difference needs the old one: 5
    // tokens held and a value of 8 give 3.
    if (type == kTokens) {
        const int change = value - attributes.token;
        post(kTokensChanged, &change);
    }
    // A type that is unknown or not synced leaves the attributes as they are, yet both messages
    // below still go out.
    if (const Economy* economy = findEconomy(type); economy && economy->isSynced)
        attributes.*economy->amount = value;
    post(kEconomyChanged);
    post(kPlayerAttributesChanged);
}

int PlayerProcessor::getEconomyByType(int type, int subType)
{
    // Type 2 reads a resource and type 1 a currency from the table; other types give 0 without a
    // warning.
    if (type == 2)
        return getResourceByType(subType);
    if (type != 1)
        return 0;
    if (const Economy* economy = findEconomy(subType); economy && economy->isReadable)
        return attributes.*economy->amount;
    showMessageWarn("economy type not registed");
    return 0;
}

int PlayerProcessor::getResourceByType(int type) const
{
    // Resource 0 is forage and 1 is soldiers; other numbers give 0.
    return type == 0 ? attributes.forage : type == 1 ? attributes.soldiers : 0;
}
