/*
 * Shows a watched battle's result and, at a capture, lets the player wait for the next one. The
 * record in countryWar().watchFinish feeds refresh, which paints the viewpoint, both sides, the
 * winner, the awards and the players before it decides on the footer. The footer has two states,
 * back alone or continue with a countdown, and both go through offerNextBattle. A clock tick past
 * the deadline or a cancellation from the server takes the offer away again.
 */
#include "Game/Ui/DuplicateResultPanel/UiWatchBattleResultPanel.h"

#include "Game/Battle/BattleMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Cells/UiPlayerItemCircle.h"
#include "Game/Ui/DuplicateResultPanel/Kinds.h"
#include "Game/Ui/DuplicateResultPanel/LastBattle.h"
#include "Game/Ui/DuplicateResultPanel/WayBack.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiWatchBattleResultPanel> kRegistration(kUiWatchBattleResultPanel);

static const S2CCountryWatcherBattleFinish& finish() { return countryWar().watchFinish; }

/// Whether the record tells who fought, and for what.
static bool isKnownWatcherType()
{
    // Types 0 to 6 count as known. For others the awards come from the battle's own reward, and
    // the flags and names of the record are not shown.
    static constexpr int kLastKnown = 6;
    return user().getWatcherType() >= 0 && user().getWatcherType() <= kLastKnown;
}

void UiWatchBattleResultPanel::bindMembers()
{
    static constexpr TroopLabels kLabels = {
        { "txt_self_deploy_num", "txt_self_injure_num", "txt_self_dead_num" },
        { "txt_enemy_deploy_num", "txt_enemy_injure_num", "txt_enemy_dead_num" },
    };
    // Cleared at each binding, so that a cancellation of an earlier battle does not hold back the
    // next offer.
    isCancelled = false;
    bindClick("btn_back", [this] { leave(); });
    bindClick("btn_continue", [] {
        // This panel is popped first, so the waiting panel takes its place instead of lying on top
        // of it.
        popPanel();
        openPanel(kUiWatchBattleWaitPanel);
    });
    bindPart(operate, "node_operate", kWatchButtonsLayout);
    bind(txtCountDown, "txt_count_down");
    bind(nodeCountdown, "nod_countdown_bg");
    // Stays hidden until offerNextBattle(true) shows it.
    nodeCountdown->setVisible(false);
    for (const char* block : { "node_city_info", "node_fighting_info" })
        getWidget(block)->setVisible(countryWar().watchLayout.battleKind == kCaptureBattle);
    bindParts(players, "player_circle_item_%d");
    bindSides(kLabels);
    bindAwards(AwardNames::Inside);
    bindOutcomeMarks();
    bindCityQueues();
}

void UiWatchBattleResultPanel::onShow()
{
    playUiAnimation(battle().reward.awardCount == 0 ? "animation1" : "animation0", false);
    showSystemSoldiersHint();
    battle().requestCaptureWatcherEnterEnterPreparation();
    observe(kSecondTick, &UiWatchBattleResultPanel::refreshTimer);
    observe(kWatchEnded, &UiWatchBattleResultPanel::onRecvCountryWatcherContinueCancel);
}

void UiWatchBattleResultPanel::refresh()
{
    const S2CCountryWatcherBattleFinish& record = finish();
    showViewpoint();
    showSides(record.outcome, 0);
    showWinner();
    centreAwards(showAwardRow(isKnownWatcherType() ? record.outcome.awards : battle().reward.awards));
    showPlayers();
    // When showCityQueues returns false, refresh ends here, and the footer and the countdown keep
    // their state.
    if (!showCityQueues(record.guardCount, record.quarterCount))
        return;
    // Staying is offered only if the left side, the attacker, has won a capture, a deadline is
    // set, the war is still in its battle state and the server has not cancelled. isCancelled is
    // part of the test because a later refresh would otherwise bring the offer back.
    offerNextBattle(isWatchingCapture() && record.winner == 0 && record.deadline > 0 && !isCancelled
        && countryWar().isCountryWarInBattleState());
    // Runs after the offer on purpose: the test above only asks whether a deadline exists, and
    // this call withdraws the offer at once if that time has already passed.
    refreshTimer();
}

void UiWatchBattleResultPanel::showViewpoint()
{
    // Any side but 0 counts as the right one. If the camp on the viewed side is the player's own,
    // the attack marks show for side 0 and the defense marks for side 1; otherwise only the
    // neutral mark shows.
    const int side = finish().viewSide != 0 ? 1 : 0;
    const bool isOwnCamp = finish().camps[side] == player().role.camp;
    for (const char* name : { "img_icon_self_left", "node_battle_attack" })
        getWidget(name)->setVisible(isOwnCamp && side == 0);
    for (const char* name : { "img_icon_self_right", "node_battle_defense" })
        getWidget(name)->setVisible(isOwnCamp && side == 1);
    getWidget("node_battle_neutral")->setVisible(!isOwnCamp);
}

/// Only the attacker, on the left, has a streak.
static void showWins(engine::Node* badge, int streak)
{
    const auto show = [badge](const char* name, bool isShown) {
        if (engine::Node* part = badge->find<engine::Node>(name))
            part->setVisible(isShown);
    };
    const auto write = [badge](const char* name, int number) {
        if (auto* digits = badge->find<engine::DigitText>(name))
            setText(digits, number);
    };
    // A single win has its own mark and needs no digits, so the number is written from a streak of
    // 2 on.
    show("img_win", streak < 2);
    show("img_winstreak", streak >= 2);
    if (streak < 2)
        return;
    // A streak of 12 writes 2 in the ones and 1 in the tens; a streak of 7 writes 7 and hides the
    // tens.
    write("txt_atlas_win_times_1", streak % 10);
    write("txt_atlas_win_times_10", streak / 10);
    show("txt_atlas_win_times_10", streak > 9);
}

void UiWatchBattleResultPanel::showWinner()
{
    const std::array badges { getWidget("node_win_times_left"), getWidget("node_win_times_right") };
    const int winner = finish().winner != 0 ? 1 : 0;
    showOneOf(badges, winner);
    // A winner on the right passes 1, which selects the plain win mark whatever streak the record
    // holds.
    showWins(badges[winner], winner == 0 ? finish().streak : 1);
    showOutcomeMarks(winner, finish().end);
}

void UiWatchBattleResultPanel::showPlayers()
{
    static constexpr const char* kFlags[] = { "img_left_camp", "img_right_camp" };
    static constexpr const char* kNames[] = { "txt_left_name", "txt_right_name" };
    for (int side = 0; side < 2; ++side) {
        if (isKnownWatcherType()) {
            showFrame(getWidget<engine::ImageView>(kFlags[side]), g_CommonCampFlagsSmall[finish().camps[side]]);
            setText(getWidget<engine::Text>(kNames[side]), finish().names[side]);
        }
        players[side]->setPortrait(finish().portraits[side]);
        players[side]->setName("", kPureWhite);
        players[side]->setLevel(-1);
    }
}

// --- Staying for the next battle

void UiWatchBattleResultPanel::offerNextBattle(bool isOffered)
{
    static constexpr int kBackFrame = 0, kContinueFrame = 5;
    operate->gotoFrameAndPause(isOffered ? kContinueFrame : kBackFrame);
    nodeCountdown->setVisible(isOffered);
}

void UiWatchBattleResultPanel::refreshTimer()
{
    if (!isWatchingCapture())
        return;
    // With a deadline of 1000 and a server time of 985, 15 seconds are left; at 1000 the result is
    // 0 and the footer falls back to the back button. A negative deadline counts as 0 and so has
    // run out too.
    const int left = std::max(finish().deadline, 0) - serverNow();
    setText(txtCountDown, TimeUtils::formatTime(left));
    if (left <= 0)
        showOperateBack();
}

void UiWatchBattleResultPanel::onRecvCountryWatcherContinueCancel()
{
    if (!isWatchingCapture())
        return;
    // Remembered as well as shown, since refresh decides on the footer anew each time.
    isCancelled = true;
    showOperateBack();
}

void UiWatchBattleResultPanel::leave()
{
    battle().requestCaptureWatcherLeavePreparation();
    const int next = getStageBeforeBattle();
    // The map to restore comes from the player's stage type, the stage to load from where the
    // battle was entered, and the two may differ. The map gets its place back but not its panels.
    restoreMap(getPlayersMap(), false, true);
    closeWithAniamtionIfPosssible();
    leaveBattleFor(next);
}
