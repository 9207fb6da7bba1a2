#pragma once

/// What a rank of the peerage opens: the rows of "guideopen.csv". Ask with requireFeature or isFeatureOpen.
enum GameFeature {
    kRecruitmentFeature = 1,
    kCollegeFeature = 2,
    kCampaignFeature = 3,
    kArenaFeature = 4,
    kFriendsFeature = 6,
    kGuildFeature = 7,
    kTradeFeature = 8,
    kBarracksFeature = 9,
    kHospitalFeature = 10,
    kMarketFeature = 11, // and the mercenaries
    kHegemonyFeature = 12,
    kCountryWarFeature = 13, // the way to the map, and marches on it
    kTransferFeature = 14,
    kOfficialsFeature = 15,
    kGatherFeature = 16,
    kBanditFeature = 17,
    kDevelopFeature = 18,
    kGuardFeature = 19,
    kStationFeature = 20,
    kAttackFeature = 21,
    kBarbarianFeature = 22,
    kConvoyFeature = 23,
    kWarShopFeature = 24, // and its support heroes
    kAutoSkillFeature = 25,
    kBuyTokensFeature = 26,
    kDailyTaskFeature = 27,
    kContestFeature = 29,
    kSweepFeature = 30,
    kAutoPlayFeature = 31,
    kVersusFeature = 32,
};
