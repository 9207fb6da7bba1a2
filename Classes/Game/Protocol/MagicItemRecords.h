#pragma once

#include "Game/Runtime/Message.h"

#include <cstdint>

struct S2CCommonAwardResult;

inline constexpr Message<> kPropsChanged { 91 };
inline constexpr Message<S2CCommonAwardResult> kPropUsed { 92 }; // of a use or a sale
inline constexpr Message<> kPropUsedAtOnce { 93 };
inline constexpr Message<> kSpecialPropArrived { 601 };

inline constexpr int kMaxProps = 500;

#pragma pack(push, 4)

/// Consumables, boxes, speed-ups and the like.
struct PropEntry {
    int32_t uid;
    int32_t propType; // the row of the prop table
    int32_t count;
    int32_t isNew;
};
static_assert(sizeof(PropEntry) == 16);

struct S2CPropEntry {
    int32_t id = 84;
    PropEntry prop;
};
static_assert(sizeof(S2CPropEntry) == 20);

#pragma pack(pop)
