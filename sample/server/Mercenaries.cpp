#include "Game/Protocol/CountrySeasonRecords.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"

namespace sample {

/// The heroes whom the player's countrymen hire out. No request asks for them.
struct Mercenaries : Feature {
    using Feature::Feature;
    void enter() override;
};

static const RegisterFeature<Mercenaries> kRegistration;

void Mercenaries::enter()
{
    static constexpr int kOffers = 8;
    std::vector<MercenaryHero> offers;
    for (int i = 0; i < kOffers; ++i) {
        const int level = 34 - 2 * i;
        MercenaryHero hero { .key = 7001 + i,
            .heroType = (1 + i / 5) * 100 + 1 + i % 5,
            .grade = 6 - i / 2,
            .level = level,
            .attributes = { 6 * level, 5 * level, 5 * level },
            .fighting = 190 * level,
            .borrowCount = i * 3 % 7 };
        setField(hero.ownerName, commonerOf(player.role.camp, i).name);
        offers.push_back(hero);
    }
    player.sendList(282, offers);
}

} // namespace sample
