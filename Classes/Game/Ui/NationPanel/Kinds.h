/*
 * Gives each panel of the nation screens the number under which it is registered and opened.
 * UiNationAdministrationPanel registers itself with kUiNationAdministrationPanel, and a row of its
 * list passes kUiNationOfficialPanel to openPanel to reach the officials. A changed number
 * therefore has to serve both sides, the registration and the callers.
 */
#pragma once

// The numbers of this folder's panels: openPanel(kUiNationMainPanel).

inline constexpr int kUiNationMainPanel = 144;
inline constexpr int kUiNationChangeCampPanel = 145;
inline constexpr int kUiNationPeeragePanel = 146;
inline constexpr int kUiNationPeeragePortraitSetPanel = 147;
inline constexpr int kUiNationPeerageRankingLookupPanel = 148;
inline constexpr int kUiNationAdministrationPanel = 149;
inline constexpr int kUiNationCantonOpPanel = 150;
inline constexpr int kUiNationOfficialPanel = 151;
inline constexpr int kUiNationOfficialAppointPanel = 152;
inline constexpr int kUiNationOfficialOtherPanel = 153;
inline constexpr int kUiNationLogPanel = 154;
inline constexpr int kUiNationMemberPanel = 155;
inline constexpr int kUiNationTechDonateMainPanel = 156;
inline constexpr int kUiNationTechDonatePanel = 157;
inline constexpr int kUiNationGiftPanel = 158;
inline constexpr int kUiNationStrategyPanel = 159;
inline constexpr int kUiNationStrategyMap = 160;
inline constexpr int kUiNationStrategyTargetSelectCityPanel = 161;
inline constexpr int kUiNationMailPanel = 162;
inline constexpr int kUiNationMessagePanel = 163;
inline constexpr int kUiNationAnnouncePanel = 164;
// The unbroken run from 144 ends at 164; from here on the numbers jump, so the next free one can't
// be had by adding 1 to the last.
inline constexpr int kUiNationManualPanel = 190;
inline constexpr int kUiNationPeerageChapter = 203;
inline constexpr int kUiNationPeerageLevelUp = 204;
inline constexpr int kUiNationStorePanel = 229;
