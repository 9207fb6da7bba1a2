/*
 * Registers openings for the campaign and expedition panels. The main and preview panels only need
 * a current chapter or stage set in prepare; the sweep and expedition panels are opened by
 * functions that hand them made-up rewards or enemies.
 */
#include "Game/Ui/DuplicatePanel/Campaign.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateSweepPanel.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateSweepRewardsPanel.h"
#include "Game/Ui/ExpeditionPanel/Kinds.h"
#include "Game/Ui/ExpeditionPanel/UiExpeditionPreviewPanel.h"
#include "sample/openings/Opening.h"

static constexpr BattleReward kResult { .battleExp = 20,
    .battleExtra = 50,
    .awardCount = 3,
    .awards = { { kAwardMoney, 2, 600 }, { kAwardItem, 201, 1 }, { kAwardSoul, 202, 2 } } };

static void showSweep()
{
    auto* panel = openPanel<UiDuplicateSweepPanel>();
    // Adds the same result four times. The panel is tested in the loop condition, so a null one
    // ends the loop before the first call.
    for (int battle = 0; panel && battle < 4; ++battle)
        panel->sweepOnce(kResult);
}

static void showSweepRewards()
{
    auto* panel = openPanel(&UiDuplicateSweepRewardsPanel::setSweepTimes, 9);
    // The counts are multiplied by the nine sweeps set above: 600 money becomes 5400, one item 9
    // and two souls 18.
    for (int i = 0; panel && i < kResult.awardCount; ++i)
        panel->setAward(i, kResult.awards[i].type, kResult.awards[i].awardId, 9 * kResult.awards[i].count);
}

static void previewExpedition()
{
    campaign().specialChapterId = campaign().specialStageId = 1;
    openPanel(&UiExpeditionPreviewPanel::setAwardData,
        S2CSpecialEnemyHeros { .count = 3, .heroes = { { 101, 3, 15 }, { 102, 2, 10 }, { 103, 1, 5 } } });
}

static const sample::RegisterOpenings kOpenings {
    { .kind = kUiDuplicateMainPanel, .prepare = [] { campaign().currentChapter = 2; } },
    { .kind = kUiDuplicatePreviewPanel, .prepare = [] { campaign().currentStage = 6; } },
    { .kind = kUiDuplicateSweepPanel, .open = &showSweep },
    { .kind = kUiDuplicateSweepRewardsPanel, .open = &showSweepRewards },
    { .kind = kUiExpeditionPreviewPanel, .open = &previewExpedition },
};
