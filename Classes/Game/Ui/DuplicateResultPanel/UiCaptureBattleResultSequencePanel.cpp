/*
 * Shows the result of one fight in a chain and lets the winner go on until a deadline. Either the
 * buttons for the next fight and the retreat are visible, or the one for going back. refresh makes
 * the offer; the second tick and the server's stop can only withdraw it. Going on marks the
 * mission as a consecutive battle, saves the same squad for it and sends a request that depends on
 * the player's map.
 */
#include "Game/Ui/DuplicateResultPanel/UiCaptureBattleResultSequencePanel.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/GameStage.h"
#include "Game/Framework/MissionType.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"
#include "Game/Ui/DuplicateResultPanel/WayBack.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiCaptureBattleResultSequencePanel> kRegistration(kUiCaptureBattleResultSequencePanel);

static const S2CCountryBattleFinish& finish() { return battle().countryFinish; }
static bool isAtWar() { return countryWar().isCountryWarInBattleState(); }

void UiCaptureBattleResultSequencePanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .sheets = { kResultEffectSheet, kResultSheet } });
}

void UiCaptureBattleResultSequencePanel::bindMembers()
{
    // Both flags belong to a single result, so a new binding must not inherit the stop or the
    // expiry notice of the one before.
    isStopped = isExpiryTold = false;
    bindClick(btnBack, "btn_back", &closePanel);
    bindClick(btnRetreat, "btn_retreat", &retreat);
    bindClick(btnNext, "btn_next", &consecAttack);
    bind(txtTimer, "txt_timer");
    txtTimer->setVisible(false);
    bindSides(kTroopLabels);
    bindAwards(AwardNames::Beside);
    bindOutcomeMarks();
    bindCityQueues();
}

void UiCaptureBattleResultSequencePanel::onShow()
{
    observe(kSecondTick, &UiCaptureBattleResultSequencePanel::onRefreshTimer);
    observeAnswer(kCaptureDispatchAnswered, &onCaptureContinueDispach);
    observe(kCaptureStopped, &UiCaptureBattleResultSequencePanel::onRecvBattleStop);
    refreshBattleStatistics(false);
    refreshRewards();
    refreshBaseInfo();
    playUiAnimation("animation0", false);
}

void UiCaptureBattleResultSequencePanel::refreshBattleStatistics(bool)
{
    showSides(finish().outcome, finish().side);
    showOutcomeMarks(finish().result, finish().end);
}

void UiCaptureBattleResultSequencePanel::refreshRewards()
{
    const BattleReward& reward = battle().reward;
    centreAwards(showAwardRow(std::span(reward.awards, reward.awardCount)));
}

void UiCaptureBattleResultSequencePanel::refreshBaseInfo()
{
    showWinOrLoss(finish().streak);
    showCityQueues(finish().guardCount, finish().quarterCount);
}

void UiCaptureBattleResultSequencePanel::refresh()
{
    showRewardCells();
    // This offer is provisional: onRefreshTimer, called right after it, takes it back if the time
    // has run out or the server has stopped the chain.
    offerNextBattle(isLastBattleWon() && finish().deadline > 0 && isAtWar());
    onRefreshTimer();
}

void UiCaptureBattleResultSequencePanel::offerNextBattle(bool isOffered)
{
    // The two sets of buttons exclude each other, so the player has a way out in either state.
    setAllVisible({ btnNext, btnRetreat }, isOffered);
    btnBack->setVisible(!isOffered);
}

void UiCaptureBattleResultSequencePanel::onRefreshTimer()
{
    // With a deadline of 1000 and a server time of 940, 60 seconds are left. Without a deadline
    // the result is far below zero, which hides the timer and never counts as the moment of
    // expiry.
    const int left = std::max(finish().deadline, 0) - serverNow();
    const bool mayGoOn = isLastBattleWon() && !isStopped && isAtWar();
    const bool isCounting = mayGoOn && left > 0;
    txtTimer->setVisible(isCounting);
    if (isCounting)
        return setText(txtTimer, TimeUtils::formatTime(left));
    // Reached whenever nothing is being counted down. The tick never makes an offer, so buttons
    // once withdrawn stay so until the next refresh.
    offerNextBattle(false);
    // The message belongs to the second in which the count reaches 0; a panel refreshed after that
    // stays silent. The flag is needed because refresh and the tick may both come here within that
    // second.
    if (mayGoOn && left == 0 && !std::exchange(isExpiryTold, true))
        showMessageWarn(kTimeIsUpText);
}

void UiCaptureBattleResultSequencePanel::onRecvBattleStop()
{
    // Kept as a flag because the deadline may still lie ahead, and the next tick would otherwise
    // show the countdown again.
    isStopped = true;
    offerNextBattle(false);
}

void UiCaptureBattleResultSequencePanel::closePanel()
{
    // The kind of battle decides which map is restored; other kinds restore none.
    if (lastBattleType() == kCaptureBattle)
        restoreMap(kCountryWarStage, true, true);
    else if (lastBattleType() == kVersusBattle)
        restoreMap(kVersusStage, true, true);
    // The destination follows the player's map instead of the kind of battle, and whatever is not
    // the versus stage leads to the country war.
    leaveBattleFor(getPlayersMap() == kVersusStage ? kVersusStage : kCountryWarStage);
}

void UiCaptureBattleResultSequencePanel::retreat()
{
    // Neither closePanel nor the rest of this method uses a member of the panel, so the
    // cancellation can still be sent after the battle has been left.
    closePanel();
    if (getPlayersMap() == kVersusStage)
        battle().requestVersusContinueBattleCancel();
    else if (getPlayersMap() == kCountryWarStage)
        battle().requestCaptureContinueBattleCancel();
}

/// The squad goes on as it stood.
static void keepSquad(int mission)
{
    // Starts with all fields zero, so count begins at 0 and unused places stay empty. The arrays
    // must hold the five heroes that getOwnSquad may return.
    DTOHeroMission team {};
    for (const DeployCell& place : getOwnSquad()) {
        team.heroIds[team.count] = place.item.heroId;
        team.rows[team.count] = place.row;
        // The count rises with the last of the three assignments, so that hero, row and column
        // share one index.
        team.columns[team.count++] = place.column;
    }
    user().flushMission(mission, team);
}

void UiCaptureBattleResultSequencePanel::consecAttack()
{
    // A negative map belongs to no stage, so neither the mission nor the server is touched.
    if (getPlayersMap() < 0)
        return;
    const bool isVersus = getPlayersMap() == kVersusStage;
    user().setMissionType(isVersus ? kSecondAttackMission : kAttackMission);
    user().setIsCaptureConsecBattle(true);
    if (isVersus) // whose answer nothing tells
        keepSquad(kVersusMission);
    beginWait();
    isVersus ? battle().requestVersusContinueBattle() : battle().requestCaptureContinueBattle();
}

// The capture squad is saved here, once the dispatch has been answered, and not in consecAttack.
void UiCaptureBattleResultSequencePanel::onCaptureContinueDispach() { keepSquad(kAttackMission); }
