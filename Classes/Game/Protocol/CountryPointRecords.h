#pragma once

#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/Protocol/HeroRecords.h"

#pragma pack(push, 4)

/// Where resources can be gathered now.
struct ResourcePoint {
    int32_t resourceId; // above 0
    int32_t unused4;
    int32_t pointId; // a place of the map
    int32_t resourceType;
    int32_t occupantId; // 0 free
    char occupantName[32];
    int32_t occupantCamp;
    int32_t starCount;
    int32_t unused60;
    int32_t pointState; // 0 free, 1 gathered, 2 fought over
};
static_assert(sizeof(ResourcePoint) == 68 && offsetof(ResourcePoint, pointState) == 64);

/// Incoming 221 and 222.
struct S2CResourcePoint {
    int32_t id = 221;
    ResourcePoint point;
};
static_assert(sizeof(S2CResourcePoint) == 72);

struct BanditPoint {
    int32_t banditId; // above 0
    int32_t unused4;
    int32_t pointId; // a place of the map
    int32_t banditType;
    int32_t unused16;
    int32_t maxLife;
    int32_t life;
    int32_t banditState; // 1 fought
};
static_assert(sizeof(BanditPoint) == 32);

/// Incoming 233 and 234.
struct S2CBanditPoint {
    int32_t id = 233;
    BanditPoint point;
};
static_assert(sizeof(S2CBanditPoint) == 36);

/// Incoming 224 and 236: all points are gone.
struct S2CPointsCleared {
    int32_t id = 224;
    int32_t unused[4];
};
static_assert(sizeof(S2CPointsCleared) == 20);

/// The resource point that the player looks at.
struct ResourceInfo {
    int32_t gatherId; // the point's resourceId
    int32_t unused4;
    int32_t pointId;
    int32_t resourceType;
    int32_t unused16[3];
    int32_t baseSpeed; // a second
    int32_t amount; // left
    int32_t startTime; // server time
    int32_t duration;
    int32_t gathererId; // 0 or less: nobody
    char gathererName[32];
    int32_t gathererPortrait;
    int32_t camp;
    int32_t starCount;
    int32_t fighting;
    int32_t badge; // 0 to 2
    int32_t heroCount;
    CountrySlotHero heroes[5];
    int32_t robberId;
    int32_t unused208[9];
    int32_t gathered; // before the current run
    int32_t runStart;
    int32_t runDuration;
    int32_t runSpeed; // a second
    int32_t state; // 0 free, 1 gathered, 2 fought over
};
static_assert(sizeof(ResourceInfo) == 264 && offsetof(ResourceInfo, baseSpeed) == 28
    && offsetof(ResourceInfo, heroes) == 104 && offsetof(ResourceInfo, gathered) == 244);

struct S2CResourceInfo {
    int32_t id = 229;
    ResourceInfo info;
};
static_assert(sizeof(S2CResourceInfo) == 268);

/// The bandits that the player looks at.
struct BanditInfo {
    int32_t banditId;
    int32_t cityId;
    int32_t pointId;
    int32_t banditType;
    int32_t unused16[3];
    int32_t startTime; // server time
    int32_t duration;
    int32_t maxLife;
    int32_t life;
    int32_t starCount;
    int32_t fighting;
    int32_t badge;
    int32_t heroCount;
    CountrySlotHero heroes[5];
    int32_t isFighting;
    int32_t isFirstAttack;
};
static_assert(sizeof(BanditInfo) == 168 && offsetof(BanditInfo, startTime) == 28 && offsetof(BanditInfo, heroes) == 60);

/// The head of incoming 237; ids of heroes follow.
struct S2CBanditInfo {
    int32_t id = 237;
    BanditInfo info;
    int32_t count;
};
static_assert(sizeof(S2CBanditInfo) == 176);

/// A gathering of the player's own.
struct GatherInfo {
    int32_t taskId;
    int32_t pointId;
    int32_t gatherId;
    int32_t resourceType;
    int32_t unused16;
    int32_t groupId;
    int32_t unused24[11];
    int32_t fighting;
    int32_t unused72;
    int32_t heroCount;
    CountryGuardHero heroes[5];
    int32_t state; // 0 on its way, 1 gathering, 2 fighting, else on its way back
};
static_assert(sizeof(GatherInfo) == 244 && offsetof(GatherInfo, fighting) == 68 && offsetof(GatherInfo, heroes) == 80);

struct S2CBarbarianState {
    int32_t id = 184;
    int32_t isInvasion; // above 0
    int32_t values[3]; // of the text about it
};
static_assert(sizeof(S2CBarbarianState) == 20);

struct S2CCountryBattleReport {
    int32_t id = 241;
    int32_t side;
    char text[128];
};
static_assert(sizeof(S2CCountryBattleReport) == 136);

struct C2SCountryResourceGatherRequest {
    int32_t id = 262;
    int32_t gatherId; // of the point that the player looks at
    int32_t group; // from 1
    int32_t count;
    DeployedHero heroes[5];
};
static_assert(sizeof(C2SCountryResourceGatherRequest) == 76);

#pragma pack(pop)
