#pragma once

// The numbers of this folder's panels: openPanel(kUiArenaPanel).

inline constexpr int kUiArenaPanel = 30;
inline constexpr int kUiArenaOpponentFormationPanel = 31;
