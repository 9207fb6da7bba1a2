#pragma once

#include "Game/Protocol/CommonRecords.h"

inline constexpr int kMaxGuildRows = 100;

enum GuildPost : int32_t { kGuildMember = 0, kGuildViceMaster = 1, kGuildMaster = 2 };

#pragma pack(push, 4)

/// The player's own guild.
struct S2CGuildInfo {
    int32_t id = 328;
    int32_t guildId;
    int32_t flag; // the emblem
    char name[32];
    char announcement[256];
    int32_t isCampShown; // beside the name
    int32_t levelRow;
    int32_t needsApproval; // to join
    int32_t minLevel; // to join
    int32_t unused316;
    char masterName[32];
    int32_t memberLimit;
    int32_t memberCount;
    int32_t unused360;
    int32_t exploit;
    int32_t level;
    int32_t fighting;
    int32_t applicationCount;
};
static_assert(sizeof(S2CGuildInfo) == 380 && offsetof(S2CGuildInfo, isCampShown) == 300
    && offsetof(S2CGuildInfo, masterName) == 320 && offsetof(S2CGuildInfo, applicationCount) == 376);

/// One guild among all.
struct GuildBase {
    int32_t guildId;
    int32_t flag;
    char name[32];
    int32_t camp;
    int32_t level;
    int32_t needsApproval;
    int32_t minLevel;
    int32_t unused56;
    char masterName[32];
    int32_t memberCount;
    int32_t memberLimit;
    int32_t fighting;
    int32_t stage;
};
static_assert(sizeof(GuildBase) == 108 && offsetof(GuildBase, masterName) == 60);

struct MemberEntry {
    int32_t playerId;
    char name[32];
    int32_t portrait;
    int32_t level;
    int32_t fighting;
    int32_t peerage;
    int32_t unused52;
    int32_t vipLevel;
    int32_t post; // GuildPost
    int32_t officialType;
    int32_t isOnline;
    int32_t lastLogin; // server time
};
static_assert(sizeof(MemberEntry) == 76);

struct GuildApplicantEntry {
    int32_t playerId;
    char name[32];
    int32_t portrait;
    int32_t level;
    int32_t fighting;
    int32_t vipLevel;
};
static_assert(sizeof(GuildApplicantEntry) == 52);

struct S2CAppliedGuilds {
    int32_t id = 331;
    int32_t guildIds[kMaxGuildRows]; // 0 for an empty place
};
static_assert(sizeof(S2CAppliedGuilds) == 404);

struct GuildRankEntry {
    int32_t guildId;
    char name[32];
    char masterName[32];
    int32_t flag;
    int32_t camp;
    int32_t values[3];
};
static_assert(sizeof(GuildRankEntry) == 88);

/// A line of the guild's or the nation's log: a format text is filled with its three values.
struct NationLogEntry {
    int32_t unused0;
    int32_t first;
    char second[32];
    char third[64];
};
static_assert(sizeof(NationLogEntry) == 104);

// --- Technologies, gifts and letters ---

struct GuildTechEntry {
    int32_t techId;
    int32_t level;
    int32_t points; // donated towards the next level
    int32_t isRecommended;
};
static_assert(sizeof(GuildTechEntry) == 16);

struct GuildGiftEntry {
    int32_t giftId;
    int32_t giftType;
    int32_t value;
    char name[32];
    AwardTriple award;
    int32_t keyCount;
    int32_t isReceived;
    int32_t expiryTime; // server time
};
static_assert(sizeof(GuildGiftEntry) == 68 && offsetof(GuildGiftEntry, award) == 44);

/// The head of incoming 258; the gifts follow.
struct S2CGuildGifts {
    int32_t id = 258;
    int32_t level;
    int32_t points; // of 1000
    int32_t value;
    int32_t count;
};
static_assert(sizeof(S2CGuildGifts) == 20);

struct GuildLetterEntry {
    int32_t letterId; // -1 for none
    int32_t unused4;
    char senderName[32];
    int32_t senderPortrait;
    int32_t unused44;
    int32_t senderOfficialType;
    char text[128];
    int32_t time; // server time; 0 or less: now
};
static_assert(sizeof(GuildLetterEntry) == 184 && offsetof(GuildLetterEntry, text) == 52);

/// Incoming 252 (guild) and 254 (nation).
struct S2CGuildLetter {
    int32_t id = 252;
    GuildLetterEntry letter;
};
static_assert(sizeof(S2CGuildLetter) == 188);

// --- Strategy ---

/// What an official wants done at a city.
struct StrategyUnit {
    int32_t unused0;
    int32_t strategyType; // 0 to 2
    int32_t cityId; // 0 or less: none
    int32_t time; // server time
    int32_t unused16;
    char publisherName[32];
    int32_t officialType; // of the publisher
    int32_t officialCityId;
};
static_assert(sizeof(StrategyUnit) == 60 && offsetof(StrategyUnit, officialType) == 52);

struct S2CStrategyUnitsResponse {
    int32_t id = 114;
    int32_t unused4;
    StrategyUnit units[3];
};
static_assert(sizeof(S2CStrategyUnitsResponse) == 188);

// --- Requests with texts ---

struct RequestGuildCreate {
    int32_t id = 379;
    int32_t flag;
    char name[32];
    char announcement[256];
};
static_assert(sizeof(RequestGuildCreate) == 296);

struct RequestGuildConfig {
    int32_t id = 380;
    int32_t flag;
    int32_t needsApproval;
    int32_t minLevel;
    char announcement[256];
};
static_assert(sizeof(RequestGuildConfig) == 272);

/// Outgoing 288 (guild) and 291 (nation).
struct RequestLetter {
    int32_t id = 288;
    char text[128];
};
static_assert(sizeof(RequestLetter) == 132);

struct S2CPlayerGuildInfo {
    int32_t id = 327;
    int32_t guildId;
    int32_t guildPosition;
    int32_t unused12;
    int32_t camp;
    int32_t unused20;
};
static_assert(sizeof(S2CPlayerGuildInfo) == 24 && offsetof(S2CPlayerGuildInfo, camp) == 16);

#pragma pack(pop)
