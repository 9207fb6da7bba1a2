#include "Game/Ui/BuildingPanel/UiBuildingBuildPage.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Data/Columns.h"
#include "Game/Manor/ManorWork.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/UiBuildingConditionComponent.h"
#include "Game/Ui/BuildingPanel/UiBuildingInfoComponent.h"
#include "Game/Ui/Common/Resources/UiResourcePropPanel.h"
#include "Game/Ui/Screen.h"

void UiBuildingBuildPage::onInit()
{
    bindPart(header, "building_info_component");
    bindParts(rows, "node_effect_%d");
    bind(list, "list_view");
    list->removeAllItems();
    bindClick("btn_build", [this] {
        if (conditions.requireAll())
            build(kQueued);
    });
    bindClick("btn_build_immediate", [this] {
        if (conditions.requireAllButQueue() && requireGold(price, kNoGoldText))
            build(kAtOnce);
    });
    observe(
        { kWorksChanged, kBuildingChanged, kResourcePropsClosed, kEconomyChanged }, &UiBuildingBuildPage::refreshUi);
}

void UiBuildingBuildPage::setBuildingType(int type)
{
    buildingType = type;
    refreshUi();
}

void UiBuildingBuildPage::refreshUi()
{
    list->removeAllItems();
    conditions = {};
    setAllVisible(rows, false);
    if (buildingType < 0)
        return;
    const auto* type = findConfig<BuildingTypeConfig>(buildingType);
    const auto* first = findConfig<BuildingLevelConfig>(buildingType, 1);
    if (type && first) {
        showTime(type->consumeTime);
        showValues(*first);
        conditions = Conditions::ofBuild(*type, *first);
        showConditions(list, conditions);
    }
    header->setBuildingType(buildingType, 0);
}

void UiBuildingBuildPage::showTime(int plainSeconds)
{
    // Unlike an upgrade, a new building also suffers from a bonus below 0.
    const float speed = 1 + player().getTotalAttribute(kTotalBuildSpeed) / 100;
    const int seconds = speed == 0 ? 0 : truncate(static_cast<float>(plainSeconds) / speed);
    price = BuildingUtils::calculateBuildingLeveQuickGold(seconds);
    setText(getWidget<engine::Text>("txt_origin_time"), TimeUtils::formatTime(plainSeconds));
    setText(getWidget<engine::Text>("txt_real_time"), TimeUtils::formatTime(seconds));
    setText(getWidget<engine::Text>("txt_quick_build_gold"),
        seconds > manorwork::freeSeconds() ? std::to_string(price) : gameText(kFreeText));
}

void UiBuildingBuildPage::showValues(const BuildingLevelConfig& first)
{
    auto nextRow = [next = rows.begin()]() mutable {
        (*next)->show();
        return *next++;
    };
    const UiBuildingValueRow* row = nextRow();
    BuildingUtils::setBuildingStrengthValue(row->title, row->value, first.strength);
    if (first.produceType != 0) {
        row = nextRow();
        setText(row->title, BuildingUtils::getBuildingProduceTitle(first.produceType, first.produceParam));
        setText(row->value, first.produceValue);
    }
    for (const int slot : { 0, 1 }) {
        if (findConfig<BuildingEffectConfig>(first.effectType[slot])) {
            row = nextRow();
            BuildingUtils::setBuildingEffectValue(
                row->title, row->value, first.effectType[slot], first.effectValue[slot]);
        }
    }
}

void UiBuildingBuildPage::build(int how) const
{
    homeCity().requestBuildingBuildNew(buildingType, stationId, how);
    beginWait();
}
