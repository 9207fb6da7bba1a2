/*
 * Gives each panel a distinct number that callers hand to openPanel; being inline, a constant is
 * one entity across all sources that include it, and the values have gaps, so they cannot serve as
 * array indexes.
 */
#pragma once

// The numbers of this folder's panels: openPanel(kUiCountryWarCityPanel).

inline constexpr int kUiCountryWarCityPanel = 37;
inline constexpr int kUiCountryWarCityManageForagePanel = 38;
inline constexpr int kUiCountryWarCitySlotPanel = 132;
inline constexpr int kUiCountryWarCityPrivatePreviewPanel = 133;
inline constexpr int kUiCountryWarCityEncampPreviewPanel = 134;
inline constexpr int kUiCountryWarResourceCollectionPanel = 137;
inline constexpr int kUiCountryWarCitySlotAllListPanel = 140;
inline constexpr int kUiCountryWarCityBanditTroopInfoPanel = 142;
inline constexpr int kUiCountryWarGatherBanditCityHerosPanel = 227;
