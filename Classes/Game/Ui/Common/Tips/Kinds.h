/*
 * Numbers the panels of tips: a panel registers under its number and is opened and found by it, so
 * no two may share one.
 */
#pragma once

// The numbers of this folder's panels: openPanel(kUiMessageTipPanel).

inline constexpr int kUiMessageTipPanel = 7;
inline constexpr int kUiMessageTipDeployPanel = 8;
inline constexpr int kUiMessageTipPeeragePanel = 9;
inline constexpr int kUiMessageAwardTipPanel = 10;
inline constexpr int kUiItemTipsPanel = 56;
inline constexpr int kUiHeroTipsPanel = 57;
inline constexpr int kUiPropTipsPanel = 82;
inline constexpr int kUiBoxAwardTipsPanel = 232;
