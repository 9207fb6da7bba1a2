/*
 * Integer ids that tie a panel's RegisterUi entry to the openPanel calls, so two panels must not
 * share one.
 */
#pragma once

// The numbers of this folder's panels: openPanel(kUiConvoyGroupPanel).

inline constexpr int kUiConvoyGroupPanel = 84;
inline constexpr int kUiConvoyGroupTroopInfoPanel = 85;
inline constexpr int kUiConvoyGroupListPanel = 86;
inline constexpr int kUiConvoyGroupMemberListPanel = 87;
inline constexpr int kUiConvoyGroupAwardListPanel = 88;
inline constexpr int kUiConvoyGroupRoberListPanel = 89;
