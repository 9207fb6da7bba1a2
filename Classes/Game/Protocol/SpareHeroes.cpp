/*
 * Counts the heroes in the bag that could be used up and that also pass a test given by the
 * caller. The two narrower counts only supply such a test, so the rules for what is spare stand in
 * one place.
 */
#include "Game/Protocol/SpareHeroes.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/HeroProcessor.h"

int countSpareHeroes(const std::function<bool(const HeroEntry&, const HeroConfig&)>& fits)
{
    const int mission = user().getMissionType();
    return static_cast<int>(std::ranges::count_if(heroBag().heroList, [&](const HeroEntry& hero) {
        if (hero.isLocked == 1 || hero.state == kHeroMoving || hero.state == kHeroGarrisoned
            || heroBag().checkHeroIsDeployed(mission, hero.heroId))
            return false;
        // Heroes without a config are not counted, and `fits` can rely on getting a valid one.
        const auto* config = findConfig<HeroConfig>(hero.heroType);
        return config && fits(hero, *config);
    }));
}

int countSpareHeroesOfRank(int degree, int grade, int servedId)
{
    return countSpareHeroes([=](const HeroEntry& hero, const HeroConfig& config) {
        // The served hero is left out, as a hero cannot be used up for its own sake.
        return hero.heroId != servedId && config.degree == degree && hero.grade == grade;
    });
}

int countSpareHeroesOfType(int heroType, int servedId)
{
    return countSpareHeroes(
        [=](const HeroEntry& hero, const HeroConfig&) { return hero.heroId != servedId && hero.heroType == heroType; });
}
