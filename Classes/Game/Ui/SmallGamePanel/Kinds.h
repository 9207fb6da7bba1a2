#pragma once

// The numbers of this folder's panels: openPanel(kUiSmallGamePanel).

inline constexpr int kUiSmallGamePanel = 261;
inline constexpr int kUiTowerDefPanel = 262;
