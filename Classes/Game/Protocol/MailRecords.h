#pragma once

#include "Game/Protocol/CommonRecords.h"
#include "Game/Runtime/Message.h"

struct MailItem;

inline constexpr Message<> kMailListChanged { 176 };
inline constexpr Message<S2CCommonAwardResult> kMailReceived { 177 };
inline constexpr Message<MailItem> kMailRead { 178 };
inline constexpr Message<int> kGroupMailSent { 485 }; // 1 sent, 0 refused
inline constexpr Message<> kMailCountersChanged { 179 };

inline constexpr int kMaxMails = 100;

#pragma pack(push, 4)

struct MailBase {
    int32_t mailId;
    int32_t kind; // 0 system, 1 country, 2 battle, 3 resource, 4 gm
    char title[64]; // of a battle report it ends in a word for the result
    char sender[32];
    int32_t sendTime; // Unix seconds, 0 for now
    int32_t mailState; // 0 new, 1 handled
};
static_assert(sizeof(MailBase) == 112 && offsetof(MailBase, sendTime) == 104);

struct MailItem {
    int32_t mailId;
    int32_t kind;
    char title[64];
    char sender[32];
    char content[1024]; // of kinds 2 and 3 it holds a report from byte 512 on
    int32_t attachType[3];
    int32_t attachId[3];
    int32_t attachCount[3];
    int32_t sendTime;
    int32_t mailState;
};
static_assert(sizeof(MailItem) == 1172 && offsetof(MailItem, attachType) == 1128);
inline constexpr size_t kMailReportOffset = 616;

struct S2CReadMail {
    int32_t id = 67;
    MailItem mail;
};
static_assert(sizeof(S2CReadMail) == 1176);

struct S2CRemoveMails {
    int32_t id = 68;
    int32_t unused;
    int32_t kind;
    int32_t mailIds[kMaxMails];
};
static_assert(sizeof(S2CRemoveMails) == 412);

/// The report of a battle, inside a mail.
struct MailDetailCapture {
    int32_t result; // 0: the own side won
    int32_t battleKind;
    int32_t unused8[2];
    char ownName[32];
    char enemyName[32];
    int32_t ownPortrait;
    int32_t enemyPortrait;
    int32_t unused88[2];
    int32_t ownCountry;
    int32_t enemyCountry;
    int32_t ownOfficial;
    int32_t enemyOfficial;
    int32_t ownStrength;
    int32_t enemyStrength;
    int32_t ownHeroTypes[5];
    int32_t enemyHeroTypes[5];
    int32_t ownHeroLevels[5];
    int32_t enemyHeroLevels[5];
    int32_t ownHeroGrades[5];
    int32_t enemyHeroGrades[5];
    int32_t ownHeroTactics[5];
    int32_t enemyHeroTactics[5];
    int32_t ownSoldiers;
    int32_t enemySoldiers;
    int32_t ownInjured;
    int32_t enemyInjured;
    int32_t ownSupport;
    int32_t enemySupport;
    AwardSlots awards;
};
static_assert(offsetof(MailDetailCapture, ownPortrait) == 80 && offsetof(MailDetailCapture, ownHeroTypes) == 120
    && offsetof(MailDetailCapture, ownSoldiers) == 280 && offsetof(MailDetailCapture, awards) == 304);
static_assert(kMailReportOffset + sizeof(MailDetailCapture) <= offsetof(MailItem, attachType));

/// The report of a gathering, inside a mail.
struct MailDetailGather {
    char unused[76];
    int32_t strength;
    int32_t heroTypes[5];
    int32_t heroLevels[5];
    int32_t heroGrades[5];
    int32_t heroTactics[5];
    AwardSlots awards;
};
static_assert(offsetof(MailDetailGather, strength) == 76 && offsetof(MailDetailGather, awards) == 160);

struct RequestDeleteMails {
    int32_t id = 58;
    int32_t kind;
    int32_t mailIds[kMaxMails];
};
static_assert(sizeof(RequestDeleteMails) == 408);

/// Outgoing 60 to the camp, 398 to the guild.
struct RequestSendGroupMail {
    int32_t id = 60;
    char title[64];
    char content[1024];
};
static_assert(sizeof(RequestSendGroupMail) == 1092);

#pragma pack(pop)
