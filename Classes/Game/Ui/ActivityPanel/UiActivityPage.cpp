/*
 * Gives activity pages their description, countdown and scrolling list. A list page binds its list
 * in one of two ways; clearUi then saves the scroll position and empties it, and presentList,
 * called after refilling, restores that position or slides the rows in.
 */
#include "Game/Ui/ActivityPanel/UiActivityPage.h"

#include "Game/Framework/User.h"
#include "Game/Protocol/ActivitySteps.h"
#include "Game/Ui/Screen.h"

static constexpr float kSlideSeconds = 0.4f;
static constexpr float kSlideStep = 0.12f;

void slideRowsIn(engine::ListView* list)
{
    list->jumpToTop();
    HelperUtils::playListEnterAnimation(list, kSlideSeconds, kSlideStep);
}

void UiActivityPage::showDescription(RichTextEx* label, int type)
{
    // Table ids lie one above the types: type 4 reads row 5.
    if (const auto* row = findConfig<NewActivityTypeConfig>(type + 1))
        label->setText(row->content);
}

void UiActivityPage::bindCountdown(int type)
{
    timedType = type;
    bind(txtLeftTime, "txt_left_time");
    bind(txtLeftTimeValue, "txt_left_time_value");
    observe(kSecondTick, &UiActivityPage::refreshTimer);
}

void UiActivityPage::refreshTimer()
{
    if (!txtLeftTime)
        return;
    const ActivityGroup& slot = heldActivities().groups[timedType];
    const int now = serverNow();
    // With an end of 100, second 100 still shows zero left and 101 hides the label.
    const bool isRunning = slot.startTime < now && now <= slot.endTime;
    txtLeftTime->setVisible(isRunning);
    if (isRunning)
        setText(txtLeftTimeValue, TimeUtils::formatTime(slot.endTime - now));
}

void UiActivityListPage::bindPlainList(std::string_view name)
{
    bind(list, name);
    list->removeAllItems();
    HelperUtils::enableListViewScrollBar(list);
}

void UiActivityListPage::useRecycler(UiListViewAutoCache* rows)
{
    recycler = rows;
    // Both ways of binding set the list, which the methods below use without a check.
    list = rows->getListView();
}

void UiActivityListPage::clearUi()
{
    const float range = list->getInnerContainerSize().height - list->getContentSize().height;
    // Measured before emptying. An inner height of 1000 in a view of 400, scrolled by 150, gives
    // 150 / 600, or 25 percent; a list that fits gives 0.
    scrollPercent = range > 0 ? std::clamp(HelperUtils::getListViewPositionToTop(list).y / range, 0.0f, 1.0f) * 100 : 0;
    if (recycler)
        recycler->setCountFromTop(0);
    else
        list->removeAllItems();
}

void UiActivityListPage::presentList(bool animate)
{
    if (animate)
        slideRowsIn(list);
    else
        list->jumpToVerticalPercent(scrollPercent);
}
