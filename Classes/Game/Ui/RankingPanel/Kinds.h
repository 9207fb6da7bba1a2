#pragma once

// The numbers of this folder's panels: openPanel(kUiRankingPanel).

inline constexpr int kUiRankingPanel = 32;
