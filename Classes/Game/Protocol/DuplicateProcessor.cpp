/*
 * Keeps the client's copy of the campaign's progress, asks the server for fights, sweeps and
 * boxes, and answers what the player may do next. Screens set the current chapter, stage and box
 * first, because most requests and the result of a battle refer to them. The server's chapter list
 * overwrites the copy, while won battles and opened boxes are written into it directly. Numbers
 * count from 1 and the arrays from 0, so lookups go through range checks.
 */
#include "Game/Protocol/DuplicateProcessor.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/Features.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Data/StageTables.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleRecords.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Boxes/UiMessageVipBuyBoxPanel.h"

// init and clear both use this table, so a handler added here is registered and unregistered
// together with the others.
const Incoming<DuplicateProcessor> DuplicateProcessor::kIncoming[] = {
    { 52, &DuplicateProcessor::processResponseDuplicateData },
    { 53, &DuplicateProcessor::processResponseDuplicateOpenAward },
    { 60, &DuplicateProcessor::processSpecialEnemyHeros },
};

DuplicateProcessor* DuplicateProcessor::sharedDuplicateProcessor() { return shared(); }

int DuplicateProcessor::init()
{
    // Takes the handlers out before they are registered below, so that init can run again. The
    // progress itself is reset here and not in clear, which leaves it as it is.
    clear();
    registerIncoming(kIncoming);
    currentChapter = currentStage = 1;
    chosenBox = specialChapterId = specialStageId = -1;
    specialChapter = targetChapter = targetStage = chapterCount = 0;
    std::fill(std::begin(chapters), std::end(chapters), ChapterEntry {});
    chapters[0].stages[0].status = kStageOpen;
    return 1;
}

void DuplicateProcessor::clear() { unregisterIncoming(kIncoming); }

// --- Requests ---

void DuplicateProcessor::requestDuplicateData() { sendWords(28); }

// The answer names neither chapter nor box. Both selections must stay unchanged until it arrives,
// or another box is marked as opened.
void DuplicateProcessor::requestDuplicateOpenAward() { sendWords(29, currentChapter, chosenBox); }

void DuplicateProcessor::requestEnterDuplicate()
{
    user().setCurrentBattleType(kStageBattle);
    sendWords(4, currentChapter, currentStage);
}

void DuplicateProcessor::requestLeaveDuplicate() { sendWords(5, currentChapter, currentStage); }

void DuplicateProcessor::requestDuplicateDeployFinish() { sendDeploy(6, 0); }

void DuplicateProcessor::requestDuplicateDeployCancel() { sendWords(7); }

void DuplicateProcessor::requestDuplicateSweep(int chapter, int stage) { sendWords(30, chapter, stage); }

void DuplicateProcessor::requestResetTime() { sendWords(31, currentChapter); }

void DuplicateProcessor::requestOpenSpecialDuplicate() { sendWords(40, specialChapterId, specialStageId); }

void DuplicateProcessor::requestEnterSpecialDuplicate()
{
    user().setCurrentBattleType(kSpecialStageBattle);
    sendWords(41);
}

void DuplicateProcessor::requestDuplicateSpecialDeployFinish() { sendDeploy(42, user().getMissionType()); }

void DuplicateProcessor::requestDuplicateSpecialDeployCancel() { sendWords(43); }

void DuplicateProcessor::requestSpecialRetreat() { sendWords(44, 0); }

void DuplicateProcessor::requestSweepSpecial() { sendWords(45); }

// --- Answers ---

void DuplicateProcessor::processResponseDuplicateData(unsigned, const void* record, unsigned length)
{
    // A record that cannot be read yields no count, and chapterCount keeps its old value.
    if (const std::optional<int> count = copyEntries<ChapterEntry>(record, length, chapters))
        chapterCount = *count;
}

void DuplicateProcessor::processResponseDuplicateOpenAward(unsigned, const void* record, unsigned length)
{
    const auto* answer = readRecord<S2CDuplicateOpenAward>(record, length);
    if (!answer)
        return;
    // The wait ends before the result is looked at, so a refusal by the server releases the screen
    // too.
    endWait();
    // chosenBox is -1 until a box is picked; the range checks keep such an answer from writing
    // outside the arrays.
    if (answer->result != 0 || chosenBox < 0 || chosenBox >= 4 || !findChapter(currentChapter))
        return;
    chapters[currentChapter - 1].boxes[chosenBox] = kBoxOpened;
    post(kStageBoxOpened);
}

void DuplicateProcessor::processSpecialEnemyHeros(unsigned, const void* record, unsigned length)
{
    S2CSpecialEnemyHeros enemies {};
    if (const std::optional<int> count = copyEntries<SpecialEnemyHero>(record, length, enemies.heroes)) {
        enemies.count = *count;
        // The record lives on this function's stack, so a receiver must copy what it wants to
        // keep.
        post(kSpecialEnemiesArrived, &enemies);
    }
}

// Needs a current chapter and stage in range, which handleBattleFinish checks. As stages count
// from 1, stages[currentStage] is already the following one: after stage 3, index 3 is stage 4.
// After stage 10 of chapter 2, index 2 opens chapter 3 and its first stage. Behind the last stage
// of the last chapter nothing opens.
void DuplicateProcessor::openNextStage()
{
    if (currentStage < kStagesPerChapter)
        chapters[currentChapter - 1].stages[currentStage].status = kStageOpen;
    else if (currentChapter < kChapters) {
        chapters[currentChapter].isOpen = 1;
        chapters[currentChapter].stages[0].status = kStageOpen;
    }
}

// Only result 0 changes anything. The stage is updated first, then the chapter's stars are summed,
// and the boxes are judged last because they depend on that sum.
void DuplicateProcessor::handleBattleFinish(int result, int grade)
{
    if (result != 0 || !findChapter(currentChapter) || currentStage < 1 || currentStage > kStagesPerChapter)
        return;
    ChapterEntry& chapter = chapters[currentChapter - 1];
    StageEntry& stage = chapter.stages[currentStage - 1];
    // Must come before the status is set to won below. Replaying a won stage skips it, otherwise a
    // following stage that is already won would fall back to merely open.
    if (stage.status != kStageWon)
        openNextStage();
    ++stage.passes;
    if (grade >= 0 && grade < kAllStars) {
        stage.status = kStageWon;
        // Grades count from 0, so grade 1 gives two stars. A worse replay never lowers the stars:
        // with 3 held, grade 0 leaves 3.
        stage.stars = std::max(stage.stars, grade + 1);
    }
    // The star counts for the chapter's boxes are read from the row of its first stage, whichever
    // stage was fought.
    const auto* config = findConfig<DuplicateConfig>(currentChapter, 1);
    if (!config)
        return;
    // Summed anew instead of added to, so that a replay does not count its stars twice.
    chapter.stars = 0;
    for (const StageEntry& each : chapter.stages)
        chapter.stars += each.stars;
    // Only closed boxes move to ready; an opened one stays opened and cannot be offered again.
    // With a threshold of 10, a chapter at 9 stars keeps its box closed, and at 10 the box becomes
    // ready.
    for (int i = 0; i < 4; ++i)
        if (chapter.boxes[i] == kBoxClosed && chapter.stars >= config->starCount[i])
            chapter.boxes[i] = kBoxReady;
}

// --- Lookups ---

const ChapterEntry* DuplicateProcessor::findChapter(int chapter) const
{
    return chapter >= 1 && chapter <= kChapters ? &chapters[chapter - 1] : nullptr;
}

const DuplicateConfig* DuplicateProcessor::getCurrentStageConfig() const
{
    return findConfig<DuplicateConfig>(currentChapter, currentStage);
}

// Stage 10 of chapter 3 leads to (4, 1). Behind the last chapter the result is (23, 1), for which
// findChapter returns null, so callers have to check it.
std::pair<int, int> DuplicateProcessor::getNextStage() const
{
    return currentStage < kStagesPerChapter ? std::pair(currentChapter, currentStage + 1)
                                            : std::pair(currentChapter + 1, 1);
}

const StageEntry* DuplicateProcessor::findStage(int chapter, int stage) const
{
    const ChapterEntry* found = findChapter(chapter);
    return found && stage >= 1 && stage <= kStagesPerChapter ? &found->stages[stage - 1] : nullptr;
}

const StageEntry* DuplicateProcessor::findOpenStage(int chapter, int stage) const
{
    const ChapterEntry* found = findChapter(chapter);
    return found && found->isOpen == 1 ? findStage(chapter, stage) : nullptr;
}

int DuplicateProcessor::getStageStatus(int chapter, int stage) const
{
    const StageEntry* found = findOpenStage(chapter, stage);
    return found ? found->status : kStageLocked;
}

int DuplicateProcessor::getStagePassTime(int chapter, int stage) const
{
    const StageEntry* found = findOpenStage(chapter, stage);
    return found ? found->passes : 0;
}

bool DuplicateProcessor::isDuplicatePassed(int chapter, int stage) const
{
    const ChapterEntry* found = findChapter(std::max(chapter, 1));
    // A stage number above 10 counts as not passed. The chapter's isOpen flag plays no part here.
    return found && stage <= kStagesPerChapter && found->stages[std::max(stage, 1) - 1].status == kStageWon;
}

bool DuplicateProcessor::isThreeStarStageFirst(int chapter) const
{
    const ChapterEntry* found = findChapter(chapter);
    return found && found->stages[0].stars == kAllStars;
}

// Takes the counter of the first stage with three stars; without such a stage, or for an unknown
// chapter, it is 0.
int DuplicateProcessor::getChapterResetTimes(int chapter) const
{
    if (const ChapterEntry* found = findChapter(chapter))
        for (const StageEntry& stage : found->stages)
            if (stage.stars == kAllStars)
                return stage.resets;
    return 0;
}

std::vector<int> DuplicateProcessor::getSweepableStagesInChapter(int chapter) const
{
    std::vector<int> sweepable;
    if (const ChapterEntry* found = findChapter(chapter))
        for (const StageEntry& stage : found->stages) {
            // The list ends at the first stage below three stars: with stars 3, 3, 2, 3 the fourth
            // stage is left out. A stage whose passes are used up is only skipped, and the search
            // goes on.
            if (stage.stars != kAllStars)
                break;
            if (stage.passes < kDailyPasses)
                sweepable.push_back(stage.stageId);
        }
    return sweepable;
}

static void offerTokens()
{
    if (!player().isGuideOpen(kBuyTokensFeature, true))
        return;
    if (auto* box = UiManager::getInstance()->openUi<UiMessageVipBuyBoxPanel>(kUiMessageVipBuyBoxPanel))
        box->showBuyTokenBox();
}

// The first failed check decides the tip, so the player sees one reason at a time: no heroes
// placed, then full heroes, then full items.
bool DuplicateProcessor::checkTeamAndBags(int mission)
{
    if (user().getDeployCountByMission(mission) < 1)
        return refuse(kPlaceHeroesText);
    if (heroBag().isHeroFull())
        return refuse(kHeroesFullText);
    return !itemBag().isItemFull() || refuse(kItemsFullText);
}

bool DuplicateProcessor::hasTokens() { return player().getEconomyByType(kAwardMoney, kTokens) >= kTokensPerFight; }

bool DuplicateProcessor::checkTokens() { return hasTokens() || refuse(kNoTokensText); }

bool DuplicateProcessor::checkPasses(int chapter, int stage, const DuplicateConfig* limit) const
{
    static constexpr int kNoPassesText = 558;
    // Without a limit the check passes. With mainTimes 3, the third pass is still allowed and the
    // fourth is refused. A closed chapter counts as zero passes, so this does not tell whether the
    // stage is open.
    return !limit || getStagePassTime(chapter, stage) < limit->mainTimes || refuse(kNoPassesText);
}

bool DuplicateProcessor::checkDupSweepable(int chapter, int stage)
{
    if (!checkTeamAndBags(0))
        return false;
    // The tip about missing tokens comes from checkTokens; the offer to buy some follows it, and
    // the sweep is refused either way.
    if (!checkTokens()) {
        offerTokens();
        return false;
    }
    return checkPasses(chapter, stage, findConfig<DuplicateConfig>(chapter, stage));
}

// A filled list is kept as it is. Each matching enemy row gives one entry, so a hero who appears
// in several stages is listed for each of them.
void DuplicateProcessor::intDupRarePieceList()
{
    static constexpr int kRareDegree = 4;
    if (!rarePieces.empty())
        return;
    // Heroes must be above degree 4, so 5 is the lowest that counts; enemies without a hero row
    // are passed over.
    for (const StageEnemyConfig* enemy : allConfigs<StageEnemyConfig>())
        if (const auto* hero = findConfig<HeroConfig>(enemy->heroType); hero && hero->degree > kRareDegree)
            rarePieces.push_back({ enemy->chapterId, enemy->stageId, enemy->heroType });
}
