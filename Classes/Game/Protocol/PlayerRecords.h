/*
 * Declares the messages that announce changes to the player and the packed records exchanged about
 * login, attributes, missions, names and identity. Every record here begins with its 32-bit id.
 * Message numbers are a separate numbering: kPlayerRenamed is 585, while S2CChangeName has the id
 * 314. The layouts are fixed byte for byte, so a changed field must still satisfy the static
 * asserts.
 */
#pragma once

#include "Game/Framework/HeroMission.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/PlayerAttributes.h"
#include "Game/Runtime/Message.h"

// Declared ahead because the message constants name these types before they are defined. Code that
// reads a payload needs the full definition below.
struct S2CAwardTips;
struct S2CPlayerLogin;
struct S2CPlayerValue;
struct S2CTargetPlayer;

inline constexpr Message<> kPlayerAttributesChanged { 32 };
inline constexpr Message<> kEconomyChanged { 33 };
inline constexpr Message<S2CPlayerValue> kPlayerLevelUp { 34 }; // before the level is stored
inline constexpr Message<S2CAwardTips> kNpcAwarded { 201 };
inline constexpr Message<S2CPlayerLogin> kPlayerRefused { 423 };
inline constexpr Message<> kPlayerHasNoRole { 424 };
inline constexpr Message<S2CPlayerValue> kReconnected { 453 }; // 0 accepted
inline constexpr Message<> kIdentityWanted { 487 };
inline constexpr Message<> kPlayerEntered { 581 };
inline constexpr Message<S2CTargetPlayer> kTargetPlayerArrived { 584 };
inline constexpr Message<> kPlayerRenamed { 585 };
inline constexpr Message<S2CCommonResult> kNewMarksCleared { 53 }; // its value tells the kind
inline constexpr Message<S2CCommonResult> kPhoneCheckAnswered { 439 };
inline constexpr Message<S2CCommonResult> kPhoneBindAnswered { 440 };

#pragma pack(push, 4)

/// Records with one word after their id.
struct S2CPlayerValue {
    // No id is preset, since the layout is shared, so code that builds such a record must set it.
    int32_t id;
    int32_t value;
};
static_assert(sizeof(S2CPlayerValue) == 8);

struct S2CPlayerLogin {
    int32_t id = 0;
    int32_t result; // 0 no role yet, 1 entered, else refused
    int32_t playerId;
    char name[32];
    int32_t camp;
    int32_t portraitId;
};
static_assert(sizeof(S2CPlayerLogin) == 52 && offsetof(S2CPlayerLogin, camp) == 44);

/// Like the login's answer, but with portrait and camp the other way round.
struct S2CCreatePlayer {
    int32_t id = 1;
    int32_t result; // 0 created
    int32_t playerId;
    char name[32];
    // Offset 44 holds the portrait here but the camp in S2CPlayerLogin. Both records are 52 bytes
    // long, so the size check does not notice when one is read as the other.
    int32_t portraitId;
    int32_t camp;
};
static_assert(sizeof(S2CCreatePlayer) == 52);

struct S2CPlayerCounters {
    int32_t id = 15;
    // The size check ties kPlayerCounters to the wire format: 892 bytes less the id leave 888,
    // which is 222 counters.
    int32_t counters[kPlayerCounters];
};
static_assert(sizeof(S2CPlayerCounters) == 892);

struct S2CEconomyChange {
    int32_t id = 70;
    int32_t economyType;
    int32_t change;
    int32_t value; // the new amount
};
static_assert(sizeof(S2CEconomyChange) == 16);

struct S2CMissionData {
    int32_t id = 102;
    // The size check allows 64 bytes for each mission: 4 + 3 * 64 = 196.
    DTOHeroMission missions[3];
};
static_assert(sizeof(S2CMissionData) == 196);

struct S2CServerTime {
    int32_t id = 106;
    int32_t time;
    int32_t day;
    int32_t countryCup;
};
static_assert(sizeof(S2CServerTime) == 16);

struct S2CCountryExploit {
    int32_t id = 147;
    int32_t exploit;
    int32_t dailyActivity;
};
static_assert(sizeof(S2CCountryExploit) == 12);

struct S2CTargetPlayer {
    int32_t id = 312;
    int32_t playerId;
    char name[32];
    int32_t camp;
    int32_t portraitId;
    int32_t peerage;
    int32_t level;
    int32_t fighting;
    int32_t vipLevel;
    int32_t officialType;
    // Keeps heroTypes at offset 72; without this word all the fields after it would move by four
    // bytes.
    int32_t unused;
    int32_t heroTypes[5];
    int32_t heroLevels[5];
    int32_t heroGrades[5];
    int32_t heroCount;
};
static_assert(sizeof(S2CTargetPlayer) == 136 && offsetof(S2CTargetPlayer, heroTypes) == 72
    && offsetof(S2CTargetPlayer, heroCount) == 132);

struct S2CChangeName {
    int32_t id = 314;
    char name[32];
    int32_t result;
};
static_assert(sizeof(S2CChangeName) == 40);

struct S2CCommonNotification {
    int32_t id = 21;
    int32_t result;
    int32_t value;
    int32_t unused[2];
};
static_assert(sizeof(S2CCommonNotification) == 20);

/// Incoming 88 and 163.
struct S2CAwardTips {
    // The preset is only one of the two ids that use this layout; a record that arrives as 88 has
    // 88 here.
    int32_t id = 163;
    AwardTriple award;
};
static_assert(sizeof(S2CAwardTips) == 16);

// Requests that carry texts; the others are an id and its words.

struct RequestEnterGame {
    int32_t id = 0;
    int32_t accountId;
    int32_t serverId;
    char ipAddress[32];
    char gameVersion[32];
    char advertisingId[64];
    char pushClientId[64];
    // Three words and four texts come before it: 12 + 32 + 32 + 64 + 64 = 204.
    char age[32];
    char legalName[64];
};
static_assert(sizeof(RequestEnterGame) == 300 && offsetof(RequestEnterGame, age) == 204);

struct RequestCreatePlayer {
    int32_t id = 1;
    int32_t accountId;
    char name[32];
    int32_t portraitId;
    int32_t camp;
    int32_t followsRecommendation;
    int32_t channel;
    char advertisingId[64];
    char identityNumber[32];
    char legalName[64];
    char pushClientId[64];
};
static_assert(sizeof(RequestCreatePlayer) == 280 && offsetof(RequestCreatePlayer, identityNumber) == 120);

struct RequestGMCommand {
    int32_t id = 61;
    char command[128];
};
static_assert(sizeof(RequestGMCommand) == 132);

/// Outgoing 165 (phone), 370 (new name) and 377 (gift code).
struct RequestPlayerText {
    // Three requests share the layout, so the sender has to set the id.
    int32_t id;
    char text[32];
};
static_assert(sizeof(RequestPlayerText) == 36);

struct RequestBindAutoNym {
    int32_t id = 216;
    // Only 32 bytes here, against 64 in RequestEnterGame and RequestCreatePlayer, so a name that
    // fits there may be too long for this request.
    char legalName[32];
    char identityNumber[32];
};
static_assert(sizeof(RequestBindAutoNym) == 68);

#pragma pack(pop)
