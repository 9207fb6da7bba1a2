/*
 * Ties the registration of a panel to the calls that open or look it up, so both sides must use
 * the same constant.
 */
#pragma once

// The numbers of this folder's panels: openPanel(kUiIdCardVerifyPanel).

inline constexpr int kUiIdCardVerifyPanel = 3;
inline constexpr int kUiMessageBoxPanel = 4;
inline constexpr int kUiMessageAwardPanel = 59;
inline constexpr int kUiMessageAwardAllPanel = 60;
inline constexpr int kUiMessageVipBuyBoxPanel = 79;
inline constexpr int kUiMessageBoxConsumeGoldPanel = 120;
inline constexpr int kUiMessageConsumeEconomyBoxPanel = 165;
inline constexpr int kUiTargetPlayerCroupPanel = 225;
