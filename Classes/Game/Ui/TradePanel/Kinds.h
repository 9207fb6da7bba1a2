/*
 * Gives the seven trade panels the distinct numbers 125 to 131, under which panels are registered
 * and opened.
 */
#pragma once

// The numbers of this folder's panels: openPanel(kUiTradeHallPanel).

inline constexpr int kUiTradeHallPanel = 125;
inline constexpr int kUiTradeMainPanel = 126;
inline constexpr int kUiTradeRevokePanel = 127;
inline constexpr int kUiTradeRecordPanel = 128;
inline constexpr int kUiTradeBuyPanel = 129;
inline constexpr int kUiTradeSellPanel = 130;
inline constexpr int kUiTradeRecordSelectPanel = 131;
