/*
 * Lets the player pick a city on an overview map and a strategy for it, then publish the pair.
 * bindMembers() builds the layers and the city markers once; onShow() fills them and observes the
 * messages that redraw them. openCityOp() puts the menu at a city, selectCityOp() stores the
 * choice in chosenCityId and chosenType, and publish() passes both on with the slot. The choice
 * stays local until then.
 */
#include "Game/Ui/NationPanel/UiNationStrategyMap.h"

#include "Game/Data/CountryWarTables.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Ui/CountryWarPanel/MapOverview.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationRules.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationStrategyMapCityItem.h"
#include "Game/World/CountryManager.h"
#include "Game/World/MapMessages.h"
#include "engine/draw/DrawNode.h"

static const RegisterUi<UiNationStrategyMap> kRegistration(kUiNationStrategyMap);

static constexpr int kPracticeType = 0; // such cities are not on this map

void UiNationStrategyMap::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur,
        .open = kOpenPop,
        .close = kCloseAtOnce,
        .sheets = { "ui/countryWar/countryWarMiddleMap.plist" } });
}

void UiNationStrategyMap::onInit()
{
    // Type -1 and city 0 mean that nothing is chosen; refreshBaseInfo() keeps the publish button
    // disabled for them.
    slot = chosenType = -1;
    chosenCityId = 0;
}

void UiNationStrategyMap::bindMembers()
{
    bindClose();
    bindClick(btnPublish, "btn_sure", [this] { publish(); });
    bindClick("layout_bg", [] { }, kNoSound);
    bind(txtChoice, "txt_cur_strategy_type");
    bind(txtBonus, "txt_strategy_buff_0");
    bind(sprBonus, "spr_strategy_buff_0");
    bind(imgChoice, "img_bg_strategy_buff");
    bindAll(setRows, "node_strategy_set_%d");
    bindAll(setFlags, "img_strategy_set_flag_%d");
    bindAll(setTexts, "txt_strategy_set_%d");
    bindPart(menu, "strategy_city_operate");
    menu->hide();
    updateCityGraph();
    bindMap();
}

void UiNationStrategyMap::bindMap()
{
    static constexpr int kTerritoryZ = 1, kCityZ = 2;
    engine::Node* map = bindTouchArea("layout_map", [this] { onMapTouched(); });
    // Kept in a member because drawBounds() needs the same scale at every redraw.
    territoryScale = ratioToStage(map->getContentSize(), countryWar().stageType);
    engine::Node* land = engine::Node::create();
    // With cascading on, the opacity of this parent also applies to the territories below it.
    land->setCascadeOpacityEnabled(true);
    getWidget("layout_clip")->addChild(land, kTerritoryZ);
    for (engine::DrawNode*& territory : territories) {
        hold(territory, engine::DrawNode::create());
        land->addChild(territory);
    }
    hold(roadLayer, engine::Node::create());
    map->addChild(roadLayer, kCityZ);
    // Roads and cities have the same z value, so the order of adding decides: the cities come
    // later and cover the road ends.
    engine::Node* cityLayer = engine::Node::create();
    map->addChild(cityLayer, kCityZ);
    for (const CountryCity& city : countryWar().cities) {
        const auto* row = findConfig<CityConfig>(city.cityId);
        // Unknown cities, practice cities and repeated ids are skipped. The last test must precede
        // the assignment below, which would otherwise overwrite the marker already stored.
        if (!row || row->cityType == kPracticeType || markers.contains(row->id))
            continue;
        auto* marker = markers[row->id] = makeComponent<UiNationStrategyMapCityItem>();
        marker->setCityId(row->id);
        cityLayer->addChild(marker, kCityZ);
    }
}

void UiNationStrategyMap::onShow()
{
    // A new owner changes the borders, while the three messages below concern the markers.
    observe(kCityOwnerChanged, &UiNationStrategyMap::drawTerritories);
    observe({ kCityListArrived, kCityChanged, kSlotChanged }, &UiNationStrategyMap::updateCityItem);
    refreshBaseInfo();
    showStrategySet();
    updateCityItem();
    createRoads();
    drawTerritories();
}

// --- The map

const City* UiNationStrategyMap::getCityById(int cityId) { return CountryManager::getInstance()->getCityById(cityId); }

void UiNationStrategyMap::updateCityItem()
{
    for (const auto& [cityId, marker] : markers)
        marker->updateCityItem();
    // The unpublished choice is put back last, so that refreshing the markers does not leave
    // another strategy on the chosen city.
    if (const auto chosen = markers.find(chosenCityId); chosen != markers.end())
        chosen->second->setStrategy(chosenType);
}

void UiNationStrategyMap::createRoads()
{
    // onShow() can run again on the same layer, and without this the lines would pile up.
    roadLayer->removeAllChildren();
    for (const RoadConfig* road : allConfigs<RoadConfig>()) {
        const City *first = getCityById(road->cityID1), *second = getCityById(road->cityID2);
        // A road needs both of its ends on this map; one unknown or practice city drops it.
        if (first && second && first->type != kPracticeType && second->type != kPracticeType)
            roadLayer->addChild(makeRoadLine("countryWar/countrywar_select_line.png", *road,
                toOverview(first->getPosition(), kStrategyMapScale),
                toOverview(second->getPosition(), kStrategyMapScale)));
    }
}

void UiNationStrategyMap::drawTerritories()
{
    for (int camp = 1; camp <= std::ssize(territories); ++camp)
        drawBounds(outlinesOfCamp(camp), camp);
}

void UiNationStrategyMap::drawBounds(const std::vector<Outline>& outlines, int camp)
{
    // Camps count from 1 and the array from 0, so camp 1 draws into territories[0].
    engine::DrawNode* territory = territories[camp - 1];
    // A DrawNode adds to what it already holds, so the former borders have to go first.
    territory->clear();
    drawTerritoryOutlines(territory, outlines, territoryScale);
    drawTerritoryArea(territory, camp, territoryScale);
}

// --- The choice

void UiNationStrategyMap::openCityOp(int cityId)
{
    static constexpr int kMenuZ = 100;
    const auto found = markers.find(cityId);
    // A city without a marker leaves the menu and the present selection untouched.
    if (found == markers.end())
        return;
    // Deselecting the markers first leaves only the tapped city highlighted.
    for (const auto& [id, marker] : markers)
        marker->selectStrategyCity(false);
    found->second->selectStrategyCity(true);
    // The marker's own coordinates are used unconverted, so the menu and the markers have to share
    // one coordinate origin.
    menu->getBoundNode()->setPosition(found->second->getPosition());
    menu->getBoundNode()->setLocalZOrder(kMenuZ);
    menu->setCityId(cityId);
    menu->show();
}

void UiNationStrategyMap::selectCityOp(int cityId, int type)
{
    if (!getRootNode())
        return;
    // Both members are set before refreshBaseInfo(), which derives the button, the text and the
    // bonus from them.
    chosenCityId = cityId;
    chosenType = type;
    refreshBaseInfo();
    if (const auto found = markers.find(cityId); found != markers.end())
        found->second->setStrategy(type);
}

void UiNationStrategyMap::onMapTouched()
{
    // A tap on the map matters only while the menu is open. It then closes the menu and drops the
    // choice.
    if (!menu->getBoundNode()->isVisible())
        return;
    menu->hide();
    selectCityOp(0, UiNationStrategyMapCityItem::kNoStrategy);
}

void UiNationStrategyMap::refreshBaseInfo()
{
    static constexpr int kChoiceFormat = 543;
    // Both halves are needed: city 12 with type -1 keeps the button disabled, and so does city 0
    // with type 1.
    btnPublish->setEnabled(chosenCityId >= 1 && chosenType >= 0 && chosenType < kStrategyTypes);
    const auto* type = findConfig<StrategyTypeConfig>(chosenType);
    imgChoice->setVisible(type);
    if (const auto* city = findConfig<CityConfig>(chosenCityId); city && type)
        setText(txtChoice, formatText(kChoiceFormat, type->name, city->name));
    const std::string bonus = strategyBonusText(chosenType);
    setText(txtBonus, bonus);
    // A type without a bonus text hides the icon together with the text.
    setAllVisible({ txtBonus, sprBonus }, !bonus.empty());
}

void UiNationStrategyMap::showStrategySet()
{
    // Hiding the rows first removes those left over from a longer set.
    setAllVisible(setRows, false);
    // Counts the rows used, not the units read: if the first unit has an unknown city, the second
    // one takes row 0 and no gap appears.
    size_t next = 0;
    for (const StrategyUnit& unit : guild().strategy.units) {
        const auto* type = findConfig<StrategyTypeConfig>(unit.strategyType);
        const auto* city = findConfig<CityConfig>(unit.cityId);
        if (!type || !city)
            continue;
        setRows[next]->setVisible(true);
        showFrame(setFlags[next], g_StrategyFlags[unit.strategyType]);
        setText(setTexts[next++], formatted("%s  %s", type->name, city->name));
    }
}

void UiNationStrategyMap::publish()
{
    nation::publishStrategy(slot, chosenType, chosenCityId);
    // The panel closes right after the call and does not wait for a result.
    closeWithAniamtionIfPosssible();
}
