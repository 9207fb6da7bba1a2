#pragma once

// The numbers of this folder's panels: openPanel(kUiMainPanel).

inline constexpr int kUiMainPanel = 12;
inline constexpr int kUiPlayerDetailPanel = 42;
inline constexpr int kUiFightingInfoPanel = 118;
inline constexpr int kUiDeveloperNameList = 191;
inline constexpr int kUiPlayerRenamePanel = 228;
