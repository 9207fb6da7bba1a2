/*
 * Gives each panel the number under which RegisterUi registers it and by which openPanel(),
 * closePanel() and the stack queries find it, so no two panels may share one. A new box that can
 * lie over the guild's screens also belongs in the list of closeGuildBoxes().
 */
#pragma once

// The numbers of this folder's panels: openPanel(kUiOthersHelpPanel).

inline constexpr int kUiOthersHelpPanel = 121;
inline constexpr int kUiGuildPanel = 239;
inline constexpr int kUiGuildWelcomePanel = 240;
inline constexpr int kUiGuildCreatePanel = 241;
inline constexpr int kUiGuildJoinPanel = 242;
inline constexpr int kUiGuildMemberPanel = 243;
inline constexpr int kUiGuildAllGuildPanel = 244;
inline constexpr int kUiGuildOtherMenberPanel = 245;
inline constexpr int kUiGuildApprovePanel = 246;
inline constexpr int kUiGuildLogPanel = 247;
inline constexpr int kUiGuildMailPanel = 248;
inline constexpr int kUiGuildManagePanel = 249;
inline constexpr int kUiGuildAnnouncePanel = 250;
inline constexpr int kUiGuildSettingPanel = 251;
inline constexpr int kUiGuildMessagePanel = 252;
