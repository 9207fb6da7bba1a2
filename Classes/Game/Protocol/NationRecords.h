#pragma once

#include "Game/Protocol/CommonRecords.h"

/// The nation's posts ("OfficialType"). Those above the governor's are the central ones; the others belong to a city.
enum NationPost : int32_t { kNoPost, kReeve, kJudge, kGovernor, kGeneral, kChancellor, kRuler };

/// What isPeerageTaskFinished() answers: met is a task that only waits to be completed.
enum PeerageTaskState { kPeerageTaskOpen = 4, kPeerageTaskMet = 5, kPeerageTaskCompleted = 6 };

#pragma pack(push, 4)

struct NationEntry {
    int32_t camp; // 1 to 8
    int32_t development;
    int32_t level; // 0 to 4
    int32_t levelTime; // server time at which the level was reached
};
static_assert(sizeof(NationEntry) == 16);

struct S2CNationEntries {
    int32_t id = 260;
    NationEntry nations[8];
};
static_assert(sizeof(S2CNationEntries) == 132);

struct S2CNation {
    int32_t id = 262;
    NationEntry nation;
    char announcement[256];
};
static_assert(sizeof(S2CNation) == 276);

/// A post of a nation, and who holds it.
struct OfficialEntry {
    int32_t postId;
    int32_t camp;
    int32_t cityId; // of a city's post
    int32_t officialType; // above 3: a central post
    int32_t seat; // from 1
    int32_t playerId; // 0 or less: vacant
    char playerName[32];
    int32_t portrait;
    int32_t peerage;
    int32_t fighting;
    int32_t exploit;
    int32_t unused72;
};
static_assert(sizeof(OfficialEntry) == 76 && offsetof(OfficialEntry, portrait) == 56);

struct S2COfficial {
    int32_t id = 263;
    OfficialEntry official;
};
static_assert(sizeof(S2COfficial) == 80);

/// Somebody who can be appointed.
struct PlayerOfficial {
    int32_t playerId;
    char name[32];
    int32_t portrait;
    int32_t level;
    int32_t peerage;
    int32_t unused48;
    int32_t fighting;
    int32_t officialType; // held now
    int32_t officialCityId;
    int32_t lastLeave; // server time
    int32_t isOnline;
};
static_assert(sizeof(PlayerOfficial) == 72);

struct NationMemberEntry {
    int32_t playerId;
    char name[32];
    int32_t portrait;
    int32_t level;
    int32_t fighting;
    int32_t peerage;
    int32_t vipLevel;
    int32_t officialType; // 0 none
    char guildName[32];
    int32_t guildPost;
    int32_t isOnline;
    int32_t lastLogin; // server time
};
static_assert(sizeof(NationMemberEntry) == 104 && offsetof(NationMemberEntry, guildName) == 60);

struct NationGoods {
    int32_t goodsId;
    AwardTriple award;
    int32_t listPrice; // shown while the price is lower
    int32_t lowestPrice;
    int32_t price;
    int32_t unused28;
    char buyer[32];
    int32_t isSold; // out
};
static_assert(sizeof(NationGoods) == 68 && offsetof(NationGoods, buyer) == 32);

/// Two cities that surprise their country.
struct S2CCountrySurprise {
    int32_t id = 315;
    int32_t cityIds[2];
    int32_t boxLevel;
    int32_t endTime; // server time
};
static_assert(sizeof(S2CCountrySurprise) == 20);

// --- Peerage ---

struct PeerageCountEntry {
    int32_t peerage;
    int32_t playerCount;
};
static_assert(sizeof(PeerageCountEntry) == 8);

struct PeeragePlayerEntry {
    int32_t playerId;
    char name[32];
    int32_t portrait;
    int32_t level;
    int32_t fighting;
    int32_t camp;
    int32_t peerage;
    int32_t unused56;
    int32_t vipLevel;
};
static_assert(sizeof(PeeragePlayerEntry) == 64);

struct PeerageTaskEntry {
    int32_t taskId;
    int32_t progress;
    int32_t unused;
    int32_t state; // 1 completed and rewarded
};
static_assert(sizeof(PeerageTaskEntry) == 16);

struct RequestNationAnnounce {
    int32_t id = 308;
    char announcement[256];
};
static_assert(sizeof(RequestNationAnnounce) == 260);

#pragma pack(pop)
