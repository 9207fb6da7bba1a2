#pragma once

#include "Game/Runtime/Message.h"

#include <cstddef>
#include <cstdint>

struct ConfirmNoticeEvent;

inline constexpr Message<ConfirmNoticeEvent> kConfirmNotice { 590 };

#pragma pack(push, 4)

/// What happens in the world, told to everybody.
struct S2CNoticePublish {
    int32_t id = 313;
    int32_t unused4;
    int32_t type;
    char title[128]; // with markup
    char text[128]; // with markup
    int32_t unused268;
};
static_assert(sizeof(S2CNoticePublish) == 272 && offsetof(S2CNoticePublish, text) == 140);

/// An invitation to act, made here from several records.
struct ConfirmNoticeEvent {
    int32_t kind; // 0 convoy invitation, 1 to 4 and 7 robberies, 5 battle to watch
    int32_t subKind; // of kind 5: 9 a development battle
    int32_t battleId;
    char playerName[32];
    int32_t targetId; // convoy, transport, gathering or city
    int32_t secondValue; // slot of the city
    int32_t ownerId;
    int32_t stageType; // 0 world map, 1 versus map
};
static_assert(sizeof(ConfirmNoticeEvent) == 60 && offsetof(ConfirmNoticeEvent, targetId) == 44);

#pragma pack(pop)
