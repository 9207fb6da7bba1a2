/*
 * Lets the player fight through the stages of chapters and through the expedition. An entering
 * request checks the stage, fills a battle plan with enemies, spoils and a callback, and hands it
 * to Battles; the callback later records the result. For chapters that is win, which derives
 * stars, open chapters and ready boxes from the stages. The expedition keeps its progress in the
 * player's counters and needs a preview first, since that selects the stage which entering and
 * sweeping use. Each tick gives back tokens and, on a new day, clears the passes.
 */
#include "sample/server/Campaign.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/PlayerTables.h"
#include "Game/Data/StageTables.h"
#include "Game/Protocol/DuplicateRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerRecords.h"
#include "sample/server/Battles.h"
#include "sample/server/Calendar.h"
#include "sample/server/Power.h"
#include "sample/server/Profile.h"
#include "sample/server/Tables.h"
#include "sample/server/VipPurchases.h"

namespace sample {

static constexpr int kExpeditionTeam = 1; // mission

/// The campaign's chapters and their stages, and the expedition.
struct Campaign : Feature {
    explicit Campaign(Player& owner);
    void tick() override;

    void sendChapters(const Request&) { player.sendList(52, chapters); }
    void enterStage(const Request& request);
    void deploy(const Request& request);
    void deployExpedition(const Request& request) { deployTeam(player, kExpeditionTeam, request); }
    void leave(const Request&) { player.find<Battles>()->giveUp(false); }
    void openBox(const Request& request);
    void sweep(const Request& request);
    void resetPasses(const Request& request);
    void previewExpedition(const Request& request);
    void enterExpedition(const Request& request);
    void sweepExpedition(const Request&);

    void recoverTokens();
    StageEntry* find(int chapter, int stage);
    void win(int chapter, int stage, int grade);
    void tellChapter();
    const DuplicateConfig* rowOf(int chapter, int stage) const;
    Goods goodsOfRow(int awardId) const;
    Battles::Spoils spoilsOf(const DuplicateConfig& stage) const;

    const std::vector<DuplicateConfig> stages;
    const std::vector<StageEnemyConfig> enemies;
    const std::vector<SpecialStageConfig> specialStages;
    const std::vector<AwardConfig> awards;
    std::vector<ChapterEntry> chapters;
    // Points into specialStages, which is const, so the pointer stays valid for as long as the
    // feature lives.
    const SpecialStageConfig* special = nullptr; // the previewed one
    int tokenTime = player.now(); // of the last one that came back
    DayWatch days { player };
};

static constexpr AwardTriple kFightPrice = money(kTokens, kTokensPerFight);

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
    { 42, &Campaign::deployExpedition },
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
    , awards(readTable<AwardConfig>())
{
    // Stage 1 of a chapter starts a new entry and the other rows go into the entry added last. The
    // table must therefore list a chapter's first stage before its others and keep the rows of a
    // chapter together.
    for (const DuplicateConfig& row : stages) {
        if (row.chapterID > kChapters) // the opening story
            continue;
        if (row.stageID == 1)
            chapters.push_back({ .chapterId = row.chapterID });
        if (!chapters.empty() && row.stageID >= 1 && row.stageID <= kStagesPerChapter)
            chapters.back().stages[row.stageID - 1].stageId = row.stageID;
    }
    if (chapters.empty())
        return;
    chapters.front().isOpen = 1;
    chapters.front().stages[0].status = kStageOpen;
    if (!player.isVeteran)
        return;
    // Stages 1 to 7 are won with grade 2, which makes three stars, and the later ones with grade
    // 1, which makes two. The last of them opens chapter 2, whose first stage is won as well. Each
    // of these wins also counts as one pass.
    for (int stage = 1; stage <= kStagesPerChapter; ++stage)
        win(1, stage, stage < 8 ? 2 : 1);
    win(2, 1, 2);
}

// Null for an unknown chapter or a stage outside 1 to kStagesPerChapter. win relies on this when
// it asks for the chapter after the last one.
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
    // A grade counts from 0 and stars from 1, so grade 2 gives three stars. A later, poorer win
    // leaves the better number standing.
    won->stars = std::max(won->stars, grade + 1);
    ++won->passes;
    const bool isLast = stage == kStagesPerChapter;
    // Only a locked stage is opened, so winning a stage again does not turn a won successor back
    // into an open one. After the last stage comes stage 1 of the next chapter.
    if (StageEntry* next = find(isLast ? chapter + 1 : chapter, isLast ? 1 : stage + 1);
        next && next->status == kStageLocked)
        next->status = kStageOpen;
    // Stars and openness are counted afresh from the stages, so they cannot drift from them. The
    // row of stage 1 carries the star thresholds of the chapter's four boxes. Only a closed box
    // becomes ready: one that was opened stays so and is not given twice.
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

/// Up to what his level holds.
void Campaign::recoverTokens()
{
    static constexpr int kSecondsOfToken = 300;
    static const std::vector<RoleLevelConfig> kLevels = readTable<RoleLevelConfig>();
    const RoleLevelConfig* level = findRow(kLevels, player.attributes.level);
    const int room = level ? level->token - player.attributes.token : 0;
    const int recovered = (player.now() - tokenTime) / kSecondsOfToken;
    // Time advances by whole tokens, so the rest is kept: after 700 seconds two tokens are due,
    // tokenTime moves by 600 and 100 seconds count towards the next. With no room the clock
    // restarts at the present, so a full player saves up no time.
    tokenTime = room > 0 ? tokenTime + recovered * kSecondsOfToken : player.now();
    // A player can hold more than his level's limit, which makes room negative. Raising it to 0
    // keeps the bounds of the clamp in order and takes nothing from him.
    player.earn(kTokens, std::clamp(recovered, 0, std::max(room, 0)));
}

/// Each day every stage can be fought again.
void Campaign::tick()
{
    recoverTokens();
    if (days.countNewDays(player) == 0)
        return;
    // The resets go back to 0 together with the passes, because resetPasses hands their number to
    // nextPurchase.
    for (ChapterEntry& chapter : chapters)
        for (StageEntry& stage : chapter.stages)
            stage.passes = stage.resets = 0;
    player.sendList(52, chapters);
}

void winStages(Player& player, int chapter, int count)
{
    // win adds one to the grade, hence kAllStars - 1 for all stars. Numbers beyond the chapter's
    // stages have no effect.
    for (int stage = 1; stage <= count; ++stage)
        player.find<Campaign>()->win(chapter, stage, kAllStars - 1);
}

/// The furthest that is open.
void Campaign::tellChapter()
{
    // The count of open chapters equals the furthest one as long as they open in order. The client
    // is told only when the number has changed.
    const auto reached = static_cast<int>(std::ranges::count(chapters, 1, &ChapterEntry::isOpen));
    if (std::exchange(player.attributes.chapter, reached) != reached)
        player.send(S2CPlayerValue { .id = 16, .value = reached });
}

// Searches the whole table, including the opening story that the constructor leaves out.
// enterStage and sweep therefore also need an entry from find.
const DuplicateConfig* Campaign::rowOf(int chapter, int stage) const
{
    const auto row = std::ranges::find_if(
        stages, [=](const DuplicateConfig& each) { return each.chapterID == chapter && each.stageID == stage; });
    return row != stages.end() ? &*row : nullptr;
}

Goods Campaign::goodsOfRow(int awardId) const
{
    const AwardConfig* row = findRow(awards, awardId);
    return row ? goodsOf(row->type, row->param, row->count) : Goods {};
}

Battles::Spoils Campaign::spoilsOf(const DuplicateConfig& stage) const
{
    // The amounts grow with the chapter: in chapter 3 they are 300 and 3000. An unknown award row
    // adds no goods, and an unknown VIP row leaves the coins single.
    Battles::Spoils spoils { goodsOfRow(stage.mainStageAwardID), 100 * stage.chapterID, 1000 * stage.chapterID };
    static const std::vector<VipLevelConfig> vipLevels = readTable<VipLevelConfig>();
    const VipLevelConfig* vip = findRow(vipLevels, player.attributes.vipLevel);
    spoils.goods.push_back(coin(stage.mainStageCoin * (vip && vip->doubleCoin > 0 ? 2 : 1)));
    return spoils;
}

/// As strong as one of the player's would be, with bare hands.
static DeployHeroItem opponent(int heroType, int level, int grade, int row, int column)
{
    DeployHeroItem troop = Battles::makeEnemy(heroType, level, grade, row, column);
    troop.fighting = barePowerOf(heroType, level, grade);
    return troop;
}

void Campaign::enterStage(const Request& request)
{
    const int chapter = request.word(1), stage = request.word(2);
    const StageEntry* entry = find(chapter, stage);
    const DuplicateConfig* config = rowOf(chapter, stage);
    // The tokens are only looked at here and are taken in deploy. Passes are counted in win, so a
    // lost battle uses up none.
    if (!entry || !config || entry->status == kStageLocked || entry->passes >= config->mainTimes
        || player.held(kFightPrice) < kTokensPerFight)
        return refuse(request);
    Battles::Plan plan { .spoils = spoilsOf(*config) };
    for (const StageEnemyConfig& enemy : enemies)
        if (enemy.chapterId == chapter && enemy.stageId == stage && plan.enemies.size() < 5) {
            // A position such as "1_9" means row 1 and column 9. What cannot be read keeps the
            // default of row 0 or column 8.
            int row = 0, column = 8;
            std::sscanf(enemy.cellposStr.c_str(), "%d_%d", &row, &column);
            plan.enemies.push_back(opponent(enemy.heroType, enemy.heroLevel, enemy.heroGrade, row, column));
        }
    // Runs after this method has returned, so the numbers are captured by value. tellChapter has
    // to follow win, which is what may open the next chapter.
    plan.finished = [this, chapter, stage](bool won, int grade) {
        if (won)
            win(chapter, stage, grade);
        tellChapter();
    };
    player.find<Battles>()->prepare(std::move(plan), savedTeam(player, kFirstTeam));
}

/// The tokens are spent when the battle begins: who withdraws before keeps them.
void Campaign::deploy(const Request& request)
{
    // Tokens are taken only if canBegin agrees, but the team is passed on to deployTeam in either
    // case.
    if (player.find<Battles>()->canBegin())
        player.earn(kTokens, -kTokensPerFight);
    deployTeam(player, kFirstTeam, request);
}

void Campaign::openBox(const Request& request)
{
    const int box = request.word(2);
    for (ChapterEntry& chapter : chapters)
        if (chapter.chapterId == request.word(1) && box >= 0 && box < 4 && chapter.boxes[box] == kBoxReady) {
            chapter.boxes[box] = kBoxOpened;
            // The row is there for certain: the constructor adds a chapter only when it meets the
            // row of its stage 1.
            player.give(goodsOfRow(rowOf(chapter.chapterId, 1)->mainBoxAwardID[box]));
            return player.send(S2CDuplicateOpenAward {});
        }
    player.send(S2CDuplicateOpenAward { .result = 1 });
}

/// All passes that the stage has left today, as far as the tokens reach.
void Campaign::sweep(const Request& request)
{
    static constexpr int kSweepIsOver = 4; // a notice
    StageEntry* entry = find(request.word(1), request.word(2));
    const DuplicateConfig* config = rowOf(request.word(1), request.word(2));
    player.find<Battles>()->sweep(kStageBattle, savedTeam(player, kFirstTeam), [&]() -> std::optional<Battles::Spoils> {
        // Each call stands for one pass, and an empty result means that there is no further one.
        // Paying is the last test, so nothing is spent when an earlier one fails. With mainTimes 5
        // and three passes used, two more calls can bring spoils. The lambda refers to locals and
        // must not be kept beyond this call.
        if (!entry || !config || entry->stars < kAllStars || entry->passes >= config->mainTimes
            || !player.pay({ kFightPrice }))
            return std::nullopt;
        ++entry->passes;
        return spoilsOf(*config);
    });
    player.send(S2CPlayerValue { .id = 150, .value = kSweepIsOver });
}

void Campaign::resetPasses(const Request& request)
{
    std::vector<StageEntry*> mastered;
    for (ChapterEntry& chapter : chapters)
        for (StageEntry& stage : chapter.stages)
            if (chapter.chapterId == request.word(1) && stage.stars == kAllStars)
                mastered.push_back(&stage);
    const auto prices
        = nextPurchase(player, mastered.empty() ? 0 : mastered.back()->resets, &VipLevelConfig::resetDuplicateTime);
    // The price is for one stage: at 10 each, four mastered stages cost 40. Payment comes before
    // any stage is changed, so a refusal leaves the passes as they were.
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

/// The stage's hero between two of his country, who are weaker.
static std::vector<SpecialEnemyHero> enemiesOf(const SpecialStageConfig& stage)
{
    const auto comrade = [&stage](int step) {
        // The hundreds are kept and the last digits run on within 1 to 5. Hero 203 gets 204 and
        // 205 beside him, hero 205 gets 201 and 202, so neither comrade is the hero himself.
        const int type = stage.heroType / 100 * 100 + (stage.heroType % 100 + step) % 5 + 1;
        return SpecialEnemyHero { type, stage.hGradeL, stage.hLevelL };
    };
    return { comrade(0), { stage.heroType, stage.hGradeH, stage.hLevelH }, comrade(1) };
}

void Campaign::previewExpedition(const Request& request)
{
    // Cleared first, so after asking for an unknown stage the client gets an empty list and
    // nothing can be entered.
    special = nullptr;
    for (const SpecialStageConfig& stage : specialStages)
        if (stage.chapterId == request.word(1) && stage.stageId == request.word(2))
            special = &stage;
    player.sendList(60, special ? enemiesOf(*special) : std::vector<SpecialEnemyHero> {});
}

void Campaign::enterExpedition(const Request& request)
{
    static constexpr int kDailyAttempts = 2;
    if (!special)
        return refuse(request);
    // Every chapter has its own pair of counters: chapter 3 uses the ones two places after the
    // first.
    const int attempts = kCounterExpeditionAttempts + special->chapterId - 1;
    const int lastOpen = kCounterExpeditionProgress + special->chapterId - 1; // counts from 0
    // Progress holds the highest stage won. Stage 1 is open at progress 0, while stage 3 needs at
    // least 2.
    if (player.counter(attempts) >= kDailyAttempts || special->stageId - 1 > player.counter(lastOpen))
        return refuse(request);
    accept(request);
    Battles::Plan plan { .kind = kSpecialStageBattle,
        .spoils = { .goods = { { kAwardHero, special->heroType, 1 } }, .heroExperience = special->heroExp } };
    for (int row = 0; const auto& [heroType, grade, level] : enemiesOf(*special))
        plan.enemies.push_back(opponent(heroType, level, grade, row++, 8));
    // The stage number is copied, because another preview may change special before the battle
    // ends. A defeat also uses up an attempt, and the maximum keeps a repeated early stage from
    // lowering the progress.
    plan.finished = [this, attempts, lastOpen, next = special->stageId](bool won, int) {
        player.addToCounter(attempts);
        if (won)
            player.setCounter(lastOpen, std::max(player.counter(lastOpen), next));
    };
    player.find<Battles>()->prepare(std::move(plan), savedTeam(player, kExpeditionTeam));
}

void Campaign::sweepExpedition(const Request&)
{
    if (!special)
        return;
    player.give(AwardTriple { 4, special->heroType, 3 });
    S2CBattleFinish finish { .kind = kSpecialStageBattle, .grade = 2, .awardCount = 1 };
    // Names the same hero and amount as the gift above, so that the client shows what was really
    // given.
    finish.awards[0] = { 4, special->heroType, 3, 0 };
    player.send(finish);
}

} // namespace sample
