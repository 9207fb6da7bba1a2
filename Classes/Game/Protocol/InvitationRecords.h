/*
 * Defines the in-game messages about invitations and the records exchanged with the server. The
 * records are packed and their sizes asserted, because their bytes must match the server's layout.
 */
#pragma once

#include "Game/Runtime/Message.h"

#include <cstddef>
#include <cstdint>

struct S2CCommonAwardResult;
struct S2CInviteCodeBind;

inline constexpr Message<> kInvitationsArrived { 194 };
inline constexpr Message<S2CCommonAwardResult> kInvitationAwarded { 195 };
// The 197 is a message number of its own, unrelated to the record's id 186.
inline constexpr Message<S2CInviteCodeBind> kInviteCodeBound { 197 };
inline constexpr Message<> kInvitedRolesArrived { 198 };

#pragma pack(push, 4)

struct S2CInviteCodeBind {
    int32_t id = 186;
    int32_t result; // 0 bound
    int32_t inviterId;
    char inviterName[32];
};
static_assert(sizeof(S2CInviteCodeBind) == 44);

struct S2CInvitation {
    int32_t id = 187;
    int32_t inviterId; // 0: no code bound
    char inviterName[32];
    int32_t invitedCount;
    // Eleven states, indexes 0 to 10, take 44 of the 88 bytes.
    int32_t awardStates[11]; // by invitation id; 0 not received
};
static_assert(sizeof(S2CInvitation) == 88);

struct InvitedRole {
    int32_t playerId; // above 0 for a valid entry
    char name[32];
    int32_t portraitId;
    int32_t level;
    int32_t peerage;
    int32_t fighting;
};
static_assert(sizeof(InvitedRole) == 52);

struct RequestInviteCodeBind {
    int32_t id = 200;
    int32_t inviterId;
    char deviceId[64];
};
static_assert(sizeof(RequestInviteCodeBind) == 72);

#pragma pack(pop)
