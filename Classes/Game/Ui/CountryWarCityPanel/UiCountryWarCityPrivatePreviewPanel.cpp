/*
 * Previews the player's own side of a city: groups, stores, level and incoming marches. It builds
 * on CityPreviewPanel, whose onShow() and touch handler are called before the additions made here.
 * refreshUi() redraws everything, while onRefreshCityPoint() alone follows a change of level and
 * refreshTroopInfo() a list marked as dirty. The city's record is looked up by cityId at each
 * redraw and not kept, so an unknown city leaves the stores and the level as they were.
 */
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPrivatePreviewPanel.h"

#include "Game/Data/Features.h"
#include "Game/Data/Figure.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Ui/CountryWarCityPanel/CityTips.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarStateNode.h"
#include "Game/Ui/NationPanel/NationWords.h"

static const RegisterUi<UiCountryWarCityPrivatePreviewPanel> kRegistration(kUiCountryWarCityPrivatePreviewPanel);

void UiCountryWarCityPrivatePreviewPanel::bindMembers()
{
    bindPreview<UiCountryWarCityPrivatePreviewListItem>();
    bindPart<UiCountryWarStateNode>("country_war_stage_node", UiCountryWarStateNode::kLayoutWithoutPeriod);
    bindAll(txtStores, { "txt_city_city_forage_storage_mine", "txt_city_city_soldier_storage_mine" });
    bindAll(barStores, { "progress_city_forage_storage_mine", "progress_city_soldier_storage_mine" });
    bind(txtLevel, "txt_road_develop");
    bind(txtProgress, "txt_road_develop_process");
    bind(barProgress, "progress_roadDevelop");
    bind(txtBonus, "txt_build_property");
    bindPart(cityTips, "node_city_forage_tips");
    bindPart(buildTips, "node_build_point_tips");
    // Both bubbles start hidden; refreshCityProgressBar() and onRefreshCityPoint() decide later
    // whether they are of use.
    cityTips->hide();
    buildTips->hide();
    // The rows read troops by index, so refreshTroopInfo() fills the vector before it sets the
    // count.
    bindList(troopRows, "list_troops", [this](CityCountdownRow* row, int index) { row->bindData(troops[index]); });
    isTroopListDirty = false;

    bindClick("btn_dispatch_hero", [this] { handleBtnDispatchHeroClick(); });
    // The war check is made here in the callback, whereas handleBtnDispatchHeroClick() makes it
    // itself.
    bindClick("btn_dispatch_resource", [this] {
        if (checkOperation(true))
            handleBtnDispatchResourceClick();
    });
    for (const char* name : { "btn_develop", "btn_demage" })
        bindClick(name, [] { requireFeature(kDevelopFeature); });
}

void UiCountryWarCityPrivatePreviewPanel::onShow()
{
    CityPreviewPanel::onShow();
    // A new march redraws the whole panel at once, without waiting for the tick as a dirty list
    // does.
    observe(kMarchAdded, [this] { refreshUi(); });
    observe(kCityLevelChanged, &UiCountryWarCityPrivatePreviewPanel::onRefreshCityPoint);
    observe(kSecondTick, [this] {
        if (isTroopListDirty)
            refreshTroopInfo();
    });
}

void UiCountryWarCityPrivatePreviewPanel::onTopTouchEvent()
{
    CityPreviewPanel::onTopTouchEvent();
    cityTips->hideTips();
    buildTips->hideTips();
}

void UiCountryWarCityPrivatePreviewPanel::refreshUi()
{
    refreshBaseInfo();
    refreshCityProgressBar();
    refreshHeroList(kOrder);
    refreshTroopInfo();
}

void UiCountryWarCityPrivatePreviewPanel::refreshCityProgressBar()
{
    const S2CCountryCityInfo* city = countryWar().getCountryCityInfoByCityId(cityId);
    if (!city)
        return;
    const Figure& figure = *Figure::getInstance();
    // Kind 1 is the soldiers and kind 0 the forage, the same order as in txtStores and barStores.
    // The soldiers are read ahead because the tip needs the number too.
    const int soldiers = countryWar().getInCityResource(city, 1, false);
    war::showStore(txtStores[0], barStores[0], countryWar().getInCityResource(city, 0, false),
        figure.getCityForageTurnInMax(cityId));
    war::showStore(txtStores[1], barStores[1], soldiers, figure.getCitySoldierTurnInMax(cityId));
    cityTips->showFor(soldiers, cityId, UiCountryWarCityForageTips::kCityStore);
    // The level goes with the stores here, but has its own method so that news of a level can
    // redraw it alone.
    onRefreshCityPoint();
}

void UiCountryWarCityPrivatePreviewPanel::onRefreshCityPoint()
{
    const S2CCountryCityInfo* city = countryWar().getCountryCityInfoByCityId(cityId);
    if (!city)
        return;
    // Without a last level for this kind of city there is no level to name, and the text stays as
    // it was.
    const CityLevelConfig* top = countryWar().getLastLevelCityConfigByType(city->cityKind);
    if (top)
        setText(txtLevel, war::levelText(*city));
    if (const CityLevelConfig* level = war::findCityLevel(cityId)) {
        const auto* next = findConfig<CityLevelConfig>(city->cityKind, city->level + 1);
        // Build points are counted in total, so the points at which the present level begins are
        // taken off. With levels at 100 and 250, a city with 160 points shows 60/150. Without a
        // next level the span falls back to the present level's own points.
        const int gained = city->buildPoints - level->point;
        const int span = next ? next->point - level->point : level->point;
        // At the last level a text stands in for the fraction and the bar is full, so the fallback
        // span does not show there. The comparison is by address and needs both lookups to return
        // the same configuration record.
        setText(txtProgress, level == top ? gameText(nation::kTopLevelText) : formatted("%d/%d", gained, span));
        barProgress->setPercent(level == top ? 100 : troopPercent(gained, span));
        setText(txtBonus, formatted("%d%%", level->defensePlus));
    }
    // The bubble is up while someone builds or demolishes, and is filled just in that case.
    const bool isWorkedOn = city->builders != 0 || city->demolishers != 0;
    buildTips->setVisible(isWorkedOn);
    if (isWorkedOn)
        buildTips->refreshTipsByCityId(cityId);
}

void UiCountryWarCityPrivatePreviewPanel::refreshTroopInfo()
{
    // Lowered before the list is read, so the second tick does not rebuild it again until it is
    // marked anew.
    isTroopListDirty = false;
    troops = listMarchesTo(cityId, user().getStageType());
    troopRows->setCount(static_cast<int>(troops.size()));
}

bool UiCountryWarCityPrivatePreviewPanel::checkOperation(bool showTip)
{
    // With showTip the question goes through war::requireWar(); without it the state of the war is
    // merely read.
    return showTip ? war::requireWar() : war::world().isCountryWarInBattleState();
}

void UiCountryWarCityPrivatePreviewPanel::handleBtnDispatchHeroClick() const
{
    // The checks stop at the first that fails, so the road is asked about after the war and the
    // feature have passed.
    if (checkOperation(true) && requireFeature(kCountryWarFeature) && war::requireRoad(cityId))
        war::openMove(cityId);
}
