#pragma once

// Texts about marches and garrisons that several features show.

inline constexpr int kEncampFirstText = 303;
inline constexpr int kNoFootholdText = 400;
inline constexpr int kGatheringText = 405;
inline constexpr int kNoRoadText = 623;
inline constexpr int kArrivedText = 1047;
inline constexpr int kTooFewCoinsText = 1177;
inline constexpr int kRevivingText = 1545;
