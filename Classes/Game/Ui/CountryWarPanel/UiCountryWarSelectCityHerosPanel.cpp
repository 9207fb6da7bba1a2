/*
 * Lists the player's encamped groups for gathering at a resource point or for fighting bandits,
 * and redraws whenever the own groups change. A refresh picks the branch by panel type, rebuilds
 * the troops from the shared group list, sorts them and then fills one of two list views. The rows
 * read the troops by index, so these must be complete before the count is set. The distances from
 * the bandits' city are kept outside the panel, for the static methods.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarSelectCityHerosPanel.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/CountryWarPanel/DispatchRules.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSelectCityHerosCityListItem.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/World/RoadFounder.h"

static const RegisterUi<UiCountryWarSelectCityHerosPanel> kRegistration(kUiCountryWarSelectCityHerosPanel);

// Shared by all callers of getCityDistance(): it holds the distances from the city of the last
// buildCityDistanceList() and is empty before the first one.
static std::vector<CityDistanceInfo> banditDistances;

static int secondsBetween(int targetCityId, int cityId)
{
    std::string way;
    // Only the returned length is of use here; the way itself is dropped.
    return RoadFounder::findShortPathByCitys(targetCityId, cityId, way);
}

// The row's power is the sum over its heroes: 1200 and 800 give 2000.
static void enlist(CityTroopItem& troop, const HeroEntry& hero)
{
    troop.heroes.push_back(hero);
    troop.power += hero.totalFighting;
}

/// The map's screen goes on when the city has arrived.
static void dispatchToBandits()
{
    // Set before the request goes out, so that the flag already stands when the answer comes.
    countryWar().isDispatchingFromCity = true;
    beginWait();
    countryWar().requestCityInfo(countryWar().banditInfo.cityId);
}

void UiCountryWarSelectCityHerosPanel::bindMembers()
{
    bindClose();
    bindClick("btn_dispatch_hero", dispatchToBandits);
    bind(txtNone, "txt_none");
    const auto fill = [this](UiCountryWarSelectCityHerosCityListItem* row, int index) {
        row->setName(formatted("list_item_%d", index));
        // The index is checked against the present troops, because a gradual list may fill a row
        // after they have changed.
        if (index < std::ssize(troops))
            row->bindData(troops[index], panelType == kGatherType);
    };
    bindList(rows, "list_citys", fill, { .gradual = true });
    bindList(versusRows, "list_citys_bandit", fill, { .gradual = true });
    troops.clear();
    // Each binding starts as a gathering list; the bandit list needs a call of setPanelType()
    // afterwards.
    setPanelType(kGatherType);
}

void UiCountryWarSelectCityHerosPanel::onShow()
{
    observe(kOwnGroupsChanged, &UiCountryWarSelectCityHerosPanel::onRecieveSelfGroupList);
}

void UiCountryWarSelectCityHerosPanel::setPanelType(int type)
{
    panelType = type;
    refreshUi();
}

void UiCountryWarSelectCityHerosPanel::refreshUi()
{
    // The type may be set before the layout exists; it is then only remembered.
    if (getRootNode())
        panelType == kGatherType ? refreshGatherUi() : refreshBanditUi();
}

void UiCountryWarSelectCityHerosPanel::refreshGatherUi()
{
    const int target = HelperUtils::convertResPointToCityId(countryWar().resourceInfo.pointId);
    // Without a target city the rows stay as they are.
    if (target == -1)
        return;
    listGroups(target, false);
    sortBy(troops, [](const CityTroopItem& troop) { return troop.groupId; });
    showRows(false);
}

void UiCountryWarSelectCityHerosPanel::refreshBanditUi()
{
    const int target = countryWar().banditInfo.cityId;
    if (target == -1)
        return;
    // On the versus map only groups in the bandits' own city are listed; elsewhere groups from all
    // cities are, in the order of the shared list.
    const bool isVersus = countryWar().stageType == kVersusMap;
    listGroups(target, isVersus);
    if (isVersus) {
        // Must come before the sort, whose key reads these distances; groups at equal distance
        // follow their id.
        buildCityDistanceList();
        sortBy(troops,
            [](const CityTroopItem& troop) { return std::tuple(getCityDistance(troop.cityId), troop.groupId); });
    }
    showRows(isVersus);
    txtNone->setVisible(troops.empty());
    setText(txtNone, gameText(isVersus ? kNobodyInCampText : kNobodyEncampedText));
}

void UiCountryWarSelectCityHerosPanel::listGroups(int targetCityId, bool isOnlyThere)
{
    troops.clear();
    for (const CountryEncampInfo& group : countryWar().ownTroopGroups) {
        if (group.encampState != war::kEncamped)
            continue;
        if (!findConfig<CityConfig>(group.cityId))
            return;
        if (isOnlyThere && group.cityId != targetCityId)
            continue;
        troops.push_back({ .cityId = group.cityId,
            .distance = secondsBetween(targetCityId, group.cityId),
            .groupId = group.groupId });
        // Heroes that the bag doesn't know are left out of both the row and its power.
        for (const CountryGuardHero& member : heroesOfGroup(group))
            if (const HeroEntry* hero = heroBag().getHeroEntryById(member.heroId))
                enlist(troops.back(), *hero);
    }
}

void UiCountryWarSelectCityHerosPanel::showRows(bool isVersusList)
{
    // The dispatch button and its line belong to the versus list and come and go with it.
    setAllVisible(
        { versusRows->getListView(), getWidget("img_line_dispatch"), getWidget("btn_dispatch_hero") }, isVersusList);
    rows->getListView()->setVisible(!isVersusList);
    (isVersusList ? rows : versusRows)->setCount(0);
    (isVersusList ? versusRows : rows)->setCount(static_cast<int>(troops.size()));
}

// Changes only the troops, not the rows on screen, and the next listGroups() drops the addition. A
// new row has a city and a distance but is given no group id.
void UiCountryWarSelectCityHerosPanel::addAHero(const HeroEntry& hero, int fromCityId)
{
    if (!findConfig<CityConfig>(hero.cityId))
        return;
    if (getRowIndexOfCity(hero.cityId) < 0)
        troops.push_back({ .cityId = hero.cityId, .distance = secondsBetween(fromCityId, hero.cityId) });
    // Looked up again, since the row may have been added just above.
    enlist(troops[getRowIndexOfCity(hero.cityId)], hero);
}

void UiCountryWarSelectCityHerosPanel::buildCityDistanceList()
{
    const int target = countryWar().banditInfo.cityId;
    // The bandits' own city comes first, at distance 0; the cities around it follow with their
    // travel time.
    banditDistances = { { target, 0 } };
    for (const int city : encampedCitiesAround(target))
        banditDistances.push_back({ city, secondsBetween(target, city) });
}

int UiCountryWarSelectCityHerosPanel::getCityDistance(int cityId) { return distanceIn(banditDistances, cityId); }

int UiCountryWarSelectCityHerosPanel::getRowIndexOfCity(int cityId) const
{
    // Several groups may camp in one city, each with its own row; the first in the current order
    // is found.
    const auto found = std::ranges::find(troops, cityId, &CityTroopItem::cityId);
    return found == troops.end() ? -1 : static_cast<int>(found - troops.begin());
}

void UiCountryWarSelectCityHerosPanel::scrollToRow(int index)
{
    if (!getRootNode())
        return;
    // showRows() empties the list that it hides, so a count above 0 tells that the versus list is
    // the one in use.
    const Rows* shown = versusRows->getCount() > 0 ? versusRows : rows;
    // The two halves bring the middle of the row to the middle of the view.
    if (index >= 0 && index < shown->getCount())
        shown->getListView()->jumpToItem(index, { 0.5f, 0.5f }, { 0.5f, 0.5f });
}
