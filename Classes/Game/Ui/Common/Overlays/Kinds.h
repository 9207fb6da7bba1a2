/*
 * Keys shared by the panels' registrations and the calls that open, query or close them, so values
 * must not repeat.
 */
#pragma once

// The numbers of this folder's panels: openPanel(kUiCircularLoading).

inline constexpr int kUiCircularLoading = 2;
inline constexpr int kUiPlayerLevelUpEffect = 71;
inline constexpr int kUiTopEffectPanel = 81;
inline constexpr int kUiOnPayingPanel = 195;
inline constexpr int kUiPlayerStrengthUpEffect = 200;
inline constexpr int kUiGameTouchEffect = 205;
inline constexpr int kUiHostingPanel = 226;
