/*
 * Runs auto-play: picks one task at a time, lets it act and turns its wishes into simulated
 * clicks. update() drives everything; chooseKind() asks the tasks in the order of the table,
 * runKind() moves the chosen one until its status is finished, and gap holds the pause before the
 * next round. Battles that belong to no running task are passed here too. A click is completed by
 * a delayed action, which stopHosting() can still cancel.
 */
#include "Game/Assistance/HostingManager.h"

#include "Game/Assistance/AiAssistantManager.h"
#include "Game/Assistance/Hosting/AwardHosting.h"
#include "Game/Assistance/Hosting/ContendHosting.h"
#include "Game/Assistance/Hosting/CountryConvoyHosting.h"
#include "Game/Assistance/Hosting/CountryHosting.h"
#include "Game/Assistance/Hosting/CountryWatcherHosting.h"
#include "Game/Assistance/Hosting/DuplicateSweepHosting.h"
#include "Game/Assistance/Hosting/HostingWords.h"
#include "Game/Assistance/SimulatedTouch.h"
#include "Game/Manor/Manor.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Ui/Common/Overlays/UiOnHostingPanel.h"
#include "Game/Ui/LoseConnectPanel/Kinds.h"
#include "Game/Ui/TaskPanel/UiTaskGuidePanel.h"
#include "engine/action/Action.h"
#include "engine/base/Log.h"
#include "engine/loop/Director.h"
#include "engine/widget/Widget.h"

#include <utility>

static constexpr float kIdleGap = 1; // between two rounds of asking
static constexpr float kStageGap = 2; // until the battle has begun, or gone
// Marks the delayed half of a click, so that cancelPendingClick() can find it among the actions of
// a node.
static constexpr int kPendingClickTag = 9999;

namespace {

// Plain function pointers, so that the table can be constexpr and no task is created before its
// getInstance() is called.
struct KindRow {
    CommonHosting* (*getInstance)();
    void (*purgeInstance)();
    bool (*isReady)(float dt);
    float firstDelay;
    bool closesPanels; // when it has finished
};

template <class Kind, auto check> constexpr KindRow kind(float firstDelay, bool closesPanels = false)
{
    // Checks come with and without dt: checkCanConvoy(dt) takes the first branch,
    // checkCanWatcher() the second. check is a template argument, so the lambda captures nothing
    // and converts to the pointer isReady.
    const auto isReady = []([[maybe_unused]] float dt) {
        if constexpr (std::is_invocable_v<decltype(check), Kind*, float>)
            return std::invoke(check, Kind::getInstance(), dt);
        else
            return std::invoke(check, Kind::getInstance());
    };
    return { []() -> CommonHosting* { return Kind::getInstance(); }, Kind::purgeInstance, isReady, firstDelay,
        closesPanels };
}

} // namespace

/// By HostingType.
static constexpr KindRow kKinds[kHostingTypes] = {
    {},
    kind<AwardHelpHosting, &AwardHelpHosting::checkCanHelp>(2),
    kind<AwardDailyHosting, &AwardDailyHosting::checkCanAwardDaily>(2),
    kind<AwardCelebrityHosting, &AwardCelebrityHosting::checkCanAwardCelebrity>(2),
    kind<AwardSignHosting, &AwardSignHosting::checkCanAwardSign>(2),
    kind<AwardWishHosting, &AwardWishHosting::checkCanAwardWish>(2),
    kind<AwardOnlineHosting, &AwardOnlineHosting::checkCanAwardOnline>(2),
    kind<AwardShopHosting, &AwardShopHosting::checkCanAwardShop>(2),
    kind<AwardDiscountHosting, &AwardDiscountHosting::checkCanAwardDiscount>(2),
    kind<AwardNationHosting, &AwardNationHosting::checkCanAwardNation>(2),
    kind<AwardNationGiftHosting, &AwardNationGiftHosting::checkCanAwardNationGift>(2),
    kind<DuplicateSweepHosting, &DuplicateSweepHosting::checkCanDuplicateSweep>(0, true),
    kind<ContendHosting, &ContendHosting::checkCanContend>(0, true),
    kind<CountryWatcherHosting, &CountryWatcherHosting::checkCanWatcher>(0),
    kind<CountryConvoyHosting, &CountryConvoyHosting::checkCanConvoy>(0),
    kind<CountryDevelopAwardHosting, &CountryDevelopAwardHosting::checkCanDevelopAward>(2),
    kind<CountryDevelopHosting, &CountryDevelopHosting::checkCanDevelop>(2),
    kind<CountryDestroyHosting, &CountryDestroyHosting::checkCanDestroy>(2),
    kind<CountryCollectHosting, &CountryCollectHosting::checkCanCountryCollect>(2),
    kind<CountryBanditHosting, &CountryBanditHosting::checkCanCountryBandit>(2),
};

static void showHand(engine::Vec2 position)
{
    if (UiTaskGuidePanel* hand = AiAssistantManager::findHand())
        hand->showHand(position, false);
}

static void hideHand()
{
    if (UiTaskGuidePanel* hand = AiAssistantManager::findHand())
        hand->hideHand();
}

HostingManager::HostingManager() { initialize(); }
HostingManager::~HostingManager() = default;

void HostingManager::purgeInstance()
{
    // The manager goes first, as its kinds point to the tasks that are purged after it.
    Singleton::purgeInstance();
    for (int type = 1; type < kHostingTypes; ++type)
        kKinds[type].purgeInstance();
}

void HostingManager::initialize()
{
    // Row 0 of the table is empty and has nothing to call, so the loops over the types begin at 1.
    for (int type = 1; type < kHostingTypes; ++type)
        kinds[type] = kKinds[type].getInstance();
}

// --- Choosing and running

void HostingManager::enable(int type, bool on)
{
    if (isType(type))
        isEnabled[type] = on;
}

void HostingManager::startHosting(const std::vector<int>& types)
{
    clearHosting();
    for (const int type : types)
        openHosting(type);
    hadTurn = {};
    running = true;
    currentType = kHostingNone;
    gap = 0;
    contest().requestContendCancelChallengeWaiting();
    hosting::closePanels();
}

void HostingManager::stopHosting()
{
    running = false;
    currentType = kHostingNone;
    gap = 0;
    // A cancelled click never runs the call that would hide the hand, so it is hidden here.
    hideHand();
    cancelPendingClick();
    if (UiOnHostingPanel* overlay = UiOnHostingPanel::getInstance())
        overlay->stopHosting();
}

void HostingManager::update(float dt)
{
    if (!running)
        return;
    const bool isInBattle = hosting::isInStage(kBattleStage);
    // Dropped without the ending in runKind(): no panels are closed and no new gap is set, so
    // passBattle() below can take over.
    if (isInBattle && currentType != kHostingNone && !kinds[currentType]->isFighting())
        currentType = kHostingNone; // its next step would close the battle's panels
    // Tested before the task's turn, so that no further step is taken once this panel is up.
    if (isPanelOpen(kUiLoseConnectPanel))
        stopHosting();
    else if (currentType != kHostingNone)
        runKind(dt);
    else if (gap > 0)
        gap -= dt;
    else if (isInBattle) // of no task that runs, and no other can do anything
        gap = hosting::passBattle() ? kStageGap : kIdleGap;
    else if (CommonHosting::findMainUiNode("btn_hosting")) // a stage shows its buttons last
        chooseKind(dt);
}

/// The first that has work. One that had its turn and has work again lets the others go first: what it cannot finish
/// must not keep them waiting.
void HostingManager::chooseKind(float dt)
{
    int chosen = kHostingNone;
    // Goes on while the candidate has already had its turn. If 4 and 7 both have work and 4 went
    // last, 4 is noted first, then replaced by 7, and the loop stops. Next time 7 is marked too,
    // so 4 stays chosen, the marks are cleared, and the two alternate.
    for (int type = 1; type < kHostingTypes && (chosen == kHostingNone || hadTurn[chosen]); ++type) {
        // The check does more than answer: beginAt() writes the target, even in a task that is not
        // chosen in the end.
        const bool isReady = isEnabled[type] && kKinds[type].isReady(dt);
        // A task found without work loses its mark, and so takes its normal place in the order
        // when it has some again.
        hadTurn[type] = hadTurn[type] && isReady;
        if (isReady && (chosen == kHostingNone || !hadTurn[type]))
            chosen = type;
    }
    if (chosen == kHostingNone) {
        gap = kIdleGap;
        return;
    }
    if (hadTurn[chosen])
        hadTurn = {}; // nobody else has work: a new round
    // Comes after the clearing, so that a new round starts with this task alone marked.
    hadTurn[chosen] = true;
    kinds[chosen]->stepDelay = kKinds[chosen].firstDelay;
    kinds[chosen]->status = CommonHosting::kRunning;
    currentType = chosen;
}

void HostingManager::runKind(float dt)
{
    const int type = currentType; // a step may lead to a stop
    CommonHosting& current = *kinds[type];
    current.onHosting(dt);
    if (current.status != CommonHosting::kFinished)
        return;
    if (kKinds[type].closesPanels)
        hosting::closePanels();
    // The task's last delay becomes the pause before the next round; with 0 the next update() asks
    // again.
    gap = current.stepDelay;
    current.status = CommonHosting::kIdle;
    currentType = kHostingNone;
}

// --- Clicks

static void hideBuildingHand()
{
    if (hosting::isInStage(kManorStage))
        Manor::getInstance()->hideBuildingTargetHand();
}

/// What waits for the end of a touch. The script may click before the home city has brought the overlay.
static engine::Node* touchClock()
{
    const UiOnHostingPanel* overlay = UiOnHostingPanel::getInstance();
    return overlay ? overlay->getRootNode() : engine::Director::getInstance()->getRunningScene();
}

void HostingManager::clickLater(engine::Node* clock, std::function<void()> click, float delay)
{
    if (!clock)
        return;
    // Nothing happens until the delay is over; then the action calls click once.
    engine::Action* later = engine::sequence(engine::delay(delay), engine::call(std::move(click)));
    later->setTag(kPendingClickTag);
    clock->runAction(later);
    clickClock = clock;
}

void HostingManager::cancelPendingClick()
{
    // Once the action has run, the click is complete and there is nothing to cancel.
    if (!clickClock || !clickClock->getActionByTag(kPendingClickTag))
        return;
    clickClock->stopActionByTag(kPendingClickTag);
    sendSimulatedTouch(engine::TouchPhase::Cancelled, kClickTouchId, touchPosition); // else its widget stays pressed
}

void HostingManager::simulateClickEvent(engine::Vec2 position, float hold)
{
    hideBuildingHand();
    // Kept for cancelPendingClick(), which has to send its Cancelled where the touch began.
    touchPosition = position;
    sendSimulatedTouch(engine::TouchPhase::Began, kClickTouchId, position);
    showHand(position);
    // Copies the position, as a later click overwrites touchPosition. The converted point serves
    // the log alone; the touch ends where it began.
    const auto release = [position] {
        const engine::Vec2 point = toViewPoint(position);
        engine::log("windowPos(%f,%f)", point.x, point.y);
        sendSimulatedTouch(engine::TouchPhase::Ended, kClickTouchId, position);
        hideHand();
    };
    // A hold of 0 or less falls back to kClickSeconds.
    clickLater(touchClock(), release, hold > 0 ? hold : kClickSeconds);
}

void HostingManager::simulateClickEventOnScreenWithNode(engine::Node* node)
{
    hideBuildingHand();
    // A widget that answers clicks gets its event directly; another node gets a touch at its
    // centre. Null does no more than hide the hand at the building.
    if (auto* widget = dynamic_cast<engine::Widget*>(node); widget && widget->responseWidgetClickEvent())
        simulateWidgetClickEvent(widget);
    else if (node)
        simulateClickEvent(centreOf(node), kClickSeconds);
}

void HostingManager::simulateWidgetClickEvent(engine::Widget* widget)
{
    hideBuildingHand();
    if (!widget)
        return;
    showHand(centreOf(widget));
    // No touch is sent on this way: the widget's own click event is fired after the delay. The
    // widget is also the clock, so the action that holds this raw pointer runs on that very node.
    const auto click = [widget] {
        widget->dispatchWigetClickEvent();
        hideHand();
    };
    clickLater(widget, click, kClickSeconds);
}
