#pragma once

// The numbers of this folder's panels: openPanel(kUiMagicItemOperatePanel).

inline constexpr int kUiMagicItemOperatePanel = 65;
inline constexpr int kUiMagicItemRandomBagPanel = 66;
inline constexpr int kUiMagicItemSelectBagPanel = 67;
