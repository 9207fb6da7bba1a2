/*
 * Plays back a sweep from a queue of battle results, one list row per display step, and ends with
 * a summary row. Two tagged loops on the root node share that queue: the request loop asks for a
 * chapter's next stage, and the display loop takes results from the front. sweepOnce both draws a
 * row and adds to the totals that sweepFinished later puts into the summary. The display loop ends
 * when the queue is empty and either isDone or isLastResultIn is set; isDone also turns the next
 * tap into a close.
 */
#include "Game/Ui/DuplicatePanel/UiDuplicateSweepPanel.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/ItemTables.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/DuplicatePanel/Campaign.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateSweepItem.h"
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"

static const RegisterUi<UiDuplicateSweepPanel> kRegistration(kUiDuplicateSweepPanel);

static constexpr int kRequestLoop = 1024, kDisplayLoop = 1025; // action tags
static constexpr float kStepSeconds = 0.15f;
static constexpr int kUsedUpFrame = 15;

void UiDuplicateSweepPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiDuplicateSweepPanel::bindMembers()
{
    // Clears the account so that a panel bound again counts from nothing. isStageSwept is not
    // among these: sweepWithIndex resets it before the request loop first reads it.
    isDone = isChapterSweep = isLastResultIn = false;
    stagesToSweep.clear();
    results.clear();
    bind(list, "list_items");
    list->removeAllItems();
    HelperUtils::enableListViewScrollBar(list);
    bindTouchArea("layout_touch", [this] { onTapped(); });
    roleExperience = heroExperience = rowsOfStage = 0;
    clearAllRewards();
    gotoFrameAndPause(0);
    beginWait();
}

void UiDuplicateSweepPanel::onShow()
{
    observe(kReconnected, [this] {
        if (!isDone) // what it still waits for went with the line
            close();
    });
}

void UiDuplicateSweepPanel::startLoop(int tag, void (UiDuplicateSweepPanel::*step)())
{
    engine::Action* loop = engine::repeatForever(
        engine::sequence(engine::call([this, step] { (this->*step)(); }), engine::delay(kStepSeconds)));
    loop->setTag(tag);
    getRootNode()->runAction(loop);
}

void UiDuplicateSweepPanel::stopLoops()
{
    getRootNode()->stopActionByTag(kDisplayLoop);
    getRootNode()->stopActionByTag(kRequestLoop);
}

void UiDuplicateSweepPanel::onTapped()
{
    static constexpr float kSummaryDelay = 0.01f; // the list lays its new rows out first
    if (isDone)
        return close();
    // With the request loop stopped too, a chapter's remaining stages are no longer asked for.
    stopLoops();
    for (const BattleReward& result : std::exchange(results, {}))
        sweepOnce(result);
    isDone = true;
    performDelay(kSummaryDelay, [this] { sweepFinished(); });
}

// --- Asking for a chapter's stages

void UiDuplicateSweepPanel::sweepDup()
{
    isChapterSweep = true;
    // The display loop and the observers are in place before the first request. If sweepWithIndex
    // refuses the first stage for lack of tokens, it sets isDone and this loop still brings up the
    // summary.
    showResultsInTurn();
    observe(kBattleFinished, &UiDuplicateSweepPanel::sweepSuccess);
    observe(kStageSweepFinished, [this] { isStageSwept = true; });
    const std::vector<int> stages = campaign().getSweepableStagesInChapter(campaign().currentChapter);
    stagesToSweep.assign(stages.begin(), stages.end());
    doSweep();
}

void UiDuplicateSweepPanel::doSweep()
{
    if (stagesToSweep.empty())
        return;
    results.clear();
    if (sweepWithIndex())
        startLoop(kRequestLoop, &UiDuplicateSweepPanel::requestNextStage);
}

bool UiDuplicateSweepPanel::checkSweepable() { return DuplicateProcessor::checkTeamAndBags(0); }

bool UiDuplicateSweepPanel::sweepWithIndex()
{
    // The display loop learns of the end through isDone. Stages still in the list stay unasked
    // when the tokens run out or the check fails.
    if (stagesToSweep.empty() || !DuplicateProcessor::hasTokens() || !checkSweepable()) {
        getRootNode()->stopActionByTag(kRequestLoop);
        isDone = true;
        return false;
    }
    const int chapter = campaign().currentChapter, stage = campaign().currentStage = stagesToSweep.front();
    stagesToSweep.pop_front();
    campaign().requestDuplicateSweep(chapter, stage);
    beginWait(); // a tap meanwhile would end the account before this stage's results
    rowsOfStage = 0;
    isStageSwept = false;
    return true;
}

void UiDuplicateSweepPanel::requestNextStage()
{
    // The queue has to be empty because sweepWithIndex changes currentStage and sets rowsOfStage
    // to 0; results still waiting would get the next stage's title and numbers.
    if (isStageSwept && results.empty())
        sweepWithIndex();
}

// --- Showing the results

void UiDuplicateSweepPanel::showResultsInTurn() { startLoop(kDisplayLoop, &UiDuplicateSweepPanel::showNextResult); }

// The queue keeps its own copy, so the handler's reward may be replaced by the next battle before
// this one is shown.
void UiDuplicateSweepPanel::sweepSuccess() { results.push_back(battle().reward); }

void UiDuplicateSweepPanel::showNextResult()
{
    if (!results.empty()) {
        sweepOnce(results.front());
        results.pop_front();
    } else if (isDone || isLastResultIn) {
        stopLoops();
        sweepFinished();
    }
}

void UiDuplicateSweepPanel::addRow(UiComponent* row)
{
    row->autoToRootSize();
    list->appendItem(row);
}

void UiDuplicateSweepPanel::addStageTitle()
{
    UiComponent* title = UiComponent::create("ui/duplicate/duplicateSweepDupTitleItem.csb");
    if (auto* name = title->find<engine::BitmapText>("font_dup_sweep_dup_name"))
        setText(name, formatted("%d-%d", campaign().currentChapter, campaign().currentStage));
    addRow(title);
}

void UiDuplicateSweepPanel::sweepOnce(const BattleReward& result)
{
    endWait();
    // Tests the count before this row, then includes it: the first result sees 0, gets the title
    // in a chapter sweep and is numbered 1; the third sees 2 and is numbered 3.
    if (rowsOfStage++ == 0 && isChapterSweep)
        addStageTitle();
    auto* row = makeComponent<UiDuplicateSweepItem>();
    addRow(row);
    list->jumpToBottom();
    row->setTimes(rowsOfStage);
    row->showRoleExperience(result.battleExp);
    for (int index = 0; const auto& [type, id, count] : awardsOf(result)) {
        row->updateAwardItem(index++, type, id, count);
        updateSweepAllRewardList(type, id, count);
    }
    roleExperience += result.battleExp;
    heroExperience += result.battleExtra;
}

void UiDuplicateSweepPanel::updateSweepAllRewardList(int type, int id, int count)
{
    // Awards merge by type and id, so 3 of an item and later 2 more make one entry of 5.
    const auto known = std::ranges::find_if(
        allRewards, [=](const AwardTriple& award) { return award.type == type && award.awardId == id; });
    if (known != allRewards.end())
        known->count += count;
    else
        allRewards.push_back({ type, id, count });
}

void UiDuplicateSweepPanel::sweepFinished()
{
    isDone = true;
    endWait(); // where no result came
    float above = 0;
    for (int index = 0; index < list->getItemCount(); ++index)
        above += list->getItem(index)->getContentSize().height;
    auto* summary = makeComponent<UiDuplicateSweepFinishItem>();
    addRow(summary);
    // Brings the summary's top to the list's upper edge if there is enough below it. With 300
    // above, a summary of 900 and a list of 600, way is 600 and the jump goes to 50 percent; a
    // summary of 500 makes way 200, and 150 percent is capped at 100. When everything fits, way is
    // not positive.
    const float way = above + summary->getContentSize().height - list->getContentSize().height;
    list->jumpToVerticalPercent(way > 0 ? std::min(above / way * 100, 100.0f) : 0);

    for (int index = 0; const auto& [type, id, count] : orderSweepSummary(std::exchange(allRewards, {})))
        summary->setAward(index++, type, id, count);
    summary->setTotalHeroExp(heroExperience);
    summary->setTotalRoleExp(roleExperience);

    const DuplicateConfig* stage = campaign().getCurrentStageConfig();
    if (stage && campaign().getStagePassTime(stage->chapterID, stage->stageID) >= stage->mainTimes)
        gotoFrameAndPause(kUsedUpFrame);
}

// --- The summary's order

/// The group of an award, and its place there; no group for what the summary leaves out.
static std::optional<std::tuple<int, int, int>> placeInSummary(const AwardTriple& award)
{
    enum Group { kProps, kHeroes, kSouls, kEquipment, kResources };
    static constexpr std::pair<int, int> kShownResources[] = { { kAwardMoney, kCoins }, { kAwardTroops, kForage },
        { kAwardMoney, kWood }, { kAwardMoney, kStone }, { kAwardMoney, kIron } };
    const int type = award.type, id = award.awardId;
    if (type == kAwardProp)
        return std::tuple(kProps, 0, 0);
    if (type == kAwardHero || type == kAwardSoul) {
        // The degree is negated so that higher ones come first: 5 gives -5, ahead of -3. A missing
        // config gives 1, behind any degree from 0 up.
        const auto* hero = findConfig<HeroConfig>(id);
        return std::tuple(type == kAwardHero ? kHeroes : kSouls, hero ? -hero->degree : 1, 0);
    }
    if (type == kAwardItem || type == kAwardPiece) {
        const auto* item = findConfig<ItemConfig>(id);
        return std::tuple(kEquipment, item ? -item->star : 1, type);
    }
    // The position in the array is the rank. Other resources, and these at a count of 0 or less,
    // get no place.
    const auto* resource = std::ranges::find(kShownResources, std::pair(type, id));
    if (resource == std::end(kShownResources) || award.count <= 0)
        return std::nullopt;
    return std::tuple(kResources, static_cast<int>(resource - kShownResources), 0);
}

std::vector<AwardTriple> orderSweepSummary(std::vector<AwardTriple> awards)
{
    // Removed before the sort, since an empty optional orders before a filled one.
    std::erase_if(awards, [](const AwardTriple& award) { return !placeInSummary(award); });
    sortBy(awards, &placeInSummary);
    return awards;
}
