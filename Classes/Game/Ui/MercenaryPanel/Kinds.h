#pragma once

// The numbers of this folder's panels: openPanel(kUiCountryWarMercenarySelectPanel).

inline constexpr int kUiCountryWarMercenarySelectPanel = 207;
inline constexpr int kUiCountryWarMercenaryBorrowPanel = 208;
inline constexpr int kUiCountryWarMercenaryPanel = 209;
inline constexpr int kUiCountryWarSupportSelectPanel = 210;
inline constexpr int kUiCountryWarSupportPanel = 211;
