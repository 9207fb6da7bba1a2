// What the player holds of each currency.

#include "Game/Framework/MessageTips.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"

struct Economy {
    int type;
    int32_t S2CPlayerAttribute::*amount;
    bool isSynced = true; // the server changes it one by one
    bool isReadable = true;
};

static constexpr Economy kEconomies[] = {
    { 1, &S2CPlayerAttribute::gold },
    { 2, &S2CPlayerAttribute::coin },
    { 3, &S2CPlayerAttribute::wood },
    { 4, &S2CPlayerAttribute::stone },
    { 5, &S2CPlayerAttribute::iron },
    { 6, &S2CPlayerAttribute::merit },
    { 7, &S2CPlayerAttribute::honor },
    { 8, &S2CPlayerAttribute::guildCoin },
    { 9, &S2CPlayerAttribute::token },
    { 10, &S2CPlayerAttribute::contestScore, true, false },
    { 11, &S2CPlayerAttribute::symbol },
    { 12, &S2CPlayerAttribute::prestige },
    { 13, &S2CPlayerAttribute::exploit },
    { 14, &S2CPlayerAttribute::vipPoints, false },
    { 15, &S2CPlayerAttribute::fortunePoints, false },
    { 16, &S2CPlayerAttribute::injuredSoldiers, true, false },
    { 17, &S2CPlayerAttribute::jade },
    { 19, &S2CPlayerAttribute::soldiers },
    { 20, &S2CPlayerAttribute::forage },
    { 21, &S2CPlayerAttribute::warCoin },
    { 22, &S2CPlayerAttribute::versusScore },
};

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
    if (type == 1 && arrived->change >= 1)
        HelperUtils::setDefualtDataByPlayer("CHARGEGOLDCOUNT", 0);
    if (type == 9) {
        const int change = value - attributes.token;
        post(kTokensChanged, &change);
    }
    if (const Economy* economy = findEconomy(type); economy && economy->isSynced)
        attributes.*economy->amount = value;
    post(kEconomyChanged);
    post(kPlayerAttributesChanged);
}

int PlayerProcessor::getEconomyByType(int type, int subType)
{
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
    return type == 0 ? attributes.forage : type == 1 ? attributes.soldiers : 0;
}
