/*
 * Declares the sign-in messages and the record that brings the 16-byte sign-in state.
 */
#pragma once

#include "Game/Protocol/PlayerAttributes.h"
#include "Game/Runtime/Message.h"

inline constexpr Message<> kSigninArrived { 221 };
inline constexpr Message<> kSigninAwarded { 222 };

#pragma pack(push, 4)

struct S2CSigninStep {
    int32_t id = 97;
    SigninState signin;
};
static_assert(sizeof(S2CSigninStep) == 20);

#pragma pack(pop)
