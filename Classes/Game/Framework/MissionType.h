#pragma once

/// The player's teams, by what each is for: the first value of UiHeroDeployPanel::bindData().
enum MissionType {
    kNoMission = -1,
    kMainMission = 0,
    kExpeditionMission = 1,
    kAttackMission = 2, // and nearly every other battle of the world map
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
    kVersusMission = 15,
};
