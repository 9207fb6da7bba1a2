/*
 * The shop's panel numbers: a panel registers under its number with RegisterUi, and other screens
 * open it by the same constant, as the recharge panel does with kUiShopPanel.
 */
#pragma once

// The numbers of this folder's panels: openPanel(kUiShopVipPrivilleagePanel).

inline constexpr int kUiShopVipPrivilleagePanel = 33;
inline constexpr int kUiShopPanel = 34;
inline constexpr int kUiRechargePanel = 68;
inline constexpr int kUiShopVipPanel = 175;
inline constexpr int kUiShopBuyMultiPanel = 176;
inline constexpr int kUiShopBuyPanel = 177;
inline constexpr int kUiShopWarcoinPanel = 255;
inline constexpr int kUiMarketPanel = 260;
