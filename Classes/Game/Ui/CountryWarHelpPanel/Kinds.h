#pragma once

// The numbers of this folder's panels: openPanel(kUiCountryWarHelpPanel).

inline constexpr int kUiCountryWarHelpPanel = 194;
