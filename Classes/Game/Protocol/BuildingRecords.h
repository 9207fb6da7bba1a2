#pragma once

#include "Game/Runtime/Message.h"

#include <cstdint>

struct S2CBuildingEntry;
struct S2CCommonResult;

inline constexpr Message<> kBuildingsArrived { 498 };
inline constexpr Message<int> kBuildingChanged { 499 }; // the building's type
inline constexpr Message<int> kBuildingRemoved { 500 }; // the building's type or -1
inline constexpr Message<S2CBuildingEntry> kBuildingBuilt { 501 };
inline constexpr Message<int> kBuildingLevelUp { 502 }; // the building's type or -1
inline constexpr Message<> kBuildingResourceCollected { 505 };
inline constexpr Message<> kHealingFinished { 519 };
inline constexpr Message<> kSubjectsArrived { 513 };
inline constexpr Message<> kBuildingLevelUpCancelled { 503 };
inline constexpr Message<S2CCommonResult> kBuildingOrdered { 504 };
inline constexpr Message<> kTrainingStarted { 507 };
inline constexpr Message<> kTrainedForGold { 508 };
inline constexpr Message<> kTrainingSpedUp { 509 };
inline constexpr Message<> kTrainingSpeedUpAnswered { 510 };
inline constexpr Message<int> kBuildingSpedUp { 511 }; // the prop
inline constexpr Message<> kResearchStarted { 515 };
inline constexpr Message<int> kResearchSpedUp { 516 }; // the prop
inline constexpr Message<> kResearchCancelled { 517 };
inline constexpr Message<> kHealingStarted { 518 };
inline constexpr Message<> kHealingSpedUp { 520 };
inline constexpr Message<> kHealingCancelled { 522 };
inline constexpr Message<> kTrainingFinished { 512 };

inline constexpr int kMaxBuildings = 50;

/// Building types that code names; the others are rows of the building table only.
inline constexpr int kMainHouse = 1;
inline constexpr int kCollege = 2;
inline constexpr int kHospital = 7;
inline constexpr int kFirstBarracks = 8; // 8 to 11

#pragma pack(push, 4)

struct BuildingEntry {
    int32_t buildingId = -1; // -1, with the type and the level, in the "none" entry
    int32_t type = -1;
    int32_t station = 0; // the build field; 0 for types 1 to 8
    int32_t level = -1;
    int32_t workStart = 0; // of the training or the healing; of a producer the last collection
    int32_t workCount = 0; // soldiers
    int32_t workDuration = 0; // seconds
    int32_t isUpgrading = 0;
};
static_assert(sizeof(BuildingEntry) == 32);

/// Incoming 201 and 202.
struct S2CBuildingEntry {
    int32_t id = 201;
    BuildingEntry building;
};
static_assert(sizeof(S2CBuildingEntry) == 36);

/// Incoming 203 and 204.
struct S2CBuildingId {
    int32_t id = 203;
    int32_t buildingId;
};
static_assert(sizeof(S2CBuildingId) == 8);

/// What a collection brought.
struct BuildingResourceEntry {
    int32_t buildingId;
    int32_t unused;
    int32_t amount;
};
static_assert(sizeof(BuildingResourceEntry) == 12);

/// How far a technology of the college has been researched.
struct CollegeSubject {
    int32_t subjectId;
    int32_t level;
};
static_assert(sizeof(CollegeSubject) == 8);

struct S2CResearchFinished {
    int32_t id = 209;
    CollegeSubject subject;
};
static_assert(sizeof(S2CResearchFinished) == 12);

#pragma pack(pop)
