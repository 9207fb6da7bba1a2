/*
 * Shows the result of a single battle on the map and leads back there, or into another try against
 * the same bandits. Bandit battles are read from banditFinish, the others from countryFinish,
 * while the rewards come from the shared battle reward. The button for another try only asks the
 * server about the bandits; the answer comes to onRecieveBanditInfo, which opens the group picker.
 */
#include "Game/Ui/DuplicateResultPanel/UiCaptureBattleResultPanel.h"

#include "Game/Framework/GameStage.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSelectCityHerosPanel.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"
#include "Game/Ui/DuplicateResultPanel/UiCaptureResultHeroItem.h"
#include "Game/Ui/DuplicateResultPanel/WayBack.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiCaptureBattleResultPanel> kRegistration(kUiCaptureBattleResultPanel);

static constexpr int kBanditsGoneText = 385;

static bool wasAgainstBandits() { return lastBattleType() == kBanditBattle; }
static bool wasForSlot() { return lastBattleType() == kCaptureBattle || lastBattleType() == kMercenaryBattle; }

void UiCaptureBattleResultPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .sheets = { kResultEffectSheet, kResultSheet } });
}

void UiCaptureBattleResultPanel::bindMembers()
{
    static constexpr TroopLabels kLabels = {
        { "fnt_self_deploy_num", "fnt_self_injure_num", "fnt_self_support_num" },
        { "fnt_enemy_deploy_num", "fnt_enemy_injure_num", "fnt_enemy_support_num" },
    };
    // Newly bound widgets hold no data yet, so the next onShow has to fill them.
    isFilled = false;
    bindClick("btn_back", [] { leaveBattleForMap(wasForSlot() ? MapPanels::Restored : MapPanels::Closed); });
    bindClick("btn_Again", [] {
        // The wait that starts here is ended by onRecieveBanditInfo when the answer comes.
        countryWar().requestCountryBanditInfo(countryWar().banditInfo.banditId);
        beginWait();
    })->setVisible(wasAgainstBandits());
    bind(txtBanditResult, "txt_fei_Result");
    txtBanditResult->setVisible(false);
    bindSides(kLabels);
    bindAwards(AwardNames::Beside);
    bindOutcomeMarks();
}

void UiCaptureBattleResultPanel::onShow()
{
    // Stands before the early return, so that the panel also listens when it is shown again after
    // the picker.
    observe(kBanditInfoArrived, &onRecieveBanditInfo);
    // The exchange gives the old value and sets the flag in one step: the first show gets false
    // and fills the panel, a later one returns without playing the outcome again.
    if (std::exchange(isFilled, true)) // back from the group picker
        return;
    refreshBattleStatistics(false);
    refreshRewards();
    playOutcome();
    showSystemSoldiersHint();
    setAllVisible({ getWidget("node_self_support_info"), getWidget("node_enemy_support_info") }, wasForSlot());
}

void UiCaptureBattleResultPanel::playOutcome()
{
    // "animation1" is the defeat by bandits, "animation2" any other defeat, and "animation0" below
    // serves every victory.
    if (!isLastBattleWon())
        return playUiAnimation(wasAgainstBandits() ? "animation1" : "animation2", false);
    // On the versus stage the heroes shine just for the player whom the finish record names.
    if (wasAgainstBandits() && getPlayersMap() == kVersusStage
        && battle().banditFinish.playerId == player().role.playerId) {
        for (UiCaptureResultHeroItem* hero : ownHeroes)
            hero->playLevelUpEffect();
    }
    playUiAnimation("animation0", false);
}

void UiCaptureBattleResultPanel::refreshBattleStatistics(bool)
{
    if (wasAgainstBandits())
        return refreshBattleBandit();
    const S2CCountryBattleFinish& finish = battle().countryFinish;
    showSides(finish.outcome, finish.side);
    showOutcomeMarks(finish.result, finish.end);
}

void UiCaptureBattleResultPanel::refreshBattleBandit()
{
    static constexpr size_t kTextWidth = 64;
    const S2CCountryBanditBattleFinish& finish = battle().banditFinish;
    // The side is fixed at 0 here, while the other battles take it from their record.
    showSides(finish.outcome, 0);
    showOutcomeMarks(finish.result, finish.end);
    // Elsewhere the line of text stays hidden, as bindMembers left it.
    if (getPlayersMap() != kVersusStage)
        return;
    txtBanditResult->setVisible(true);
    // strnlen stops at the first zero byte or after 64 bytes, so a text without a terminator is
    // not read any further.
    if (finish.result == 0)
        setText(txtBanditResult, std::string_view(finish.text, strnlen(finish.text, kTextWidth)));
}

void UiCaptureBattleResultPanel::refreshRewards()
{
    const BattleReward& reward = battle().reward;
    // centreAwards needs what showAwardRow returns, so the row is filled first.
    centreAwards(showAwardRow(std::span(reward.awards, reward.awardCount)));
}

int UiCaptureBattleResultPanel::getBattleResult() { return battle().battleResult; }

void UiCaptureBattleResultPanel::onRecieveBanditInfo(const S2CCountryBattleReport* report)
{
    static constexpr int kAgainstBandits = 1;
    if (report) // a line about the battle comes by the same message
        return;
    // Comes after the check for a report, so that a mere report does not end the wait for the real
    // answer.
    endWait();
    // An id of 0 or less means that there is nobody left to fight, and the player gets a message
    // instead of the picker.
    if (countryWar().banditInfo.banditId <= 0)
        return showMessageWarn(kBanditsGoneText);
    if (auto* picker = openPanel<UiCountryWarSelectCityHerosPanel>(kUiCountryWarSelectCityHerosPanel))
        picker->setPanelType(kAgainstBandits);
}
