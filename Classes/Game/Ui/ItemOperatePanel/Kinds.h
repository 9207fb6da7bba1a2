#pragma once

// The numbers of this folder's panels: openPanel(kUiItemSelectPanel).

inline constexpr int kUiItemSelectPanel = 24;
inline constexpr int kUiItemOperatePanel = 25;
inline constexpr int kUiItemLevelUpPanel = 26;
