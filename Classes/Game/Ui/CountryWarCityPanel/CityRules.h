#pragma once

// What the screens of a city work out from its record and its tables. Nothing here knows a widget.

#include "Game/Protocol/CountryCityRecords.h"
#include "Game/Protocol/CountryGuardRecords.h"

#include <algorithm>
#include <span>
#include <string>
#include <vector>

struct CityLevelConfig;

namespace war {

inline constexpr int kPracticeCity = 0, kCityTypes = 4; // beside CityKind
inline constexpr int kPlayersTroop = 2; // the kind of a slot's holder
inline constexpr int kNeutralLand = 7, kBanditCamp = 10; // camps, and the areas of the city table

inline bool isCityType(int type) { return type >= 0 && type < kCityTypes; }
/// One of the eight that players belong to.
inline bool isCountry(int camp) { return camp >= 1 && camp <= 8; }

// --- Slots

/// As many as the record says it has.
inline auto slotsOf(auto& city) { return std::span(city.slots, std::clamp(city.slotCount, 0, kCitySlots)); }
/// As many as a city of that type has; none for an unknown type.
std::span<const CountrySlot> slotsOfType(const S2CCountryCityInfo& city, int type);
const CountrySlot* findSlot(int cityId, int slotId); // in the handler's record of the city; may be null
std::string slotName(int cityId, int slotId); // empty without its rows
const CityLevelConfig* findCityLevel(int cityId); // the row of its present level; may be null
/// "3/10"; a type without levels has no top.
std::string levelText(const S2CCountryCityInfo& city);

void copyHeroes(S2CCountrySlotInfo& to, const S2CCountryBroadSlotInfo& from);

int findChiefSlot(std::span<const CountrySlot> slots); // its index, or -1
/// The occupied vice slots of that camp, or else those of all others.
int countViceSlots(std::span<const CountrySlot> slots, int camp, bool ofThatCamp);
/// How many vice slots open the way to the chief slot.
int neededViceSlots(int cityType);

/// How a city is fought over, as the player's camp sees it.
struct Siege {
    enum Arrows { kNoArrows, kOwnArrows, kEnemyArrows } arrows = kNoArrows;
    bool isWarned = false; // enemies are in an own city, and the camp holds no vice slot against them
    bool operator==(const Siege&) const = default;
};
Siege judgeSiege(const S2CCountryCityInfo& city, int ownCamp, int needed);

// --- Queues

/// The rows of a queue: the garrison, if there is one, and then the guards.
inline int countRows(const SlotDefense& queue) { return queue.count + (queue.garrison.kind != 0); }
/// The index of a row's guard; -1 for the garrison.
inline int guardOfRow(const SlotDefense& queue, int row) { return row - (queue.garrison.kind != 0); }
/// Seconds until the player may send another guard; 0 or less when he may.
int guardCooldown(const S2CCountrySlotInfo& slot);

} // namespace war
