#pragma once

#include "Game/Protocol/CommonRecords.h"

enum WarState : int32_t { kWarClosed, kWarTruce, kWarFirstBattle, kWarSecondBattle, kWarLastBattle, kWarBalance };

#pragma pack(push, 4)

struct CountryLord {
    int32_t lordId;
    int32_t values[16];
};
static_assert(sizeof(CountryLord) == 68);

struct S2CCountryLord {
    int32_t id = 183;
    CountryLord lord;
};
static_assert(sizeof(S2CCountryLord) == 72);

/// The lords of one city.
struct S2CLordCityLordList {
    int32_t id = 182;
    int32_t value;
    int32_t count;
    CountryLord lords[7];
};
static_assert(sizeof(S2CLordCityLordList) == 488);

struct LordCandidate {
    int32_t values[18];
};
static_assert(sizeof(LordCandidate) == 72);

/// A past war: who won it, and where.
struct CountryCupEntry {
    int32_t zoneId;
    int32_t cupNumber;
    int32_t camp;
    int32_t unused12[16];
};
static_assert(sizeof(CountryCupEntry) == 76);

struct CountryCupCampEntry {
    int32_t unused0[2];
    int32_t rank;
    int32_t camp;
    char kingName[32];
    int32_t nationLevel;
    int32_t development;
    int32_t cantonCount;
    int32_t cityCount;
    int32_t swallowedCount;
    char swallowedCamps[32]; // "[0,1,...]" with a number for each camp
};
static_assert(sizeof(CountryCupCampEntry) == 100);

struct CountryCupLordEntry {
    int32_t unused0[2];
    int32_t camp;
    int32_t officialType;
    int32_t unused16[10];
    char name[32];
    int32_t peerage;
};
static_assert(sizeof(CountryCupLordEntry) == 92 && offsetof(CountryCupLordEntry, name) == 56);

/// What the player earned in a season, and for what.
struct CountryAwardEntry {
    int32_t awardId;
    int32_t unused4;
    int32_t camp;
    int32_t officialType;
    char title[32];
    char date[32];
    int32_t rankingValues[2]; // ask for the ranking that belongs to it
    int32_t style; // 0 to 5
    int32_t isReceived;
    int32_t values[3];
    char text[512];
    AwardSlots awards;
    int32_t cityIds[120];
    int32_t campScores[8];
};
static_assert(sizeof(CountryAwardEntry) == 1192 && offsetof(CountryAwardEntry, isReceived) == 92
    && offsetof(CountryAwardEntry, awards) == 620 && offsetof(CountryAwardEntry, campScores) == 1160);

struct CountryRankEntry {
    int32_t unused0;
    int32_t portrait;
    char name[32];
    char guildName[32];
    int32_t camp;
    int32_t rank; // within the camp
    int32_t exploit;
    int32_t awardTypes[4];
    int32_t awardIds[4];
    int32_t awardCounts[4];
};
static_assert(sizeof(CountryRankEntry) == 132 && offsetof(CountryRankEntry, camp) == 72);

/// The head of incoming 168; the players follow.
struct S2CCountryAwardRanking {
    int32_t id = 168;
    int32_t unused4;
    int32_t campRanks[8]; // camps 1 to 8
    int32_t count;
};
static_assert(sizeof(S2CCountryAwardRanking) == 44);

/// A battle that goes on somewhere on the map.
struct CountryBattleEntry {
    int32_t battleId;
    int32_t battleKind;
    int32_t targetId;
    int32_t unused12;
    int32_t playerIds[2];
    char names[2][32];
    int32_t portraits[2];
    int32_t fightings[2];
    int32_t camps[2];
};
static_assert(sizeof(CountryBattleEntry) == 112 && offsetof(CountryBattleEntry, playerIds) == 16
    && offsetof(CountryBattleEntry, camps) == 104);

struct S2CCountryBattleEntry {
    int32_t id = 285;
    CountryBattleEntry battle;
};
static_assert(sizeof(S2CCountryBattleEntry) == 116);

/// A hero that another player hires out.
struct MercenaryHero {
    int32_t key;
    int32_t unused4;
    char ownerName[32];
    int32_t heroType;
    int32_t grade;
    int32_t level;
    int32_t attributes[3];
    int32_t fighting;
    int32_t borrowCount;
};
static_assert(sizeof(MercenaryHero) == 72);

/// A hero that a player lends to the country.
struct SupportHero {
    int32_t heroType;
    int32_t grade;
    int32_t level;
    int32_t strength;
    int32_t wisdom;
    int32_t army;
    int32_t soldiers;
};
static_assert(sizeof(SupportHero) == 28);

/// A place where the player hires out a hero of the own.
struct MercenaryPostEntry {
    int32_t heroId; // 0 or less: empty
    int32_t borrowCount;
};
static_assert(sizeof(MercenaryPostEntry) == 8);

struct S2CCountryWarState {
    int32_t id = 116;
    int32_t state; // WarState
    int32_t campScores[9]; // by camp; a guess, not confirmed against a real server
    int32_t unused[7];
};
static_assert(sizeof(S2CCountryWarState) == 72);

#pragma pack(pop)
