/*
 * Shows what the next level of a building gives, needs and costs, and sends the upgrade in one of
 * three ways: queued, at once for gold, or free. setEntryIndex picks the building and refreshUi
 * redraws it, also when one of the messages observed in onShow arrives. Each redraw of a level
 * leaves conditions and price behind, and the button handlers rely on them. A redraw that finds
 * the building already upgrading closes the panel. Requests carry the buildingId, not the place in
 * the list.
 */
#include "Game/Ui/BuildingPanel/UiBuildingsUpgradePanel.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Data/Figure.h"
#include "Game/Manor/ManorWork.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/UiBuildingConditionComponent.h"
#include "Game/Ui/BuildingPanel/UiBuildingInfoComponent.h"
#include "Game/Ui/Common/Resources/UiResourcePropPanel.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiBuildingsUpgradePanel> kRegistration(kUiBuildingsUpgradePanel);

static constexpr int kTooLittleGoldText = 808;
static constexpr int kSpendGoldText = 1016;

void UiBuildingsUpgradePanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .sheets = { kBuildingsSheet } });
}

void UiBuildingsUpgradePanel::bindMembers()
{
    bindClose();
    bindPart(header, "builidng_info_component");
    bindAll(rows, "node_upgrade_effect_%d");
    bindAll(titles, "txt_building_effect_title_%d");
    bindAll(currentValues, "txt_building_current_effect_%d");
    bindAll(nextValues, "txt_building_next_effect_%d");
    bind(list, "list_view");
    list->setScrollBarAutoHideEnabled(false);
    bindClick(btnUpgrade, "btn_upgrade", [this] { queueUpgrade(); });
    bindClick(btnImmediate, "btn_upgrade_immediate", [this] {
        if (conditions.requireAllButQueue())
            tryQuickUpgrade();
    });
    bindClick(btnFree, "btn_upgrade_free", [this] { upgradeForFree(); });
    bindClick(btnTrain, "btn_train_soldiers", popPanel); // the barracks lie below
    bind(nodeLevelMax, "node_level_max");
    setAllVisible({ btnFree, btnTrain, nodeLevelMax }, false);
    // Binding starts the panel without a building and overwrites an index given earlier, so
    // setEntryIndex belongs after it.
    entryIndex = -1;
    price = 0;
}

void UiBuildingsUpgradePanel::onShow()
{
    observe({ kWorksChanged, kBuildingChanged, kResourcePropsClosed, kEconomyChanged },
        &UiBuildingsUpgradePanel::refreshUi);
    refreshUi();
}

void UiBuildingsUpgradePanel::setEntryIndex(int index)
{
    entryIndex = index;
    refreshUi();
}

BuildingEntry UiBuildingsUpgradePanel::getBuilding() const { return homeCity().getBuildingEntryByIdx(entryIndex); }

void UiBuildingsUpgradePanel::refreshUi()
{
    // Without a root node there are no widgets to fill; setEntryIndex has kept the index all the
    // same.
    if (!getRootNode())
        return;
    const BuildingEntry building = getBuilding();
    // Once the upgrade runs there is nothing left to choose here, whether it was begun from this
    // panel or elsewhere.
    if (building.isUpgrading == 1)
        return popPanel();
    list->removeAllItems();
    // Emptied before the early returns, so that the handlers do not test the needs of a building
    // shown before.
    conditions = {};
    if (!exists(building))
        return;
    btnUpgrade->setVisible(true);
    btnImmediate->setVisible(building.isUpgrading == 0);
    header->setBuildingType(building.type, 0);
    const auto* type = findConfig<BuildingTypeConfig>(building.type);
    btnTrain->setVisible(type && BuildingUtils::isBarrackBuilding(building.type));
    if (!type)
        return;
    setText(getWidget<engine::BitmapText>("fnt_title"), spacedTitle(type->name));
    // All rows are hidden first, and showValues turns on just those that it fills.
    setAllVisible(rows, false);
    if (const auto* level = findConfig<BuildingLevelConfig>(building.type, building.level))
        showLevel(*level);
}

/// An upgrade that is not free and costs nothing: a constant of the tables is wrong.
static void reportMissingPrice()
{
    HelperUtils::reportCustomErrorToBugly("upgrade consume error!!!",
        formatted("playerId = %d, nBuildFree = %d , init_value_type_build_gold = %d", player().role.playerId,
            manorwork::freeSeconds(), Figure::getInstance()->getInitValue(init_value_type_build_gold)));
}

void UiBuildingsUpgradePanel::showLevel(const BuildingLevelConfig& level)
{
    // The row of the present level holds the time and the needs of the step to the next one.
    const int seconds = BuildingUtils::calculateUpgradeRealTime(level.type, level.level);
    price = BuildingUtils::calculateBuildingLeveQuickGold(seconds);
    setText(getWidget<engine::Text>("txt_consume_quick_gold"), price);
    showValues(level);

    const bool isHighest = !findConfig<BuildingLevelConfig>(level.type, level.level + 1);
    nodeLevelMax->setVisible(isHighest);
    // conditions stays empty here, as refreshUi left it, so the buttons that would test it have to
    // go.
    if (isHighest)
        return setAllVisible({ btnUpgrade, btnImmediate, btnFree }, false);
    conditions = Conditions::ofUpgrade(level);
    showConditions(list, conditions);
    // The limit itself still counts as free: with freeSeconds at 300, an upgrade of 300 seconds is
    // free and one of 301 is not.
    const bool isFree = seconds <= manorwork::freeSeconds();
    if (price == 0 && !isFree)
        reportMissingPrice();
    btnFree->setVisible(isFree);
    setText(getWidget<engine::Text>("txt_real_time"), TimeUtils::formatTime(seconds));
    setText(getWidget<engine::Text>("txt_origin_time"), TimeUtils::formatTime(level.consumeTime));
}

void UiBuildingsUpgradePanel::showValues(const BuildingLevelConfig& level)
{
    int row = 0;
    // fill gets the three texts of the next unused row, the type and level, and then the slots, if
    // there are some. Rows close up without gaps: strength, one effect and a product take rows 0
    // to 2, and row 3 stays hidden. Strength, two effects and a product make four at most, which
    // is kRows; a further addRow needs a larger kRows and a row in the layout.
    const auto addRow = [&](auto fill, auto... slots) {
        fill(titles[row], currentValues[row], nextValues[row], level.type, level.level, slots...);
        rows[row++]->setVisible(true);
    };
    addRow(BuildingUtils::setBuildingEffectUpgradeStrength);
    for (const int slot : { 0, 1 })
        if (findConfig<BuildingEffectConfig>(level.effectType[slot]))
            addRow(BuildingUtils::setBuildingEffectUpgradeValue, slot, slot);
    if (level.produceType != 0)
        addRow(BuildingUtils::setBuildingEffectUpgradeProduce);
}

static void requestLevelUp(int buildingId, int how)
{
    beginWait();
    homeCity().requestBuildingLevelUp(buildingId, how);
}

void UiBuildingsUpgradePanel::queueUpgrade()
{
    const BuildingEntry building = getBuilding();
    // This way alone asks for the queue too; the paid and the free one call requireAllButQueue.
    if (!conditions.requireAll() || !exists(building))
        return;
    requestLevelUp(building.buildingId, kQueued);
    popPanel();
    popPanel(); // the building's window too: the countdown runs in the city
}

void UiBuildingsUpgradePanel::tryQuickUpgrade()
{
    // Tests the gold but not the conditions, which callers must check first. The price is that of
    // the last redraw, and the captured id keeps the answer tied to this building even if
    // entryIndex changes meanwhile.
    if (const BuildingEntry building = getBuilding(); requireGold(price, kTooLittleGoldText) && exists(building))
        confirmGold(kSpendGoldText, [id = building.buildingId] { requestLevelUp(id, kAtOnce); });
}

void UiBuildingsUpgradePanel::upgradeForFree()
{
    const BuildingEntry building = getBuilding();
    if (!conditions.requireAllButQueue() || !exists(building))
        return;
    // A redraw would have closed the panel in this state, so this catches an upgrade that began
    // after the last one.
    if (building.isUpgrading == 1)
        manorwork::finishUpgradeForFree(building.buildingId);
    else if (building.isUpgrading == 0) {
        refreshUi(); // what made it free may have ended since the window opened
        // The redraw has worked out the price anew: at 0 the request goes out without a question,
        // otherwise the player passes the gold check and confirms.
        price == 0 ? requestLevelUp(building.buildingId, kAtOnce) : tryQuickUpgrade();
    }
}
