/*
 * Draws the event's front screen from the versus handler's data and sends the player's choices
 * back as requests. onShow() subscribes and then asks for the state. The answer goes through
 * refreshVersusInfo(), which turns the state into a phase, a view and a frame of buttons, while
 * the list of players goes through refreshVersusPlayerInfo(), which fills the view for that same
 * state. Prices, opening hours and the player's own row come from data at hand, so showFacts() can
 * draw them before an answer.
 */
#include "Game/Ui/VersusPanel/UiVersusPanel.h"

#include "Game/Data/Figure.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Data/VersusTables.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/VersusPanel/Kinds.h"
#include "Game/Ui/VersusPanel/VersusStates.h"

static const RegisterUi<UiVersusPanel> kRegistration(kUiVersusPanel);

static constexpr int kJoinCost = 100; // gold
// Rows 0 to 2 are filled by refreshVersusRank(), and this one by showFacts().
static constexpr int kOwnRow = 3; // below the best three
/// The layout's frames, by the buttons that they show.
enum { kJoinFrame = 0, kLeaveFrame = 5, kEnterFrame = 10, kNoButtonFrame = 15 };

static void join()
{
    // The attempts are checked before the gold, so a player short of both is told of the attempts.
    // A counter equal to the limit already refuses, while exactly 100 gold is enough.
    if (player().getCounter(kCounterVersusJoined) >= versusJoinLimit())
        showMessageWarn(kNoAttemptText);
    else if (player().attributes.gold < kJoinCost)
        showMessageWarn(kTooPoorText);
    else {
        // The wait begins only on the branch that sends a request, since the refusals have no
        // answer to end it.
        beginWait();
        versus().requestVersusJoinInfo();
    }
}

static void enterMap()
{
    // Static, because its address is handed over and would otherwise dangle once this function
    // returns.
    static constexpr int kNext = kVersusStage;
    GameManager::getInstance()->startStage(kLoadStage, &kNext, kManorStage, kVersusStage);
}

void UiVersusPanel::bindMembers()
{
    bindButtons();
    bind(txtTimer, "txt_shijian");
    bindAll(litMarks, "liang_%d");
    bindAll(txtPhases, "txt_jieduan_%d");
    bindPart(closedView, "state1");
    bindPart(joiningView, "state2");
    bindPart(matchingView, "state3");
    bindPart(fightingView, "state4");
    bindPart(resultView, "state5");
    // Until the first answer no phase is known, so the marks are dark and the frame has no
    // buttons.
    setAllVisible(litMarks, false);
    gotoFrameAndPause(kNoButtonFrame);
    showFacts();
}

void UiVersusPanel::bindButtons()
{
    bindClick("btn_close", [] {
        // The request goes out before the panel is popped.
        versus().requestVersusCloseUI();
        popPanel();
    });
    bindClick("btn_cj", join);
    bindClick("btn_lk", [] { versus().requestVersusQuitInfo(); });
    bindClick("btn_pp", [] { versus().requestVersusMatchInfo(); });
    bindClick("btn_jrzc", enterMap);
    bindClick("btn_award", [] { openPanel(kUiVersusRankPanel); });
    bindClick("btn_record", [] { openPanel(kUiVersusRecordPanel); });
}

void UiVersusPanel::onShow()
{
    // The observers are in place before the request below, so that its answer finds them.
    observeAnswer(kVersusInfoArrived, &UiVersusPanel::refreshVersusInfo);
    observe(kVersusRanksArrived, &UiVersusPanel::refreshVersusRank);
    observeAnswer(kVersusPlayersArrived, &UiVersusPanel::refreshVersusPlayerInfo);
    observe(kSecondTick, &UiVersusPanel::refreshTimer);
    // Gold is part of the facts, so a change in the economy redraws the cost line.
    observe(kEconomyChanged, &UiVersusPanel::showFacts);
    versus().requestVersusInfo();
    beginWait();
}

void UiVersusPanel::showFacts()
{
    static constexpr int kFirstHour = 105; // from this constant of the game on: two windows, from and to
    // The four hours are constants 105 to 108: hour(0) and hour(1) bound the first window, hour(2)
    // and hour(3) the second.
    const auto hour = [](int i) { return Figure::getInstance()->getInitValue(kFirstHour + i); };
    const S2CPlayerAttribute& own = player().attributes;
    setText(getWidget<engine::Text>("txt_openT"),
        formatted("%d:00--%d:00 , %d:00--%d:00", hour(0), hour(1), hour(2), hour(3)));
    // The price comes first, then what the player owns: 100/250 for a player with 250 gold.
    setText(getWidget<engine::Text>("txt_xiaohao"), formatted("%d/%d", kJoinCost, own.gold));
    setText(getWidget<engine::Text>("txt_rank_3"), own.dungeonRanking);
    showRankRow(kOwnRow, engine::fieldText(player().role.name), own.dungeonLevel);
}

void UiVersusPanel::showRankRow(int row, std::string_view name, int rankLevel)
{
    setText(getWidget<engine::Text>(formatted("txt_rank_name_%d", row)), name);
    setText(getWidget<engine::Text>(formatted("txt_rank_shili_%d", row)), nameOfRow<DungeonRankConfig>(rankLevel));
}

void UiVersusPanel::refreshVersusRank()
{
    const S2CDungeonPlayerInfoList& ranking = versus().ranking;
    for (int row = 0; row < kOwnRow; ++row) {
        // Rows past the end of the ranking are drawn from a default record, which overwrites what
        // stood there. With a count of 1, rows 1 and 2 are drawn that way.
        const DungeonPlayerInfo ranked = row < ranking.count ? ranking.players[row] : DungeonPlayerInfo {};
        showRankRow(row, engine::fieldText(ranked.name), ranked.rankLevel);
    }
}

void UiVersusPanel::refreshVersusInfo()
{
    const int state = versus().info.state;
    // Drawn at once, so that a new start time need not wait for the next tick.
    refreshTimer();
    setText(getWidget<engine::Text>("timeLab"), versusStateText(state));
    gotoFrameAndPause(state == kVersusFighting ? kEnterFrame : kNoButtonFrame); // those for joining come with the list
    showPhase(versusPhaseOf(state));
    if (state == kVersusFighting)
        fightingView->setScore();
    else if (state == kVersusResult)
        resultView->setScore();
}

void UiVersusPanel::showPhase(int phase)
{
    static constexpr engine::Color kPresent { 241, 167, 93, 255 }, kOther { 251, 240, 193, 255 };
    static constexpr float kPresentSize = 24, kOtherSize = 22;
    for (int i = 0; i < kVersusPhases; ++i) {
        // Phase 2 lights marks 0, 1 and 2, but only the text of phase 2 gets the larger size and
        // the present colour.
        litMarks[i]->setVisible(i <= phase);
        txtPhases[i]->setFontSize(i == phase ? kPresentSize : kOtherSize);
        txtPhases[i]->setTextColor(i == phase ? kPresent : kOther);
    }
    // Five marks have four gaps between them, so the last phase, 4, fills the bar and phase 2
    // fills half.
    getWidget<engine::LoadingBar>("bar_day_charge_progress")
        ->setPercent(static_cast<float>(percentOf(phase, kVersusPhases - 1)));
    // phase is used as an index here, which versusPhaseOf() keeps within 0 to 4.
    getWidget("img_bg_tx_jieduan")->setPositionX(litMarks[phase]->getPositionX());
    showOneOf(
        std::array<UiBindComponent*, kVersusPhases> { closedView, joiningView, matchingView, fightingView, resultView },
        phase);
}

void UiVersusPanel::refreshVersusPlayerInfo()
{
    // The state is the one from the last info answer, not part of the list. In the states not
    // named below only the number of players changes.
    const int state = versus().info.state;
    setText(getWidget<engine::Text>("playernum"), versus().players.count);
    if (state == kVersusJoining) {
        joiningView->setInfo();
        // Joining or leaving is offered by whether the player is in the event, which is why
        // refreshVersusInfo() can't choose the frame itself.
        gotoFrameAndPause(versus().isJoin() ? kLeaveFrame : kJoinFrame);
    } else if (state == kVersusFighting) {
        fightingView->setInfo();
    } else if (state == kVersusResult) {
        resultView->setInfo();
    }
}

void UiVersusPanel::refreshTimer()
{
    const int start = versus().info.stateStart; // 0 until the first answer
    // Counts up from the start of the state: a start of 1000 and a server time of 1090 give 90. A
    // start still ahead of the clock shows as 0, not as a negative time.
    setText(txtTimer, start > 0 ? TimeUtils::formatTime(std::max(serverNow() - start, 0)) : "");
}
