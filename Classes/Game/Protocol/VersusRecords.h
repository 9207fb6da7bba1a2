#pragma once

#include "Game/Runtime/Message.h"

#include <cstddef>
#include <cstdint>

inline constexpr Message<> kChallengesArrived { 173 }; // of the versus event and of the contest
inline constexpr Message<> kVersusInfoArrived { 608 };
inline constexpr Message<> kVersusPlayersArrived { 609 };
inline constexpr Message<> kVersusRanksArrived { 610 };
inline constexpr Message<> kVersusSelfArrived { 611 };
inline constexpr Message<> kVersusSituationArrived { 612 };

/// The event's two sides. Fields in pairs have the first one in front.
inline constexpr int kVersusFirstCamp = 11;
inline constexpr int kVersusSecondCamp = 12;

#pragma pack(push, 4)

struct S2CVersusInfo {
    int32_t id = 338;
    int32_t state; // 0 to 6
    int32_t stateStart; // server time
    int32_t ownCamp; // once joined
    int32_t mainCities[2];
    int32_t cityCounts[2];
    int32_t scores[2];
    int32_t result; // 0 the first side won
};
static_assert(sizeof(S2CVersusInfo) == 44);

struct DungeonPlayerInfo {
    int32_t playerId;
    char name[32];
    int32_t portrait;
    int32_t rankLevel; // a row of the versus ranks
    int32_t unused44;
    int32_t camp;
};
static_assert(sizeof(DungeonPlayerInfo) == 52);

/// Incoming 339 (who has joined) and 365 (the ranking).
struct S2CDungeonPlayerInfoList {
    int32_t id = 339;
    int32_t count;
    DungeonPlayerInfo players[10];
};
static_assert(sizeof(S2CDungeonPlayerInfoList) == 528);

struct S2CVersusSelf {
    int32_t id = 360;
    int32_t unused4;
    int32_t startTime; // server time
    int32_t score;
    int32_t level;
};
static_assert(sizeof(S2CVersusSelf) == 20);

struct DungeonMemberBase {
    int32_t side; // 0 or 1
    int32_t playerId;
    char name[32];
    int32_t portrait;
    int32_t figures[6]; // the second, the third and the last make the most valuable player
    int32_t rankLevel;
    int32_t heroGrades[5]; // 0 or less for none
};
static_assert(sizeof(DungeonMemberBase) == 92 && offsetof(DungeonMemberBase, figures) == 44);

/// Incoming 361: how the event stands, with its members behind.
struct S2CDungeonSituationMemberList {
    int32_t id = 361;
    int32_t figures[4][2]; // the overview's first four rows
    int32_t heroGrades[2]; // of the best heroes
    char heroNames[2][32];
    int32_t lastFigures[2]; // its last row
    int32_t count;
    DungeonMemberBase members[10];
};
static_assert(sizeof(S2CDungeonSituationMemberList) == 1040 && offsetof(S2CDungeonSituationMemberList, heroNames) == 44
    && offsetof(S2CDungeonSituationMemberList, count) == 116);

/// One of the player's past battles.
struct DungeonChallengeDTO {
    int32_t winner; // 0 the first side, 1 the second
    char title[32];
    int32_t playerIds[10]; // 0 or less for an empty place
    char names[10][32];
    int32_t portraits[10];
    int32_t unused436[10];
    int32_t levels[10];
    int32_t marks[10]; // 1 best of the losers, 2 most valuable player
};
static_assert(sizeof(DungeonChallengeDTO) == 556 && offsetof(DungeonChallengeDTO, portraits) == 396);

#pragma pack(pop)
