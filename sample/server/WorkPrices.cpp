/*
 * Works out how long the works take and what they cost, from constants, table rows and the
 * player's attributes. WorkPrices keeps only a reference to the player, who must outlive it. The
 * free functions at the end take their goods by value and return the changed list, so they can be
 * chained.
 */
#include "sample/server/WorkPrices.h"

#include "Game/Data/Figure.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Protocol/BuildingRecords.h"
#include "sample/server/Player.h"
#include "sample/server/Power.h"
#include "sample/server/Tables.h"

namespace sample {

WorkPrices::WorkPrices(const Player& owner)
    : player(owner)
{
}

int WorkPrices::withBonus(int seconds, int speed) const
{
    // The bonus is in per cent and divides the time: 100 halves it. Fractions of a second are
    // dropped.
    return static_cast<int>(static_cast<float>(seconds) / (bonusOf(player, speed) / 100 + 1));
}

static int goldFor(int seconds, init_value_type number)
{
    const int secondsForGold = constant(number + 1);
    // Rounded up: at 60 seconds for a gold, 60 seconds cost 1 and 61 cost 2. No time left or a
    // constant of 0 makes it free, which also avoids a division by zero.
    return seconds > 0 && secondsForGold > 0 ? (seconds + secondsForGold - 1) / secondsForGold : 0;
}

int WorkPrices::goldForBuilding(int seconds) const
{
    // Within the free seconds the difference is 0 or less, and goldFor turns that into 0.
    return goldFor(seconds - player.attributes.freeSpeedUpSeconds, init_value_type_build_gold);
}

int WorkPrices::goldForResearch(int seconds) const
{
    return goldFor(seconds - player.attributes.freeSpeedUpSeconds, init_value_type_research_gold);
}

int WorkPrices::secondsForSoldiers(int buildingType, int count) const
{
    const int forTen
        = constant(1 + (buildingType == kHospital ? init_value_type_heal_time : init_value_type_train_time));
    const std::vector<PeerageSpeedPlusConfig> rates = readTable<PeerageSpeedPlusConfig>();
    const PeerageSpeedPlusConfig* rate = findRow(rates, player.attributes.peerage);
    const int speed = buildingType == kHospital ? kTotalHealingSpeed : kTotalTrainingSpeed;
    // The constant is for ten soldiers, so the division comes after the multiplication: 5 soldiers
    // at 25 take 125 / 10 = 12 seconds before the bonus. Without a row for the peerage the factor
    // is 1.
    return static_cast<int>((rate ? rate->speedPlus : 1) * static_cast<float>(withBonus(count * forTen / 10, speed)));
}

int WorkPrices::goldForSoldiers(int buildingType, int seconds) const
{
    return goldFor(seconds, buildingType == kHospital ? init_value_type_heal_gold : init_value_type_train_gold);
}

Goods WorkPrices::costOfSoldiers(int buildingType, int count) const
{
    static constexpr int kTrainingCoins = 61, kHealingCoins = 63; // rows; that of the materials follows each
    const int coins = buildingType == kHospital ? kHealingCoins : kTrainingCoins;
    const int each = count * constant(coins + 1);
    return { coin(count * constant(coins)), money(kWood, each), money(kStone, each), money(kIron, each) };
}

Goods costOf(std::span<const int> kinds, std::span<const int> amounts)
{
    Goods cost;
    // The spans run in parallel, so there must be at least as many amounts as kinds. Kinds with no
    // amount are left out.
    for (size_t i = 0; i < kinds.size(); ++i)
        if (amounts[i] > 0)
            cost.push_back(money(kinds[i], amounts[i]));
    return cost;
}

Goods withGold(Goods cost, int price)
{
    cost.push_back(gold(price));
    return cost;
}

Goods halfOf(Goods cost)
{
    for (AwardTriple& part : cost)
        part.count /= 2;
    return cost;
}

} // namespace sample
