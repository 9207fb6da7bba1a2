#pragma once

// The numbers of this folder's panels: openPanel(kUiDuplicateMainPanel).

inline constexpr int kUiDuplicateMainPanel = 17;
inline constexpr int kUiDuplicatePreviewPanel = 18;
inline constexpr int kUiDuplicateSweepPanel = 19;
inline constexpr int kUiDuplicateSweepRewardsPanel = 20;
