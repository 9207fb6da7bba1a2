#pragma once

#include <cstdint>

inline constexpr int kBuildingsArrived = 498;
inline constexpr int kBuildingChanged = 499; // payload: int, the building's type
inline constexpr int kBuildingRemoved = 500; // payload: int, the building's type or -1
inline constexpr int kBuildingBuilt = 501; // payload: S2CBuildingEntry
inline constexpr int kBuildingLevelUp = 502; // payload: int, the building's type or -1
inline constexpr int kBuildingResourceCollected = 505;
inline constexpr int kHealingFinished = 519; // payload: the record
inline constexpr int kSubjectsArrived = 513;
inline constexpr int kBuildingLevelUpCancelled = 503;
inline constexpr int kBuildingOrdered = 504; // payload: S2CCommonResult
inline constexpr int kTrainingStarted = 507;
inline constexpr int kTrainedForGold = 508;
inline constexpr int kTrainingSpedUp = 509;
inline constexpr int kTrainingSpeedUpAnswered = 510;
inline constexpr int kBuildingSpedUp = 511; // payload: int, the prop
inline constexpr int kResearchStarted = 515;
inline constexpr int kResearchSpedUp = 516; // payload: int, the prop
inline constexpr int kResearchCancelled = 517;
inline constexpr int kHealingStarted = 518;
inline constexpr int kHealingSpedUp = 520;
inline constexpr int kHealingCancelled = 522;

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
