// The heroes' part in a fight: morale, casts and buffs.

#include "Game/Battle/SoldierKinds.h"
#include "Game/Battle/TargetStyles.h"
#include "sample/server/Fight.h"

namespace sample {

enum SkillStyle { kDamages = 1, kHeals = 2, kBuffs = 3 }; // as the sample's table uses its column

// In quarters like Side::morale, so 48 stands for twelve whole points; a side starts with 8, which
// is two.
static constexpr int kFullMorale = 48;
static constexpr int kThriftyPassive = 67, kThriftyGrade = 10; // one point less for a cast
static constexpr int kBuffSeconds = 6;

/// Each side's first hero shows a passive skill, and all show their tactics.
void Fight::showTraits()
{
    for (int side = 0; side < 2; ++side)
        if (const auto team = living(side); !team.empty() && team[0]->hero && team[0]->hero->passive[0] > 0)
            client.send(S2CTroopSkill { .troopId = team[0]->troopId, .skillId = team[0]->hero->passive[0] });
    for (const Troop& troop : troops)
        if (troop.tactic > 0)
            client.send(S2CTroopSkill { .id = 335, .troopId = troop.troopId, .skillId = troop.tactic });
}

void Fight::changeMorale(int side, int quarters)
{
    // Capped at the top only. Spending stays above zero because cast compares the cost with the
    // morale before it passes a negative number. A gain at full morale changes nothing and so
    // sends nothing.
    const int morale = std::min(sides[side].morale + quarters, kFullMorale);
    if (std::exchange(sides[side].morale, morale) != morale && side == toldSide)
        client.send(S2CBattleValue { .id = 31, .value = morale });
}

int Fight::costOf(const Troop& troop) const
{
    // The skill must exist, which cast checks before it asks. The bool counts as one point, and
    // the factor turns points into quarters: a skill of 3 points costs 12, or 8 for a thrifty
    // hero.
    const bool isThrifty
        = troop.hero && troop.grade >= kThriftyGrade && std::ranges::count(troop.hero->passive, kThriftyPassive) > 0;
    return (troop.skill->morale - isThrifty) * 4;
}

bool Fight::cast(int side, int heroId)
{
    // The morale is paid at once, so that two casts within one second can't spend the same points.
    // The target stays 0 until playCasts chooses it.
    for (Troop* troop : living(side)) {
        // The client plays one cast of a hero at a time.
        const bool isBusy = std::ranges::count(casts, troop, &Cast::caster) > 0;
        if (troop->heroId != heroId || !troop->skill || isBusy || costOf(*troop) > sides[side].morale || endsAt > 0)
            continue;
        changeMorale(side, -costOf(*troop));
        casts.push_back({ troop, 0, now + 1 });
        return true;
    }
    return false;
}

void Fight::castAutomatically(int side)
{
    // The turn moves on only after a successful cast, so a hero whose skill is still too dear is
    // waited for, not passed over for a cheaper one. The index wraps over the living casters: turn
    // 4 among three picks index 1.
    std::vector<Troop*> casters = living(side);
    std::erase_if(casters, [](const Troop* troop) { return !troop->skill; });
    const bool haveMet = sides[0].damage + sides[1].damage > 0;
    if (sides[side].isAutomatic && haveMet && !casters.empty()
        && cast(side, casters[sides[side].turn % casters.size()]->heroId))
        ++sides[side].turn;
}

/// A cast is told on a whole second, so that it lands just when the client plays its effect.
void Fight::playCasts()
{
    // A cast paid in second 5 carries second 6: it is announced in 6 and lands here in 7. It lands
    // even if its caster has fallen since, provided that isAlive holds for his side.
    std::erase_if(casts, [this](const Cast& each) {
        const HeroSkillConfig& skill = *each.caster->skill;
        if (each.second < now && isAlive(each.caster->side)) {
            land(*each.caster, { skill.style, skill.targetSide, skill.targetStyle, skill.targetRange, skill.buffType },
                each.targetId);
            // The second effect chooses its targets anew, after the first has changed lives and
            // buffs.
            if (skill.style2 > 0)
                land(*each.caster,
                    { skill.style2, skill.targetSide2, skill.targetStyle2, skill.targetRange2, skill.buffType2 },
                    each.targetId);
        }
        return each.second < now;
    });
    // A caster who fell before his announcement loses the cast, and its morale is not given back.
    std::erase_if(casts, [](const Cast& each) { return each.caster->life <= 0; });
    for (Cast& each : casts) {
        const Troop& caster = *each.caster;
        const std::vector<Troop*> enemies = enemiesByDistance(caster);
        each.targetId = findTroop(caster.targetId) || enemies.empty() ? caster.targetId : enemies.front()->troopId;
        client.send(S2CSkillCast { .side = caster.side,
            .heroId = caster.heroId,
            .targetId = each.targetId,
            .isFollowUp = caster.skill->style2 > 0 });
    }
}

std::vector<Fight::Troop*> Fight::targetsOf(Troop& caster, const Effect& effect, int lockedId)
{
    const int style = effect.targetStyle, side = effect.side == 0 ? caster.side : 1 - caster.side;
    if (style == kTargetCaster || style == kTargetLocked) {
        Troop* one = findTroop(style == kTargetCaster ? caster.troopId : lockedId);
        return one ? std::vector { one } : std::vector<Troop*> {};
    }
    // Every other style takes those who rank highest.
    const int forward = side == 0 ? 1 : -1;
    // Highest wins; sign turns the values round for styles that want the least. Styles without a
    // ranking give everyone the same zero, so all who qualify tie and stay.
    const auto rank = [&](const Troop* troop) -> std::tuple<float, int, int> {
        const auto only = [](auto value) { return std::tuple(static_cast<float>(value), 0, 0); };
        const int sign = style < kTargetLeastAttribute || style == kTargetMostLife ? 1 : -1;
        if (style >= kTargetMostLife)
            return { static_cast<float>(sign * troop->life) / static_cast<float>(troop->maxLife),
                sign * troop->fighting, 0 };
        if (style >= kTargetMostAttribute)
            return { static_cast<float>(sign * troop->attributes[(style - kTargetMostAttribute) % 3]),
                sign * troop->fighting, -sign * troop->heroId };
        // The front of side 0 is its highest column, that of side 1 its lowest. Ties keep the
        // whole column.
        if (style == kTargetFrontColumn || style == kTargetBackColumn)
            return only((style == kTargetFrontColumn ? forward : -forward) * troop->column);
        return only(style == kTargetBackRow ? -forward * troop->row : 0);
    };
    // Reads the hero, so troops without one must be dropped first. Kinds count from 0 but camps
    // from 1: the style kTargetCamp itself means camp 1.
    const auto qualifies = [&](const Troop* troop) {
        if (style == kTargetInRange)
            return distance(caster, *troop) <= static_cast<float>(effect.range);
        if (style == kTargetAll)
            return caster.skill->targetGrade != 1 || troop->grade <= caster.grade + 1;
        if (style == kTargetMelee)
            return troop->hero->kind != kArcherKind;
        if (style >= kTargetKind && style < kTargetMostAttribute)
            return troop->hero->kind == style - kTargetKind;
        return style < kTargetCamp || isOrderingStyle(style) || troop->hero->camp == style - kTargetCamp + 1;
    };
    std::vector<Troop*> targets = living(side);
    std::erase_if(targets, [&](const Troop* troop) { return !troop->hero || !qualifies(troop); });
    if (targets.empty())
        return targets;
    // The maximum needs at least one target, hence the return above.
    const auto highest = rank(std::ranges::max(targets, {}, rank));
    std::erase_if(targets, [&](const Troop* troop) { return rank(troop) != highest; });
    if (isOrderingStyle(style))
        targets.resize(1);
    return targets;
}

void Fight::land(Troop& caster, const Effect& effect, int lockedId)
{
    const std::vector<Troop*> targets = targetsOf(caster, effect, lockedId);
    // A blow of 50 gives 200 to a single target, but 100 to each of several.
    const int power = blowOf(caster) * (targets.size() > 1 ? 2 : 4);
    for (Troop* troop : targets) {
        if (effect.style == kDamages) {
            hurt(*troop, power, true);
        } else if (effect.style == kHeals) {
            // With power 400, a full life of 1000 and 900 left, the limits are 400, 250 and 100,
            // so 100 is healed.
            const int amount = std::min({ power, troop->maxLife / 4, troop->maxLife - troop->life });
            troop->life += amount;
            client.send(S2CTroopRemedy { .troopId = troop->troopId, .amount = amount, .life = troop->life });
        } else if (effect.style == kBuffs) {
            const auto isSame = [&](const Buff& buff) { return buff.troop == troop && buff.id == effect.buff; };
            if (std::erase_if(buffs, isSame) == 0) // else it only lasts longer
                client.send(S2CTroopBuff { .troopId = troop->troopId, .buffId = effect.buff });
            // Landed in second 10, it ends in 16; renewed in 14, it lasts until 20.
            buffs.push_back({ troop, effect.buff, now + kBuffSeconds });
        }
    }
}

void Fight::endBuffs()
{
    std::erase_if(buffs, [this](const Buff& buff) {
        const bool ends = now >= buff.until || buff.troop->life <= 0 || endsAt > 0;
        if (ends)
            client.send(S2CTroopBuff { .troopId = buff.troop->troopId, .buffId = buff.id, .operation = 1 });
        return ends;
    });
}

/// A good buff lessens the damage that a troop takes, a bad one raises it.
float Fight::exposureOf(const Troop& troop) const
{
    // Buffs are matched by address, so the troop must be the fight's own and not a copy. Factors
    // multiply: two good buffs leave 0.5625, a good and a bad one 0.9375.
    float factor = 1;
    for (const Buff& buff : buffs)
        if (const TroopBufferConfig* row = buff.troop == &troop ? findRow(rules.buffs, buff.id) : nullptr)
            factor *= row->nature == 0 ? 0.75f : 1.25f;
    return factor;
}

} // namespace sample
