#pragma once

#include "Game/Runtime/Message.h"

#include <cstddef>
#include <cstdint>

inline constexpr Message<> kContentTipsChanged { 438 };

#pragma pack(push, 4)

/// What waits for the player somewhere; the red dots read it.
struct S2CContentTips {
    int32_t id = 162;
    int32_t friendRequests;
    int32_t guildPackets;
    int32_t signinAwards;
    int32_t unused16[7];
    int32_t wishGifts;
    int32_t unreadMails[4]; // system, country, battle, resource
    int32_t countryWarTasks;
    int32_t convoyAwards; // its place is a guess, not confirmed against a real server
    int32_t unused72;
    int32_t nationStore;
};
static_assert(sizeof(S2CContentTips) == 80 && offsetof(S2CContentTips, wishGifts) == 44
    && offsetof(S2CContentTips, unreadMails) == 48 && offsetof(S2CContentTips, nationStore) == 76);

#pragma pack(pop)
