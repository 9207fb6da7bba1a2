#pragma once

#include <cstddef>
#include <cstdint>

#pragma pack(push, 4)

/// A timed work of a player that the guild can shorten: a building upgrade or a research.
struct GuildWorkEntry {
    int32_t workId; // -1 for no work
    int32_t kind; // 0 building upgrade, 1 research
    int32_t buildingId;
    int32_t buildingType;
    int32_t subjectId;
    int32_t targetLevel;
    int32_t unused24;
    char ownerName[32];
    int32_t ownerPortrait;
    int32_t start; // server time
    int32_t duration; // seconds
    int32_t isHelpAsked;
    int32_t helpsReceived;
    int32_t helpsAllowed;
    int32_t helpSeconds;
};
static_assert(sizeof(GuildWorkEntry) == 88 && offsetof(GuildWorkEntry, start) == 64);

/// Incoming 243 and 244.
struct S2CGuildWork {
    int32_t id = 243;
    GuildWorkEntry work;
};
static_assert(sizeof(S2CGuildWork) == 92);

#pragma pack(pop)
