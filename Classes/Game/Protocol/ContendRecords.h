#pragma once

#include "Game/Protocol/HeroRecords.h"
#include "Game/Runtime/Message.h"

inline constexpr Message<> kOpponentFinished { 153 }; // with the deployment; of contests and duels
inline constexpr Message<> kOpponentGone { 154 }; // of contests and duels
inline constexpr Message<> kContendHeroesArrived { 158 };
inline constexpr Message<> kContendTeamArrived { 159 };
inline constexpr Message<> kContendWaitChanged { 160 };
inline constexpr Message<> kContendStateChanged { 161 };
inline constexpr Message<> kContendPlayersArrived { 162 };
inline constexpr Message<> kContendOpponentCancelled { 166 };

#pragma pack(push, 4)

/// The head of incoming 293; the types of the offered heroes follow.
struct S2CContendOptionHeros {
    int32_t id = 293;
    int32_t camps[3]; // whose own heroes may fight too
    int32_t grade; // all heroes of a contest have one grade and one level
    int32_t level;
    int32_t unused24[2];
    int32_t count;
};
static_assert(sizeof(S2CContendOptionHeros) == 36);

/// The team that the player has saved.
struct S2CContendTeam {
    int32_t id = 294;
    int32_t heroTypes[5];
    int32_t rows[5];
    int32_t columns[5];
    int32_t unused64;
    int32_t fighting; // above 0: there is a team
};
static_assert(sizeof(S2CContendTeam) == 72);

struct S2CContendWait {
    int32_t id = 295;
    int32_t waitingPlayers;
    int32_t ownPlace; // 0: the player doesn't wait
};
static_assert(sizeof(S2CContendWait) == 12);

struct S2CContendState {
    int32_t id = 296;
    int32_t playerStates[2]; // 0 none, 1 waiting, 2 to 4 at it, 5 won, 6 lost, 7 cancelled, 8 left
    int32_t state; // 0 idle, 1 dispatching, 2 fighting, 3 cooling down, 4 scheduled
};
static_assert(sizeof(S2CContendState) == 16);

/// The two who fight now.
struct S2CContendPlayers {
    int32_t id = 297;
    int32_t playerIds[2]; // 0 none
    char names[2][32];
    int32_t portraits[2];
    int32_t camps[2];
    int32_t officialTypes[2];
    int32_t peerages[2];
    int32_t contestLevels[2];
    int32_t streaks[2];
};
static_assert(sizeof(S2CContendPlayers) == 124 && offsetof(S2CContendPlayers, portraits) == 76);

struct S2CContendBegin {
    int32_t id = 298;
    int32_t side; // the player's
    int32_t startTime; // server time
};
static_assert(sizeof(S2CContendBegin) == 12);

/// A contest that is over.
struct ContendRecord {
    int32_t playerIds[2];
    char names[2][32];
    int32_t portraits[2];
    int32_t peerages[2];
    int32_t contestLevels[2];
    int32_t heroTypes[2][5]; // 0 for an empty place
    int32_t grade;
    int32_t level;
    int32_t streak; // of the first player, 1 for a single victory
};
static_assert(sizeof(ContendRecord) == 148 && offsetof(ContendRecord, heroTypes) == 96);

struct RequestContendSaveDeploy {
    int32_t id = 355;
    int32_t unused4[2];
    int32_t count;
    DeployedHero heroes[5]; // by hero type here
};
static_assert(sizeof(RequestContendSaveDeploy) == 76);

#pragma pack(pop)

/// A hero that may fight in the contest.
struct SelectableHero {
    int32_t source; // 0 offered by the server, 1 the player's own
    int32_t heroType;
    friend bool operator==(const SelectableHero&, const SelectableHero&) = default;
};
