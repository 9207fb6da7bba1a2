#pragma once

// The numbers of this folder's panels: openPanel(kUiHelpPanel).

inline constexpr int kUiHelpPanel = 76;
inline constexpr int kUiHelpTips = 189;
inline constexpr int kUiPrestigeInfoPanel = 213;
