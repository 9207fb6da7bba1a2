#pragma once

#include <cstddef>
#include <cstdint>

/// What a feature can give.
enum AwardType : int32_t {
    kAwardMoney = 1, // of the currency `awardId`
    kAwardTroops = 2, // 0 forage, 1 soldiers
    kAwardHero = 3,
    kAwardSoul = 4, // a piece of a hero
    kAwardItem = 5,
    kAwardPiece = 6, // of an item
    kAwardProp = 7,
    kAwardBox = 8,
};

// What kAwardTroops gives.
inline constexpr int kForage = 0, kSoldiers = 1;

// The currencies. Wood, stone and iron are the materials.
inline constexpr int kGold = 1, kCoins = 2, kWood = 3, kStone = 4, kIron = 5, kMerit = 6, kHonor = 7, kGuildCoins = 8,
                     kTokens = 9, kContestPoints = 10, kSymbols = 11, kPrestige = 12, kExploit = 13, kVipPoints = 14,
                     kFortunePoints = 15, kWounded = 16, kJade = 17, kSoldierCurrency = 19, kForageCurrency = 20,
                     kWarCoins = 21, kVersusPoints = 22;
inline constexpr int kFirstMaterial = kWood;

#pragma pack(push, 4)

struct AwardTriple {
    int32_t type; // AwardType
    int32_t awardId;
    int32_t count;
};
static_assert(sizeof(AwardTriple) == 12);

/// Up to five awards side by side; a slot whose type is 0 or less is empty.
struct AwardSlots {
    int32_t types[5];
    int32_t ids[5];
    int32_t counts[5];
};
static_assert(sizeof(AwardSlots) == 60);

/// Answers every request that has no answer of its own.
struct S2CCommonResult {
    int32_t id = 17;
    int32_t requestId; // the outgoing id that this answers
    int32_t result; // 0 success, else a failure code of that request
    int32_t value; // an item, a player or a count, by request
    int32_t extra;
};
static_assert(sizeof(S2CCommonResult) == 20);

/// Answers a request that earned up to five awards.
struct S2CCommonAwardResult {
    int32_t id = 18;
    int32_t requestId;
    int32_t result; // 0 success
    int32_t value; // a prop type or a stage, by request
    int32_t choice; // the content that a random bag drew
    AwardSlots awards;
    int32_t extras[5]; // per award; above 0 for a hero that is new to the player
};
static_assert(sizeof(S2CCommonAwardResult) == 100 && offsetof(S2CCommonAwardResult, extras) == 80);

inline constexpr int kMaxAwards = 300;

/// Many awards at once.
struct S2CCommonAwardAllList {
    int32_t id = 19;
    int32_t requestId;
    int32_t result;
    int32_t value;
    int32_t choice;
    int32_t count;
    AwardTriple awards[kMaxAwards];
};
static_assert(sizeof(S2CCommonAwardAllList) == 3624 && offsetof(S2CCommonAwardAllList, awards) == 24);

struct AwardExtEntry {
    int32_t type;
    int32_t awardId;
    int32_t count;
    int32_t extra;
};
static_assert(sizeof(AwardExtEntry) == 16);
using RewardEntry = AwardExtEntry; // in award lists that the client makes itself

/// Many awards at once, each with a fourth word.
struct S2CCommonAwardExtAllList {
    int32_t id = 20;
    int32_t requestId;
    int32_t result;
    int32_t value;
    int32_t count;
    AwardExtEntry awards[kMaxAwards];
};
static_assert(sizeof(S2CCommonAwardExtAllList) == 4820 && offsetof(S2CCommonAwardExtAllList, awards) == 20);

#pragma pack(pop)
