#pragma once

#include "Game/Protocol/CommonRecords.h"
#include "Game/Runtime/Message.h"

inline constexpr Message<> kMainTaskChanged { 444 };

#pragma pack(push, 4)

struct S2CRoleGuide {
    int32_t id = 164;
    int32_t finishedGroup; // the last finished group of the ordinary guide
    int32_t dynamicGuides[100]; // guide groups 10000 to 10099; above 0: done
};
static_assert(sizeof(S2CRoleGuide) == 408);

struct S2CMainTask {
    int32_t id = 165;
    int32_t taskId;
    int32_t progress;
    int32_t state; // 1 finished
};
static_assert(sizeof(S2CMainTask) == 16);

struct S2CMainTaskAward {
    int32_t id = 166;
    int32_t taskId;
    int32_t result;
    AwardTriple award;
};
static_assert(sizeof(S2CMainTaskAward) == 24);

#pragma pack(pop)
