#include "Game/Battle/BattleContainers.h"

#include "Game/Battle/BloodContainer.h"
#include "Game/Battle/HeroContainer.h"
#include "Game/Battle/MissileContainer.h"
#include "Game/Battle/SoldierContainer.h"
#include "Game/Battle/TroopContainer.h"

template <class Step> static void forEachContainer(Step step)
{
    step(HeroContainer::sharedHeroContainer());
    step(SoldierContainer::sharedSoldierContainer());
    step(MissileContainer::sharedMissileContainer());
    step(TroopContainer::sharedTroopContainer());
    step(BloodContainer::sharedBloodContainer());
}

void updateBattleContainers(float dt)
{
    forEachContainer([dt](auto* container) { container->update(dt); });
}

void destroyBattleContainers()
{
    forEachContainer([](auto* container) { container->destroy(); });
}
