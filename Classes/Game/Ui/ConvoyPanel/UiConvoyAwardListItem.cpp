/*
 * Draws one convoy as a list row and keeps its clock moving. updateListItemInfo stores a copy of
 * the convoy and draws everything from it; after that the second tick redraws just the clock.
 * showClock switches the row between two states: on the way, with time, bar and the go button, or
 * finished, with the button that requests the award.
 */
#include "Game/Ui/ConvoyPanel/UiConvoyAwardListItem.h"

#include "Game/Data/AwardTables.h"
#include "Game/Ui/ConvoyPanel/ConvoyWords.h"
#include "Game/Ui/ConvoyPanel/UiConvoyGroupRoberListPanel.h"
#include "Game/Ui/CountryWarPanel/MapFocus.h"

#include <cmath>

void UiConvoyAwardListItem::onInit()
{
    bindParts(portraits, "node_player_%d");
    bindAll(imgYields, "img_convoy_award_type_%d");
    bind(imgRunning, "img_time_process");
    bind(txtTime, "txt_time");
    bind(barTime, "progress_time");
    bindClick(btnGet, "btn_get", [this] {
        convoys().requestConvoyAward(convoy.ownerId);
        beginWait();
    });
    bindClick(btnGo, "btn_go", [this] { goToConvoy(); });
    for (const char* name : { "btn_rob", "layout_rob" })
        bindClick(name, [this] { openPanel(&UiConvoyGroupRoberListPanel::updatePanelByConvoyId, convoy.convoyId); });
    autoToRootSize();
    observe(kSecondTick, &UiConvoyAwardListItem::refreshTimer);
}

void UiConvoyAwardListItem::updateListItemInfo(const ConvoyInfo& shown)
{
    convoy = shown;
    const ConvoyTaskConfig* task = findConvoyTask(convoy.task);
    showFrame(getWidget<engine::ImageView>("img_icon"), task ? task->icon : "");
    setText(getWidget<engine::Text>("txt_city"), convoyRoute(convoy.startCity, convoy.targetCity));
    setText(getWidget<engine::Text>("txt_rob_times"), convoy.robTimes);
    setText(getWidget<engine::Text>("txt_rob_count"), convoyCargo(convoy.remaining));
    setText(getWidget<engine::Text>("txt_lvl"), convoy.level);
    const ConvoyClock clock = convoyClock(convoy);
    showClock(clock, serverNow() < clock.endTime);
    showYield();
    showConvoyMembers(portraits, convoy.members, OwnMark::Icon);
}

void UiConvoyAwardListItem::showYield()
{
    // Without a yield the task is not looked up either, so the texts become empty and both icons
    // hide together.
    const std::optional<ConvoyYield> yield = convoyYield(convoy);
    const ConvoyTaskConfig* task = yield ? findConvoyTask(convoy.task) : nullptr;
    const MoneyConfig* cargo
        = task ? HelperUtils::getMoneyConfigByEconomyType(task->awardType, task->awardParam) : nullptr;
    setText(getWidget<engine::Text>("txt_award_type_value_0"), yield ? shortAmount(yield->amount) : "");
    setText(getWidget<engine::Text>("txt_award_type_value_1"), yield ? std::to_string(yield->merit) : "");
    setText(getWidget<engine::Text>("txt_rob_res_name"), cargo ? cargo->moneyname : "");
    setAllVisible(imgYields, task != nullptr);
    if (task)
        showYieldIcons(imgYields, *task);
}

/// The row stands while the convoy is robbed.
void UiConvoyAwardListItem::refreshTimer()
{
    // The row holds a copy, so a robbery that began after it was filled can show up in the map's
    // movement first. Either sign freezes the clock and the buttons as they are.
    const ConvoyMovement* movement = findMovement(convoy);
    if (convoy.ownerId < 0 || convoy.isRobbed == 1 || (movement && movement->isRobbed == 1))
        return;
    const ConvoyClock clock = convoyClock(convoy);
    showClock(clock, serverNow() < clock.endTime && convoy.isRobbed == 0);
}

void UiConvoyAwardListItem::showClock(const ConvoyClock& clock, bool isRunning)
{
    // Exactly one of the go and get buttons is visible. With an end time of 500 the convoy still
    // runs at 499, and at 500 the get button takes over.
    setAllVisible({ imgRunning, btnGo }, isRunning);
    btnGet->setVisible(!isRunning);
    if (!isRunning)
        return;
    setText(txtTime, TimeUtils::formatTime(clock.secondsLeft(serverNow())));
    // Rounded up, so 41.2 percent shows as 42.
    barTime->setPercent(static_cast<float>(std::ceil(clock.percent(serverNow()))));
}

void UiConvoyAwardListItem::goToConvoy() const
{
    // Copied before the panels are popped, so that nothing of this row is read after its own panel
    // has gone.
    const int convoyId = convoy.convoyId;
    popPanel();
    popPanel(); // the one that led here
    focusConvoy(convoyId);
}
