#pragma once

// The numbers of this folder's panels: openPanel(kUiHeroListPanel).

inline constexpr int kUiHeroListPanel = 13;
