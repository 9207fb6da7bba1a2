#pragma once

// The numbers of this folder's panels: openPanel(kUiSettingPanel).

inline constexpr int kUiSettingPanel = 41;
inline constexpr int kUiPhonePanel = 77;
inline constexpr int kUiRedeemCodePanel = 235;
