/*
 * Shows the card of one convoy and starts its robbing, defence or watching. The panel works on its
 * own copy of the record, which setConvoyInfo() replaces before it redraws everything. Between
 * records, each second refreshes just the clock and the buttons. When the live movement disagrees
 * with the copy about a robbery, followRobbery() asks for the full record, and its arrival redraws
 * the card.
 */
#include "Game/Ui/ConvoyPanel/UiConvoyGroupTroopInfoPanel.h"

#include "Game/Data/Features.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Ui/ContendPanel/LeaveContest.h"
#include "Game/Ui/ConvoyPanel/ConvoyWords.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/ConvoyPanel/UiConvoyGroupRoberListPanel.h"
#include "Game/Ui/CountryWarPanel/MarchTexts.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "engine/loop/Director.h"

static const RegisterUi<UiConvoyGroupTroopInfoPanel> kRegistration(kUiConvoyGroupTroopInfoPanel);

// --- What its buttons do

static void offerGroup()
{
    static constexpr int kFormGroupText = 1274;
    confirm(kFormGroupText, [] {
        if (requireFeature(kConvoyFeature))
            openPanel(kUiConvoyGroupPanel);
    });
}

static void rob(const ConvoyInfo& convoy)
{
    static constexpr int kNoTokenText = 1053, kNothingLeftText = 772, kNotCaptainText = 1257;
    popPanel();
    if (countTokens(kRobToken) < 1)
        return showMessageWarn(kNoTokenText);
    // The guaranteed part cannot be taken: with 500 remaining and 500 guaranteed the robbery is
    // refused, with 501 remaining it goes on.
    if (convoy.remaining <= convoy.guarantee)
        return showMessageWarn(kNothingLeftText);
    // The record may be older than the convoy's journey; one without a movement is treated as
    // arrived.
    if (!findMovement(convoy))
        return showMessageWarn(kArrivedText);
    // Robbing is the captain's act. Another member is told so, and a player without a group is
    // offered to form one.
    if (!isConvoyCaptain())
        return isInConvoyGroup() ? showMessageWarn(kNotCaptainText) : offerGroup();
    // Just the id is captured, so the step that sends the request does not need the card's record.
    unlessInContest([id = convoy.convoyId] {
        beginWait();
        battle().requestConvoyChallengeRequest(id);
    });
}

/// As unlessInContest(), but the question comes after a pause.
static void unlessInContestLater(std::function<void()> step)
{
    static constexpr float kPause = 1.2f;
    // Without a contest being waited for there is nothing to ask, so the step runs at once and
    // without the pause.
    if (!contest().isWaittingContend())
        return step();
    // The delay hangs on the running scene and not on the card, because defend() has already
    // popped the card when it begins.
    HelperUtils::performFuntionDelay(
        engine::Director::getInstance()->getRunningScene(), [step = std::move(step)] { unlessInContest(step); },
        kPause);
}

static void defend(int convoyId)
{
    popPanel();
    // Here the map's troop tells whether the convoy is still on its way, where rob() asks for its
    // movement.
    if (!CountryWarConvoyTroopManager::getInstance()->getTroop(convoyId))
        return showMessageWarn(kArrivedText);
    unlessInContestLater([convoyId] {
        battle().requestConvoyProtect(convoyId);
        beginWait();
    });
}

static void watchRobbery(int convoyId)
{
    // Unlike in rob() and defend(), the card stays open until the step really runs, so declining
    // the question leaves it in place.
    unlessInContestLater([convoyId] {
        // By now the card may have closed, or lie under its robbers.
        if (UiManager::getInstance()->getTopUiKindInStack() == kUiConvoyGroupTroopInfoPanel)
            popPanel();
        user().setConvoyIDParam(convoyId);
        countryWar().requestWatcherEnterConvoyBattle(convoyId);
        beginWait();
    });
}

// --- The card

void UiConvoyGroupTroopInfoPanel::bindMembers()
{
    bindClose();
    bindClick(btnRob, "btn_attack", [this] { rob(convoy); });
    bindClick(btnDefend, "btn_accept", [this] { defend(convoy.convoyId); });
    bindClick(btnWatch, "btn_watch", [this] { watchRobbery(convoy.convoyId); });
    bindClick(
        "layout_rob_list", [this] { openPanel(&UiConvoyGroupRoberListPanel::updatePanelByConvoyId, convoy.convoyId); });
    bindAll(stars, "star_%d");
    bindAll(imgYields, "img_convoy_award_type_%d");
    bind(txtTime, "txt_task_time");
    bind(barTime, "bar_task_time");
    bindParts(portraits, "convoy_player_%d");

    // Forgets the convoy of an earlier opening; portraits and buttons stay hidden until
    // setConvoyInfo() brings a record.
    convoy = {};
    barTime->setPercent(0);
    setAllVisible(portraits, false);
    setAllVisible({ btnRob, btnDefend, btnWatch }, false);
}

void UiConvoyGroupTroopInfoPanel::onShow()
{
    observe(kSecondTick, &UiConvoyGroupTroopInfoPanel::onRefreshTimer);
    observe(kConvoyDetailArrived, [this](const ConvoyInfo& news) {
        if (news.convoyId == convoy.convoyId) // one that has arrived is no longer known
            onReceiveConvoyInfoSync(news);
    });
    observe(kConvoyChanged, [this](const S2CConvoyMovement& news) {
        // The id of a movement is that of its convoy, so the two can be compared directly.
        if (news.convoy.movementId == convoy.convoyId)
            followRobbery();
    });
    followRobbery(); // the card may have been covered
}

void UiConvoyGroupTroopInfoPanel::setConvoyInfo(const ConvoyInfo& info)
{
    // A record that comes before the layout exists is dropped, not kept for later, so the panel
    // must be loaded first.
    if (!getRootNode())
        return;
    convoy = info;
    refreshUi();
}

// A negative camp takes the flag of entry 0, since it cannot serve as an index.
static std::string_view flagOf(int camp) { return g_CountryWarCampFlagsSmall[std::max(camp, 0)]; }

void UiConvoyGroupTroopInfoPanel::refreshUi()
{
    if (convoy.ownerId < 0)
        return;
    // Levels count from 1 and are compared before the step up: at level 3 the first three of the
    // ten stars show and the other seven hide.
    for (int level = 1; engine::Node * star : stars)
        star->setVisible(level++ <= convoy.level);
    showFrame(getWidget<engine::ImageView>("img_camp"), flagOf(convoy.camp));
    setText(getWidget<engine::Text>("txt_city_info"), convoyRoute(convoy.startCity, convoy.targetCity));
    setText(getWidget<engine::Text>("txt_remain"), convoyCargo(convoy.remaining));
    setText(getWidget<engine::Text>("txt_guarantee"), convoy.guarantee);
    setText(getWidget<engine::Text>("txt_consume"), formatted("1/%d", countTokens(kRobToken)));
    showYield();
    showRobbery();
    showConvoyMembers(portraits, convoy.members, OwnMark::Icon);
    showClock(convoyClock(convoy));
    refreshBtnState();
}

void UiConvoyGroupTroopInfoPanel::showYield()
{
    const std::optional<ConvoyYield> yield = convoyYield(convoy);
    if (!yield)
        return;
    // Dereferenced unchecked: this relies on convoyYield() giving a value only for a task that the
    // config knows.
    const ConvoyTaskConfig& task = *findConvoyTask(convoy.task);
    setText(getWidget<engine::BitmapText>("fnt_title_car"), task.name);
    showFrame(getWidget<engine::ImageView>("img_icon_car"), task.carIcon);
    showYieldIcons(imgYields, task);
    setText(getWidget<engine::Text>("txt_award_0"), shortAmount(yield->amount));
    setText(getWidget<engine::Text>("txt_award_1"), shortAmount(yield->merit));
}

void UiConvoyGroupTroopInfoPanel::showRobbery()
{
    static constexpr int kRobbedText = 1051, kNoRobberText = 1052;
    const bool isRobbed = convoy.isRobbed == 1;
    auto* txtState = getWidget<engine::Text>("txt_convoy_state");
    setText(txtState, gameText(isRobbed ? kRobbedText : kEscortingText));
    txtState->setTextColor(isRobbed ? kBadStateColor : kGoodStateColor);
    setText(getWidget<engine::Text>("txt_rob"),
        isRobbed ? std::string(engine::fieldText(convoy.robberName)) : gameText(kNoRobberText));
    showFrame(getWidget<engine::ImageView>("img_camp_rob"), isRobbed ? flagOf(convoy.robberCamp) : "");
}

void UiConvoyGroupTroopInfoPanel::showClock(const ConvoyClock& clock)
{
    // Overdue time reads as zero, since a convoy held by a robbery can stay on the card past its
    // reckoned arrival.
    setText(txtTime, TimeUtils::formatTime(std::max(clock.secondsLeft(serverNow()), 0)));
    barTime->setPercent(static_cast<float>(clock.percent(serverNow())));
}

void UiConvoyGroupTroopInfoPanel::refreshBtnState()
{
    // During a robbery the owner may defend and everybody else may watch. Without one, only a
    // convoy of another camp can be robbed, so one of the player's own camp shows no button at
    // all.
    const bool isRobbed = convoy.isRobbed == 1, isOwn = war::isPlayer(convoy.ownerId);
    btnDefend->setVisible(isRobbed && isOwn);
    btnWatch->setVisible(isRobbed && !isOwn);
    btnRob->setVisible(!isRobbed && convoy.camp != player().getStageCampSide());
}

/// When one has begun or ended, the whole record tells the rest.
void UiConvoyGroupTroopInfoPanel::followRobbery() const
{
    const ConvoyMovement* movement = findMovement(convoy);
    // Asks only while the live flag and the copy differ. Once the new record is in, they agree and
    // the requests stop; a convoy without a movement is not asked about.
    if (movement && movement->isRobbed != convoy.isRobbed)
        countryWar().requestConvoyInfoDetail(convoy.convoyId);
}

void UiConvoyGroupTroopInfoPanel::onRefreshTimer()
{
    const ConvoyMovement* movement = findMovement(convoy);
    // During a robbery the clock on the card stands still and the card does not close by itself,
    // however late the convoy is.
    if (convoy.ownerId < 0 || (movement && movement->isRobbed == 1))
        return;
    const ConvoyClock clock = convoyClock(convoy);
    // At exactly 0 the card still shows the zero; it closes on a later tick, when the time is
    // below 0.
    if (clock.secondsLeft(serverNow()) < 0)
        return popPanel();
    showClock(clock);
    refreshBtnState();
}
