/*
 * Updates and clears the battle's shared containers, and hands out their heroes, soldiers,
 * missiles and number labels. Each obtain method first looks for a fitting free object and creates
 * one only if there is none; update sweeps the objects in use. prepareTroops runs ahead of this
 * and loads pictures and animations, so that they are at hand when the troops appear.
 */
#include "Game/Battle/BattleContainers.h"

#include "Game/Battle/BloodContainer.h"
#include "Game/Battle/FloatingLabels.h"
#include "Game/Battle/HeroContainer.h"
#include "Game/Battle/Missile.h"
#include "Game/Battle/MissileContainer.h"
#include "Game/Battle/Soldier.h"
#include "Game/Battle/SoldierContainer.h"
#include "Game/Battle/TroopContainer.h"
#include "Game/Data/BattleTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "engine/picture/Texture.h"

// The step is a template parameter because the containers are of different types. Update and
// destroy share this one order.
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

void prepareTroops(std::span<const DeployHeroItem> troops)
{
    // Everything stays alive until the function ends, so holders with the same animation can't
    // reuse each other's and the pool receives one for each.
    std::vector<engine::RefPtr<engine::Ref>> made; // each leaves its animation in the pool when it goes
    const auto make = [&made](int animationId) {
        auto* holder = new EntityNode;
        // The vector takes a reference of its own and the one from new is given up, which leaves
        // the vector as sole owner.
        made.emplace_back(holder)->release();
        holder->initAniamtion(animationId);
    };
    findConfig<SoldierLevelScaleConfig>(1); // reads the table
    for (const DeployHeroItem& troop : troops) {
        const auto* hero = findConfig<HeroConfig>(troop.heroType);
        const auto* soldier = hero ? findConfig<SoldierConfig>(hero->kind, troop.soldierLevel) : nullptr;
        // An unknown hero or soldier level leaves out just this troop.
        if (!soldier)
            continue;
        const auto* mask = troop.maskId > 0 ? findConfig<EnemyMaskConfig>(troop.maskId) : nullptr;
        engine::textures::loadAhead(mask ? mask->circleHead : hero->circleHead);
        engine::textures::loadAhead(mask ? mask->rectangleHead : hero->rectangleHead); // of his card
        if (const auto* skill = findConfig<SoldierSkillConfig>(soldier->skillType))
            made.emplace_back(Troop::create(soldier, skill)); // for its flag and its range
        for (int i = 0; i < std::min(troop.soldiers, Troop::kMaxSoldiers); ++i)
            make(soldier->animationID);
    }
}

// --- Heroes ---

Hero* HeroContainer::heroFromFree(int heroType)
{
    return takeFree([heroType](const Hero& hero) { return hero.config->id == heroType; });
}

// Null for a type without a config row. Free heroes are matched by type, as each is bound to its
// config.
Hero* HeroContainer::obtainHero(int heroType)
{
    const auto* config = findConfig<HeroConfig>(heroType);
    if (!config)
        return nullptr;
    Hero* hero = heroFromFree(heroType);
    return tagged(hero ? hero : takeNew(Hero::create(config, findConfig<HeroSkillConfig>(heroType))));
}

Hero* HeroContainer::searchHeroById(int heroId) const
{
    return findUsed([heroId](const Hero& hero) { return hero.heroId == heroId; });
}

// --- Soldiers ---

Soldier* SoldierContainer::soldierFromFree(int type)
{
    return takeFree([type](const Soldier& soldier) { return soldier.config->type == type; });
}

Soldier* SoldierContainer::obtainSoldier(int kind, int level)
{
    const auto* config = findConfig<SoldierConfig>(kind, level);
    if (!config)
        return nullptr;
    Soldier* soldier = soldierFromFree(config->type);
    // A reused soldier still carries the state of his former use; a new one needs no reset.
    if (soldier)
        soldier->reset();
    return tagged(soldier ? soldier : takeNew(Soldier::create(config)));
}

void SoldierContainer::update(float)
{
    sweep([](const Soldier& soldier) { return soldier.validity == Soldier::kLeft; });
}

// --- Missiles ---

Missile* MissileContainer::obtainMissile(int kind)
{
    Missile* missile = takeFree([kind](const Missile& free) { return free.config->id == kind; });
    return tagged(missile ? missile : takeNew(Missile::create(kind)));
}

void MissileContainer::update(float dt)
{
    sweep([dt](Missile& missile) {
        // Missiles are moved within the sweep, so each is judged right after its own step.
        missile.update(dt);
        return missile.isValide();
    });
}

// --- Numbers ---

BloodTips* BloodContainer::obtainBloodTips()
{
    // Labels have no kind, so any free one will do.
    BloodTips* tips = takeFree([](const BloodTips&) { return true; });
    return tips ? tips : takeNew(engine::make<BloodTips>());
}

void BloodContainer::update(float)
{
    sweep([](const BloodTips& tips) { return tips.getStatus() == BloodTips::kFree; });
}
