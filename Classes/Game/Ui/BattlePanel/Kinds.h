#pragma once

// The numbers of this folder's panels: openPanel(kUiBattlePanel).

inline constexpr int kUiBattlePanel = 29;
inline constexpr int kUiBattleWatchPanel = 55;
inline constexpr int kUiBattleTestPanel = 61;
