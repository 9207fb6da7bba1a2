#pragma once

#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/Runtime/Message.h"

struct ConvoyInfo;
struct S2CCommonResult;
struct S2CGroupMembers;

inline constexpr Message<ConvoyInfo> kConvoyDetailArrived { 454 };
inline constexpr Message<> kConvoyRobbersArrived { 460 };
inline constexpr Message<> kConvoyGroupChanged { 463 };
inline constexpr Message<> kConvoyTaskArrived { 465 };
inline constexpr Message<> kConvoyGroupsArrived { 466 };
inline constexpr Message<S2CGroupMembers> kConvoyMembersArrived { 467 };
inline constexpr Message<> kConvoyAwardsArrived { 468 };
inline constexpr Message<> kConvoyAwardAnswered { 458 };
inline constexpr Message<S2CCommonResult> kConvoyDispatched { 459 };
inline constexpr Message<S2CCommonResult> kConvoyGroupOperated { 469 }; // of founding, dismissing, joining or leaving
inline constexpr Message<S2CCommonResult> kConvoyGroupOpAnswered { 470 }; // its requestId tells the operation

#pragma pack(push, 4)

/// A player in a group that escorts or robs convoys.
struct GroupMemberMain {
    int32_t playerId; // 0 an empty place
    char name[32];
    int32_t portrait;
    int32_t peerage;
    int32_t officialType; // only the member list tells it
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
    int32_t heroCount; // 0 to 5
    CountrySlotHero heroes[5];
    GroupMemberMain members[5]; // the first one leads
    char robberName[32];
    int32_t robberCamp;
    int32_t isRobbed;
};
static_assert(sizeof(ConvoyInfo) == 608 && offsetof(ConvoyInfo, camp) == 48 && offsetof(ConvoyInfo, level) == 72
    && offsetof(ConvoyInfo, heroCount) == 104 && offsetof(ConvoyInfo, members) == 208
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

/// The player's own group.
struct S2CGroupInfoSynch {
    int32_t id = 289;
    int32_t groupId; // 0: in no group
    GroupMemberMain members[5];
};
static_assert(sizeof(S2CGroupInfoSynch) == 368);

struct GroupHero {
    int32_t heroType;
    int32_t grade;
    int32_t level;
    int32_t tactic;
};
static_assert(sizeof(GroupHero) == 16);

/// A group that can be joined.
struct GroupEntry {
    int32_t groupId;
    int32_t leaderId;
    char leaderName[32];
    int32_t leaderPortrait;
    int32_t leaderPeerage;
    int32_t leaderOfficialType;
    int32_t fighting;
    GroupHero heroes[5];
    int32_t heroCount;
    int32_t memberIds[5];
    int32_t memberCount;
    int32_t addition; // percent
};
static_assert(
    sizeof(GroupEntry) == 168 && offsetof(GroupEntry, heroes) == 56 && offsetof(GroupEntry, memberIds) == 140);

struct GroupMemberInfo {
    GroupMemberMain member;
    GroupHero heroes[5];
    int32_t heroCount;
};
static_assert(sizeof(GroupMemberInfo) == 156);

struct S2CGroupMembers {
    int32_t id = 291;
    int32_t groupId;
    int32_t count;
    GroupMemberInfo members[5];
};
static_assert(sizeof(S2CGroupMembers) == 792);

/// Incoming 172 (the player's own convoy) and 173 (one that the player looks at).
struct S2CConvoy {
    int32_t id = 172;
    ConvoyInfo convoy;
};
static_assert(sizeof(S2CConvoy) == 612);

/// What an ended convoy or a robbery brought.
struct ConvoyAwardDto {
    int32_t awardId;
    int32_t unused4;
    int32_t isRobbery;
    int32_t convoyId;
    int32_t task; // as in ConvoyInfo
    char unused20[36];
    int32_t level;
    int32_t unused60;
    int32_t startCity;
    int32_t targetCity;
    int32_t robTimes;
    int32_t remaining; // of 5
    GroupMemberMain members[5];
    GroupMemberMain robbers[5];
    int32_t unused800[2];
    int32_t amount;
    int32_t merit;
    int32_t unused816;
};
static_assert(sizeof(ConvoyAwardDto) == 820 && offsetof(ConvoyAwardDto, level) == 56
    && offsetof(ConvoyAwardDto, members) == 80 && offsetof(ConvoyAwardDto, amount) == 808);

struct S2CConvoyInvitation {
    int32_t id = 292;
    int32_t secondValue;
    char name[32];
    int32_t targetId;
};
static_assert(sizeof(S2CConvoyInvitation) == 44);

#pragma pack(pop)
