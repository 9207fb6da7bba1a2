#pragma once

// The numbers of this folder's panels: openPanel(kUiCountrywarAwardRankingPanel).

inline constexpr int kUiCountrywarAwardRankingPanel = 206;
inline constexpr int kUiCountryWarAwardPanel = 231;
inline constexpr int kUiCountryWarStageAwardPanel = 233;
inline constexpr int kUiCountryWarAwardScoreInfoPanel = 234;
