#pragma once

/// The player's teams, by what each is for: the first value of UiHeroDeployPanel::bindData().
enum MissionType {
    kNoMission = -1,
    kMainMission = 0,
    kExpeditionMission = 1,
    kAttackMission = 2,
    kDefenseMission = 3,
    kQuarterMission = 4,
    kGatherMission = 5,
    kDevelopMission = 6,
    kBanditMission = 7,
    kIdleMission = 8,
    kDamageMission = 9,
    kBarbarianMission = 10,
    kCarryMission = 11,
    kMercenaryMission = 12, // holds the keys of borrowed heroes
    kContestMission = 13, // holds hero types
    kSecondAttackMission = 14,
};

// Bus messages of the formation screens
inline constexpr int kShowHeroDetail = 241; // payload: int, a hero's id, a mercenary's key or a hero type
inline constexpr int kQuarterDispatchAnswered = 404; // payload: S2CCommonResult
inline constexpr int kHeroGroupChosen = 571; // payload: int, the index of the saved group, or kNoGroupChosen
inline constexpr int kNoGroupChosen = 100;
