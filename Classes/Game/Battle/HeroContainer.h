#pragma once

#include "Game/Battle/BattlePool.h"
#include "Game/Battle/Hero.h"

/// The battle's heroes. They stay in use until the battle ends, and their troops update them.
class HeroContainer : public BattlePool<HeroContainer, Hero> {
public:
    static HeroContainer* sharedHeroContainer() { return getInstance(); }
    Hero* obtainHero(int heroType); // null for an unknown one
    Hero* searchHeroById(int heroId) const;
    void update(float) { }

private:
    Hero* heroFromFree(int heroType);
};
