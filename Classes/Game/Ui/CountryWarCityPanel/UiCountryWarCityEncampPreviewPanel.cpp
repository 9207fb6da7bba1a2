/*
 * Lists the groups at one city in the order given by kOrder and offers to send heroes or resources
 * there. The city and the list come from the base class.
 */
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityEncampPreviewPanel.h"

#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"

static const RegisterUi<UiCountryWarCityEncampPreviewPanel> kRegistration(kUiCountryWarCityEncampPreviewPanel);

void UiCountryWarCityEncampPreviewPanel::bindMembers()
{
    bindPreview<UiCountryWarCityEncampPreviewListItem>();
    bindClick("btn_dispatch_hero", [this] { handleBtnDispatchHeroClick(); });
    bindClick(btnResources, "btn_dispatch_resource", [this] { handleBtnDispatchResourceClick(); });
}

void UiCountryWarCityEncampPreviewPanel::refreshUi()
{
    if (findConfig<CityConfig>(cityId))
        btnResources->setVisible(true);
    refreshBaseInfo();
    refreshHeroList(kOrder);
}

void UiCountryWarCityEncampPreviewPanel::handleBtnDispatchHeroClick() const
{
    // The checks run from left to right, so the road is looked at only for a set city and while
    // moves are allowed.
    if (cityId > 0 && war::canMoveInWar() && war::requireRoad(cityId))
        war::openMove(cityId);
}
