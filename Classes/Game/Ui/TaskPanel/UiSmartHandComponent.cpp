/*
 * Runs a one-line hint that takes turns through the player's open peerage tasks. The second tick
 * leads to buildActionList, which collects the actions, switches the hint on or off, and starts
 * the turn anew when their number has changed. A repeating action moves on to the next entry, and
 * a tap opens the help or panel for the one shown. These paths share actions and currentIndex,
 * which getCurrent checks before use. Closing takes two taps and stores the time, which holds back
 * rebuilding for a configured rest.
 */
#include "Game/Ui/TaskPanel/UiSmartHandComponent.h"

#include "Game/Assistance/TaskGuideManager.h"
#include "Game/Data/Figure.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/CountryWarHelpPanel/UiCountryWarHelpPanel.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/TaskPanel/UiSmartHandHelpPanel.h"
#include "Game/World/CountryManager.h"
#include "engine/action/Action.h"
#include "engine/store/Settings.h"

static constexpr const char* kCloseTimeKey = "SMART_HAND_ITEM_CLOSE_TIME";
static constexpr int kLineFormat = 398;
static constexpr int kPauseValue = 7; // among the client's init values: seconds of rest after it was switched off
static constexpr int kBuildSeconds = 12;
static constexpr float kTurnSeconds = 10;
static constexpr int kConvoyEntries = 3; // its time is short, so it comes more often

static constexpr int kFirstWarTask = 14; // a peerage task's type
// Indexed by task type minus kFirstWarTask, so the order matters: type 16 gives index 2,
// kSmartGather.
static constexpr smart_hand_action_type kActionOfTask[] = { kSmartDispatch, kSmartTransfer, kSmartGather, kSmartBandit,
    kSmartDevelop, kSmartCapture, kSmartGarrison, kSmartConvoy };

using Pair = std::pair<int, int>;
using Help = UiCountryWarHelpPanel;
// From a guide's id to the action it carries out; 3009 and 3010 both stand for kSmartDispatch.
static constexpr Pair kActionOfGuide[]
    = { { 3000, kSmartDevelop }, { 3001, kSmartConvoy }, { 3002, kSmartGarrison }, { 3004, kSmartGather },
          { 3005, kSmartBandit }, { 3009, kSmartDispatch }, { 3010, kSmartDispatch }, { 3011, kSmartCapture } };
static constexpr Pair kTabOfAction[] = { { kSmartGarrison, Help::kDefend }, { kSmartDevelop, Help::kDevelop },
    { kSmartGather, Help::kGather }, { kSmartBandit, Help::kBandit }, { kSmartDispatch, Help::kDispatch },
    { kSmartCapture, Help::kAttack }, { kSmartTransfer, Help::kTransfer } };
static constexpr Pair kHelpSetOfAction[] = { { kSmartBarbarian, 9 }, { 11, 8 }, { 12, 7 } };

// Gives the value of the first pair with this key, or nothing, which lets triggerGuide try one
// table after the other.
static std::optional<int> lookUp(std::span<const Pair> table, int key)
{
    const auto found = std::ranges::find(table, key, &Pair::first);
    return found == table.end() ? std::nullopt : std::optional(found->second);
}

static bool isConvoyTime() { return CountryManager::getInstance()->isInConvoyTime(); }

static std::vector<SmartHandAction> listOpenActions()
{
    std::vector<SmartHandAction> open;
    for (const auto* task : nations().getPeerageTasks(player().attributes.peerage)) {
        const int state = nations().isPeerageTaskFinished(task->id), place = task->taskType - kFirstWarTask;
        // Leaves out tasks already met or finished, and types outside 14 to 21, which have no
        // action in the table.
        if (state >= kPeerageTaskMet || place < 0 || place >= std::ssize(kActionOfTask))
            continue;
        const int type = kActionOfTask[place];
        // An action also drops out when its trigger limit is reached, and a convoy whenever its
        // time is not running.
        if (SmartHandManager::getInstance()->reachMaxTriggerTimes(type) || (type == kSmartConvoy && !isConvoyTime()))
            continue;
        open.insert(open.end(), type == kSmartConvoy ? kConvoyEntries : 1, { .text = task->name, .type = type });
    }
    // By place in the growing list: once a convoy is met, the same one is met at each further place.
    for (size_t place = 0, count = open.size(); place < count; ++place)
        if (open[place].type == kSmartConvoy)
            open.insert(open.begin(), SmartHandAction(open[place]));
    // With a task A followed by three convoy entries C, count stays 4 and places 1 to 3 each put a
    // C in front, which gives C C C A C C C.
    return open;
}

void UiSmartHandComponent::onInit()
{
    bind(nodeInfo, "node_info");
    bindRichText(txtDetail, "txt_detail");
    bind(imgCloseTips, "img_close_tips");
    // The opacity also serves as state: onClickedClose takes 255 to mean that the tip has been
    // shown.
    imgCloseTips->setOpacity(0);
    bindClick("layout_touch", [this] { triggerGuide(); }, kNoSound);
    bindClick(layoutClose, "layout_close", [this] { onClickedClose(); }, kNoSound);

    // Runs for as long as the node does; tryGuideNextItem itself skips the turn while the hint is
    // off.
    boundNode->runAction(engine::repeatForever(
        engine::sequence(engine::delay(kTurnSeconds), engine::call([this] { tryGuideNextItem(); }))));
    observe(kSecondTick, &UiSmartHandComponent::refreshTimer);
    observe(kTaskGuideStepped, &UiSmartHandComponent::onGuideStepped);
    // powerOffGuide does nothing when the hint is already off, so the flag is raised first to make
    // it disable the close area and play its animation.
    isPowered = true;
    powerOffGuide();
}

void UiSmartHandComponent::powerOnGuide()
{
    // The exchange sets the flag and returns its former value, so the calls from repeated rebuilds
    // don't start the animation again.
    if (std::exchange(isPowered, true))
        return;
    layoutClose->setEnabled(true);
    playUiAnimation("animation_poweron", false);
}

void UiSmartHandComponent::powerOffGuide()
{
    if (!std::exchange(isPowered, false))
        return;
    layoutClose->setEnabled(false);
    playUiAnimation("animation_poweroff", false);
}

void UiSmartHandComponent::refreshTimer()
{
    const int64_t time = serverNow();
    // Two waits must be over: 12 seconds since the last build and the configured rest since the
    // hint was closed. lastBuildTime starts at -1, so the first of them doesn't delay the first
    // build.
    if (time - lastBuildTime < kBuildSeconds
        || time - engine::settings::getInt(kCloseTimeKey) < Figure::getInstance()->getClientInitValue(kPauseValue))
        return;
    lastBuildTime = serverNow();
    buildActionList();
}

void UiSmartHandComponent::buildActionList()
{
    std::vector<SmartHandAction> open = listOpenActions();
    if (open.empty())
        powerOffGuide();
    else
        powerOnGuide();
    if (open.size() == actions.size())
        return;
    actions = std::move(open);
    // From -1 the next step lands on entry 0, so a new list starts at its beginning.
    currentIndex = -1;
    tryGuideNextItem();
}

void UiSmartHandComponent::onGuideStepped(const TaskGuideStep& done)
{
    static constexpr int kCountedStep = 2;
    // Only step 2 of a guide listed in kActionOfGuide counts as one use of its action; other steps
    // and guides are ignored.
    if (const std::optional<int> type = lookUp(kActionOfGuide, done.guideId); type && done.step == kCountedStep)
        SmartHandManager::getInstance()->increaseTriggerTimes(*type);
}

void UiSmartHandComponent::tryGuideNextItem()
{
    static constexpr float kAbove = 64, kBelow = -20, kInPlace = 13;
    if (!isPowered)
        return;
    // With three actions the index runs 0, 1, 2, 0. An empty list also gives 0, for which
    // getCurrent returns null.
    currentIndex = currentIndex + 1 < std::ssize(actions) ? currentIndex + 1 : 0;
    // Only x is taken from the node; the heights are fixed, so a slide that is cut short doesn't
    // shift the line for good.
    const float x = nodeInfo->getPosition().x;
    const auto slideTo
        = [x](float y) { return engine::parallel(engine::moveTo(0.15f, { x, y }), engine::fadeIn(0.3f)); };
    nodeInfo->stopAllActions();
    // The old line slides up to 64, then the node jumps to -20, takes the new text there and
    // slides up to rest at 13.
    nodeInfo->runAction(engine::sequence(
        slideTo(kAbove), engine::place({ x, kBelow }), engine::call([this] { buildUi(); }), slideTo(kInPlace)));
}

const SmartHandAction* UiSmartHandComponent::getCurrent() const
{
    return currentIndex >= 0 && currentIndex < std::ssize(actions) ? &actions[currentIndex] : nullptr;
}

void UiSmartHandComponent::buildUi()
{
    if (const SmartHandAction* action = getCurrent())
        txtDetail->setText(formatText(kLineFormat, action->text));
}

void UiSmartHandComponent::triggerGuide()
{
    const SmartHandAction* action = getCurrent();
    if (!action)
        return;
    // The first match decides: a tab of the war help, then a set of the small help panel, then the
    // message for actions without help. The convoy opens its own panel instead, provided its time
    // still runs and checkConvoy agrees.
    if (const std::optional<int> tab = lookUp(kTabOfAction, action->type))
        openPanel(&UiCountryWarHelpPanel::setHelpType, *tab);
    else if (const std::optional<int> set = lookUp(kHelpSetOfAction, action->type))
        openPanel(&UiSmartHandHelpPanel::loadData, *set);
    else if (action->type != kSmartConvoy)
        post(kSmartHandTapped);
    else if (SmartHandAction convoy; isConvoyTime() && SmartHandManager::getInstance()->checkConvoy(convoy))
        openPanel(kUiConvoyGroupPanel);
}

/// The first tap only tells what a second one will do.
void UiSmartHandComponent::onClickedClose()
{
    static constexpr float kFadeSeconds = 0.2f, kTipSeconds = 2;
    // Full opacity lasts about two seconds after the tip has faded in; a tap after that only shows
    // the tip again.
    if (imgCloseTips->getOpacity() == 255) {
        // Kept in the settings, so the rest goes on after a restart; refreshTimer compares it with
        // the server's time.
        engine::settings::setInt(kCloseTimeKey, serverNow());
        engine::settings::flush();
        return powerOffGuide();
    }
    // The close area is away until the tip has faded in, so a quick double tap can't close the
    // hint before the tip is seen.
    layoutClose->setVisible(false);
    imgCloseTips->stopAllActions();
    imgCloseTips->runAction(
        engine::sequence(engine::fadeIn(kFadeSeconds), engine::call([this] { layoutClose->setVisible(true); }),
            engine::delay(kTipSeconds), engine::fadeOut(kFadeSeconds)));
}
