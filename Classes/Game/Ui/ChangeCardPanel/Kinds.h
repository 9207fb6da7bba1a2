#pragma once

// The numbers of this folder's panels: openPanel(kUiHeroChangeCardSelectPanel).

inline constexpr int kUiHeroChangeCardSelectPanel = 72;
inline constexpr int kUiItemChangeCardSelectPanel = 73;
inline constexpr int kUiMilitaryPanel = 170;
