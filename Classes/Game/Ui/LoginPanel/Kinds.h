/*
 * Gives the login panels distinct numbers to be opened by; they run with gaps, so a new panel must
 * not reuse one listed here.
 */
#pragma once

// The numbers of this folder's panels: openPanel(kUiLoginPanel).

inline constexpr int kUiLoginPanel = 0;
inline constexpr int kUiLogoPanel = 1;
inline constexpr int kUiLoginServerListPanel = 5;
inline constexpr int kUiLoginNoticePanel = 44;
inline constexpr int kUiLoginWelcomePanel = 45;
inline constexpr int kUiLoginMessageBox = 78;
inline constexpr int kUiLoginAgreementPanel = 196;
inline constexpr int kUiLoginPrivatePanel = 197;
inline constexpr int kUiLoginPrivilegePanel = 230;
