#pragma once

#include "Game/Runtime/Message.h"

#include <cstddef>
#include <cstdint>

struct S2CSelectZone;

inline constexpr Message<int> kGameConnectionOpened { 15 }; // 1 open, 0 failed
inline constexpr Message<char[32]> kAccountAnswered { 16 }; // the account's name
inline constexpr Message<> kGatewayReplaced { 17 };
inline constexpr Message<> kVersionAccepted { 18 };
inline constexpr Message<> kVersionAnswered { 20 };
inline constexpr Message<> kZoneListArrived { 21 };
inline constexpr Message<> kNoticesArrived { 30 };
inline constexpr Message<S2CSelectZone> kZoneSelected { 422 };
inline constexpr Message<int> kIdentityAnswered { 486 }; // its result

#pragma pack(push, 4)

/// A game server as the gateway lists it.
struct ZoneItem {
    int32_t iid; // the zone's own id
    int32_t serverId; // the number that players see
    char name[32];
    char host[32];
    char flagList[32]; // up to eight integers with commas: the camps open to new roles
    uint32_t port;
    int32_t state; // 0 to 2: its icon; 2 cannot be entered
    int32_t roleMark; // not 0 where the account has a role; larger ones are shown first
};
static_assert(sizeof(ZoneItem) == 116 && offsetof(ZoneItem, port) == 104);

struct LoginNotice {
    int32_t unused;
    char title[64];
    char content[5120]; // rich text
    int32_t kind; // 2: the announcement
};
static_assert(sizeof(LoginNotice) == 5192 && offsetof(LoginNotice, kind) == 5188);

struct S2CVersion {
    int32_t id = 0;
    int64_t linkNumber; // the check value of the account requests comes from it
    int32_t newestVersion;
    int32_t reviewMode; // 1 on
    char updateText[512];
    int32_t reviewVersion; // a newer build than this goes to the review gateway
    int32_t patchAppVersion;
    int32_t patchVersion;
    float patchSize;
    char patchDigest[64];
    char reviewGatewayHost[64];
};
static_assert(sizeof(S2CVersion) == 676 && offsetof(S2CVersion, reviewVersion) == 532
    && offsetof(S2CVersion, reviewGatewayHost) == 612);

/// Incoming 1, 2 and 3.
struct S2CRegister {
    int32_t id = 1;
    int32_t accountId;
    char account[32];
    char password[32];
    int32_t result;
};
static_assert(sizeof(S2CRegister) == 76);

/// What the gateway knows of the person behind an account.
struct AccountIdentity {
    char phone[32]; // empty: none bound
    char identityNumber[32];
    char legalName[64];
};
static_assert(sizeof(AccountIdentity) == 128);

/// Incoming 4 and 5.
struct S2CLogon {
    int32_t id = 4;
    int32_t accountId;
    char account[32];
    AccountIdentity identity;
    int32_t result;
};
static_assert(sizeof(S2CLogon) == 172 && offsetof(S2CLogon, identity) == 40);

struct S2CPhoneLogon {
    int32_t id = 6;
    int32_t accountId;
    char account[32];
    char password[32];
    AccountIdentity identity;
    int32_t result;
};
static_assert(sizeof(S2CPhoneLogon) == 204 && offsetof(S2CPhoneLogon, identity) == 72);

/// Incoming 7 and 8.
struct S2CBindAccount {
    int32_t id = 7;
    int32_t accountId;
    char account[32];
    int32_t result;
};
static_assert(sizeof(S2CBindAccount) == 44);

struct S2CSelectZone {
    int32_t id = 12;
    int32_t unused;
};
static_assert(sizeof(S2CSelectZone) == 8);

struct S2CThirdPartyLogon {
    int32_t id = 13;
    int32_t accountId;
    char unused[296];
    AccountIdentity identity;
    int32_t result;
};
static_assert(sizeof(S2CThirdPartyLogon) == 436 && offsetof(S2CThirdPartyLogon, identity) == 304);

struct S2CIdCardVerify {
    int32_t id = 14;
    int32_t result;
    char identityNumber[32];
    char legalName[64];
};
static_assert(sizeof(S2CIdCardVerify) == 104);

struct RequestVersion {
    int32_t id = 0;
    int32_t channel;
    char advertisingId[64];
};
static_assert(sizeof(RequestVersion) == 72);

/// Outgoing 1 and 4.
struct RequestAccount {
    int32_t id = 1;
    int64_t check;
    char account[32];
    char password[32];
};
static_assert(sizeof(RequestAccount) == 76 && offsetof(RequestAccount, account) == 12);

struct RequestRegisterPhone {
    int32_t id = 2;
    int64_t check;
    char phone[32];
};
static_assert(sizeof(RequestRegisterPhone) == 44);

struct RequestQuickRegister {
    int32_t id = 3;
    int64_t check;
};
static_assert(sizeof(RequestQuickRegister) == 12);

struct RequestPhoneLogon {
    int32_t id = 5;
    int64_t check;
    char phone[32];
    char smsAppKey[32];
    char countryCode[32];
    char smsCode[32];
};
static_assert(sizeof(RequestPhoneLogon) == 140);

struct RequestQuickLogin {
    int32_t id = 6;
    int64_t check;
    int32_t accountId;
    char password[32];
};
static_assert(sizeof(RequestQuickLogin) == 48);

struct RequestBindAccount {
    int32_t id = 7;
    int64_t check;
    int32_t accountId;
    char account[32];
    char password[32];
};
static_assert(sizeof(RequestBindAccount) == 80);

struct RequestBindAccountPhone {
    int32_t id = 8;
    int64_t check;
    int32_t accountId;
    char phone[32];
};
static_assert(sizeof(RequestBindAccountPhone) == 48);

struct RequestZoneList {
    int32_t id = 9;
    int64_t check;
    int32_t accountId;
};
static_assert(sizeof(RequestZoneList) == 16);

struct RequestActiveIDFA {
    int32_t id = 10;
    char advertisingId[128];
};
static_assert(sizeof(RequestActiveIDFA) == 132);

struct RequestSelectZone {
    int32_t id = 12;
    int64_t check;
    int32_t accountId;
    int32_t zoneId;
    int32_t unused;
};
static_assert(sizeof(RequestSelectZone) == 24);

struct RequestThirdPartyLogin {
    int32_t id = 13;
    int64_t check;
    int32_t base;
    int32_t channelType;
    char userName[256];
    char userId[256];
    char token[512];
};
static_assert(sizeof(RequestThirdPartyLogin) == 1044 && offsetof(RequestThirdPartyLogin, userId) == 276);

/// On the gateway connection; on the game connection it is RequestBindAutoNym.
struct RequestGatewayAutoNym {
    int32_t id = 14;
    int32_t accountId;
    char legalName[32];
    char identityNumber[32];
};
static_assert(sizeof(RequestGatewayAutoNym) == 72);

#pragma pack(pop)
