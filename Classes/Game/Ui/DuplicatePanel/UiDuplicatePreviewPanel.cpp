/*
 * Shows the campaign's current stage and starts a fight or a sweep of it. The chapter and stage
 * are kept in the campaign handler, not here: the arrows change them there, and updateInfo redraws
 * the panel from them. A sweep opens its own panel before the request goes out, and each finished
 * battle is then passed on to that panel and counted. The sweep panel is looked up for each
 * result, so closing it early leaves no stale pointer behind.
 */
#include "Game/Ui/DuplicatePanel/UiDuplicatePreviewPanel.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Boxes/UiMessageVipBuyBoxPanel.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/ContendPanel/LeaveContest.h"
#include "Game/Ui/DuplicatePanel/Campaign.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateEnemyItem.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateSweepPanel.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiDuplicatePreviewPanel> kRegistration(kUiDuplicatePreviewPanel);

static constexpr int kPassesLeftFormat = 14;
static constexpr int kTooFewStarsText = 557;

static bool hasPreviousStage() { return campaign().currentChapter > 1 || campaign().currentStage > 1; }

// A stage that is not yet passed blocks the way to the next one. The bound on the chapter stops
// the right arrow at the end of the campaign.
static bool hasNextStage()
{
    const DuplicateProcessor& stages = campaign();
    return stages.isDuplicatePassed(stages.currentChapter, stages.currentStage)
        && stages.getNextStage().first <= stages.chapterCount;
}

void UiDuplicatePreviewPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur }); }

void UiDuplicatePreviewPanel::bindMembers()
{
    bindClose();
    bindClick(btnSweep, "btn_sweep", [this] { doSweep(); });
    bindClick(btnReset, "btn_sweep_reset", &sweepReset);
    bindClick("btn_fighting", [this] { askToFight(); });
    bindClick(btnLeft, "btn_left", [this] { leftBtnClicked(); });
    bindClick(btnRight, "btn_right", [this] { rightBtnClicked(); });
    getWidget("txt_enemy_fighting")->setVisible(false);
    bindParts(enemies, "node_hero_%d");
    setAllVisible(enemies, false);
    bindParts(drops, "node_goods_%d");
    bindAll(txtDropNames, "txt_name_%d");
    showAwards(drops, txtDropNames, {});
    bindPart<UiBindComponent>("front", "ui/duplicate/duplicateFightBtnFront.csb")->playUiAnimation("animation0", true);
}

void UiDuplicatePreviewPanel::onShow()
{
    observeAnswer(kStageAttemptsReset, &UiDuplicatePreviewPanel::resetTimesSuccess);
    observe(kBattleFinished, &UiDuplicatePreviewPanel::sweepSuccess);
    observe(kStageSweepFinished, &onRecvSweepFinish);
}

// The sweep panel gets its results through this one, so it must not stay open alone.
void UiDuplicatePreviewPanel::onClose() { closePanel(kUiDuplicateSweepPanel); }

void UiDuplicatePreviewPanel::refresh()
{
    updateInfo();
    setVisible(true);
}

void UiDuplicatePreviewPanel::updateInfo()
{
    const DuplicateConfig* stage = campaign().getCurrentStageConfig();
    // Without a config or a root node nothing is redrawn, and the arrows keep their last state.
    if (!stage || !getRootNode())
        return;
    const int tokens = player().getEconomyByType(kAwardMoney, kTokens);
    setText(getWidget<engine::BitmapText>("fnt_title"), formatted("%d.%s", stage->stageID, stage->stageName));
    setText(getWidget<engine::Text>("txt_dup_desc"), stage->stageDesc);
    setText(getWidget<engine::Text>("txt_token_count"), formatted("%d/%d", kTokensPerFight, tokens));
    showPasses(*stage);
    showEnemies(*stage);
    showDrops(*stage);
    btnLeft->setEnabled(hasPreviousStage());
    btnRight->setEnabled(hasNextStage());
}

void UiDuplicatePreviewPanel::showPasses(const DuplicateConfig& stage)
{
    static constexpr engine::Color kSweepColor { 72, 49, 30, 255 }, kUsedUpColor { 68, 56, 47, 255 };
    // With mainTimes at 10 and 7 passes used, 3 are left and the sweep button shows. At 10 used,
    // left is 0 and the reset button takes its place.
    const int left = stage.mainTimes - campaign().getStagePassTime(stage.chapterID, stage.stageID);
    setText(getWidget<engine::Text>("txt_fighting_times"), formatText(kPassesLeftFormat, left, stage.mainTimes));
    btnSweep->setVisible(left > 0);
    btnReset->setVisible(left <= 0);
    getWidget<engine::Text>("txt_btn_ten")->setTextColor(left > 0 ? kSweepColor : kUsedUpColor);
}

void UiDuplicatePreviewPanel::showEnemies(const DuplicateConfig& stage)
{
    // The stage shown before may have had more enemies, so all cells are hidden before some are
    // filled.
    setAllVisible(enemies, false);
    auto cell = enemies.begin();
    for (const StageEnemyConfig* enemy : allConfigs<StageEnemyConfig>()) {
        if (enemy->chapterId != stage.chapterID || enemy->stageId != stage.stageID)
            continue;
        (*cell)->show();
        (*cell)->updateItem(enemy);
        // A sixth enemy would have no cell; leaving here keeps the end iterator from being
        // dereferenced.
        if (++cell == enemies.end())
            break;
    }
}

/// The coins come last, where a cell is left for them.
void UiDuplicatePreviewPanel::showDrops(const DuplicateConfig& stage)
{
    std::vector<AwardTriple> awards = awardsOfRow(stage.mainStageAwardID);
    // The index of the coins is the number of awards before them: three awards put the coins in
    // drops[3]. With five awards the index is 5, which is past the last cell, so the check below
    // skips it.
    const size_t coinCell = awards.size();
    awards.push_back({ kAwardMoney, kCoins, calculateAwardCoin(stage.chapterID, stage.stageID) });
    showAwards(drops, txtDropNames, awards);
    if (coinCell < drops.size())
        drops[coinCell]->setNumberVisible(true);
}

int UiDuplicatePreviewPanel::calculateAwardCoin(int chapter, int stage)
{
    const auto* config = findConfig<DuplicateConfig>(chapter, stage);
    return config ? config->mainStageCoin : 0;
}

// --- From stage to stage

void UiDuplicatePreviewPanel::leftBtnClicked()
{
    if (!hasPreviousStage())
        return btnLeft->setEnabled(false);
    // From stage 1 of chapter 3 the number falls to 0, and the panel moves to the last stage of
    // chapter 2. hasPreviousStage has already ruled out stage 1 of chapter 1, so the chapter
    // cannot fall below 1.
    if (--campaign().currentStage < 1) {
        --campaign().currentChapter;
        campaign().currentStage = kStagesPerChapter;
    }
    updateInfo();
}

void UiDuplicatePreviewPanel::rightBtnClicked()
{
    if (!hasNextStage())
        return btnRight->setEnabled(false);
    // Both numbers come from a single call, because a second call after the chapter had changed
    // would start from the wrong stage.
    std::tie(campaign().currentChapter, campaign().currentStage) = campaign().getNextStage();
    updateInfo();
}

// --- Fighting

bool UiDuplicatePreviewPanel::checkBattle()
{
    return campaign().checkDupSweepable(campaign().currentChapter, campaign().currentStage);
}

void UiDuplicatePreviewPanel::askToFight()
{
    // The stage is checked first, so the contest matters only for a stage that can be fought now.
    if (checkBattle())
        unlessInContest([this] { fight(); });
}

void UiDuplicatePreviewPanel::fight()
{
    campaign().requestEnterDuplicate();
    closeWithAniamtionIfPosssible();
    beginWait();
}

// --- Sweeping. The results wait for their turn in the sweep panel, whose first tap shows all of them.

bool UiDuplicatePreviewPanel::checkStars()
{
    // A stage without an entry in the campaign counts as not having all its stars.
    const StageEntry* stage = campaign().findStage(campaign().currentChapter, campaign().currentStage);
    return stage && stage->stars == kAllStars;
}

void UiDuplicatePreviewPanel::doSweep()
{
    if (!checkBattle())
        return;
    if (!checkStars())
        return showMessageWarn(kTooFewStarsText);
    // The count starts again before the request, because sweepSuccess adds 1 to it for each
    // result.
    setSweepTimes(0);
    // The request depends on the panel being open: without it, sweepSuccess would drop the
    // results.
    if (openPanel(&UiDuplicateSweepPanel::showResultsInTurn))
        campaign().requestDuplicateSweep(campaign().currentChapter, campaign().currentStage);
}

// The panel listens to kBattleFinished in general, so a battle that ends with no sweep panel open
// is ignored and not counted.
void UiDuplicatePreviewPanel::sweepSuccess()
{
    if (auto* sweep = findOpenPanel<UiDuplicateSweepPanel>()) {
        sweep->sweepSuccess();
        setSweepTimes(getSweepTimes() + 1);
    }
}

void UiDuplicatePreviewPanel::sweepFinished()
{
    if (auto* sweep = findOpenPanel<UiDuplicateSweepPanel>())
        sweep->expectNoMore();
}

void UiDuplicatePreviewPanel::sweepReset()
{
    if (auto* box = openPanel<UiMessageVipBuyBoxPanel>(kUiMessageVipBuyBoxPanel))
        box->showBuyDuplicateBox();
}
