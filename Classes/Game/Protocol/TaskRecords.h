#pragma once

#include "Game/Protocol/CommonRecords.h"
#include "Game/Runtime/Message.h"

inline constexpr Message<S2CCommonAwardResult> kTargetTaskAwarded { 552 }; // or nothing
inline constexpr Message<> kRecommendedTaskChanged { 553 };
inline constexpr Message<> kDailyBoxAwarded { 554 };
inline constexpr Message<> kIncomeArrived { 555 };
inline constexpr Message<> kDailyBoxesArrived { 605 };

inline constexpr int kMaxReceivedTasks = 2000;
inline constexpr int kMaxDailyBoxes = 5;

#pragma pack(push, 4)

struct S2CIncomeAwards {
    int32_t id = 279;
    int32_t value;
    int32_t today[4];
    int32_t count;
    AwardTriple awards[kMaxAwards];
};
static_assert(offsetof(S2CIncomeAwards, count) == 24 && offsetof(S2CIncomeAwards, awards) == 28);

/// An award for enough activity in a day. The player chooses one of the first four slots.
struct DailyAwardBox {
    int32_t boxId; // 0: no box
    int32_t activity; // points needed
    int32_t choiceCounter; // the player counter that is above 0 once the box was received
    int32_t weekCounter; // of the weekly award in the fifth slot, 0 none
    AwardSlots awards;
};
static_assert(sizeof(DailyAwardBox) == 76);

struct S2CDayTaskAwardList {
    int32_t id = 334;
    int32_t count;
    DailyAwardBox boxes[kMaxDailyBoxes];
};
static_assert(sizeof(S2CDayTaskAwardList) == 388);

#pragma pack(pop)
