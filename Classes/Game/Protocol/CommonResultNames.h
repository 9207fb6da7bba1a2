/*
 * Names the two sets of numbers that the answer table in CommonResults.cpp is built from: ids of
 * outgoing requests, and ids of the texts shown for their results. Both are plain ints and their
 * ranges overlap, so the compiler does not notice a mix-up: 230 is kRemoveBuilding as well as
 * kMailSentText. The requests are grouped by subject here, while the table has to be sorted by
 * their numbers. Changing a request's number can therefore mean moving its rows.
 */
#pragma once

// What the server's common result answers, and what the player reads then.

// --- The requests

// Heroes and items
inline constexpr int kSaveTeam = 10, kUpgradeHero = 12, kAdvanceHero = 13, kEquipHero = 14, kSellHeroes = 15,
                     kLockHeroes = 16, kChangeHero = 19, kRebornHero = 20, kCombineHeroes = 21, kUpgradeItem = 63,
                     kAdvanceItem = 64, kSellItems = 65, kLockItems = 66, kCombineItems = 71, kComposePiece = 73,
                     kComposeSoul = 75, kSaveHeroGroup = 317, kRenameHeroGroup = 318, kChangeNewHero = 378;
// The player, campaign and arena
inline constexpr int kResetStage = 31, kResetArenaCoolDown = 38, kEnterSpecialStage = 41, kMailCamp = 60,
                     kClearNewMarks = 81, kTakeSigninAward = 101, kTakeOldSigninAward = 102, kSendChatMessage = 103,
                     kBindPhone = 165, kCheckPhone = 166, kCheckReceipt = 198, kTakeWishGift = 215, kBuyToken = 338;
// Garrisons, marches and watchers
inline constexpr int kWithdrawFromSlot = 122, kRevokeSlot = 123, kDefendSlot = 125, kWithdrawDefence = 126,
                     kRevokeGuard = 127, kRevokeQuarter = 128, kSendTransport = 130, kCallTransportBack = 131,
                     kSpeedTransportUp = 132, kAttackSlot = 133, kContinueCapture = 135, kMarchToCity = 139,
                     kCallMarchBack = 140, kSpeedMarchUp = 141, kEscapeHome = 142, kWatchCapture = 143,
                     kWatchConvoy = 144, kBeginWatching = 148, kInspireWatched = 150;
// Battles on the world map
inline constexpr int kRobConvoy = 181, kProtectConvoy = 182, kBeginConvoyProtection = 183, kFightBarbarians = 194,
                     kLureBarbarians = 197, kRobTransport = 253, kProtectTransport = 255,
                     kBeginTransportProtection = 256, kBeginSlotProtection = 259, kGather = 262,
                     kCallGatherersBack = 263, kBeginGatherRobbery = 265, kBeginGatherProtection = 267,
                     kFightBandits = 270, kFightWithMercenaries = 336, kBeginVersusProtection = 419, kRobCamp = 426,
                     kProtectCamp = 428, kBeginCampProtection = 429;
// Convoys and trade
inline constexpr int kSendConvoy = 177, kBuyFromStall = 219, kPutOnStall = 221, kTakeOffStall = 222,
                     kTakeBackFromStall = 223, kPlaceTradeOrder = 250, kCreateConvoyGroup = 343,
                     kDismissConvoyGroup = 344, kJoinConvoyGroup = 345, kLeaveConvoyGroup = 346,
                     kKickFromConvoyGroup = 347;
// Buildings, soldiers and research
inline constexpr int kRaiseFortune = 225, kResetFortuneTree = 226, kBuild = 227, kRaiseBuilding = 228,
                     kCancelRaising = 229, kRemoveBuilding = 230, kSpeedRaisingUp = 231, kBuyRaisingSpeedUp = 232,
                     kTrainSoldiers = 234, kSpeedTrainingUp = 235, kBuyTrainingSpeedUp = 236, kCancelTraining = 237,
                     kHealSoldiers = 238, kSpeedHealingUp = 239, kBuyHealingSpeedUp = 240, kCancelHealing = 241,
                     kResearch = 242, kSpeedResearchUp = 243, kBuyResearchSpeedUp = 244, kCancelResearch = 245;
// The guild
inline constexpr int kOpenPacket = 110, kPublishPacket = 112, kPublishStrategy = 116, kCancelStrategy = 117,
                     kAskForHelp = 273, kHelpEverybody = 276, kDonateToTech = 278, kRecommendTech = 279,
                     kSupplyMember = 282, kCancelSupply = 283, kReceiveSupply = 284, kRejectSupply = 285,
                     kRemoveSupply = 286, kWriteGuildLetter = 288, kRemoveGuildLetter = 289, kCreateGuild = 379,
                     kConfigureGuild = 380, kEditGuild = 381, kListApplicants = 385, kRefuseApplicant = 386,
                     kApproveApplicant = 387, kJoinGuild = 388, kOperateMember = 390, kLeaveGuild = 391,
                     kDismissGuild = 392, kMailGuild = 398;
// The nation
inline constexpr int kWriteNationLetter = 291, kRemoveNationLetter = 292, kRaiseNation = 299, kOpenCanton = 300,
                     kCancelCanton = 301, kApplyForPost = 302, kResignPost = 303, kAppointOfficial = 305,
                     kDismissOfficial = 306, kChallengeOfficial = 307, kChangePortrait = 312, kFinishPeerageTask = 313,
                     kRaisePeerage = 314, kLockMember = 367, kOpenMember = 368;

// --- The texts

inline constexpr int kNoSymbolsText = 21, kNoForageText = 113, kUnknownErrorText = 127, kMailSentText = 230,
                     kMailFailedText = 231, kHeroUpgradedText = 468, kHeroAdvancedText = 469, kItemAdvancedText = 495,
                     kNotOnlineText = 545, kGiftFailedText = 612, kGiftReceivedText = 613, kTokenFailedText = 617,
                     kTeamRenamedText = 1011, kNotCombinedText = 1330;
// Several of these serve more than one request, so a changed number shows up in each place.
// kUnreachableText, kFightingThereText and kHeroRefusedText answer results 3, 4 and 10 of both
// kRobTransport and kRobCamp. kNotDispatchedText answers result 1 of both and also a failed
// kEscapeHome. kSlotFightingText and kSlotSafeText are shared by kAttackSlot and
// kFightWithMercenaries.
inline constexpr int kSlotSafeText = 299, kNobodySentText = 306, kEmptyTeamText = 307, kOwnCityText = 309,
                     kNoWarText = 310, kNotConnectedText = 311, kSlotFightingText = 321, kCannotWithdrawText = 349,
                     kBattleOverText = 379, kBattleGoesOnText = 380, kBanditsBeatenText = 385,
                     kTransportFailedText = 399, kBarbariansFightText = 742, kRaidOverText = 748,
                     kNotDispatchedText = 1043, kUnreachableText = 1044, kFightingThereText = 1045,
                     kHeroRefusedText = 1046, kEscapedText = 1184, kGuardsReturnText = 1196, kGuardsChangedText = 1201,
                     kHelperRunsText = 1237, kNotWatchedNowText = 1421, kNotOpenNowText = 1422, kWatchClosedText = 1423;
// kOrderPlacedText is the first of two neighbouring texts: tradeDone adds the answer's extra word,
// 0 or 1, and shows 967 or 968. A new number here needs the second text right behind it.
// kNoRobberyText serves failures of both kWatchConvoy and kProtectConvoy.
inline constexpr int kWrongHourText = 1112, kConvoyFailedText = 1113, kNoRoadTokenText = 1114, kOrderPlacedText = 967,
                     kOrderRefusedText = 1117, kNoRobberyText = 1275, kBuyFailedText = 459, kPublishFailedText = 460,
                     kTakeDownFailedText = 461, kTakeBackFailedText = 462;
// For kRaiseFortune the results 0 to 3 show 793 to 796, and any other result shows 797. The table
// names each text, so nothing is calculated from these numbers.
inline constexpr int kFortuneRaisedText = 793, kNoFortunePointsText = 794, kFortuneBeforeText = 795,
                     kFortuneFullText = 796, kFortuneFailedText = 797, kTreeNotResetText = 798;
// A successful kRaiseBuilding has three texts, and buildingLevelUp picks one: 803 for work that
// has begun, 829 for extra 1, 1015 for the free case. Its refusals 1 to 5 show 804 to 808, and the
// rest show 809. kRaisingFasterText appears only when the answer names no prop; otherwise the
// prop's own message is shown.
inline constexpr int kBuildingOrderedText = 799, kBuildingBarredText = 800, kBuiltAlreadyText = 801,
                     kBuildFailedText = 802, kRaisingBegunText = 803, kRaisingAnotherText = 804, kTopLevelText = 805,
                     kOthersFirstText = 806, kNoResourcesText = 807, kNoGoldToRaiseText = 808, kRaisingFailedText = 809,
                     kBuildingRemovedText = 810, kRemovalFailedText = 811, kRaisingFasterText = 812,
                     kRaisingNotFasterText = 813, kRaisedAtOnceText = 829, kRaisedForFreeText = 1015;
// kTrainSoldiers shows 835 or 853 on success, depending on the extra word, 836 to 838 for the
// results 1 to 3 and 839 for the rest. Both ways of speeding up, 235 and 236, share the faster and
// not-faster texts.
inline constexpr int kTrainingBegunText = 835, kTrainingBarredText = 836, kNoGoldToTrainText = 837,
                     kBarracksFullText = 838, kTrainingFailedText = 839, kTrainingFasterText = 840,
                     kTrainingNotFasterText = 841, kTrainedAtOnceText = 853;
// Research and healing choose between begun and done at once by different words of the answer:
// research by extra (0 shows 855, 1 shows 863), healing by value (0 shows 864, anything else 874).
// Cancelling a research has a text for either outcome; a cancelled healing only posts a message.
inline constexpr int kResearchBegunText = 855, kResearchFailedText = 856, kResearchFasterText = 857,
                     kResearchNotFasterText = 858, kResearchCancelledText = 859, kResearchNotCancelledText = 860,
                     kResearchedAtOnceText = 863, kHealingBegunText = 864, kHealingFailedText = 865,
                     kHealingFasterText = 866, kHealingNotFasterText = 867, kHealedAtOnceText = 874;
// kNotDoneText is the fallback for kConfigureGuild, kEditGuild and kOperateMember. A member
// operation with result 5 shows 179 and one with 9 shows 180, while 7, which has no row, shows
// 181.
inline constexpr int kGuildNotFoundText = 177, kNotMasterText = 178, kDeputiesFullText = 179, kMasterNotAwayText = 180,
                     kNotDoneText = 181, kGuildHasMembersText = 209, kGaveAllTodayText = 216, kTooNewToGiveText = 217,
                     kMemberTooNewText = 228, kNoPacketsNowText = 229, kMasterStaysText = 233, kHoldsPostText = 234,
                     kHelpAskedText = 241, kEverybodyHelpedText = 242, kMemberOfTodayText = 747;
// kPeerageTooLowText answers both result 1 and result 2 of kApplyForPost. kNeedsPostText answers
// result 3 of applying and of challenging; any other failed challenge shows kPostLostText.
inline constexpr int kPeerageTooLowText = 921, kPostTakenText = 924, kHoldsHigherPostText = 925, kPostWonText = 929,
                     kPostLostText = 930, kNeedsPostText = 1494;
