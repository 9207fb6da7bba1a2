/*
 * Shows the result of a contest battle: both players with their contest levels, the troops, the
 * awards and the streak. Everything comes from contendFinish, whose entries are ordered by side,
 * so the player's own side decides which entry goes into which cell. Going back leads to the stage
 * from which the battle was entered.
 */
#include "Game/Ui/DuplicateResultPanel/UiContendBattleResultPanel.h"

#include "Game/Data/VersusTables.h"
#include "Game/Framework/GameStage.h"
#include "Game/Ui/ContendPanel/UiPlayerItemContend.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"
#include "Game/Ui/DuplicateResultPanel/WayBack.h"
#include "Game/Ui/Screen.h"
#include "engine/layout/Timeline.h"

static const RegisterUi<UiContendBattleResultPanel> kRegistration(kUiContendBattleResultPanel);

static const S2CContendBattleFinish& finish() { return battle().contendFinish; }

void UiContendBattleResultPanel::loadUiTypeConfiguration()
{
    setStyle(
        { .background = kBgBlur, .sheets = { kResultEffectSheet, kResultSheet, "ui/contend/contendpanel.plist" } });
}

void UiContendBattleResultPanel::bindMembers()
{
    bindClick("btn_back", &closePanel);
    bindSides(kTroopLabels);
    bindAwards(AwardNames::Beside);
    bindParts(players, "player_contend_item_%d");
}

void UiContendBattleResultPanel::onShow()
{
    refreshBattleStatistics(false);
    refreshRewards();
    refreshBaseInfo();
    playUiAnimation("animation0", false);
}

void UiContendBattleResultPanel::refreshBattleStatistics(bool)
{
    static constexpr int kAnyPlayer = 1; // the record has no ids
    const S2CContendBattleFinish& record = finish();
    const ContendLevelConfig* levels[2] = {};
    for (int cell = 0; cell < 2; ++cell) {
        // Puts the player into cell 0 whichever side he fought on. With side 0 the cells take
        // entries 0 and 1; with any other side cell 0 takes entry 1 and cell 1 takes entry 0.
        const int side = record.side != 0 ? 1 - cell : cell;
        players[cell]->bindData(kAnyPlayer, engine::fieldText(record.names[side]), record.portraits[side],
            record.peerages[side], record.contestLevels[side]);
        levels[cell] = findConfig<ContendLevelConfig>(record.contestLevels[side]);
    }
    // The two level names are set together or not at all, so one unknown level leaves both labels
    // untouched.
    if (levels[0] && levels[1]) {
        setText(getWidget<engine::BitmapText>("fnt_player_a_contend_level"), levels[0]->name);
        setText(getWidget<engine::BitmapText>("fnt_player_b_contend_level"), levels[1]->name);
    }
    showSides(record.outcome, record.side);
}

void UiContendBattleResultPanel::refreshRewards()
{
    // The awards are part of this battle's own outcome, not of battle().reward, which the capture
    // panels read.
    const BattleOutcome& outcome = finish().outcome;
    showAwardRow(std::span(outcome.awards, outcome.awardCount));
    centreAwards(outcome.awardCount);
}

void UiContendBattleResultPanel::refreshBaseInfo() { showWinOrLoss(finish().streak); }

void UiContendBattleResultPanel::closePanel()
{
    // Read once, so that the restoring and the leaving agree on the stage. Stages other than the
    // manor and the country war need no restoring here.
    const int next = getStageBeforeBattle();
    if (next == kManorStage)
        restoreManor(true);
    else if (next == kCountryWarStage)
        restoreMap(next, true, true);
    leaveBattleFor(next);
}

// Without a timeline the answer is false, so a caller that waits for the end is not held up.
bool UiContendBattleResultPanel::isPlayingAnimation() const { return getTimeline() && getTimeline()->isPlaying(); }
