#pragma once

#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/Protocol/HeroRecords.h"

#pragma pack(push, 4)

/// Who holds a slot.
struct CountrySlotGarrison {
    int32_t kind; // 0 none, 2 a player's troop
    int32_t unused4;
    int32_t starCount;
    int32_t fighting;
    int32_t ownerId;
    int32_t ownerPortrait;
    char ownerName[32];
    int32_t officialType;
    int32_t heroCount; // 0 to 5
    CountrySlotHero heroes[5];
};
static_assert(sizeof(CountrySlotGarrison) == 164 && offsetof(CountrySlotGarrison, heroes) == 64);

/// A team that waits to defend a slot, or is quartered there.
struct CountryGuardInfo {
    int32_t guardId;
    int32_t isQuartered; // 0 a defender
    int32_t ownerId;
    int32_t ownerPortrait;
    char ownerName[32];
    int32_t officialType;
    int32_t fighting;
    int32_t starCount;
    int32_t endTime; // of the quarter, server time
    int32_t heroCount; // 0 to 5
    CountryGuardHero heroes[5];
};
static_assert(sizeof(CountryGuardInfo) == 228 && offsetof(CountryGuardInfo, heroes) == 68);

/// The head of incoming 120 (all teams of a slot) and 121; the guards follow.
struct S2CSlotDefense {
    int32_t id = 121;
    int32_t unused4;
    CountrySlotGarrison garrison;
    int32_t count;
};
static_assert(sizeof(S2CSlotDefense) == 176);

/// A defence of the player's own.
struct DefendInfo {
    int32_t cityId;
    int32_t slotId;
    int32_t groupId;
    int32_t fighting;
    int32_t state; // 0 defending, 1 waiting
    int32_t heroCount;
    CountryGuardHero heroes[5];
};
static_assert(sizeof(DefendInfo) == 184);

/// The head of incoming 231; the defences follow.
struct S2CDefenseTasks {
    int32_t id = 231;
    int32_t unused4;
    int32_t count;
};
static_assert(sizeof(S2CDefenseTasks) == 12);

struct C2SCountryDefenseGroup {
    int32_t id = 125;
    int32_t cityId;
    int32_t slotId;
    int32_t group; // from 1
    int32_t count;
    DeployedHero heroes[5];
};
static_assert(sizeof(C2SCountryDefenseGroup) == 80);

#pragma pack(pop)

inline constexpr int kMaxGuards = 100;

/// Who holds and who defends the slot last asked for.
struct SlotDefense {
    CountrySlotGarrison garrison {};
    int count = 0;
    CountryGuardInfo guards[kMaxGuards] {};
};
