/*
 * Shows the forage and soldiers that the player keeps in a city, one row to a city. The panel
 * hands a row nothing but the city's id; the row looks up the amounts itself and flies the map to
 * the city when tapped. A touch on the panel's own layout closes it.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarMainCityResTipsPanel.h"

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"

static const RegisterUi<UiCountryWarMainCityResTipsPanel> kRegistration(kUiCountryWarMainCityResTipsPanel);

void UiCountryWarMainCityResListItem::onInit()
{
    bind(txtForage, "txt_forage_value");
    bind(txtSoldiers, "txt_sword_value");
    bind(txtCity, "txt_city_name");
    // The action reads cityId at the tap, so a row that was given another city leads to the new
    // one.
    war::letTouchesPass(bindClick(
                            "layout_touch", [this] { war::map().fastMoveToCity(cityId, true); }, kNoSound),
        war::kInListTolerance);
    bindPart<UiBindComponent>("node_soldier_status", "ui/common/soldierTipsStatus.csb")->hide();
    autoToRootSize();
}

void UiCountryWarMainCityResListItem::setCityId(int id)
{
    cityId = id;
    const PlayerCityResource kept = countryWar().getPlayerResourceByCityId(cityId);
    // Without a record for the city both amounts stay blank instead of showing 0.
    const auto amount = [&kept](int count) { return kept.cityId > 0 ? shortNumber(count) : ""; };
    setText(txtForage, amount(kept.forage));
    setText(txtSoldiers, amount(kept.soldiers));
    setText(txtCity, war::cityName(cityId));
}

void UiCountryWarMainCityResTipsPanel::bindMembers()
{
    bind(imgBackground, "img_bg");
    bindTouchBegan("tips_layout", [this] { close(); });
    bindList(rows, "list_items",
        [this](UiCountryWarMainCityResListItem* row, int index) { row->setCityId(resourceRows[index].cityId); },
        { .gradual = true, .touchScale = 0.98f });
    resourceRows.clear();
    sortBy(resourceRows, [](const PlayerCityResource& kept) { return descending(kept.forage + kept.soldiers); });
    rows->setCount(static_cast<int>(resourceRows.size()));
}

// Call it after the panel has been opened: without a root node the position is dropped, not kept
// for later.
void UiCountryWarMainCityResTipsPanel::setTipsPosition(engine::Vec2 position)
{
    if (getRootNode())
        imgBackground->setPosition(position);
}
