#pragma once

#include "Game/Protocol/CountryTroopRecords.h"

#include <algorithm>
#include <iterator>

inline constexpr int kMaxCities = 500;
inline constexpr int kCitySlots = 9;

enum CityKind : int32_t { kCapitalCity = 1, kCantonCity = 2, kSmallCity = 3 }; // 0: a practice city
enum CitySafety : int32_t { kCityWarned = 1, kCityProtected = 2 };
enum SlotState : int32_t { kSlotEmpty = 0, kSlotHeld = 1, kSlotFighting = 2, kSlotPreparing = 3 };

#pragma pack(push, 4)

/// A city as the map shows it.
struct CountryCity {
    int32_t cityId;
    int32_t cityKind; // CityKind
    int32_t warState; // 1 fighting
    int32_t safeState; // CitySafety
    int32_t safeEndTime; // server time
    int32_t holderCamp; // 0 nobody
    int32_t isCanton; // established
    int32_t valueA; // the three are kept for the panels
    int32_t level;
    int32_t captureTime; // server time
    int32_t valueC;
    char holderName[32];
    float defenseRatio; // 0 to 1
};
static_assert(sizeof(CountryCity) == 80 && offsetof(CountryCity, holderName) == 44);

struct CountrySlot {
    int32_t slotId; // from 1, within the city
    int32_t isVice; // 0 the main slot
    int32_t holderCamp; // 0 nobody
    int32_t slotState; // SlotState
    int32_t holderKind; // 0 empty, 2 a player's troop
    int32_t badge; // 0 to 2
    int32_t starCount;
    int32_t holderId;
    int32_t holderPortrait;
    char holderName[32];
};
static_assert(sizeof(CountrySlot) == 68);

/// Everything about a city.
struct S2CCountryCityInfo {
    int32_t id = 118;
    int32_t stageType;
    int32_t cityId;
    int32_t cityKind;
    int32_t level;
    int32_t buildPoints;
    int32_t warState;
    int32_t safeState;
    int32_t safeEndTime;
    int32_t holderCamp;
    int32_t isCanton;
    int32_t valueA;
    int32_t captureTime;
    int32_t valueC;
    char holderName[32];
    int32_t valueE;
    float defenseRatio;
    int32_t neededDefenders; // heroes of a defending team that reach the star
    int32_t neededStar;
    int32_t builders; // troops that build
    int32_t demolishers;
    int32_t buildSpeed; // points a period
    int32_t demolishSpeed;
    int32_t slotCount; // 0 to 9
    CountrySlot slots[kCitySlots];
};
static_assert(sizeof(S2CCountryCityInfo) == 736 && offsetof(S2CCountryCityInfo, holderName) == 56
    && offsetof(S2CCountryCityInfo, builders) == 104 && offsetof(S2CCountryCityInfo, slots) == 124);

/// A slot that the player looks at.
struct S2CCountrySlotInfo {
    int32_t id = 119;
    int32_t stageType;
    int32_t cityId;
    int32_t slotId;
    int32_t isVice; // such a slot can be attacked and guarded whatever the camps hold
    int32_t holderCamp;
    int32_t slotState;
    int32_t holderKind;
    int32_t badge;
    int32_t starCount;
    int32_t fighting;
    int32_t holderId;
    int32_t holderPortrait;
    char holderName[32];
    int32_t heroCount;
    CountrySlotHero heroes[5];
    int32_t garrisonCount; // troops that wait to defend
    int32_t quarterCount;
    int32_t guardTime; // server time
};
static_assert(sizeof(S2CCountrySlotInfo) == 200 && offsetof(S2CCountrySlotInfo, holderName) == 52
    && offsetof(S2CCountrySlotInfo, garrisonCount) == 188);

/// A city has changed: S2CCountryCityInfo without its kind and its troops.
struct S2CCountryBroadCityInfo {
    int32_t id = 125;
    int32_t stageType;
    int32_t cityId;
    int32_t level;
    int32_t buildPoints;
    int32_t warState;
    int32_t safeState;
    int32_t safeEndTime;
    int32_t holderCamp;
    int32_t isCanton;
    int32_t valueA;
    int32_t captureTime;
    int32_t valueC;
    char holderName[32];
    int32_t valueE;
    float defenseRatio;
    int32_t neededDefenders;
    int32_t neededStar;
};
static_assert(sizeof(S2CCountryBroadCityInfo) == 100 && offsetof(S2CCountryBroadCityInfo, holderName) == 52);

/// A slot has changed.
struct S2CCountryBroadSlotInfo {
    int32_t id = 126;
    int32_t stageType;
    int32_t cityId;
    int32_t slotId;
    int32_t unused16;
    int32_t holderCamp;
    int32_t slotState;
    int32_t holderKind;
    int32_t badge;
    int32_t starCount;
    int32_t holderId;
    int32_t holderPortrait;
    char holderName[32];
    int32_t heroCount;
    CountrySlotHero heroes[5];
    int32_t garrisonCount;
    int32_t quarterCount;
    int32_t guardTime;
};
static_assert(sizeof(S2CCountryBroadSlotInfo) == 196 && offsetof(S2CCountryBroadSlotInfo, holderName) == 48
    && offsetof(S2CCountryBroadSlotInfo, garrisonCount) == 184);

struct S2CCountryCityLevel {
    int32_t id = 322;
    int32_t unused4;
    int32_t cityId;
    int32_t level;
    int32_t buildPoints;
    int32_t builders;
    int32_t demolishers;
    int32_t buildSpeed;
    int32_t demolishSpeed;
};
static_assert(sizeof(S2CCountryCityLevel) == 36);

struct S2CCountryCityCanton {
    int32_t id = 324;
    int32_t unused4;
    int32_t cityId;
    int32_t isCanton;
    int32_t unused16;
};
static_assert(sizeof(S2CCountryCityCanton) == 20);

#pragma pack(pop)

namespace war {

/// What every record of a city says about its state.
void copyState(auto& to, const auto& from)
{
    to.level = from.level;
    to.warState = from.warState;
    to.safeState = from.safeState;
    to.safeEndTime = from.safeEndTime;
    to.holderCamp = from.holderCamp;
    to.isCanton = from.isCanton;
    to.valueA = from.valueA;
    to.captureTime = from.captureTime;
    to.valueC = from.valueC;
    to.defenseRatio = from.defenseRatio;
}

/// What every record of a slot says about who holds it.
void copyHolder(auto& to, const auto& from)
{
    to.holderCamp = from.holderCamp;
    to.slotState = from.slotState;
    to.holderKind = from.holderKind;
    to.badge = from.badge;
    to.starCount = from.starCount;
    to.holderId = from.holderId;
    to.holderPortrait = from.holderPortrait;
    std::ranges::copy(from.holderName, to.holderName);
    *std::rbegin(to.holderName) = 0;
}

} // namespace war
