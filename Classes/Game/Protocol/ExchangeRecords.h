#pragma once

#include "Game/Runtime/Message.h"

// Bus messages of the card exchange. Those of the common result stand with the heroes' and the items' records.

struct S2CCommonAwardExtAllList;

inline constexpr Message<S2CCommonAwardExtAllList> kItemHighChangeAnswered { 56 }; // up to its last award
inline constexpr Message<S2CCommonAwardExtAllList> kHeroDegradeAnswered { 57 }; // the same
inline constexpr Message<S2CCommonAwardExtAllList> kHeroDeLevelAnswered { 58 }; // the same
inline constexpr Message<S2CCommonAwardExtAllList> kItemDeLevelAnswered { 59 }; // the same
inline constexpr Message<S2CCommonAwardExtAllList> kItemDegradeAnswered { 89 }; // the same

// A tap on a hero's cell posts all three, and a page hears its own. Payload: int, the hero.
inline constexpr Message<int> kHeroTappedToDegrade { 61 };
inline constexpr Message<int> kHeroTappedToChange { 62 };
inline constexpr Message<int> kHeroTappedToDeLevel { 63 };

inline constexpr Message<> kChangeCardResultClosed { 548 };
