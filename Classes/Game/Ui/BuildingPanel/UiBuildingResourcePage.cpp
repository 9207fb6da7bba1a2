/*
 * Shows one building on a field, with its output, its capacity and the totals of its type, and
 * lets the player pull it down. The building is known by type and station, which setBuildingInfo
 * stores; getEntryIndex looks the entry up from them again whenever it is asked. refreshUi draws
 * what depends on the level and ends in refreshTimer, which switches between the idle buttons and
 * the captions of running work.
 */
#include "Game/Ui/BuildingPanel/UiBuildingResourcePage.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/UiBuildingInfoComponent.h"
#include "Game/Ui/Screen.h"

static constexpr int kPullDownText = 823;
static constexpr const char* kProduceIcons[] = { "BE_Icon_liangshichanliang.png", "BE_Icon_mucaichanliang.png",
    "BE_Icon_shicaichanliang.png", "BE_Icon_tiekuangchanliang.png" }; // from the farm on

void UiBuildingResourcePage::onInit()
{
    UiBuildingWorkPart::onInit();
    bindParts(rows, "node_effect_%d");
    bind(idleButtons, "layout_normal");
    bind(txtUpgrading, "txt_building_upgrading");
    bind(txtConstructing, "txt_building_contructing");
    bindClick("btn_remove", [this] { pullDown(); });
    followWork();
}

void UiBuildingResourcePage::setBuildingInfo(int type, int station)
{
    // Both values are stored before the refresh, because the lookup of the entry and the
    // calculations below rely on them.
    buildingType = type;
    stationId = station;
    refreshUi();
}

int UiBuildingResourcePage::getEntryIndex() const { return findBuildingIndex(buildingType, stationId); }

/// Also while it is first built, at level 0.
bool UiBuildingResourcePage::isAtWork(const BuildingEntry& building) const { return building.isUpgrading == 1; }

void UiBuildingResourcePage::refreshUi()
{
    // All four rows are hidden first, so none is left over when a config row lacks. showValues
    // brings back only the first three, and the fourth stays hidden.
    setAllVisible(rows, false);
    const BuildingEntry building = getBuilding();
    const auto* type = findConfig<BuildingTypeConfig>(building.type);
    // While the building is first built its level is 0, and the values of level 1 are shown in
    // advance.
    const auto* level = findConfig<BuildingLevelConfig>(building.type, std::max(building.level, 1));
    if (type && level) {
        setText(getWidget<engine::Text>("txt_building_desc"), type->descLine);
        showLoadedFrame(
            getWidget<engine::ImageView>("img_produce_icon"), formatted("buildings/ZC_%s_normal.png", level->icon));
        if (level->produceType > 0)
            showProduce();
        showValues(*level);
        header->setBuildingType(buildingType, stationId);
    }
    refreshTimer();
}

void UiBuildingResourcePage::showProduce()
{
    const auto show
        = [this](const char* name, const TextValue& value) { setText(getWidget<engine::Text>(name), value); };
    // The first two figures are for the building at this station; the two totals take no station
    // and go by the type alone.
    show("txt_building_produce_per_hour", BuildingUtils::calculateResourceProducePerhour(buildingType, stationId));
    show("txt_building_capcity_per_hour", BuildingUtils::calculateResourceCapcity(buildingType, stationId));
    show("txt_building_produce_total", BuildingUtils::calculateResourceTotalProducePerhour(buildingType));
    show("txt_building_capcity_total", BuildingUtils::calculateResourceTotalCapcity(buildingType));
}

void UiBuildingResourcePage::showValues(const BuildingLevelConfig& level)
{
    UiBuildingValueRow *strength = rows[0], *produce = rows[1], *store = rows[2];
    setAllVisible(std::array { strength, produce, store }, true);
    showFrame(strength->getIcon(), kStrengthIcon);
    BuildingUtils::setBuildingStrengthValue(strength->title, strength->value, level.strength);

    // The picture is chosen by the distance from kFirstProducer: the first producer type takes
    // entry 0, the third takes entry 2. An empty name leaves the row's icon unchanged.
    if (const std::string_view icon = PictureTable(kProduceIcons)[buildingType - kFirstProducer]; !icon.empty())
        showFrame(produce->getIcon(), icon);
    setText(produce->value, BuildingUtils::calculateResourceProducePerhour(buildingType, stationId));

    // The third row is described by the level's first effect alone, which gives its title, the
    // kind of its value and its icon.
    if (const auto* effect = findConfig<BuildingEffectConfig>(level.effectType[0])) {
        setText(store->title, effect->name);
        BuildingUtils::setStateAttr(store->value, static_cast<state_attribute_value_type>(effect->datatype),
            level.effectValue[0], state_attribute_symbol_plus);
        BuildingUtils::setBuildingEffectIcon(store->getIcon(), effect->id);
    }
}

void UiBuildingResourcePage::refreshTimer()
{
    UiBuildingWorkPart::refreshTimer();
    const BuildingEntry building = getBuilding();
    // The idle buttons depend on isUpgrading, the two captions on the level alone. Exactly one
    // caption is set visible at a time: txtConstructing at level 0, txtUpgrading at every other
    // level.
    idleButtons->setVisible(!isAtWork(building));
    txtUpgrading->setVisible(building.level != 0);
    txtConstructing->setVisible(building.level == 0);
}

void UiBuildingResourcePage::pullDown()
{
    // No question is asked when there is no building. The id is copied into the callback, so the
    // request names the building the player was asked about, even if the page has been given
    // another one since.
    if (const BuildingEntry building = getBuilding(); exists(building))
        confirm(kPullDownText, [id = building.buildingId] {
            beginWait();
            homeCity().requestBuildingRemove(id);
        });
}
