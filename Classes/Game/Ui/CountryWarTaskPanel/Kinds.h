#pragma once

// The numbers of this folder's panels: openPanel(kUiCountryWarMainTaskPanel).

inline constexpr int kUiCountryWarMainTaskPanel = 185;
