#pragma once

// The numbers of this folder's panels: openPanel(kUiVersusPanel).

inline constexpr int kUiVersusPanel = 254;
inline constexpr int kUiVersusCombatPanel = 263;
inline constexpr int kUiVersusRankPanel = 264;
inline constexpr int kUiVersusRecordPanel = 265;
