/*
 * Runs the screen between the choice of a battle and the fight. What differs by battle type comes
 * from the Deployment row, which is looked up anew at each use. Drags change the mission held by
 * User, and refresh() redraws places, strengths and hints from there, while sentTeam keeps the
 * team as it was last sent. fight() waits for the hide animation's length and then sends the
 * order; cancel() closes at once and loads the stage that the row returns. Where the opponent
 * deploys at the same time, the panel stays open after the order until kBattleDeployed arrives.
 */
#include "Game/Ui/BattleBeforeDeployPanel/UiBattleBeforeDeployPanel.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Battle/BattleMessages.h"
#include "Game/Data/Figure.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/MessageBox.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/FriendRecords.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/BattleBeforeDeployPanel/Deployments.h"
#include "Game/Ui/BattleBeforeDeployPanel/Kinds.h"
#include "Game/Ui/BattleBeforeDeployPanel/UiBattlebeforeDeloyPanelHeroDragItem.h"
#include "Game/Ui/BattlePanel/BattleRules.h"
#include "Game/Ui/Common/Drag/UiEnemyDeployItem.h"
#include "Game/Ui/Screen.h"
#include "engine/layout/Timeline.h"

static const RegisterUi<UiBattleBeforeDeployPanel> kRegistration(kUiBattleBeforeDeployPanel);

static constexpr Message<S2CCommonResult> kConvoyTaken { 461 }; // result 1 when others rob it already; nobody posts it
static constexpr int kDeployMusic = 1035, kFightSound = 1104;
static constexpr int kStrengthFormat = 12;
static constexpr int kLastGuidedLevel = 5; // the buttons wait for the guide
static constexpr float kShowDelay = 0.5f;
static constexpr const char* kHintLayout = "ui/battleBeforeDeployPanel/battleBeforeRestain.csb";

static const Deployment& deployment() { return deploymentOf(currentBattleType()); }

void UiBattleBeforeDeployPanel::bindMembers()
{
    // A true left from an earlier fight would make fight() return at once.
    isDecided = false;
    // Taken before the player can move anybody, so that sentTeam is the team he started with.
    rememberTeam();
    bindClick(btnFight, "btn_fight", [this] { onClickedBtn(kFight); });
    bindClick(btnCancel, "btn_cancel_battle", [this] { onClickedBtn(kCancel); });
    bind(fntTitle, "fnt_title");
    bind(txtOwnName, "txt_title_self");
    bind(txtEnemyName, "txt_title_enemy");
    bind(fntOwnStrength, "fnt_fighting_self");
    bind(fntEnemyStrength, "fnt_fighting_enemy");
    bind(txtCountdown, "txt_capture_transition_timer");
    bind(imgOwnReady, "img_self_ready");
    bind(imgEnemyReady, "img_enemy_ready");
    setAllVisible({ imgOwnReady, imgEnemyReady }, false);
    bindAll(lineUpMarks, "txt_pos%d", 1);

    bindParts(ownPlaces, "selfDeploy_%d", 1);
    bindParts(enemyPlaces, "enemyDeploy_%d", 1);
    bindParts(ownHints, "selfrestain_%d", 1, kHintLayout);
    bindParts(enemyHints, "enemyrestain_%d", 1, kHintLayout);
    setAllVisible(ownHints, true);
    // In a duel refresh() compares no rows, so the enemy's hints stay hidden.
    setAllVisible(enemyHints, !deployment().isDuel);
    // Clears accepters left by other screens before the nine own places are registered as targets
    // for a drop.
    UiDragManager::getInstance()->clear();
    for (Place* place : ownPlaces)
        UiDragManager::getInstance()->addAccepter(place);
}

void UiBattleBeforeDeployPanel::onShow()
{
    static constexpr int kConvoyTakenText = 774;
    observe(kBattleDeployed, &UiBattleBeforeDeployPanel::onBattleDeployed);
    observe(kSecondTick, &UiBattleBeforeDeployPanel::refreshCountdown);
    observe(kDuelCancelled, &UiBattleBeforeDeployPanel::cancel);
    observe(kMissionsArrived, [this] { // after a lost line, in which the order to fight may have been lost too
        if (mission <= kAttackMission) // only those come
            rememberTeam();
    });
    observe(kOpponentFinished, [this] { imgEnemyReady->setVisible(true); });
    // The opponent has called it off, so the row's cancel is not run and no request to withdraw is
    // sent from here.
    observe(kContendOpponentCancelled, [this] {
        close();
        leaveTo(GameManager::getInstance()->getPrevStage());
    });
    // The capture can no longer be fought, but the cancel button stays for the way out.
    observe(kCaptureStopped, [this] {
        if (currentBattleType() == kCaptureBattle)
            btnFight->setVisible(false);
    });
    observe(kConvoyTaken, [this](const S2CCommonResult& answer) {
        // Whatever the box is answered with, the player withdraws.
        if (answer.result == 1)
            showMessageBox(0, kConvoyTakenText, nullptr, [this](UiMessageBoxPanel*, int) { onClickedBtn(kCancel); });
    });

    showBattleType();
    // Up to level 5 the buttons are off until the delay and the show animation are over and
    // begin() has called the guide.
    if (player().attributes.level <= kLastGuidedLevel)
        enableButtons(false);
    const auto begin = [this] {
        triggerNewGuide();
        NewGuideManager::sharedNewGuideManager()->triggerNewGuide(kGuideOnDeployment, 0);
        // onClickedBtn() does not look at the buttons' state, so the fight may have been chosen
        // during the animation. Enabling the buttons then could undo what sendDeployment() has
        // switched off.
        if (!isDecided)
            enableButtons(true);
    };
    performDelay(kShowDelay, [this, begin] {
        // Once the fight is chosen, the show animation would run against the hide animation.
        // Skipping it skips begin() too, and with it the guide.
        if (!isDecided)
            playUiAnimationWithCallBack("animation_show", begin);
    });
    SoundManager::getInstance()->playBGM(kDeployMusic, true);
}

void UiBattleBeforeDeployPanel::onHide() { UiDragManager::getInstance()->clear(); }

void UiBattleBeforeDeployPanel::onClose()
{
    UiDragManager::getInstance()->clear();
    // After a fight sentTeam is the team just sent; on a withdrawal it is still the one from
    // before the drags.
    user().flushMission(mission, sentTeam); // who withdraws has moved nobody
}

void UiBattleBeforeDeployPanel::rememberTeam()
{
    mission = deployment().mission;
    sentTeam = user().getMission(mission);
}

void UiBattleBeforeDeployPanel::showBattleType()
{
    const Deployment& kind = deployment();
    getWidget("img_bg_time")->setVisible(kind.hasCountdown);
    if (!kind.enemyName)
        return;
    user().setMissionType(kind.mission);
    showName(fntTitle, deploymentTitle(kind.battleType));
    const std::string enemy = kind.enemyName();
    showName(txtEnemyName, enemy);
    // In a capture battle the slot may have no holder, and then the label is hidden; other kinds
    // keep it visible even if it is empty.
    txtEnemyName->setVisible(kind.battleType != kCaptureBattle || !enemy.empty());
    getWidget("bg_layout_normal")->setVisible(!kind.isDuel);
    getWidget("bg_layout_special")->setVisible(kind.isDuel);
}

void UiBattleBeforeDeployPanel::enableButtons(bool enabled)
{
    btnFight->setEnabled(enabled);
    btnCancel->setEnabled(enabled);
}

// --- Who stands where ---

void UiBattleBeforeDeployPanel::refresh()
{
    // Without a root node nothing is bound, and the arrays may hold null pointers.
    if (!getRootNode())
        return;
    // The enemy's columns are mirrored. On a board of 10 columns lastColumn is 9, so index 4
    // becomes row 1, column 1 for the player and row 1, column 8 for the enemy.
    const int lastColumn = user().getBattleMapAttribute().cols - 1;
    for (int i = 0; i < kRows * kColumns; ++i) {
        ownPlaces[i]->setRow(i / kColumns);
        ownPlaces[i]->setCol(i % kColumns);
        // Reads the row and the column set just above, so it must come after them.
        ownPlaces[i]->showMissionHero();
        enemyPlaces[i]->setRow(i / kColumns);
        enemyPlaces[i]->setCol(lastColumn - i % kColumns);
    }
    deployment().isDuel ? lineUpEnemies() : refreshHeroRestain();
    setText(fntOwnStrength, formatText(kStrengthFormat, heroBag().selfDeployList.getTotalFighting()));
    setText(fntEnemyStrength, formatText(kStrengthFormat, heroBag().enemyDeployList.getTotalFighting()));
    setText(txtOwnName, player().role.name);
}

/// Another player's heroes are shown, but not where they stand.
void UiBattleBeforeDeployPanel::lineUpEnemies()
{
    // Enemies with strength take the marks in the order of their places: if indices 2, 5 and 7 are
    // filled, they move to marks 0, 1 and 2. When the five marks are used up, further enemies stay
    // where they are.
    size_t count = 0;
    for (const UiEnemyDeployItem* enemy : enemyPlaces)
        if (enemy->getFighting() > 0 && count < lineUpMarks.size())
            enemy->getBoundNode()->setPosition(lineUpMarks[count++]->getPosition());
}

UiBattleBeforeDeployPanel::Place* UiBattleBeforeDeployPanel::frontOwn(int row) const
{
    // The highest column is the front: for row 1 the indices 5, 4 and 3 are tried in turn. A place
    // counts only if its hero's configuration is found and has a kind of 0 or more; a row without
    // one gives null.
    for (int column = kColumns - 1; column >= 0; --column)
        if (Place* place = ownPlaces[row * kColumns + column]; place->findHero() && place->findHero()->kind >= 0)
            return place;
    return nullptr;
}

UiEnemyDeployItem* UiBattleBeforeDeployPanel::frontEnemy(int row) const
{
    // Index 2 of a row is the enemy's front as well, since refresh() mirrors the columns.
    for (int column = kColumns - 1; column >= 0; --column)
        if (UiEnemyDeployItem* place = enemyPlaces[row * kColumns + column]; !place->getIsEmpty())
            return place;
    return nullptr;
}

void UiBattleBeforeDeployPanel::refreshHeroRestain()
{
    if (!getRootNode())
        return;
    // All effects stop first, because a drag may have changed who stands foremost, and the former
    // front would go on showing its effect.
    for (int i = 0; i < kRows * kColumns; ++i) {
        ownPlaces[i]->playRestainEffect(false);
        enemyPlaces[i]->playRestainEffect(false);
    }
    for (int row = 0; row < kRows; ++row)
        showRestraint(row);
}

/// The foremost two of a row decide who has the better of it.
void UiBattleBeforeDeployPanel::showRestraint(int row)
{
    // Both hints go back to normal before the early return, so a row that has lost its front hero
    // keeps no old hint.
    ownHints[row]->playUiAnimation("animation_normal", false);
    enemyHints[row]->playUiAnimation("animation_normal", false);
    Place* own = frontOwn(row);
    UiEnemyDeployItem* enemy = frontEnemy(row);
    if (!own || !enemy)
        return;
    // Both directions are asked. The hint lights up on the side with the advantage and the effect
    // plays on the soldiers who are countered; if neither side counters the other, the row stays
    // normal.
    if (restrains(own->findHero()->kind, enemy->getSoldierKind())) {
        ownHints[row]->playUiAnimationOnceThenLoop("animation_transition", "animation_restain");
        enemy->playRestainEffect(true);
    } else if (restrains(enemy->getSoldierKind(), own->findHero()->kind)) {
        enemyHints[row]->playUiAnimationOnceThenLoop("animation_transition", "animation_restain");
        own->playRestainEffect(true);
    }
}

// --- For the guide and auto-play ---

UiBattleBeforeDeployPanel::Place* UiBattleBeforeDeployPanel::getItemByHeroType(int heroType) const
{
    if (!getRootNode())
        return nullptr;
    const auto found = std::ranges::find_if(
        ownPlaces, [heroType](const Place* place) { return place->findHero() && place->findHero()->id == heroType; });
    return found == ownPlaces.end() ? nullptr : *found;
}

UiBattleBeforeDeployPanel::Place* UiBattleBeforeDeployPanel::getItemByIndex(int place) const
{
    // Place 1 is ownPlaces[0] and place 9 is ownPlaces[8]; 0 and 10 give null.
    return getRootNode() && place >= 1 && place <= kRows * kColumns ? ownPlaces[place - 1] : nullptr;
}

void UiBattleBeforeDeployPanel::playSoldierRestrainEffect(int place, int row)
{
    Place* own = getItemByIndex(place);
    if (!own)
        return;
    own->playSoldierKindEffect(true);
    // Unlike the place, the row counts from 0. A row out of range or without enemies still leaves
    // the own effect playing.
    if (UiEnemyDeployItem* enemy = row >= 0 && row < kRows ? frontEnemy(row) : nullptr)
        enemy->playSoldierKindEffect(true);
}

void UiBattleBeforeDeployPanel::stopSoldierRestrainEffect()
{
    for (int i = 0; getRootNode() && i < kRows * kColumns; ++i) {
        ownPlaces[i]->playSoldierKindEffect(false);
        enemyPlaces[i]->playSoldierKindEffect(false);
    }
}

bool UiBattleBeforeDeployPanel::isPlayingAnimation() const { return getTimeline() && getTimeline()->isPlaying(); }

// --- Fight or withdraw ---

void UiBattleBeforeDeployPanel::onClickedBtn(int button)
{
    // Also called from outside, so a press without a root node is ignored.
    if (getRootNode() && button == kFight)
        fight();
    else if (getRootNode() && button == kCancel)
        cancel();
}

// Only waits for the length of the hide animation, or 0.1 seconds if it has none; playing it is
// left to the caller.
void UiBattleBeforeDeployPanel::afterHideAnimation(std::function<void()> action)
{
    static constexpr float kWithoutAnimation = 0.1f;
    const float seconds = HelperUtils::getTimelineAnimationDuration("animation_hide", getTimeline());
    performDelay(seconds > 0 ? seconds : kWithoutAnimation, std::move(action));
}

void UiBattleBeforeDeployPanel::fight()
{
    // The first press sets the flag and goes on; a second one finds it set and returns, so the
    // order is sent once.
    if (std::exchange(isDecided, true))
        return;
    afterHideAnimation([this] { sendDeployment(); });
    // While the opponent is still placing his heroes the panel must stay in view, so the animation
    // and the battle music wait for onBattleDeployed().
    if (!deployment().waitsForOpponent) {
        playUiAnimation("animation_hide", false);
        GameManager::getInstance()->playerBattleBGM();
    }
    if (currentBattleType() != kContendBattle)
        playSound(kFightSound);
}

void UiBattleBeforeDeployPanel::sendDeployment()
{
    const Deployment& kind = deployment();
    if (kind.waitsForOpponent) {
        imgOwnReady->setVisible(true);
        enableButtons(false);
    }
    // A kind without an order, such as the convoy battle, just closes.
    if (kind.finish)
        kind.finish();
    // Belongs between the order and close(): onClose() hands sentTeam to flushMission(), which
    // must get the team that was sent and not the one from the start.
    rememberTeam();
    if (!kind.waitsForOpponent)
        close();
}

void UiBattleBeforeDeployPanel::onBattleDeployed()
{
    // The other kinds close by themselves in sendDeployment().
    if (!deployment().waitsForOpponent)
        return;
    afterHideAnimation([this] { close(); });
    playUiAnimation("animation_hide", false);
    imgEnemyReady->setVisible(true);
    GameManager::getInstance()->playerBattleBGM();
}

void UiBattleBeforeDeployPanel::cancel()
{
    close();
    // The row's cancel both tells the server and yields the stage, so it runs before anything is
    // loaded.
    leaveTo(deployment().cancel());
}

void UiBattleBeforeDeployPanel::leaveTo(int stage)
{
    SoundManager::getInstance()->stopBGM();
    GameManager::getInstance()->loadStage(stage);
}

// --- The time to decide ---

static std::string timeUntil(int64_t serverTime)
{
    // Only the difference is narrowed to int, after the subtraction.
    return TimeUtils::formatTime(static_cast<int>(serverTime - serverNow()));
}

void UiBattleBeforeDeployPanel::refreshCountdown()
{
    static constexpr int kContestSecondsValue = 56;
    if (currentBattleType() == kCaptureBattle) {
        showCaptureCountdown();
    } else if (currentBattleType() == kContendBattle) {
        const int64_t seconds = Figure::getInstance()->getInitValue(kContestSecondsValue);
        // The contest's time runs from its start: with a start at 1000 and a limit of 60, the
        // label shows 15 seconds at server time 1045.
        setText(txtCountdown, timeUntil(contest().begin.startTime + seconds));
        // Once the result is pending there is nothing left to decide, and the panel leaves as if
        // the player had withdrawn.
        if (contest().isResultPending)
            cancel();
    }
}

void UiBattleBeforeDeployPanel::showCaptureCountdown()
{
    static constexpr int kTooLateText = 1157;
    const int deadline = battle().countryFinish.deadline;
    const int now = serverNow();
    if (now < deadline)
        return setText(txtCountdown, timeUntil(deadline));
    // Equality keeps the warning to the second of the deadline; later ticks only repeat the lines
    // below, which change nothing more.
    if (now == deadline)
        showMessageWarn(kTimeIsUpText);
    btnFight->setVisible(false);
    setText(txtCountdown, gameText(kTooLateText));
    txtCountdown->setTextColor(kPureRed);
}
