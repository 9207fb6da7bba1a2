#pragma once

#include "Game/Protocol/CommonRecords.h"
#include "Game/Runtime/Message.h"

struct S2CWishes;

inline constexpr Message<> kSevenDaysChanged { 193 };
inline constexpr Message<> kActivitiesArrived { 426 };
inline constexpr Message<S2CCommonAwardResult> kActivityAwarded { 427 };
inline constexpr Message<S2CCommonAwardResult> kZoneGiftReceived { 430 };
inline constexpr Message<S2CWishes> kWishesArrived { 431 };
inline constexpr Message<> kFortuneTreeArrived { 495 };
inline constexpr Message<> kIntegrationArrived { 606 };
inline constexpr Message<S2CCommonResult> kFortuneEntryActivated { 496 };
inline constexpr Message<S2CCommonResult> kFortuneTreeReset { 497 };

/// The slots of the activity list. The activity table keeps the same numbers.
enum ActivityType : int32_t {
    kActivityNewZone = 0,
    kActivityFestivalLogin = 1,
    kActivityOnline = 2,
    kActivityGrowUpGift = 3,
    kActivityGrowthFund = 4,
    kActivityFirstRecharge = 5,
    kActivityEverydayCharge = 6,
    kActivityEverydayChargeFinal = 7, // for all seven days
    kActivityTotalChargeGift = 8,
    kActivityTotalChargeReal = 9,
    kActivityDiscount = 10,
    kActivityInvitation = 11,
    kActivityDailyTotalCharge = 12,
    kActivityTotalConsume = 13,
    kActivityExchange = 14,
    kActivityComment = 15,
    kActivityPoints = 16, // has a panel of its own
};

#pragma pack(push, 4)

struct ActivityGroup {
    int32_t type;
    int32_t isOpen; // above 0
    int32_t group;
    int32_t startTime;
    int32_t endTime;
};
static_assert(sizeof(ActivityGroup) == 20);

/// The running activities, and how far the player is in each. An award state of 2 means received.
/// Where a progress is followed by its steps, both are one array: the progress at 0, step i at i.
struct S2CActivityList {
    int32_t id = 148;
    ActivityGroup groups[17]; // by activity type
    int32_t newZone[8];
    int32_t festivalDay; // day number of the last login award
    int32_t onlineSeconds;
    int32_t onlineStates[7]; // from 0
    int32_t growGifts[21];
    int32_t fundOpen;
    int32_t fund[21]; // at 0: bought
    int32_t firstRecharge; // 0 none, 1 a gift waits, 2 taken
    int32_t everydayCharge; // today's amount
    int32_t everydayChargeDay;
    int32_t everydayChargeStates[7];
    int32_t everydayChargeFinal;
    int32_t dailyTotalCharge[8];
    int32_t totalChargeGift[8];
    int32_t totalChargeReal[8];
    int32_t totalConsume[8];
    int32_t discountBought[10];
    int32_t serverBuffRate;
    int32_t serverBuffDays;
    int32_t serverBuffState; // 2 received today, 3 not offered
    int32_t zoneGiftId;
};
static_assert(sizeof(S2CActivityList) == 812 && offsetof(S2CActivityList, newZone) == 344
    && offsetof(S2CActivityList, festivalDay) == 376 && offsetof(S2CActivityList, growGifts) == 412
    && offsetof(S2CActivityList, fundOpen) == 496 && offsetof(S2CActivityList, firstRecharge) == 584
    && offsetof(S2CActivityList, everydayChargeFinal) == 624 && offsetof(S2CActivityList, dailyTotalCharge) == 628
    && offsetof(S2CActivityList, discountBought) == 756 && offsetof(S2CActivityList, serverBuffRate) == 796);

struct InNotice {
    int32_t words[2];
    char title[64];
    char content[2048];
};
static_assert(sizeof(InNotice) == 2120);

struct [[gnu::packed]] S2CDoubleActivity {
    int32_t id = 355;
    int8_t isDouble[7]; // 1: the matching daily tasks count twice
};
static_assert(sizeof(S2CDoubleActivity) == 11);

struct WishEntry {
    int32_t slot; // 0 to 2
    AwardTriple award; // type 0 or below: no gift chosen
    int32_t day; // the day number from which it can be received
    int32_t state; // 0 none, 1 wished, 2 received
};
static_assert(sizeof(WishEntry) == 24);

struct S2CWishes {
    int32_t id = 194;
    WishEntry wishes[3];
};
static_assert(sizeof(S2CWishes) == 76);

struct SevenDayEntry {
    int32_t taskId; // 0 to 99
    int32_t progress;
    int32_t isReceived;
};
static_assert(sizeof(SevenDayEntry) == 12);

/// The points activity.
struct S2CIntegration {
    int32_t id = 336;
    char startTime[64];
    char endTime[64];
    int32_t isRunning; // above 0
    int32_t awardState;
    int32_t isClaimed[50]; // by claim slot
};
static_assert(sizeof(S2CIntegration) == 340 && offsetof(S2CIntegration, isRunning) == 132);

struct S2CFortuneTree {
    int32_t id = 199;
    int32_t levels[201]; // of fortunes 1 to 201
};
static_assert(sizeof(S2CFortuneTree) == 808);

#pragma pack(pop)
