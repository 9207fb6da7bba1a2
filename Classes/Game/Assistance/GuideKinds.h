#pragma once

// The numbers of the new-player guide's table.

inline constexpr int kFirstOneOffGroup = 10'000; // such groups run once, apart from the order of the others
inline constexpr int kOneOffGroups = 100;
inline constexpr int kGuideEntryFrame = 100; // where a group begins that is not reached from the one before
inline constexpr int kGuideComplete = 100; // as the player's guide step

/// What a step waits for.
enum GuideTrigger {
    kGuideOnLevel = 1, // the home city starts
    kGuideOnOpenStage = 2, // likewise
    kGuideOnValue = 3,
    kGuideOnSkillReady = 4,
    kGuideOnOpen = 5,
    kGuideOnVictory = 6,
    kGuideOnClose = 7,
    kGuideOnDeployment = 8,
    kGuideOnPeerage = 9, // only after a login
    kGuideWhileWorking = 10,
    kGuideOnWorkStart = 11,
};

enum GuideShowStyle {
    kShowTap = 1,
    kShowUsableButton = 2,
    kShowTalk = 3,
    kShowDrag = 4,
    kShowSkill = 5,
    kShowDeploymentDrag = 6,
};

/// What ends a step without the player. 1 to 4 are the works.
enum GuideFinish {
    kFinishOutOfWar = 5,
    kFinishPeerageTaskTaken = 6,
    kFinishOnWorldMap = 7,
    kFinishAtHome = 8,
    kFinishNoDailyBox = 9,
};

enum GuideWork { kGuideUpgrade = 1, kGuideResearch, kGuideTraining, kGuideHealing };

enum GuideFocus { kFocusOnWidget = 1, kFocusOnBuilding, kFocusOnCity, kFocusOnSpeedup };
