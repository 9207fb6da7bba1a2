/*
 * Shows the awards of the points activity as a row in a scroll view, with a progress bar, the
 * player's points and the dates. onShow() registers for the answer before it sends the request;
 * each answer leads to refreshIntegrationInfo(), which either redraws everything through
 * updateUi() or warns and closes. Items are made on the first pass and found again by name on
 * later ones. isLaidOut limits the sizing and centring of the row to the first pass after binding.
 */
#include "Game/Ui/InteralAwardPanel/UiInteralAwardPanel.h"

#include "Game/Data/ActivityTables.h"
#include "Game/Protocol/IntegrationProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/InteralAwardPanel/Kinds.h"
#include "Game/Ui/InteralAwardPanel/UiInteralAwardItem.h"
#include "Game/Ui/Screen.h"

#include <ctime>

static const RegisterUi<UiInteralAwardPanel> kRegistration(kUiInteralAwardPanel);

static constexpr int kEndedText = 1544;
static constexpr int kShownGroup = 1;
static constexpr int kAwardWidth = 217;
static constexpr float kAwardBottom = 13;
static constexpr float kBarRim = 6;
static constexpr int kAboveAll = 9999;

static IntegrationProcessor& activity() { return *IntegrationProcessor::sharedIntegrationProcessor(); }

// Taking the array by reference keeps its length N in the type, which a plain pointer would lose.
template <size_t N> static std::time_t timeOf(const char (&field)[N])
{
    return TimeUtils::parseTimeString(std::string(engine::fieldText(field)).c_str());
}

// Gives an empty text when the time cannot be converted, in the local time zone of the device.
static std::string dateOf(std::time_t time)
{
    std::tm local {};
    char text[32];
    return localtime_r(&time, &local) && std::strftime(text, sizeof(text), "%Y/%m/%d", &local) ? text : "";
}

void UiInteralAwardPanel::bindMembers()
{
    bindClose();
    bind(scroll, "scrollview");
    isLaidOut = false;
}

void UiInteralAwardPanel::onShow()
{
    observeAnswer(kIntegrationArrived, &UiInteralAwardPanel::refreshIntegrationInfo);
    activity().requestIntegrationInfo();
    beginWait();
}

void UiInteralAwardPanel::refreshIntegrationInfo()
{
    if (activity().isActivityTime())
        return updateUi();
    showMessageWarn(kEndedText);
    closeWithAniamtionIfPosssible();
}

void UiInteralAwardPanel::updateUi()
{
    // shown counts the awards that pass the filter, not the ids, so gaps in the table leave no
    // gaps in the row. The third one shown is awardItem_2 and stands at 217 * 2 = 434.
    int shown = 0, reached = 0, lastReached = 0;
    for (int id = 1; id <= allConfigs<IntegrationAwardConfig>().size(); ++id) {
        const auto* award = findConfig<IntegrationAwardConfig>(id);
        if (!award || award->group != kShownGroup)
            continue;
        const std::string name = formatted("awardItem_%d", shown);
        auto* item = scroll->find<UiInteralAwardItem>(name);
        if (!item) {
            item = makeComponent<UiInteralAwardItem>();
            item->setName(name);
            item->getRootNode()->setPosition(static_cast<float>(kAwardWidth * shown), kAwardBottom);
            scroll->addChild(item);
        }
        item->loadData(*award);
        if (player().getCounter(kCounterPoints) >= award->score) {
            ++reached;
            lastReached = shown;
        }
        ++shown;
    }
    // A later answer leaves the row where the player scrolled it. The inner width has to be set
    // before centring, because centerPosition() computes its range from it.
    if (!std::exchange(isLaidOut, true)) {
        scroll->setInnerContainerSize(
            { static_cast<float>(kAwardWidth * shown), scroll->getInnerContainerSize().height });
        centerPosition(kAwardWidth * lastReached, true);
    }
    showBar(shown, reached);
    setText(getWidget<engine::Text>("txtTodayScore"), player().getCounter(kCounterPointsToday));
    setText(getWidget<engine::Text>("txtTotalScore"), player().getCounter(kCounterPoints));
    showDates();
}

// The bar fills by the number of awards reached, not by points, as the awards stand at even
// distances whatever their scores. Ten awards make a rim of 2170 and a bar of 2164; the lower
// bound of 0 matters when there are none.
void UiInteralAwardPanel::showBar(int awards, int reached)
{
    const auto width = static_cast<float>(kAwardWidth * awards);
    auto* bar = getWidget<engine::LoadingBar>("bar_progress_receive");
    engine::Node* rim = getWidget("bar_progress_bg");
    bar->setContentSize({ std::max(0.0f, width - kBarRim), std::trunc(bar->getContentSize().height) });
    bar->setPercent(static_cast<float>(percentOf(reached, awards)));
    rim->setContentSize({ width, std::trunc(rim->getContentSize().height) });
    rim->setLocalZOrder(kAboveAll);
}

/// Points are earned until the day before the end, and claimed until the end.
void UiInteralAwardPanel::showDates()
{
    const std::string first = dateOf(timeOf(activity().integration.startTime));
    const std::time_t end = timeOf(activity().integration.endTime);
    setText(getWidget<engine::Text>("txtActivityTime"), formatted("%s - %s", first, dateOf(end - kDay)));
    setText(getWidget<engine::Text>("txtActivityReceiveTime"), formatted("%s - %s", first, dateOf(end)));
}

void UiInteralAwardPanel::centerPosition(int x, bool immediately)
{
    if (!getRootNode())
        return;
    const float view = scroll->getContentSize().width;
    const float range = scroll->getInnerContainerSize().width - view;
    // With a view of 800 and a row of 2170 the range is 1370, so x = 1085 gives (1085 - 400) * 100
    // / 1370 = 50 percent. Places near either end are clamped to 0 or 100, and a row that fits the
    // view stays at 0, which also avoids dividing by zero.
    const float percent = range > 0 ? std::clamp((static_cast<float>(x) - view / 2) * 100 / range, 0.0f, 100.0f) : 0;
    if (immediately)
        scroll->jumpToHorizontalPercent(percent);
    else
        scroll->scrollToHorizontalPercent(percent, 1);
}
