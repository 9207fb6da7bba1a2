#pragma once

#include <cstddef>
#include <cstdint>

#pragma pack(push, 1)

/// A player in a group that escorts or robs convoys.
struct GroupMemberMain {
    int32_t playerId; // 0 an empty place
    char name[32];
    int32_t portrait;
    int32_t peerage;
    int32_t unused;
    int32_t fighting;
    int32_t addition; // percent that the member brings
    int32_t gold;
    int32_t convoyTokens;
    int32_t robTokens;
    int32_t isBusy; // cannot join
};
static_assert(sizeof(GroupMemberMain) == 72 && offsetof(GroupMemberMain, fighting) == 48);

struct ConvoyInfo {
    int32_t convoyId; // above 0: under way
    int32_t task; // one more than the row's key
    int32_t ownerId;
    char unused1[36];
    int32_t camp;
    int32_t startCity;
    int32_t targetCity;
    int32_t startTime;
    int32_t duration; // seconds
    int32_t unused2;
    int32_t level;
    int32_t guarantee;
    int32_t awardPercent;
    int32_t bonusPercent;
    int32_t robTimes;
    int32_t remaining; // of 5
    char unused3[8];
    int32_t troop[2]; // for the world map's list of troops
    char unused4[96];
    GroupMemberMain members[5]; // the first one leads
    char robberName[32];
    int32_t robberCamp;
    int32_t isRobbed;
};
static_assert(sizeof(ConvoyInfo) == 608 && offsetof(ConvoyInfo, camp) == 48 && offsetof(ConvoyInfo, level) == 72
    && offsetof(ConvoyInfo, troop) == 104 && offsetof(ConvoyInfo, members) == 208
    && offsetof(ConvoyInfo, robberName) == 568);

/// A team that robbed a convoy.
struct ConvoyRobDto {
    int32_t unused1;
    int32_t task; // as in ConvoyInfo
    int32_t camp;
    GroupMemberMain members[5];
    int32_t taken; // 0: the robbery failed
    int32_t unused2;
};
static_assert(sizeof(ConvoyRobDto) == 380 && offsetof(ConvoyRobDto, taken) == 372);

#pragma pack(pop)
