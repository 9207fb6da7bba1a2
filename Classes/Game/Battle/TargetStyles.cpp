/*
 * Turns a target rule into the list of troops it selects. findTargets() is the entry: for a
 * scanning style it walks the caster's board and keeps the troops that meets() accepts, for the
 * other styles findSingleTarget() yields at most one. The rule says which side is searched, the
 * caster says from where distance, grade and lines are measured.
 */
#include "Game/Battle/TargetStyles.h"

#include "Game/Battle/BoardMath.h"
#include "Game/Battle/Chessboard.h"
#include "Game/Battle/TroopContainer.h"
#include "Game/Data/HeroTables.h"

static bool meets(const Troop& troop, const Troop& caster, const TargetRule& rule)
{
    const Hero& hero = *troop.hero;
    switch (rule.style) {
    case kTargetInRange:
        return troop.worldPos.distance(caster.worldPos) <= static_cast<float>(rule.range);
    case kTargetAll: {
        const HeroSkillConfig* skill = caster.hero->skillConfig;
        // A targetGrade of 1 shuts out heroes more than one grade above the caster: grade 3
        // reaches grade 4, not 5. The sum is in 64 bits so that the greatest int cannot overflow.
        return !skill || skill->targetGrade != 1 || hero.grade <= int64_t { caster.hero->grade } + 1;
    }
    case kTargetMelee:
        return hero.config->kind != kArcherKind;
    case kTargetFrontColumn:
        return troop.gridPos.column == caster.calculateFrontCol(rule.side);
    case kTargetBackColumn:
        return troop.gridPos.column == caster.calculateBackCol(rule.side);
    case kTargetBackRow:
        return troop.gridPos.row == caster.calculateBackRow(rule.side);
    default:
        // Style 8 stands for camp 1 and 16 for camp 9; style 17 stands for kind 0.
        return rule.style < kTargetKind ? hero.config->camp == rule.style - kTargetCamp + 1
                                        : hero.config->kind == rule.style - kTargetKind;
    }
}

static Troop* findSingleTarget(Troop& caster, const TargetRule& rule)
{
    const TroopContainer& troops = *TroopContainer::sharedTroopContainer();
    if (rule.style == kTargetCaster)
        return &caster;
    if (rule.style == kTargetLocked)
        return troops.searchTroopById(rule.lockedId);
    return troops.getMaxTroopByAttribute(rule.side, rule.style);
}

std::vector<Troop*> findTargets(Troop& caster, const TargetRule& rule)
{
    std::vector<Troop*> targets;
    if (!isScanningStyle(rule.style)) {
        if (Troop* troop = findSingleTarget(caster, rule))
            targets.push_back(troop);
    } else if (caster.getChessboard() && caster.hero) {
        caster.getChessboard()->forEachTroop([&](Troop& troop) {
            // meets() reads the hero without a check, so the test for one comes first.
            if (troop.side == rule.side && troop.hero && troop.isValideWithID(troop.getTag())
                && meets(troop, caster, rule))
                targets.push_back(&troop);
        });
    }
    return targets;
}
