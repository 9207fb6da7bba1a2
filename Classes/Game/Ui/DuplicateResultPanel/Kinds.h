/*
 * Names each result panel's number once, so that the RegisterUi line in a panel's own file and the
 * callers of openPanel agree on it.
 */
#pragma once

// The numbers of this folder's panels: openPanel(kUiDuplicateResultSuccessPanel).

inline constexpr int kUiDuplicateResultSuccessPanel = 21;
inline constexpr int kUiDuplicateResultFailPanel = 22;
inline constexpr int kUiWatchBattleResultPanel = 58;
inline constexpr int kUiPvpBattleResultPanel = 70;
inline constexpr int kUiCaptureBattleResultPanel = 80;
inline constexpr int kUiCaptureBattleResultSequencePanel = 180;
inline constexpr int kUiWatchBattleWaitPanel = 182;
inline constexpr int kUiContendBattleResultPanel = 216;
