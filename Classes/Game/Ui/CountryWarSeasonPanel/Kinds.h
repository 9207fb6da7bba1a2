#pragma once

// The numbers of this folder's panels: openPanel(kUiCountryWarSituationPanel).

inline constexpr int kUiCountryWarSituationPanel = 83;
inline constexpr int kUiCountryWarSettlementPanel = 192;
inline constexpr int kUiCountryWarSeasonPanel = 193;
inline constexpr int kUiCountryWarCupLoginPanel = 212;
