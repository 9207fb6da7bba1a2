#pragma once

#include "Game/Runtime/Message.h"

struct S2CCommonResult;

inline constexpr Message<int> kShowHeroDetail { 241 }; // a hero's id, a mercenary's key or a hero type
inline constexpr Message<S2CCommonResult> kQuarterDispatchAnswered { 404 }; // nobody posts it
inline constexpr Message<int> kHeroGroupChosen { 571 }; // the index of the saved group, or kNoGroupChosen
inline constexpr int kNoGroupChosen = 100;
