#pragma once

#include <optional>
#include <vector>

struct PropMainConfig;

int heldProps(int propId);

/// The props that give a resource, in the order of their table. Without a parameter, any counts.
std::vector<int> propsGiving(int resType, std::optional<int> resParam);
/// Those that the player holds come first, and each group goes by id.
std::vector<int> heldFirst(std::vector<int> propIds);

enum PropCondition { kNeedsLevel = 1, kNeedsRechargeToday, kNeedsRechargeThisWeek, kNeedsTotalRecharge };

/// The player's value that a prop's condition is compared with; nothing for a prop without one.
std::optional<int> propConditionProgress(const PropMainConfig& prop);
/// Whether the player has the level, or has recharged the amount, that a prop asks for.
bool isPropConditionMet(const PropMainConfig& prop);
/// The same, and a tip tells what it takes when he has not.
bool requirePropCondition(const PropMainConfig& prop);
