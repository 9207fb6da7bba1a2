#pragma once

// The numbers of this folder's panels: openPanel(kUiBarbarianPanel).

inline constexpr int kUiBarbarianPanel = 90;
inline constexpr int kUiBarbarianYDConfirmPanel = 91;
