/*
 * Runs the two pages that train and heal soldiers. The mode picks a SoldierWork, from which both
 * take their numbers, texts and requests. bindSoldiers() binds the shared widgets and starts a
 * refresh each second, in which refreshTimer() swaps the countdown with the controls for a new
 * order. setUiType() has to follow onInit(), as it passes the mode on to the bound parts and then
 * redraws. When training or healing starts, the upgrade page redraws while the train page closes
 * its window.
 */
#include "Game/Ui/BuildingPanel/SoldierPages.h"

#include "Game/Protocol/BuildingRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/BuildingPanel/SoldierWork.h"
#include "Game/Ui/BuildingPanel/UiBuildingBarrackPanel.h"
#include "Game/Ui/BuildingPanel/UiBuildingBarrackTrainItem.h"
#include "Game/Ui/BuildingPanel/UiBuildingUpgradeInfoComponent.h"
#include "Game/Ui/MainPanel/CityWork.h"
#include "Game/Ui/Screen.h"

// Looked up at each call, so a new mode takes effect without binding anything again.
const SoldierWork& UiBuildingSoldierPage::getWork() const { return soldierWorkOf(mode); }

int UiBuildingSoldierPage::getCancelText() const { return getWork().cancelText; }

void UiBuildingSoldierPage::bindSoldiers(std::string_view orderNode)
{
    bind(txtCount, "txt_soldier_count");
    bind(countdown, "layout_trainning");
    bind(txtWork, "txt_trainning_desc");
    bind(txtTime, "txt_trainning_left_time");
    bind(barWork, "bar_soldier_trainning");
    barWork->setPercent(0);
    bindPart(order, orderNode);
    // The handlers ask for the work at the click, because the mode is set only after the binding.
    bindClick("btn_trainning_speedup", [this] { openSpeedup(getWork().speedup); });
    bindClick("btn_trainning_cancel", [this] {
        // The request is copied when the question opens. The answer therefore cancels the work
        // that was asked about, even if the mode has changed by then, and doesn't need this page.
        confirm(getCancelText(), [cancel = getWork().requestCancel] {
            beginWait();
            cancel();
        });
    });
    observe(kSecondTick, &UiBuildingSoldierPage::refreshTimer);
}

// Writes the bar and its label together. The upgrade page puts the returned text into its count
// label too.
std::string UiBuildingSoldierPage::showCapacity()
{
    const int held = getWork().held(), capacity = getWork().capacity();
    std::string text = formatted("%d/%d", held, capacity);
    getWidget<engine::LoadingBar>("bar_soldier_capacity")->setPercent(static_cast<float>(percentOf(held, capacity)));
    setText(getWidget<engine::Text>("txt_soldiers_capacity"), text);
    return text;
}

void UiBuildingSoldierPage::refreshTimer()
{
    const SoldierWork& work = getWork();
    const bool isRunning = work.isRunning();
    countdown->setVisible(isRunning);
    // Countdown and order controls exclude each other, so no new order can be given from here
    // while work runs.
    order->setTrainOperateVisible(!isRunning);
    if (!isRunning)
        return;
    setText(txtTime, TimeUtils::formatTime(work.progress().second));
    barWork->setPercent(work.percent());
}

// --- With the upgrade block

void UiBuildingBarrackUpgradePage::onInit()
{
    bindPart(upgrade, "building_upgrade_info", "ui/building/buildingUpgradeInfoBarrackComponent.csb");
    upgrade->setBuildingType(kFirstBarracks);
    bindSoldiers("barrack_train_item");
    observe(kTrainingStarted, &UiBuildingBarrackUpgradePage::normalTrainBegin);
    observe({ kTrainedForGold, kHealingStarted, kHealingCancelled }, &UiBuildingBarrackUpgradePage::refreshUi);
}

void UiBuildingBarrackUpgradePage::setUiType(int uiType)
{
    // The mode is stored first because getWork() reads it, both here and in the redraw.
    mode = uiType;
    getWidget("fnt_soldier_type_normal")->setVisible(mode == kBarracksMode);
    getWidget("fnt_soldier_type_injure")->setVisible(mode == kHospitalMode);
    upgrade->setBuildingType(getWork().buildingType);
    order->setUiType(mode);
    refreshUi();
}

void UiBuildingBarrackUpgradePage::refreshUi()
{
    setText(txtCount, showCapacity());
    upgrade->refreshUi();
    refreshTimer();
    // Written whether or not work runs, while the train page leaves its old text when nothing
    // runs.
    setText(txtWork, getWork().describe());
    order->updateSoldierPage();
}

void UiBuildingBarrackUpgradePage::normalTrainBegin()
{
    constexpr int kTrainSound = 1155;
    playSound(kTrainSound);
    refreshUi();
}

void UiBuildingBarrackUpgradePage::onClickSoldier() { openPanel(&UiBuildingBarrackTrainPanel::setUiType, mode); }

// --- For one order

void UiBuildingBarrackTrainPage::onInit()
{
    bindSoldiers("building_train_info");
    // An ordinary order closes the window once it has begun. Training for gold leaves nothing to
    // wait for, so the window stays open and redraws.
    observe({ kTrainingStarted, kHealingStarted }, popPanel);
    observe(kTrainedForGold, &UiBuildingBarrackTrainPage::goldTrainSuccess);
    observe(kHealingCancelled, &UiBuildingBarrackTrainPage::onRecvHealCancel);
}

void UiBuildingBarrackTrainPage::onShow()
{
    UiBindComponent::onShow();
    refreshTimer();
}

void UiBuildingBarrackTrainPage::onHide()
{
    UiBindComponent::onHide();
    order->onHide();
}

// The question is the one for training in both modes; the request behind it still follows the
// mode.
int UiBuildingBarrackTrainPage::getCancelText() const { return soldierWorkOf(kBarracksMode).cancelText; }

void UiBuildingBarrackTrainPage::setUiType(int uiType)
{
    mode = uiType;
    order->setUiType(mode);
    // Training and healing share one layout: the page stops at frame 0 for the first and at frame
    // 5 for the second.
    gotoFrameAndPause(getWork().frame);
    refreshUi();
}

void UiBuildingBarrackTrainPage::updatePage()
{
    order->updateSoldierPage();
    refreshUi();
}

void UiBuildingBarrackTrainPage::refreshUi()
{
    constexpr int kStars = 3, kLitStars = 2;
    order->refreshUi();
    showCapacity();
    // The wounded are counted in the hospital's mode alone. In the other mode the stars are fixed:
    // 0 and 1 are visible, 2 is hidden.
    if (mode == kHospitalMode)
        setText(getWidget<engine::Text>("txt_total_injure"), getWork().held());
    else
        for (int star = 0; star < kStars; ++star)
            getWidget(formatted("%s_%d", "img_speed_star", star))->setVisible(star < kLitStars);
    if (getWork().isRunning())
        setText(txtWork, getWork().describe());
    refreshTimer();
    // Here the label shows the player's soldiers in either mode, not the "held/capacity" text of
    // the upgrade page.
    setText(txtCount, player().getSoldierCount());
}

void UiBuildingBarrackTrainPage::onRecvHealCancel()
{
    showMessageWarn(kHealingCancelledText);
    // The order part is brought up to date before the page redraws around it.
    updatePage();
}
