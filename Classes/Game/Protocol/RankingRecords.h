/*
 * Declares the messages and packed records for player rankings, the situation of the countries and
 * the list of celebrities. TopPlayerEntry is the shared row: the top list holds up to 20 of them
 * and the country situation holds three, so a change to it alters both records.
 */
#pragma once

#include "Game/Runtime/Message.h"

#include <cstddef>
#include <cstdint>

struct S2CCommonAwardResult;

inline constexpr Message<> kTopListArrived { 425 };
inline constexpr Message<> kCountrySituationArrived { 452 };
inline constexpr Message<> kCelebritiesArrived { 569 };
inline constexpr Message<S2CCommonAwardResult> kCelebrityAwarded { 570 };

#pragma pack(push, 4)

/// One row of a player ranking. Which values a ranking shows depends on its kind.
struct TopPlayerEntry {
    int32_t playerId;
    char name[32];
    int32_t portraitId;
    int32_t camp;
    int32_t valueA;
    int32_t valueB;
    // The number in the name is the byte offset; the field keeps peerage at 56.
    int32_t unused52;
    int32_t peerage;
    int32_t vipLevel;
    int32_t valueC;
    int32_t unused68;
    int32_t officialType;
    int32_t contestLevel;
    int32_t valueD;
    int32_t rank;
};
static_assert(sizeof(TopPlayerEntry) == 88 && offsetof(TopPlayerEntry, peerage) == 56
    && offsetof(TopPlayerEntry, officialType) == 72 && offsetof(TopPlayerEntry, rank) == 84);

struct S2CTopList {
    int32_t id = 160;
    int32_t listType;
    int32_t ownRank;
    int32_t count;
    TopPlayerEntry players[20];
};
static_assert(sizeof(S2CTopList) == 1776);

struct S2CCountrySituationResponse {
    int32_t id = 169;
    // Camps count from 1 but the arrays from 0, so camp 3 is at index 2. The same holds for the
    // arrays below.
    int32_t nationLevels[8]; // camps 1 to 8
    int32_t evolutions[8];
    int32_t captures[8];
    int32_t unused100[8];
    TopPlayerEntry topPlayers[3];
    int32_t totalScore;
    int32_t scoreToday;
};
static_assert(sizeof(S2CCountrySituationResponse) == 404 && offsetof(S2CCountrySituationResponse, topPlayers) == 132
    && offsetof(S2CCountrySituationResponse, totalScore) == 396);

struct CelebrityEntry {
    int32_t slot; // 0 to 9
    // The list has ten entries whether or not they are taken, so check this before using the name
    // or portrait.
    int32_t playerId; // below 1: vacant
    char name[32];
    int32_t portraitId;
    int32_t value;
    int32_t ownRank;
};
static_assert(sizeof(CelebrityEntry) == 52 && offsetof(CelebrityEntry, portraitId) == 40);

struct S2CCelebrityListResponse {
    int32_t id = 278;
    CelebrityEntry celebrities[10];
};
static_assert(sizeof(S2CCelebrityListResponse) == 524);

#pragma pack(pop)
