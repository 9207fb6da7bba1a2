#pragma once

#include <cstddef>
#include <cstdint>

enum GatherPhase : int32_t { kGatherGoing, kGathering, kGatherFighting, kGatherReturning, kGatherFleeing };

namespace war {
/// Of the player's groups: CountryEncampInfo::encampState.
enum GroupState : int32_t { kEncamped, kMarching, kGarrisoned, kDefending, kGathering, kEscaping, kFallen };
/// What an encamped one does: CountryEncampInfo::groupMode.
enum GroupMode : int32_t { kPlainMode, kOpenMode, kHiddenMode };
} // namespace war

#pragma pack(push, 4)

/// A hero of a march, a slot or a point, as everybody sees it.
struct CountrySlotHero {
    int32_t heroType;
    int32_t grade;
    int32_t level;
    int32_t tactic; // 0 none
    float blood; // soldiers left, 0 to 1
};
static_assert(sizeof(CountrySlotHero) == 20);

/// A hero of a troop group or of a guard.
struct CountryGuardHero {
    int32_t heroId;
    int32_t heroConfigId;
    int32_t grade;
    int32_t level;
    int32_t tactic;
    int32_t actionForce;
    int32_t maxSoldiers;
    int32_t soldiers;
};
static_assert(sizeof(CountryGuardHero) == 32);

/// A hero troop on its way between cities.
struct MovementGroup {
    int32_t movementId; // above 0
    int32_t stageType; // the map that shows it
    int32_t kind; // 1 a retreat
    int32_t ownerId; // 0 none
    char ownerName[32];
    int32_t ownerPortrait;
    int32_t camp;
    int32_t groupId; // the owner's hero group
    int32_t leaderHeroType;
    int32_t startCity;
    int32_t targetCity;
    int32_t startTime; // server time
    int32_t duration; // seconds
    int32_t speedUps; // used so far
    int32_t path[20]; // cities, ended by the first id that is 0 or less
    int32_t heroCount; // 0 to 5
    CountrySlotHero heroes[5];
    int32_t isFighting;
    int32_t unused272;
    int32_t marker; // 2 shows the hidden marker
};
static_assert(sizeof(MovementGroup) == 280 && offsetof(MovementGroup, path) == 84
    && offsetof(MovementGroup, heroes) == 168 && offsetof(MovementGroup, isFighting) == 268);

/// Incoming 145 and 146.
struct S2CMarch {
    int32_t id = 145;
    MovementGroup march;
};
static_assert(sizeof(S2CMarch) == 284);

/// A convoy on its road.
struct ConvoyMovement {
    int32_t movementId;
    int32_t task; // one more than the row's key
    int32_t convoyId; // above 0 while it is under way
    char ownerName[32];
    int32_t ownerPortrait;
    int32_t camp;
    int32_t startCity;
    int32_t targetCity;
    int32_t path[20]; // as in MovementGroup
    int32_t startTime;
    int32_t duration;
    int32_t pausedSeconds; // that it stood still
    int32_t starCount;
    int32_t escapeCount;
    int32_t unused160;
    int32_t memberCount; // of 5
    int32_t isShielded;
    int32_t shieldEndTime;
    int32_t memberIds[5];
    char robberName[32];
    int32_t robbedTime; // server time at which the robbers stopped it
    int32_t isRobbed; // 1 under attack: it stands
};
static_assert(sizeof(ConvoyMovement) == 236 && offsetof(ConvoyMovement, startTime) == 140
    && offsetof(ConvoyMovement, memberIds) == 176 && offsetof(ConvoyMovement, isRobbed) == 232);

/// Incoming 177 and 178.
struct S2CConvoyMovement {
    int32_t id = 177;
    ConvoyMovement convoy;
};
static_assert(sizeof(S2CConvoyMovement) == 240);

/// A party that gathers at a resource point.
struct GatherMarching {
    int32_t movementId; // above 0
    int32_t phase; // GatherPhase
    int32_t pointId;
    int32_t ownerId;
    char ownerName[32];
    int32_t camp;
    int32_t leaderHeroType;
    int32_t soldiers; // 0 or less: the party is gone
    int32_t cityId;
    int32_t startTime;
    int32_t duration;
};
static_assert(sizeof(GatherMarching) == 72);

/// Incoming 226 and 227.
struct S2CGatherMarch {
    int32_t id = 226;
    GatherMarching march;
};
static_assert(sizeof(S2CGatherMarch) == 76);

/// A troop that camps at a city.
struct CountryEncampMain {
    int32_t encampId;
    int32_t unused4[2];
    int32_t ownerId;
    int32_t ownerPortrait;
    char ownerName[32];
    int32_t camp;
    int32_t cityId;
    int32_t unused60;
    int32_t fighting;
    int32_t unused68;
    int32_t starCount; // 1 to 10
    int32_t unused76;
    int32_t battleState; // 1 to 5 in battle
    int32_t groupMode; // war::GroupMode
    int32_t unused88;
};
static_assert(sizeof(CountryEncampMain) == 92 && offsetof(CountryEncampMain, cityId) == 56
    && offsetof(CountryEncampMain, battleState) == 80);

/// Incoming 347 and 348.
struct S2CEncamp {
    int32_t id = 347;
    CountryEncampMain encamp;
};
static_assert(sizeof(S2CEncamp) == 96);

/// One of the player's own troop groups on the world map.
struct CountryEncampInfo {
    int32_t encampId; // 0: empty
    int32_t groupId; // the saved hero group it was made of
    int32_t unused8;
    int32_t ownerId;
    int32_t ownerPortrait;
    char ownerName[32];
    int32_t ownerCamp;
    int32_t cityId;
    int32_t slotIndex;
    int32_t targetCityId; // of a march
    int32_t fighting;
    int32_t leaderHeroType;
    int32_t unused76;
    int32_t heroCount; // 0 to 5
    CountryGuardHero heroes[5];
    int32_t encampState; // war::GroupState
    int32_t fightFlag;
    int32_t opponentId;
    int32_t groupMode; // war::GroupMode
    int32_t stateTime; // server time; with its duration it ends the states 1, 4, 5 and 6
    int32_t stateDuration;
    int32_t modeTime;
    int32_t modeDuration;
    int32_t unused276;
    int32_t shownNumber; // when above 0
};
static_assert(sizeof(CountryEncampInfo) == 284 && offsetof(CountryEncampInfo, heroes) == 84
    && offsetof(CountryEncampInfo, encampState) == 244 && offsetof(CountryEncampInfo, shownNumber) == 280);

/// Incoming 344 and 345.
struct S2COwnGroup {
    int32_t id = 344;
    CountryEncampInfo group;
};
static_assert(sizeof(S2COwnGroup) == 288);

/// Something on the map is gone: 179, 223, 228, 235, 286, 346, 349, 350.
struct S2CRemoved {
    int32_t id;
    int32_t removedId;
};
static_assert(sizeof(S2CRemoved) == 8);

/// Outgoing 139 (to a city) and 142 (home): up to 16 groups march, sent with as many as there are.
struct RequestMarch {
    int32_t id;
    int32_t cityId;
    int32_t mode;
    int32_t count;
    int32_t groupIds[16];
};
static_assert(sizeof(RequestMarch) == 80);

#pragma pack(pop)
