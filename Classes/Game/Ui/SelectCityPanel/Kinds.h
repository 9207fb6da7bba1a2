#pragma once

// The numbers of this folder's panels: openPanel(kUiCountryWarSelectCityPanel).

inline constexpr int kUiCountryWarSelectCityPanel = 139;
inline constexpr int kUiNormalSelectCityPanel = 143;
