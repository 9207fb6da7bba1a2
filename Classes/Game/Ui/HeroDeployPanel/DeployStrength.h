#pragma once

#include <array>
#include <optional>

struct Formation;
struct RelationConfig;

using Attributes = std::array<int, 3>; // force, ruse and lead

/// Whoever an id of a formation stands for: one of the player's heroes, a mercenary, or a type of the contest.
struct Fighter {
    int heroType = 0;
    int level = 0;
    int grade = 0;
    Attributes base {}; // of which relations add their share
    Attributes values {};
    int fighting = 0;
};
std::optional<Fighter> findFighter(const Formation& formation, int id);

/// Whether its hero stands in the formation with one of the partners.
bool isRelationActive(const Formation& formation, int id, const RelationConfig& relation);
int percentOf(const RelationConfig& relation);
bool hasKnownAttribute(const RelationConfig& relation);
/// What relations of so many per cent add.
Attributes bonusOf(const Fighter& fighter, const Attributes& percents);
int sumOf(const Attributes& attributes);

/// The strength of all who are placed, with their relations; nothing when one of them is gone.
std::optional<int> calculateDeployFighting(const Formation& formation);
