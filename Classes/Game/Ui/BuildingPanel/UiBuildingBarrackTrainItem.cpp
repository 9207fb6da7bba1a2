#include "Game/Ui/BuildingPanel/UiBuildingBarrackTrainItem.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Data/Columns.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/SoldierWork.h"
#include "Game/Ui/Common/Resources/UiDynamicResourceItem.h"
#include "Game/Ui/MainPanel/CityWork.h"
#include "Game/Ui/Screen.h"

static constexpr int kFullText = 838;
static constexpr int kNoSoldiersText = 852;
static constexpr int kSpendGoldText = 854;

/// It stands, and the table knows its level.
static bool isInService(int buildingType)
{
    const BuildingEntry building = homeCity().getBuildingEntryByType(buildingType, 0);
    return exists(building) && findConfig<BuildingLevelConfig>(building.type, building.level);
}

const SoldierWork& UiBuildingBarrackTrainItem::getWork() const { return soldierWorkOf(mode); }

void UiBuildingBarrackTrainItem::onInit()
{
    bind(txtCount, "txt_train_current_number");
    bind(txtTime, "txt_consume_time");
    bind(txtPrice, "txt_consume_gold_train");
    bind(orderArea, "node_train_info");
    bindAll(fullTips, { "txt_train_capacity_full_tips_barrack", "txt_train_capacity_full_tips_hospital" });
    bindParts(costLines, { "res_consume_forge", "res_consume_wood", "res_consume_stone", "res_consume_iron" });
    bind(slider, "slider_train_number");
    slider->addEventListener([this](engine::Slider*, engine::Slider::Event event) {
        if (event == engine::Slider::kPercentChanged)
            onSliderValueChanged(slider->getPercent());
    });
    bindStepButton("btn_add", &UiBuildingBarrackTrainItem::tryAddValue);
    bindStepButton("btn_minus", &UiBuildingBarrackTrainItem::tryMinusValue);
    bindClick("btn_train", [this] { order(); });
    bindClick("btn_train_gold", [this] { orderForGold(); });
    observe(kTrainingSpedUp, &UiBuildingBarrackTrainItem::refreshUi);
    applySliderValueChanged();
}

void UiBuildingBarrackTrainItem::bindStepButton(const char* name, void (UiBuildingBarrackTrainItem::*change)())
{
    bindClick(name, [this, change] {
        step = 1;
        (this->*change)();
    });
    bindHold(name, [this, change] {
        (this->*change)();
        ++step;
    });
}

void UiBuildingBarrackTrainItem::onHide() { rememberedCount = count; }

void UiBuildingBarrackTrainItem::setUiType(int uiType)
{
    mode = uiType;
    updateSoldierPage();
}

void UiBuildingBarrackTrainItem::updateSoldierPage()
{
    needsProposal = true;
    refreshUi();
}

void UiBuildingBarrackTrainItem::setTrainOperateVisible(bool visible) { orderArea->setVisible(visible); }

void UiBuildingBarrackTrainItem::refreshUi()
{
    slider->setMaxPercent(100);
    gotoFrameAndPause(getWork().frame);
    setText(getWidget<engine::Text>("txt_action_normal"), gameText(getWork().orderText));
    setText(getWidget<engine::Text>("txt_action_gold"), gameText(getWork().atOnceText));
    if (!isInService(getWork().buildingType))
        return;
    setAllVisible(fullTips, false);
    setAllVisible({ getWidget("node_train_label"), txtCount }, true);
    if (needsProposal)
        mode == kHospitalMode ? tryConfigHealSoliders() : tryConfigTrainSoliders();
    count = std::min(rememberedCount, maximum);
    applySliderValueChanged();
}

// --- The number

void UiBuildingBarrackTrainItem::tryConfigTrainSoliders()
{
    maximum = BuildingUtils::getBarrackMaxTrain();
    propose(getWork().countAffordable(maximum));
}

void UiBuildingBarrackTrainItem::tryConfigHealSoliders()
{
    const int wounded = getWork().held();
    maximum = std::min(BuildingUtils::getBarrackMaxTrain(), wounded);
    propose(std::min(getWork().countAffordable(maximum), wounded));
}

void UiBuildingBarrackTrainItem::propose(int soldiers)
{
    rememberedCount = soldiers;
    needsProposal = false;
}

void UiBuildingBarrackTrainItem::onSliderValueChanged(int percent)
{
    if (isInService(getWork().buildingType))
        count = truncate(static_cast<float>(maximum) * static_cast<float>(percent) / 100);
    applySliderValueChanged();
}

void UiBuildingBarrackTrainItem::tryAddValue() { changeCount(getWork().buildingType, step); }

void UiBuildingBarrackTrainItem::tryMinusValue() { changeCount(kFirstBarracks, -step); }

void UiBuildingBarrackTrainItem::changeCount(int buildingType, int change)
{
    if (std::ranges::any_of(fullTips, &engine::Node::isVisible))
        return showMessageWarn(kFullText);
    if (!isInService(buildingType))
        return;
    count = std::max(0, std::min(count + change, maximum));
    applySliderValueChanged();
}

void UiBuildingBarrackTrainItem::applySliderValueChanged()
{
    slider->setPercent(percentOf(count, maximum));
    if (maximum == 0)
        slider->setMaxPercent(0);
    setText(txtCount, count);
    if (isInService(kFirstBarracks)) {
        const int seconds = getWork().secondsFor(count);
        price = getWork().goldFor(seconds);
        setText(txtTime, TimeUtils::formatTime(seconds));
        setText(txtPrice, price);
    }
    const std::vector<DynamicResourceEntry> cost = getWork().costOf(count);
    for (size_t i = 0; i < costLines.size(); ++i) {
        costLines[i]->setEconomy(cost[i].type, cost[i].param, cost[i].need, false);
        costLines[i]->attachDynamicResGroup(cost);
    }
}

// --- The order

bool UiBuildingBarrackTrainItem::checkEconomy() const
{
    return std::ranges::all_of(getWork().costOf(count), [](const DynamicResourceEntry& cost) {
        return HelperUtils::checkPlayerRes(cost.type, cost.param, cost.need, true);
    });
}

bool UiBuildingBarrackTrainItem::checkGold() const { return player().attributes.gold >= price; }

void UiBuildingBarrackTrainItem::order()
{
    const SoldierWork& work = getWork();
    if (work.isRunning())
        return confirm(work.busyText, [kind = work.speedup] { openSpeedup(kind); });
    if (!checkEconomy())
        return;
    if (count <= 0)
        return showMessageWarn(kNoSoldiersText);
    if (!isInService(kFirstBarracks))
        return;
    beginWait();
    work.request(kQueued, count);
}

void UiBuildingBarrackTrainItem::orderForGold()
{
    if (!checkGold())
        return showMessageWarn(kNoGoldText);
    if (count <= 0)
        return showMessageWarn(kNoSoldiersText);
    confirmGold(kSpendGoldText, [work = &getWork(), soldiers = count] {
        if (!isInService(work->buildingType))
            return;
        beginWait();
        work->request(kAtOnce, soldiers);
    });
}
