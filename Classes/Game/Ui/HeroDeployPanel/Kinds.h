#pragma once

// The numbers of this folder's panels: openPanel(kUiHeroDeployPanel).

inline constexpr int kUiHeroDeployPanel = 27;
inline constexpr int kUiHeroGroupReNamePanel = 174;
