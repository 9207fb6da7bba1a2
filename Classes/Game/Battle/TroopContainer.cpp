/*
 * Hands out the troops of a battle and answers questions about those in use. obtainTroop starts
 * from the config tables and prefers a free troop of the same soldier type to creating one. update
 * steps the used troops and refreshes anyWalking in the same pass. getMaxTroopByAttribute scans
 * the used troops and lets isBetter decide between two at a time.
 */
#include "Game/Battle/TroopContainer.h"

#include "Game/Battle/TargetStyles.h"
#include "Game/Data/BattleTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"

#include <tuple>

Troop* TroopContainer::troopFromFree(int soldierType)
{
    return takeFree([soldierType](const Troop& troop) { return troop.soldierConfig->type == soldierType; });
}

Troop* TroopContainer::obtainTroop(int heroType)
{
    // Each lookup depends on the one before, so the single test of `skill` covers all three rows.
    // The 1 is the rank in the soldier's key: kind 2 leads to the id 2 + 1 * 10'000 = 10'002.
    const auto* hero = findConfig<HeroConfig>(heroType);
    const auto* soldier = hero ? findConfig<SoldierConfig>(hero->kind, 1) : nullptr;
    const auto* skill = soldier ? findConfig<SoldierSkillConfig>(soldier->skillType) : nullptr;
    if (!skill)
        return nullptr;
    Troop* troop = troopFromFree(soldier->type);
    if (troop)
        troop->reset();
    return tagged(troop ? troop : takeNew(Troop::create(soldier, skill)));
}

Troop* TroopContainer::searchTroopById(int troopId) const
{
    return findUsed([troopId](const Troop& troop) { return troop.troopId == troopId; });
}

void TroopContainer::update(float dt)
{
    // Cleared first because the sweep only ever turns it on. Each troop is updated before it is
    // asked, so the flag tells of this step and not the last.
    anyWalking = false;
    sweep([this, dt](Troop& troop) {
        troop.update(dt);
        anyWalking = anyWalking || troop.isWalking();
        return troop.lifeState == Troop::kReleased;
    });
}

static float lifeShare(const Troop& troop)
{
    return static_cast<float>(troop.life) / static_cast<float>(troop.hero->maxLife);
}

/// Whether `troop` comes strictly before `best`. The orderings for the least are those for the most, turned round.
static bool isBetter(const Troop& troop, const Troop& best, int style)
{
    const bool wantsMost = style < kTargetLeastAttribute || style == kTargetMostLife;
    const Troop& more = wantsMost ? troop : best;
    const Troop& less = wantsMost ? best : troop;
    const Hero &a = *more.hero, &b = *less.hero;
    // Compares shares, not points: 300 of 400 (0.75) beats 500 of 1000 (0.5). The zero tests stand
    // before the divisions, and equal shares fall back to fighting.
    if (style >= kTargetMostLife)
        return a.maxLife != 0 && b.maxLife != 0
            && std::tuple(lifeShare(more), a.fighting) > std::tuple(lifeShare(less), b.fighting);
    static constexpr int Hero::* kAttributes[] = { &Hero::attribute1, &Hero::attribute2, &Hero::attribute3 };
    // The remainder lets the "most" and "least" styles share one table: an offset of 4 gives 4 % 3
    // = 1, attribute2.
    const auto attribute = kAttributes[(style - kTargetMostAttribute) % 3];
    // The hero ids are crossed over, so on a full tie the lower id wins for "most" and, with the
    // roles swapped, the higher id for "least".
    return std::tie(a.*attribute, a.fighting, b.heroId) > std::tie(b.*attribute, b.fighting, a.heroId);
}

Troop* TroopContainer::getMaxTroopByAttribute(int side, int style) const
{
    if (!isOrderingStyle(style))
        return nullptr;
    Troop* best = nullptr;
    // The predicate returns false throughout, so findUsed visits every used troop and its own
    // result is of no use. The test of `hero` must come before isBetter, which dereferences it.
    findUsed([&](Troop& troop) {
        if (troop.side == side && troop.hero && !troop.isDeath() && (!best || isBetter(troop, *best, style)))
            best = &troop;
        return false;
    });
    return best;
}
