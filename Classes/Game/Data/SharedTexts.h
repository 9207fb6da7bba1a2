/*
 * Names the texts used in several places by their numeric id, in one group of plain texts and one
 * of texts that take values. The number is the sole link to the text data, so changing it here
 * shows a different text without a compile error. No number stands twice across the two groups. As
 * inline constexpr, the constants may be included by many source files and still have a single
 * definition.
 */
#pragma once

// Texts that several features show, by their ids. A feature's own stand where it shows them.

inline constexpr int kForceText = 39; // ruse and lead follow
// By the note on kForceText, ruse has id 40 and lead 41. Neither has a constant here, so the three
// ids must stay consecutive. The rest of the group is sorted by id.
inline constexpr int kNoTokensText = 96;
inline constexpr int kPlaceHeroesText = 99;
inline constexpr int kKeepOneText = 121;
inline constexpr int kEmptyFormationText = 122;
inline constexpr int kNoneText = 123;
inline constexpr int kPackageErrorText = 163;
inline constexpr int kLevelNeededText = 275;
inline constexpr int kNobodyToHireText = 304;
inline constexpr int kOtherPlayerText = 339;
inline constexpr int kTeamFullText = 477;
inline constexpr int kItemLockedText = 484;
inline constexpr int kNoMaterialText = 486;
inline constexpr int kSlotEmptyText = 488;
inline constexpr int kExhaustedText = 491;
inline constexpr int kNoServerText = 508;
inline constexpr int kBadNameText = 519;
inline constexpr int kPhoneBoundText = 525;
inline constexpr int kCollectText = 745;
inline constexpr int kReceivedText = 746;
inline constexpr int kTooLongText = 785;
inline constexpr int kNobodyText = 957;
inline constexpr int kLowPostText = 972;
inline constexpr int kTooPoorText = 977;
inline constexpr int kWonText = 998;
inline constexpr int kTimeIsUpText = 1039;
inline constexpr int kEscortingText = 1050;
inline constexpr int kLeaveBattleText = 1056;
inline constexpr int kTeamLockedText = 1085;
inline constexpr int kNoAttemptText = 1135;
inline constexpr int kNoHiringText = 1179;
inline constexpr int kNothingPickedText = 1190;
inline constexpr int kLeaveContestText = 1221;
inline constexpr int kNobodyInCampText = 1406;
inline constexpr int kAlliesText = 1478;
inline constexpr int kNoSupportText = 1479;
inline constexpr int kNobodyEncampedText = 1567;

// With values, for formatText().
inline constexpr int kZoneFormat = 6;
// An int says nothing of how many values its text takes or of what type, so the compiler can't
// check a call against the text.
inline constexpr int kMoraleFormat = 22;
inline constexpr int kMasterFormat = 26;
inline constexpr int kNameWithGradeFormat = 46;
inline constexpr int kVipFormat = 51;
inline constexpr int kPassiveFormat = 94;
inline constexpr int kNeedsLevelFormat = 97;
inline constexpr int kCountOfLimitFormat = 157;
inline constexpr int kBuyFormat = 260;
inline constexpr int kRealmFormat = 276;
inline constexpr int kDaysFormat = 285;
inline constexpr int kResearchFormat = 310;
inline constexpr int kDefenceLimitFormat = 355;
inline constexpr int kSeasonFormat = 449;
inline constexpr int kNoneLeftFormat = 460;
inline constexpr int kLevelFormat = 516;
inline constexpr int kPostTooLowFormat = 609;
