#pragma once

// The numbers of this folder's panels: openPanel(kUiStageLoadingPanel).

inline constexpr int kUiStageLoadingPanel = 11;
inline constexpr int kUiOpeningPanel = 46;
