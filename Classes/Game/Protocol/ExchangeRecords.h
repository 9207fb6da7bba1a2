#pragma once

// Bus messages of the card exchange. Those of the common result stand with the heroes' and the items' records.

inline constexpr int kItemHighChangeAnswered = 56; // payload: S2CCommonAwardExtAllList, up to its last award
inline constexpr int kHeroDegradeAnswered = 57; // the same
inline constexpr int kHeroDeLevelAnswered = 58; // the same
inline constexpr int kItemDeLevelAnswered = 59; // the same
inline constexpr int kItemDegradeAnswered = 89; // the same

// A tap on a hero's cell posts all three, and a page hears its own. Payload: int, the hero.
inline constexpr int kHeroTappedToDegrade = 61;
inline constexpr int kHeroTappedToChange = 62;
inline constexpr int kHeroTappedToDeLevel = 63;

inline constexpr int kChangeCardResultClosed = 548;
