/*
 * Constants under which panels register themselves and are then opened, closed or looked up; two
 * panels sharing a number could not be told apart.
 */
#pragma once

// The numbers of this folder's panels: openPanel(kUiDrawCardResultPanel).

inline constexpr int kUiDrawCardResultPanel = 15;
inline constexpr int kUiDrawCardMultiResultPanel = 16;
inline constexpr int kUiDrawCardMapPanel = 166;
inline constexpr int kUiDrawCardMapCellEditPanel = 167;
inline constexpr int kUiDrawCardMainPanel = 168;
inline constexpr int kUiDrawCardSelectCampPanel = 169;
inline constexpr int kUiChangeCardSingleResultPanel = 171;
inline constexpr int kUiChangeCardMultiResultPanel = 172;
inline constexpr int kUiChangeNewCardSingleResultPanel = 237;
