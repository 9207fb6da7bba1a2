#pragma once

// The numbers of this folder's panels: openPanel(kUiFortunePanel).

inline constexpr int kUiFortunePanel = 99;
inline constexpr int kUiFortuneResetPanel = 100;
inline constexpr int kUiFortuneUpgradePanel = 101;
