#pragma once

#include "Game/Protocol/CommonRecords.h"
#include "Game/Runtime/Message.h"

struct S2CSpecialEnemyHeros;

inline constexpr Message<> kStageBoxOpened { 97 };
inline constexpr Message<S2CSpecialEnemyHeros> kSpecialEnemiesArrived { 242 };
inline constexpr Message<> kStageAttemptsReset { 99 };
inline constexpr Message<S2CCommonResult> kSpecialStageEnterAnswered { 243 };
inline constexpr Message<> kStageSweepFinished { 134 };
inline constexpr Message<> kSpecialStageSweepFinished { 136 };
inline constexpr Message<int> kTokensChanged { 476 }; // the change

inline constexpr int kChapters = 22;
inline constexpr int kStagesPerChapter = 10;
inline constexpr int kAllStars = 3; // of a stage
inline constexpr int kDailyPasses = 10; // of a stage, as far as sweeps count them
inline constexpr int kTokensPerFight = 2;

enum StageStatus : int32_t { kStageLocked = 0, kStageOpen = 1, kStageWon = 2 };
enum StageBox : int32_t { kBoxClosed = 0, kBoxReady = 1, kBoxOpened = 2 };

#pragma pack(push, 4)

struct StageEntry {
    int32_t stageId;
    int32_t status; // StageStatus
    int32_t stars; // 0 to 3
    int32_t passes; // today
    int32_t resets; // of the passes
};
static_assert(sizeof(StageEntry) == 20);

/// A campaign chapter.
struct ChapterEntry {
    int32_t chapterId;
    StageEntry stages[kStagesPerChapter];
    int32_t boxes[4]; // StageBox
    int32_t isOpen;
    int32_t stars; // of all stages
};
static_assert(sizeof(ChapterEntry) == 228 && offsetof(ChapterEntry, boxes) == 204);

struct S2CDuplicateOpenAward {
    int32_t id = 53;
    int32_t result; // 0 opened
};
static_assert(sizeof(S2CDuplicateOpenAward) == 8);

/// Who waits in a stage of the expedition.
struct SpecialEnemyHero {
    int32_t heroType; // 0 or less: nobody
    int32_t grade;
    int32_t level;
};
static_assert(sizeof(SpecialEnemyHero) == 12);

struct S2CSpecialEnemyHeros {
    int32_t id = 60;
    int32_t count;
    SpecialEnemyHero heroes[5];
};
static_assert(sizeof(S2CSpecialEnemyHeros) == 68);

#pragma pack(pop)

/// Where the campaign gives pieces of a rare hero.
struct RarePiece {
    int32_t chapterId;
    int32_t stageId;
    int32_t heroType;
};
