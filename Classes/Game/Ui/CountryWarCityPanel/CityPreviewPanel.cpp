/*
 * The common body of the two city previews. bindPreview binds the widgets and a list for the given
 * row type, onShow draws and subscribes, and changes are redrawn through the virtual refreshUi,
 * except that changed resources redraw the base info alone. City 0 means that none is set. The
 * rows read the groups by index, so that vector is replaced before the list gets its count.
 */
#include "Game/Ui/CountryWarCityPanel/CityPreviewPanel.h"

#include "Game/Data/Features.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Ui/CountryWarCityPanel/CityTips.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/GameBookPanel/Kinds.h"

std::vector<CountryWarPrivateSetGroupItemData> listGroupsIn(int cityId, const GroupOrder& order)
{
    std::vector<CountryWarPrivateSetGroupItemData> items;
    // Counts the skipped groups too, so an item's index is its position in ownTroopGroups and not
    // in this list.
    int index = 0;
    for (const CountryEncampInfo& group : countryWar().ownTroopGroups) {
        const int state = group.encampState;
        if (group.cityId == cityId && state != war::kMarching && state != war::kEscaping)
            items.push_back(
                { index, state >= 0 && state < std::ssize(order) ? order[state] : std::numeric_limits<int>::max() });
        ++index;
    }
    sortBy(items, [](const CountryWarPrivateSetGroupItemData& item) { return item.order; });
    return items;
}

template <class Row> void CityPreviewPanel::bindPreview()
{
    bindClick("btn_close", &popPanel);
    bind(fntTitle, "fnt_title");
    bind(txtGroupCount, "txt_hero_count");
    bind(txtNeighbours, "txt_fort_target");
    bindRichText(txtSoldiers, "txt_soldier_count");
    bind(txtForage, "txt_forage");
    bind(txtConsume, "txt_forage_consume");
    bindPart(ownTips, "node_player_forage_tips");
    ownTips->hide();

    UiList<Row>* rows = nullptr;
    const auto fill = [this](Row* row, int index) {
        if (findConfig<CityConfig>(cityId))
            row->bindData(groups[index], true);
    };
    bindList(rows, "list_view_encamp_hero", fill, { .gradual = true, .emptyNote = "node_none_page" });
    // The class is no template, so the member holds the list without its row type; only this
    // function knows Row.
    hold(groupRows, rows);
    HelperUtils::enableListViewScrollBar(rows->getListView());

    // The help button is optional: a layout without it is accepted.
    if (auto* help = findWidget<engine::Widget>("btn_help"))
        bindClick(help, [this] {
            if (findConfig<CityConfig>(cityId))
                war::openHelp(getKindID(), 1);
            else
                openPanel(kUiGameBookPanel);
        });
}
// The template's body is in this source file, so each row type that a panel elsewhere uses needs
// its line here, or linking fails.
template void CityPreviewPanel::bindPreview<UiCountryWarCityPrivatePreviewListItem>();
template void CityPreviewPanel::bindPreview<UiCountryWarCityEncampPreviewListItem>();

void CityPreviewPanel::onShow()
{
    // Draws the city that bindData stored before the panel was open.
    if (cityId != 0)
        refreshUi();
    observe(kCityChanged, [this](const S2CCountryBroadCityInfo& news) {
        if (news.cityId == cityId)
            refreshUi();
    });
    observe({ kMarchesChanged, kOwnGroupsChanged, kHeroStatesChanged }, [this] { refreshUi(); });
    observe(kCityResourcesChanged, [this] { refreshBaseInfo(); });
    observe(kScreenTouched, [this] { onTopTouchEvent(); });
}

void CityPreviewPanel::bindData(int shownCity)
{
    cityId = shownCity;
    // Without a root node there is nothing to draw on yet; the id is kept and onShow draws it.
    if (cityId != 0 && getRootNode())
        refreshUi();
}

void CityPreviewPanel::onTopTouchEvent() { ownTips->hideTips(); }

void CityPreviewPanel::refreshBaseInfo()
{
    setText(fntTitle, war::cityName(cityId));
    const PlayerCityResource kept = countryWar().getPlayerResourceByCityId(cityId);
    txtSoldiers->setText(shortNumber(kept.soldiers));
    setText(txtForage, shortNumber(kept.forage));
    setText(txtConsume, war::forageConsumeText(kept.soldiers));
    // Comes after the forage text is set, because the tip is placed by the width of that label.
    ownTips->showFor(kept.soldiers, cityId, UiCountryWarCityForageTips::kOwnStock, txtForage);
}

void CityPreviewPanel::refreshHeroList(const GroupOrder& order)
{
    groups = listGroupsIn(cityId, order);
    const int count = static_cast<int>(groups.size());
    setText(txtGroupCount, count);
    groupRows->setCount(count);
    // The neighbours take the place of the groups only while the player has none here.
    txtNeighbours->setVisible(groups.empty());
    if (groups.empty())
        showNeighbours();
}

void CityPreviewPanel::showNeighbours()
{
    static constexpr int kBetweenFormat = 434;
    std::vector<std::string> names;
    for (const RoadConfig* road : allConfigs<RoadConfig>())
        if (road->cityID1 == cityId || road->cityID2 == cityId)
            names.push_back(war::cityName(road->cityID1 == cityId ? road->cityID2 : road->cityID1));
    // Names only the first two neighbours in table order; with fewer than two the text stays
    // empty.
    setText(txtNeighbours, names.size() >= 2 ? formatText(kBetweenFormat, names[0], names[1]) : "");
}

void CityPreviewPanel::handleBtnDispatchResourceClick() const
{
    // The checks run from left to right and stop at the first that fails, so the road is asked for
    // last.
    if (countryWar().canCountryWarAction(true) && cityId > 0 && requireFeature(kTransferFeature)
        && war::requireRoad(cityId))
        war::openTransfer(cityId);
}
