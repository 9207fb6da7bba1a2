#pragma once

// The numbers of this folder's panels: openPanel(kUiHeroSelectPanel).

inline constexpr int kUiHeroSelectPanel = 23;
