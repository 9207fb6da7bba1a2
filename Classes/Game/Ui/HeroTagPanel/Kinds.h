#pragma once

// The numbers of this folder's panels: openPanel(kUiHeroTagPanel).

inline constexpr int kUiHeroTagPanel = 223;
