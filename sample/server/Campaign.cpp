#include "Game/Data/StageTables.h"
#include "Game/Protocol/DuplicateRecords.h"
#include "sample/server/Battles.h"
#include "sample/server/Player.h"
#include "sample/server/Tables.h"
#include "sample/server/VipPurchases.h"

namespace sample {

/// The campaign's chapters and their stages, and the expedition.
struct Campaign : Feature {
    explicit Campaign(Player& owner);

    void sendChapters(const Request&) { player.sendList(52, chapters); }
    void enterStage(const Request& request);
    void deploy(const Request& request) { player.find<Battles>()->begin(heroesOf(request, 1)); }
    void leave(const Request&) { player.find<Battles>()->giveUp(false); }
    void openBox(const Request& request);
    void sweep(const Request& request);
    void resetPasses(const Request& request);
    void previewExpedition(const Request& request);
    void enterExpedition(const Request& request);
    void sweepExpedition(const Request&);

    StageEntry* find(int chapter, int stage);
    void win(int chapter, int stage, int grade);
    std::vector<AwardTriple> awardsOf(int chapter, int stage) const;

    const std::vector<DuplicateConfig> stages;
    const std::vector<StageEnemyConfig> enemies;
    const std::vector<SpecialStageConfig> specialStages;
    std::vector<ChapterEntry> chapters;
    const SpecialStageConfig* special = nullptr; // the previewed one
};

static constexpr Answer<Campaign> kAnswers[] = {
    { 4, &Campaign::enterStage },
    { 5, &Campaign::leave },
    { 6, &Campaign::deploy },
    { 7, &Campaign::leave },
    { 28, &Campaign::sendChapters },
    { 29, &Campaign::openBox },
    { 30, &Campaign::sweep },
    { 31, &Campaign::resetPasses },
    { 40, &Campaign::previewExpedition },
    { 41, &Campaign::enterExpedition },
    { 42, &Campaign::deploy },
    { 43, &Campaign::leave },
    { 44, &Campaign::leave },
    { 45, &Campaign::sweepExpedition },
};
static const RegisterFeature<Campaign> kRegistration(kAnswers);

Campaign::Campaign(Player& owner)
    : Feature(owner)
    , stages(readTable<DuplicateConfig>())
    , enemies(readTable<StageEnemyConfig>())
    , specialStages(readTable<SpecialStageConfig>())
{
    for (const DuplicateConfig& row : stages) {
        if (row.stageID == 1)
            chapters.push_back({ .chapterId = row.chapterID });
        if (!chapters.empty() && row.stageID >= 1 && row.stageID <= kStagesPerChapter)
            chapters.back().stages[row.stageID - 1].stageId = row.stageID;
    }
    if (chapters.empty())
        return;
    chapters.front().isOpen = 1;
    chapters.front().stages[0].status = kStageOpen;
    for (int stage = 1; stage <= kStagesPerChapter; ++stage)
        win(1, stage, stage < 8 ? 2 : 1);
    win(2, 1, 2);
}

StageEntry* Campaign::find(int chapter, int stage)
{
    for (ChapterEntry& entry : chapters)
        if (entry.chapterId == chapter && stage >= 1 && stage <= kStagesPerChapter)
            return &entry.stages[stage - 1];
    return nullptr;
}

/// The client marks the same by itself.
void Campaign::win(int chapter, int stage, int grade)
{
    StageEntry* won = find(chapter, stage);
    if (!won)
        return;
    won->status = kStageWon;
    won->stars = std::max(won->stars, grade + 1);
    ++won->passes;
    const bool isLast = stage == kStagesPerChapter;
    if (StageEntry* next = find(isLast ? chapter + 1 : chapter, isLast ? 1 : stage + 1);
        next && next->status == kStageLocked)
        next->status = kStageOpen;
    for (size_t i = 0; i < chapters.size(); ++i) {
        ChapterEntry& entry = chapters[i];
        entry.isOpen = entry.stages[0].status != kStageLocked;
        entry.stars = 0;
        for (const StageEntry& one : entry.stages)
            entry.stars += one.stars;
        for (const DuplicateConfig& row : stages)
            for (int box = 0; row.chapterID == entry.chapterId && row.stageID == 1 && box < 4; ++box)
                if (entry.boxes[box] == kBoxClosed && entry.stars >= row.starCount[box])
                    entry.boxes[box] = kBoxReady;
    }
}

void Campaign::enterStage(const Request& request)
{
    const int chapter = request.word(1), stage = request.word(2);
    const StageEntry* entry = find(chapter, stage);
    if (!entry || entry->status == kStageLocked)
        return;
    Battles::Plan plan;
    for (const StageEnemyConfig& enemy : enemies)
        if (enemy.chapterId == chapter && enemy.stageId == stage && plan.enemies.size() < 5) {
            int row = 0, column = 8;
            std::sscanf(enemy.cellposStr.c_str(), "%d_%d", &row, &column);
            plan.enemies.push_back(Battles::makeEnemy(enemy.heroType, enemy.heroLevel, enemy.heroGrade, row, column));
        }
    plan.finished = [this, chapter, stage](bool won, int grade) {
        if (won)
            win(chapter, stage, grade);
    };
    player.find<Battles>()->prepare(std::move(plan));
}

std::vector<AwardTriple> Campaign::awardsOf(int chapter, int stage) const
{
    for (const DuplicateConfig& row : stages)
        if (row.chapterID == chapter && row.stageID == stage)
            return { { 1, 2, row.mainStageCoin } };
    return {};
}

void Campaign::openBox(const Request& request)
{
    const int box = request.word(2);
    for (ChapterEntry& chapter : chapters)
        if (chapter.chapterId == request.word(1) && box >= 0 && box < 4 && chapter.boxes[box] == kBoxReady) {
            chapter.boxes[box] = kBoxOpened;
            player.earn(1, 20);
            return player.send(S2CDuplicateOpenAward {});
        }
    player.send(S2CDuplicateOpenAward { .result = 1 });
}

void Campaign::sweep(const Request& request)
{
    const int chapter = request.word(1), stage = request.word(2);
    const StageEntry* entry = find(chapter, stage);
    if (!entry || entry->stars < 3)
        return;
    win(chapter, stage, 2);
    player.earn(9, -1);
    S2CBattleFinish finish { .kind = kStageBattle, .grade = 2, .roleExperience = 20, .heroExperience = 50 };
    for (const AwardTriple& award : awardsOf(chapter, stage)) {
        finish.awards[finish.awardCount++] = { award.type, award.awardId, award.count, 0 };
        player.give(award);
    }
    player.send(finish);
}

void Campaign::resetPasses(const Request& request)
{
    static constexpr int kAllStars = 3;
    std::vector<StageEntry*> mastered;
    for (ChapterEntry& chapter : chapters)
        for (StageEntry& stage : chapter.stages)
            if (chapter.chapterId == request.word(1) && stage.stars == kAllStars)
                mastered.push_back(&stage);
    const auto prices
        = nextPurchase(player, mastered.empty() ? 0 : mastered.back()->resets, &VipLevelConfig::resetDuplicateTime);
    if (!prices || !player.pay({ gold(prices->duplicatePrice * static_cast<int>(mastered.size())) }))
        return refuse(request);
    for (StageEntry* stage : mastered) {
        stage->passes = 0;
        ++stage->resets;
    }
    sendChapters(request);
    accept(request);
}

// --- The expedition ---

void Campaign::previewExpedition(const Request& request)
{
    special = nullptr;
    for (const SpecialStageConfig& stage : specialStages)
        if (stage.chapterId == request.word(1) && stage.stageId == request.word(2))
            special = &stage;
    player.sendList(60,
        special ? std::vector<SpecialEnemyHero>(3, { special->heroType, special->hGradeL, special->hLevelL })
                : std::vector<SpecialEnemyHero> {});
}

void Campaign::enterExpedition(const Request& request)
{
    if (!special)
        return refuse(request);
    accept(request);
    Battles::Plan plan { .kind = kSpecialStageBattle };
    for (int row = 0; row < 3; ++row)
        plan.enemies.push_back(Battles::makeEnemy(special->heroType, special->hLevelL, special->hGradeL, row, 8));
    plan.finished = [this, chapter = special->chapterId - 1, stage = special->stageId](bool won, int) {
        const int open = kCounterExpeditionProgress + chapter;
        player.addToCounter(kCounterExpeditionAttempts + chapter);
        if (won)
            player.setCounter(open, std::max(player.counter(open), stage + 1));
    };
    player.find<Battles>()->prepare(std::move(plan));
}

void Campaign::sweepExpedition(const Request&)
{
    if (!special)
        return;
    player.give(AwardTriple { 4, special->heroType, 3 });
    S2CBattleFinish finish { .kind = kSpecialStageBattle, .grade = 2, .awardCount = 1 };
    finish.awards[0] = { 4, special->heroType, 3, 0 };
    player.send(finish);
}

} // namespace sample
