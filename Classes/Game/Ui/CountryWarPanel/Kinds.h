/*
 * Fixes the number by which a panel is known: RegisterUi ties the panel class to it and callers
 * open the panel with it, so it must differ from other folders' numbers too, such as 194.
 */
#pragma once

// The numbers of this folder's panels: openPanel(kUiCountryWarMainPanel).

inline constexpr int kUiCountryWarMainPanel = 35;
inline constexpr int kUiCountryWarHeroListPanel = 36;
inline constexpr int kUiCountryWarEditPanel = 40;
inline constexpr int kUiCountryWarMovePanel = 53;
inline constexpr int kUiCountryWarEscapePanel = 54;
inline constexpr int kUiCountryWarSelectCityHerosPanel = 138;
inline constexpr int kUiCountryWarMoveTroopInfoPanel = 178;
inline constexpr int kUiCountryWarEscapeTroopInfoPanel = 179;
inline constexpr int kUiCountryWarMiddleMapPanel = 181;
inline constexpr int kUiCountryWarMainCityResTipsPanel = 221;
inline constexpr int kUiCountryWarCityBoxPanel = 236;
