/*
 * Draws the cities of the strategy map with their flags, and runs the menu that offers strategy
 * types for one city. Flags and buttons both start from strategiesAt, which reads the guild's
 * current slots at each call, so neither keeps a copy that could grow stale. Clicks go back to the
 * open map panel, and a marker needs its city id before updateCityItem can fill it.
 */
#include "Game/Ui/NationPanel/UiNationStrategyMapCityItem.h"

#include "Game/Ui/CountryWarPanel/MapOverview.h"
#include "Game/Ui/NationPanel/NationRules.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationStrategyMap.h"

static constexpr const char* kFlags[] = { "nation/strategy/nation_strategy_gong.png",
    "nation/strategy/nation_strategy_fang.png", "nation/strategy/nation_strategy_tou.png" };
constinit const PictureTable g_StrategyFlags = kFlags;

static std::vector<int> strategiesAt(int cityId)
{
    std::vector<int> types;
    for (const StrategyUnit& unit : guild().strategy.units)
        if (unit.cityId == cityId)
            types.push_back(unit.strategyType);
    return types;
}

void UiNationStrategyMapCityItem::onInit()
{
    bind(txtName, "txt_city_name");
    bind(nodeCity, "node_city");
    bindAll(flags, "img_strategy_%d");
    setAllVisible(flags, false);
    // The id is read at the click and not here, so setCityId may come after onInit.
    const auto openMenu = [this] {
        if (auto* map = findOpenPanel<UiNationStrategyMap>())
            map->openCityOp(cityId);
    };
    bindClick("layout_touch", openMenu, kNoSound);
}

void UiNationStrategyMapCityItem::updateCityItem()
{
    static constexpr int kCapitalFrame = 5, kCantonFrame = 10, kSmallFrame = 15;
    const auto* row = findConfig<CityConfig>(cityId);
    if (!row || !countryWar().getCountryCityByCityId(cityId))
        return;
    setText(txtName, row->name);
    setPosition(toOverview(placeOf(*row), kStrategyMapScale));
    gotoFrameAndPause(row->cityType == kCapitalCity ? kCapitalFrame
            : row->cityType == kCantonCity          ? kCantonFrame
                                                    : kSmallFrame);
    selectStrategyCity(false);
}

void UiNationStrategyMapCityItem::setStrategy(int type)
{
    // Published types come first and the unpublished one last: with 0 and 2 published here and
    // type 1 given, the flags show 0, 2, 1. Types beyond the third flag are not shown, and spare
    // flags get an empty name.
    std::vector<int> types = strategiesAt(cityId);
    if (type != kNoStrategy)
        types.push_back(type);
    for (size_t i = 0; i < flags.size(); ++i)
        showFrame(flags[i], i < types.size() ? g_StrategyFlags[types[i]] : "");
}

void UiNationStrategyMapCityItem::selectStrategyCity(bool isSelected)
{
    static constexpr engine::Color kSelected { 241, 246, 120, 255 };
    nodeCity->setColor(isSelected ? kSelected : kPureWhite);
    // Building the flags anew from the published slots alone takes away the one setStrategy added
    // for an unpublished choice.
    if (!isSelected)
        setStrategy(kNoStrategy);
}

void UiNationStrategyMapCityItemOp::onInit()
{
    bindClicks(buttons, "btn_strategy_%d", [this](int type) {
        if (auto* map = findOpenPanel<UiNationStrategyMap>())
            map->selectCityOp(cityId, type);
        hide();
    });
}

void UiNationStrategyMapCityItemOp::setCityId(int id)
{
    cityId = id;
    const CountryCity* city = countryWar().getCountryCityByCityId(id);
    const bool isOwn = city && city->holderCamp == nation::ownCamp();
    const std::vector<int> taken = strategiesAt(id);
    // An own city offers only defence and any other city only the remaining types, so the two
    // comparisons must agree. A type that already aims at this city is disabled too, which
    // prevents choosing it twice.
    for (int type = 0; type < kStrategyTypes; ++type)
        setButtonState(buttons[type], isOwn == (type == kDefenceStrategy) && std::ranges::count(taken, type) == 0);
}

void UiNationStrategyMapCityItemOp::setButtonState(engine::Button* button, bool isEnabled)
{
    static constexpr engine::Color kEnabled { 224, 205, 155, 255 }, kDisabled { 130, 136, 146, 255 };
    button->setEnabled(isEnabled);
    for (const char* name : { "txt_btn_name_0", "txt_btn_name_1" })
        if (auto* label = button->find<engine::Text>(name))
            label->setTextColor(isEnabled ? kEnabled : kDisabled);
}
