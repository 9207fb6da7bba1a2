/*
 * Plain constants, inline so that the files including them share one definition; 216 is not used
 * here.
 */
#pragma once

// The numbers of this folder's panels: openPanel(kUiContendPanel).

inline constexpr int kUiContendPanel = 214;
inline constexpr int kUiContendMatchingPanel = 215;
inline constexpr int kUiContendRecordPanel = 217;
inline constexpr int kUiContendChallengeRecordPanel = 218;
inline constexpr int kUiContendWatchBattleResultPanel = 219;
inline constexpr int kUiContendRankingAwardPanel = 220;
