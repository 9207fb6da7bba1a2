/*
 * Ties a panel's registration, such as the RegisterUi of UiActivity7DayPanel, to the openPanel
 * calls that name it, so two panels sharing a number could not be told apart.
 */
#pragma once

// The numbers of this folder's panels: openPanel(kUiActivityPanel).

inline constexpr int kUiActivityPanel = 62;
inline constexpr int kUiActivitySignAwardTipsPanel = 63;
inline constexpr int kUiActivityInvitedFriendsPanel = 93;
inline constexpr int kUiActivityInputInviteCodePanel = 94;
inline constexpr int kUiActivityInviteMyCodePanel = 95;
inline constexpr int kUiActivityQQPanel = 96;
inline constexpr int kUiActivityStartWishPanel = 97;
inline constexpr int kUiActivityCommentPanel = 238;
inline constexpr int kUiActivityNoticePanel = 256;
inline constexpr int kUiActivity7DayPanel = 257;
