/*
 * Holds the daily and the peerage item and points a hand at one of them when the player stays
 * idle. The tick message drives the count, a touch resets it and hides the hand, and refreshHands
 * places the hand where findTarget says. Apart from that, messages about tasks, awards and
 * attributes decide whether the daily item is shown.
 */
#include "Game/Ui/MainPanel/UiTaskGuideComponent.h"

#include "Game/Assistance/HostingManager.h"
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Assistance/TaskGuideManager.h"
#include "Game/Data/Features.h"
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/NationMessages.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Ui/MainPanel/UiPeerageTaskGuideItem.h"
#include "Game/Ui/MainPanel/UiRecommanAndDailyTaskGuideItem.h"
#include "Game/Ui/Screen.h"

static constexpr int kPatience = 10; // ticks
static constexpr float kHandAbove = 30;

static bool isFeatureOpen() { return player().isGuideOpen(kDailyTaskFeature, false); }

void UiTaskGuideComponent::onInit()
{
    bindPart(hand, "task_guide_hand", "ui/mainPanel/taskGuideHand.csb");
    hand->hide();
    bindPart(dailyItem, "node_daily_task_guide_item");
    bindPart(peerageItem, "node_peerage_task_guide_item");
    observe(kScreenTouched, &UiTaskGuideComponent::onTouchAnywhere);
    observe(kSecondTick, &UiTaskGuideComponent::onSecond);
    observe({ kPeerageRaised, kDailyBoxAwarded, kPlayerAttributesChanged, kDailyBoxesArrived },
        &UiTaskGuideComponent::onDailyTasksChanged);
    refreshDailyTaskComponent();
}

void UiTaskGuideComponent::showDailyTaskGuide(bool show)
{
    if (show)
        dailyItem->show();
    else
        dailyItem->hide();
}

void UiTaskGuideComponent::refreshDailyTaskComponent()
{
    const TaskProcessor* tasks = TaskProcessor::sharedTaskProcessor();
    // A box count of 0 also hides the item, since 0 >= 0. Outside the manor stage an item that
    // isn't to be hidden keeps its state.
    if (!isFeatureOpen() || tasks->getDailyAwardBoxRecieveCount() >= tasks->dailyBoxes.count)
        showDailyTaskGuide(false);
    else if (GameManager::getInstance()->isInStage(kManorStage))
        showDailyTaskGuide(true);
}

// --- The hand

void UiTaskGuideComponent::onTouchAnywhere()
{
    ticks = 0;
    hideHand();
}

void UiTaskGuideComponent::onSecond()
{
    // The first ten ticks return with 0 to 9; the eleventh finds 10, tries to show the hand and
    // starts over.
    if (ticks++ < kPatience)
        return;
    refreshHands();
    ticks = 0;
}

void UiTaskGuideComponent::hideHand()
{
    hand->gotoFrameAndPause(0);
    hand->hide();
}

// A waiting award comes first, the daily one before the peerage one; failing that, the visible
// daily item is taken. A peerage task without an award is never pointed at.
engine::Node* UiTaskGuideComponent::findTarget() const
{
    engine::Node* daily = dailyItem->getBoundNode();
    if (dailyItem->getStatus() == TaskGuideItem::kAwardReady && daily->isVisible())
        return daily;
    if (peerageItem->getStatus() == TaskGuideItem::kAwardReady && peerageItem->getBoundNode()->isVisible())
        return peerageItem->getBoundNode();
    return daily->isVisible() ? daily : nullptr;
}

void UiTaskGuideComponent::refreshHands()
{
    if (!isFeatureOpen() || HostingManager::getInstance()->isRunning() || TaskGuideManager::getInstance()->isGuiding()
        || NewGuideManager::sharedNewGuideManager()->isInGuide())
        return;
    // Hidden before the search, so no old hand stays when there is no target.
    hideHand();
    const engine::Node* target = findTarget();
    if (!target)
        return;
    hand->show();
    hand->getBoundNode()->setPositionY(target->getPositionY() + kHandAbove);
    hand->playUiAnimation("animation0", true);
}
