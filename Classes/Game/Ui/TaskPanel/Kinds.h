#pragma once

// The numbers of this folder's panels: openPanel(kUiTaskGuidePanel).

inline constexpr int kUiTaskGuidePanel = 183;
inline constexpr int kUiTaskPanel = 184;
inline constexpr int kUiDailyTaskAwardBoxPanel = 188;
inline constexpr int kUiSmartHandHelpPanel = 198;
