/*
 * Builds eight heroes for hire from their numbers alone, so that nothing has to be stored.
 * Entering sends them as list 282, and hire() later forms the same heroes again from the keys that
 * a team names.
 */
#include "sample/server/Mercenaries.h"

#include "Game/Protocol/CountrySeasonRecords.h"
#include "sample/server/Player.h"

namespace sample {

/// The heroes whom the player's countrymen hire out. No request asks for them.
struct Mercenaries : Feature {
    using Feature::Feature;
    void enter() override;
};

static const RegisterFeature<Mercenaries> kRegistration;

static constexpr int kOffers = 8, kFirstKey = 7001;

static MercenaryHero offerOf(int number)
{
    const int level = 34 - 2 * number;
    // Number 7, the last, gets key 7008, heroType 203, grade 3, level 20 and fighting 3800.
    return { .key = kFirstKey + number,
        .heroType = (1 + number / 5) * 100 + 1 + number % 5,
        .grade = 6 - number / 2,
        .level = level,
        .attributes = { 6 * level, 5 * level, 5 * level },
        .fighting = 190 * level,
        .borrowCount = number * 3 % 7 };
}

void Mercenaries::enter()
{
    std::vector<MercenaryHero> offers;
    for (int i = 0; i < kOffers; ++i)
        setField(offers.emplace_back(offerOf(i)).ownerName, commonerOf(player.role.camp, i).name);
    player.sendList(282, offers);
}

Team hire(const std::vector<DeployedHero>& team)
{
    Team troops;
    for (const auto& [key, row, column] : team) {
        // A team may hold other keys too; offerOf() would make a hero of any number, so the range
        // is checked first.
        if (key < kFirstKey || key >= kFirstKey + kOffers)
            continue;
        const MercenaryHero hero = offerOf(key - kFirstKey);
        DeployHeroItem& troop = troops.emplace_back(
            Battles::makeEnemy(hero.heroType, hero.level, hero.grade, std::clamp(row, 0, 2), std::clamp(column, 0, 2)));
        troop.heroId = key;
        troop.fighting = hero.fighting;
        // Taken after the insertion: ids run from 1 without gaps, whatever was skipped.
        troop.troopId = static_cast<int>(troops.size());
    }
    return troops;
}

} // namespace sample
