#pragma once

#include "Game/Protocol/CountryTroopRecords.h"

#include <optional>
#include <span>
#include <vector>

// Which of the player's groups can go where, at what price, and what he may do about a march.

inline constexpr int kMaxSentGroups = 16; // with one request
inline constexpr int kUnknownDistance = 9'999'999;
inline constexpr int kEscapeMarch = 1; // MovementGroup::kind

struct CityDistanceInfo {
    int cityId = 0;
    int distance = 0; // seconds
};
int distanceIn(std::span<const CityDistanceInfo> distances, int cityId); // kUnknownDistance when it is not there
/// The other cities that the player's camp reaches from this one, and where heroes of his are encamped.
std::vector<int> encampedCitiesAround(int cityId);

std::span<const CountryGuardHero> heroesOfGroup(const CountryEncampInfo& group);
/// Nothing without a way; camp -1 takes any road.
std::optional<int> marchCost(int from, int to, int camp);

/// A copy: the handler's list may change while a panel shows it.
struct OfferedGroup {
    CountryEncampInfo record;
    int cost = 0;
};
enum GroupOrder { kFightOrder = 0, kCoinOrder = 1, kStrengthOrder = 2 };

/// The idle groups in other cities that have a way to this one.
std::vector<OfferedGroup> groupsThatReach(int cityId);
/// Only the coin order asks for the distances.
void sortGroups(std::vector<OfferedGroup>& groups, GroupOrder order, std::span<const CityDistanceInfo> distances);
/// No way leads there from the capital.
bool isCutOff(int cityId);
std::vector<CountryEncampInfo> cutOffGroups();

enum class MarchActions { None, Own, Attack, Watch, Join };
MarchActions actionsOn(const MovementGroup& march);
