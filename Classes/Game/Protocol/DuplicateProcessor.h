#pragma once

#include "Game/Protocol/DuplicateRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

struct DuplicateConfig;

/// The campaign: chapters of ten stages each, their stars and boxes. Chapters and stages count from 1.
class DuplicateProcessor : public SharedProcessor<DuplicateProcessor> {
public:
    static DuplicateProcessor* sharedDuplicateProcessor();

    virtual int init();
    void clear();

    void requestDuplicateData();
    void requestDuplicateOpenAward(); // the chosen box
    void requestEnterDuplicate(); // the current stage
    void requestLeaveDuplicate();
    void requestDuplicateDeployFinish();
    void requestDuplicateDeployCancel();
    void requestDuplicateSweep(int chapter, int stage);
    void requestResetTime(); // today's passes of the current chapter
    void requestOpenSpecialDuplicate();
    void requestEnterSpecialDuplicate();
    void requestDuplicateSpecialDeployFinish();
    void requestDuplicateSpecialDeployCancel();
    void requestSpecialRetreat();
    void requestSweepSpecial();

    // A stage that there is not, or whose chapter is closed, is locked and without passes.
    int getStageStatus(int chapter, int stage) const;
    int getStagePassTime(int chapter, int stage) const;
    bool isDuplicatePassed(int chapter, int stage) const; // numbers below 2 count as 1
    bool isThreeStarStageFirst(int chapter) const;
    int getChapterResetTimes(int chapter) const;
    /// Ids of the stages that may still be swept today.
    std::vector<int> getSweepableStagesInChapter(int chapter) const;
    const ChapterEntry* findChapter(int chapter) const; // null for a number without chapter
    const StageEntry* findStage(int chapter, int stage) const; // likewise; also of a closed chapter
    const DuplicateConfig* getCurrentStageConfig() const; // may be null
    /// Chapter and stage behind the current one.
    std::pair<int, int> getNextStage() const;

    // Whether a fight or a sweep may start; if not, a tip says why.
    bool checkDupSweepable(int chapter, int stage); // all that follow, and tokens are offered when they lack
    static bool checkTeamAndBags(int mission);
    static bool checkTokens();
    bool checkPasses(int chapter, int stage, const DuplicateConfig* limit) const;
    static bool hasTokens(); // without a tip

    void intDupRarePieceList(); // built once

    /// The player's battle for the current stage is over.
    void handleBattleFinish(int result, int grade);

    int currentChapter = 1;
    int currentStage = 1;
    int chosenBox = -1; // 0 to 3
    int specialChapter = 0; // the expedition's chapter on the screen, from 0
    int specialChapterId = -1; // its stage that the player chose
    int specialStageId = -1;
    int targetChapter = 0; // that the campaign's screen points at; 0 none
    int targetStage = 0;
    int chapterCount = 0;
    ChapterEntry chapters[kChapters] {};
    std::vector<RarePiece> rarePieces;

private:
    void processResponseDuplicateData(unsigned, const void*, unsigned);
    void processResponseDuplicateOpenAward(unsigned, const void*, unsigned);
    void processSpecialEnemyHeros(unsigned, const void*, unsigned);

    const StageEntry* findOpenStage(int chapter, int stage) const;
    void openNextStage();

    static const Incoming<DuplicateProcessor> kIncoming[];
};

inline DuplicateProcessor& campaign() { return *DuplicateProcessor::sharedDuplicateProcessor(); }
