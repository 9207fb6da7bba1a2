/*
 * Draws the contest hall and turns its buttons into requests. onShow() subscribes to the contest's
 * events and then sends the entry requests; the events lead to refreshUi(), which redraws the hall
 * from the shared contest() and player() records, so the panel itself holds little state. The
 * second tick redraws only what depends on time: the hours and the invitation. The free functions
 * behind the buttons check the same shared records, warn and stop at the first obstacle, or send
 * the request and wait. The streak mark and the matching screen are small helpers beside the hall.
 */
#include "Game/Ui/ContendPanel/UiContendPanel.h"

#include "Game/Data/Figure.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Data/VersusTables.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleRecords.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Common/Resources/UiResourceItemNode.h"
#include "Game/Ui/ContendPanel/ContendRules.h"
#include "Game/Ui/ContendPanel/Kinds.h"
#include "Game/Ui/ContendPanel/UiContendRankingAwardPanel.h"
#include "Game/Ui/ContendPanel/UiContendRecordPanel.h"
#include "Game/Ui/ContendPanel/UiPlayerItemContend.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/RankingPanel/RankingLine.h"
#include "Game/Ui/RankingPanel/UiRankingPanel.h"
#include "Game/Ui/Screen.h"

// Constructing these objects at static initialisation ties each panel class to its kind, the
// constant by which other code can open a panel without knowing its class.
static const RegisterUi<UiContendPanel> kRegistration(kUiContendPanel);
static const RegisterUi<UiContendMatchingPanel> kMatchingRegistration(kUiContendMatchingPanel);

// True only when the player holds the first corner and the second is empty (id 0). A player in the
// second corner beside an empty first one does not count.
static bool isAloneOnStage()
{
    return contest().players.playerIds[0] == player().role.playerId && contest().players.playerIds[1] == 0;
}

// --- What the buttons do

static void openFormation(const S2CContendTeam& team)
{
    // The panel comes first: if it cannot be opened, the user's mission data stays untouched.
    auto* formation = openPanel<UiHeroDeployPanel>();
    if (!formation)
        return;
    // The former line-up is cleared before the new one is added, so that heroes of an earlier
    // opening do not mix with the given team.
    user().clearMission(kContestMission);
    user().setMissionType(kContestMission);
    // Type, row and column of a hero share one index, and type 0 marks an unused slot. An empty
    // team therefore adds nothing and opens a blank formation.
    for (size_t i = 0; i < std::size(team.heroTypes); ++i)
        if (team.heroTypes[i] != 0)
            user().addMissionHeroIdAtPos(team.heroTypes[i], team.rows[i], team.columns[i]);
    // The heroes are not among these arguments: they went into the user's mission data above, so
    // this call has to follow the loop.
    formation->bindData(kContestMission, kContendBattle, 0, 0, -1, -1, -1);
    formation->setActionButtonMode(UiHeroDeployPanel::kSaveMode);
}

static void joinQueue()
{
    static constexpr int kClosedText = 1306, kNoTicketText = 1220;
    // A saved team without fighting power counts as no team, and the player is sent to set one up
    // instead of being warned. This comes before the checks of hours and ticket, so a team can be
    // prepared while the contest is closed.
    if (contest().savedTeam.fighting <= 0)
        return openFormation({});
    if (!contest().isInContendTime())
        return showMessageWarn(kClosedText);
    // The ticket is only looked for here; nothing in this function takes it from the bag.
    if (propBag().getItemCount(kContestTicket) <= 0)
        return showMessageWarn(kNoTicketText);
    contest().requestContendChallengeWait();
    beginWait();
}

static void leaveQueue()
{
    static constexpr int kLeaveText = 1217;
    // The request goes out from the callback, so the place in the queue is not given up by the
    // click alone.
    confirm(kLeaveText, [] {
        contest().requestContendCancelChallengeWaiting();
        beginWait();
    });
}

static void watchFight()
{
    static constexpr int kNoFightText = 1219;
    if (contest().state.state != kContendFighting)
        return showMessageWarn(kNoFightText);
    beginWait();
    contest().requestContendWatcherEnter();
}

// --- The hall

void UiContendPanel::loadUiTypeConfiguration()
{
    setStyle({ .adaptIPhoneX = true, .sheets = { "ui/contend/contendPanel_effect.plist" } });
}

void UiContendPanel::bindMembers()
{
    bindButtons();
    // The index of a corner is also its index in the contest's records, and kLetters gives the
    // letter by which the layout names the same side. Both orders have to agree.
    for (size_t side = 0; side < corners.size(); ++side)
        bindCorner(corners[side], ContendFighter::kLetters[side]);
    bindParts(team, "selfDeploy_%d", 1);
    bindParts(awards, "award_%d");
    bindPart(ownCell, "player_item");
    bindPart(fireEffect, "contend_fire_effect", "ui/contend/contendFireEffect.csb");
    bindPart(levelUpEffect, "contend_levelup_effect", "ui/contend/contendLevelupEffect.csb");
    bindRichText(txtLimit, "txt_select_limit");
    bind(nodeHours, "node_open_time");
    bind(nodeQueue, "node_challent_info");
    bind(txtHours, "txt_contend_time");
    auto* resources = bindPart<UiResourceItemNode>("res_bar");
    resources->setResType(0, kAwardMoney, kContestPoints, false);
    resources->setResType(1, kAwardProp, kContestTicket, false);

    // Both effects stay hidden until showStage() finds a fight or showLevelUp() finds a new level.
    fireEffect->hide();
    levelUpEffect->hide();
    // Needs btnInvite, which bindButtons() has bound at the top of this method.
    inviteCooldown.restore(btnInvite);
}

void UiContendPanel::bindButtons()
{
    using Records = UiContendRecordPanel;
    // The callback captures nothing of the panel, so the leave request can still be sent after
    // popPanel().
    bindClick("btn_close", [] {
        popPanel();
        contest().requestContendLeaveContend();
    });
    bindClick("btn_deploy", [] { openFormation(contest().savedTeam); });
    bindClick("btn_join_battle", joinQueue);
    bindClick("btn_exit_contend_wait", leaveQueue);
    bindClick("btn_watch_battle", watchFight);
    bindClick("btn_combat_ranking", [] { openPanel(&UiRankingPanel::setRankType, kContestRanking); });
    // Both record buttons open the same panel; the type handed to its setter decides which list is
    // requested.
    bindClick("btn_combat_records", [] { openPanel(&Records::setPanelType, Records::kAllChallenges); });
    bindClick("btn_challenge_records", [] { openPanel(&Records::setPanelType, Records::kOwnChallenges); });
    bindClick("btn_award_help", [] { openPanel(kUiContendRankingAwardPanel); });
    bindClick(btnInvite, "btn_contend_invite", [this] { invite(); });
    bind(txtInvite, "txt_btn_contend_invite");
    bind(txtInviteClock, "txt_btn_contend_invite_cold_time");
}

void UiContendPanel::bindCorner(Corner& corner, const char* letter)
{
    // Puts the corner's letter into a widget name, so that one set of patterns serves both sides.
    const auto named = [letter](const char* pattern) { return formatted(pattern, letter); };
    bindPart(corner.fighter.cell, named("player_item_%s"));
    bind(corner.fighter.txtCamp, named("txt_player_%s_camp"));
    bind(corner.fighter.txtOfficial, named("txt_player_%s_official"));
    bind(corner.fighter.fntLevel, named("fnt_player_%s_combat_level"));
    bindPart(corner.combo, named("combo_node_player_%s"));
    bind(corner.nodeInfo, named("node_player_%s_info"));
    bind(corner.imgWon, named("img_player_%s_win"));
    bind(corner.imgLost, named("img_player_%s_lose"));
    bind(corner.imgState, named("img_bg_player_%s_state"));
    if (engine::Node* wording = findWidget(named("txt_player_%s_state")))
        wording->setVisible(false); // the pictures say it
}

void UiContendPanel::onShow()
{
    // Forgets which level was celebrated, so that an effect that did not reach its end can play
    // again at the next showing.
    celebratedLevel = -1;
    refreshInviteInfo();
    // The observers are in place before the requests below go out, so that no answer can arrive
    // unheard.
    observeAnswer({ kContendHeroesArrived, kContendWaitChanged, kContendStateChanged, kContendPlayersArrived,
                      kPlayerContestRankingChanged },
        &UiContendPanel::refreshUi);
    observe(kSecondTick, &UiContendPanel::onRefreshTimer);
    contest().requestContendEnterContend();
    contest().requestContendOptionHeros();
    beginWait();
}

// Runs again for each observed event, whichever record has changed, so the steps must bear
// repetition. showOwnCell() draws the old badge before showLevelUp() may start the effect that
// replaces it.
void UiContendPanel::refreshUi()
{
    showStanding();
    showOwnCell();
    showLevelUp();
    showStage();
    showHours();
    showTeam();
    showQueue();
}

void UiContendPanel::showStanding()
{
    const S2CPlayerAttribute& own = player().attributes;
    setText(getWidget<engine::BitmapText>("fnt_contend_ranking"), own.contestRanking);
    showBandAwards(awards, findRankingBand(own.contestRanking));
    // Without a row for the level, the title and the score bar keep what they showed before;
    // ranking and awards are already drawn by then.
    const auto* level = findConfig<ContendLevelConfig>(own.contestLevel);
    if (!level)
        return;
    // A score of 150 out of 600 gives 0.25, hence 25 percent on the bar. A maximum of 0 would
    // divide by zero, so it counts as an empty bar.
    const float share
        = level->scoreMax == 0 ? 0 : static_cast<float>(own.contestScore) / static_cast<float>(level->scoreMax);
    setText(getWidget<engine::BitmapText>("fnt_level_title_name"), level->name);
    getWidget<engine::LoadingBar>("score_progress")->setPercent(share * 100);
    setText(getWidget<engine::Text>("txt_score_bar"), formatted("%d/%d", own.contestScore, level->scoreMax));
}

/// With the badge that was last shown: a new one comes with the end of its effect.
void UiContendPanel::showOwnCell()
{
    const RoleBlock& role = player().role;
    ownCell->bindData(role.playerId, engine::fieldText(role.name), role.portraitId, player().attributes.peerage,
        contest().contestLevel);
}

// Compares the player's real level with the one last shown, which contest() keeps. With 3 shown
// and 4 reached, the first call sets celebratedLevel to 4 and starts the effect, further calls
// return early, and the end of the effect stores 4 as shown. From then on the levels agree and the
// effect is hidden.
void UiContendPanel::showLevelUp()
{
    const int level = player().attributes.contestLevel;
    if (level == contest().contestLevel) {
        levelUpEffect->gotoFrameAndPause(0);
        return levelUpEffect->hide();
    }
    if (std::exchange(celebratedLevel, level) == level) // the hall's records come one by one, and each redraws
        return;
    levelUpEffect->show();
    levelUpEffect->playUiAnimationOnceThenHide("animation0", [this, level] {
        // The level is stored before the redraw, because showOwnCell() takes its badge from there.
        // It is stored even when the panel has no root node to redraw.
        contest().contestLevel = level;
        if (getRootNode())
            showOwnCell();
    });
}

void UiContendPanel::showStage()
{
    const S2CContendPlayers& players = contest().players;
    const S2CContendState& state = contest().state;
    // One index reads the ids, streaks and states, so the three arrays have to list the players in
    // the same order as the corners.
    for (int side = 0; const Corner& corner : corners) {
        corner.fighter.show(players, side);
        corner.combo->setSuccessNum(players.streaks[side]);
        corner.nodeInfo->setVisible(players.playerIds[side] > 0);
        corner.imgWon->setVisible(state.playerStates[side] == kContenderWon);
        corner.imgLost->setVisible(state.playerStates[side] == kContenderLost);
        showFrame(corner.imgState, contenderStatePicture(state.playerStates[side]));
        ++side;
    }
    setText(getWidget<engine::Text>("txt_challenge_state"), contendStateText(state.state));
    // Outside a fight the effect is both hidden and set back to its first frame, so the next fight
    // does not begin with a leftover picture.
    fireEffect->setVisible(state.state == kContendFighting);
    if (state.state == kContendFighting)
        fireEffect->playUiAnimation("animation0", true);
    else
        fireEffect->gotoFrameAndPause(0);
}

void UiContendPanel::showTeam()
{
    static constexpr int kLimitFormat = 592;
    // All cells are emptied first, since a smaller team fills fewer of them than the last one did.
    for (UiPlayerHeroDeloyItem* cell : team)
        cell->clear();
    // Closes the gaps in the team: types 7, 0, 9 go to the first two cells. The team may hold at
    // most five heroes, as there are five cells and filled is not checked against them.
    for (size_t filled = 0; const int heroType : contest().savedTeam.heroTypes)
        if (heroType != 0)
            team[filled++]->setHeroWithParams(heroType, contest().commonLevel, contest().commonGrade);
    setText(getWidget<engine::BitmapText>("ftn_role_power"), contest().savedTeam.fighting);
    // The text takes the grade first and the level second, the reverse of the order in
    // setHeroWithParams() above.
    txtLimit->setText(formatText(kLimitFormat, contest().commonGrade, contest().commonLevel));
}

void UiContendPanel::showQueue()
{
    static constexpr int kQueuedFrame = 0, kFreeFrame = 5;
    // An own place of 0 means that the player is not queued; places count from 1. This one value
    // chooses between the join and leave buttons and picks the frame of the layout.
    const S2CContendWait& queue = contest().waiting;
    setText(getWidget<engine::Text>("txt_challent_rank_total"), queue.waitingPlayers);
    setText(getWidget<engine::Text>("txt_challent_rank_self"), queue.ownPlace);
    getWidget("btn_join_battle")->setVisible(queue.ownPlace == 0);
    getWidget("btn_exit_contend_wait")->setVisible(queue.ownPlace > 0);
    gotoFrameAndPause(queue.ownPlace > 0 ? kQueuedFrame : kFreeFrame);
}

void UiContendPanel::showHours()
{
    static constexpr int kHoursFormat = 484;
    const bool isTime = contest().isInContendTime();
    nodeQueue->setVisible(isTime);
    nodeHours->setVisible(!isTime);
    // The hours are written only when they are seen, that is while the contest is closed.
    if (const Figure& figure = *Figure::getInstance(); !isTime)
        setText(txtHours,
            formatText(kHoursFormat, figure.getInitValue(init_value_type_contest_begin),
                figure.getInitValue(init_value_type_contest_end)));
}

// Opening and closing time can pass without any event from the contest, so the clock has to drive
// these two parts.
void UiContendPanel::onRefreshTimer()
{
    showHours();
    refreshInviteInfo();
}

/// Nothing here makes the button bright again: there is one invitation for each opening.
void UiContendPanel::refreshInviteInfo()
{
    inviteCooldown.tick(btnInvite, txtInvite, txtInviteClock);
    // Whether the button is seen depends on the stage alone, not on the cooldown: it may be
    // visible and dim at once.
    btnInvite->setVisible(isAloneOnStage());
}

void UiContendPanel::invite()
{
    static constexpr int kInvitedText = 1356, kTooSoonText = 1357, kNotAloneText = 1358;
    // Brightness serves as the flag for an invitation that may still be sent.
    if (!btnInvite->isBright())
        return showMessageWarn(kTooSoonText);
    // Checked again although the button hides when the player is not alone: visibility follows
    // only at the next tick, and an opponent may have arrived in between.
    if (!isAloneOnStage())
        return showMessageWarn(kNotAloneText);
    contest().requestContendInvite();
    inviteCooldown.start(btnInvite);
    showMessageWarn(kInvitedText);
}

// --- Its small companions

void UiContendComboNode::setSuccessNum(int victories)
{
    static constexpr int kTwoFrame = 0, kThreeFrame = 5;
    // Only 2 and 3 have a picture, at frames 0 and 5. Any other count, such as 1 or 4, hides the
    // node, and the frame it is left on does not matter.
    setVisible(victories == 2 || victories == 3);
    gotoFrameAndPause(victories == 2 ? kTwoFrame : kThreeFrame);
}

void UiContendMatchingPanel::onShow()
{
    static constexpr int kMatchSound = 1127;
    playUiAnimation("animation0", true);
    playSound(kMatchSound);
}
