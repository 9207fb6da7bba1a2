#pragma once

#include <vector>

class Troop;

/// Whom a hero's skill selects on the side that it aims at.
enum TargetStyle {
    kTargetCaster = 0,
    kTargetLocked = 1,
    kTargetInRange = 2,
    kTargetAll = 3,
    kTargetMelee = 4,
    kTargetFrontColumn = 5,
    kTargetBackColumn = 6,
    kTargetBackRow = 7,
    kTargetCamp = 8, // to 16: camps 1 to 9
    kTargetKind = 17, // to 20: soldier kinds 0 to 3
    kTargetMostAttribute = 21, // to 23: the hero's three attributes
    kTargetLeastAttribute = 24, // to 26
    kTargetMostLife = 27,
    kTargetLeastLife = 28,
};

constexpr bool isScanningStyle(int style) { return style >= kTargetInRange && style < kTargetMostAttribute; }
constexpr bool isOrderingStyle(int style) { return style >= kTargetMostAttribute && style <= kTargetLeastLife; }

struct TargetRule {
    int side;
    int style;
    int range; // of kTargetInRange, on the flat board
    int lockedId; // the troop of kTargetLocked
};

/// The troops that the rule selects, row by row; the caster is among them where he meets it. Both the masks before a
/// cast and the effects after it go by this.
std::vector<Troop*> findTargets(Troop& caster, const TargetRule& rule);
