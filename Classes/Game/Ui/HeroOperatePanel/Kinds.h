#pragma once

// The numbers of this folder's panels: openPanel(kUiHeroOperatePanel).

inline constexpr int kUiHeroOperatePanel = 14;
inline constexpr int kUiHeroOperateHeroAdvanceDescPanel = 69;
