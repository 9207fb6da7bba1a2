#pragma once

#include <cstddef>
#include <cstdint>

// What a great part of the game reads: a change here compiles as much anew. The messages are in PlayerRecords.h.

inline constexpr int kPlayerCounters = 222;

#pragma pack(push, 4)

struct RoleBlock {
    int32_t playerId;
    char name[32];
    int32_t camp; // the player's country
    int32_t portraitId;
};
static_assert(sizeof(RoleBlock) == 44);

struct SigninState {
    int32_t year;
    int32_t month;
    int32_t step;
    int32_t signedToday;
};

/// Everything that the server tells about the player at once; later records change single fields.
struct S2CPlayerAttribute {
    int32_t id = 5;
    int32_t experience;
    int32_t level;
    int32_t gold;
    int32_t coin;
    int32_t wood;
    int32_t stone;
    int32_t iron;
    int32_t honor;
    int32_t merit;
    int32_t guildCoin;
    int32_t token;
    int32_t symbol;
    int32_t prestige;
    int32_t exploit;
    int32_t dailyActivity;
    int32_t fighting;
    int32_t consumption;
    int32_t vipLevel;
    int32_t fortunePoints;
    int32_t vipPoints;
    int32_t freeSpeedUpSeconds; // a work with less time left finishes free
    int32_t injuredSoldiers;
    int32_t forage;
    int32_t soldiers;
    int32_t warCoin;
    int32_t jade;
    int32_t counters[kPlayerCounters];
    int32_t chapter; // the furthest campaign chapter
    SigninState signin;
    int32_t unused1016;
    int32_t camp;
    int32_t capitalCityId;
    int32_t peerage;
    int32_t officialType; // 0 no post
    int32_t officialCityId;
    int32_t guildId; // 0 no guild
    int32_t guildPosition; // 0 member, 1 vice master, 2 master
    int32_t contestLevel;
    int32_t contestScore;
    int32_t contestRanking;
    int32_t dungeonLevel; // the versus map's rank
    int32_t versusScore;
    int32_t dungeonRanking;
    int32_t countryWarGate; // below 1: the country war may be entered
    int32_t countryWarBan; // above 0: no action in the country war
    int32_t unused1080;
};
static_assert(sizeof(S2CPlayerAttribute) == 1084 && offsetof(S2CPlayerAttribute, consumption) == 68
    && offsetof(S2CPlayerAttribute, freeSpeedUpSeconds) == 84 && offsetof(S2CPlayerAttribute, jade) == 104
    && offsetof(S2CPlayerAttribute, counters) == 108 && offsetof(S2CPlayerAttribute, chapter) == 996
    && offsetof(S2CPlayerAttribute, camp) == 1020 && offsetof(S2CPlayerAttribute, guildId) == 1040
    && offsetof(S2CPlayerAttribute, contestScore) == 1052 && offsetof(S2CPlayerAttribute, countryWarBan) == 1076);

#pragma pack(pop)
