#pragma once

#include <string>

class Hero;

// What the screens before and during a battle go by. None of it knows a panel.

inline constexpr int kQuartersOfMorale = 4; // in one point
inline constexpr int kMostMorale = 12; // points

int currentBattleType(); // a BattleKind
int moralePoints(); // of the player's side, whole ones
/// In points; 0 without a skill.
int skillCostOf(const Hero& hero);
bool canPaySkill(const Hero& hero);

/// Battles of the world map and of the contest: others see them, and cheer.
bool isWatchable(int battleType);
/// Whether soldiers of one kind have the better of another. Archers and nobody (-1) never have, and never suffer.
bool restrains(int kind, int otherKind);

// Names of the current battle; empty when a table lacks the row.
std::string stageName();
std::string slotTitle(std::string_view format); // which takes the names of the city and of the slot
std::string battleTitle(int battleType);
/// An empty name leaves what the layout says.
template <class Label> void showName(Label* label, const std::string& name)
{
    if (!name.empty())
        label->setString(name);
}
