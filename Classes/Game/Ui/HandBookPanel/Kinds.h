#pragma once

// The numbers of this folder's panels: openPanel(kUiHandBookPanel).

inline constexpr int kUiHandBookPanel = 47;
inline constexpr int kUiHandBookHeroGetWayPanel = 48;
inline constexpr int kUiHandBookItemGetWayPanel = 49;
