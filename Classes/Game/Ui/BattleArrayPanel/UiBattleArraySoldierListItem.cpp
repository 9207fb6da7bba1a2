/*
 * Fills a row of the soldier list either with one city's name, picture and amounts or with the sum
 * over a span of cities. Both ways jump to their own frame first and then write the same two
 * labels through showAmounts().
 */
#include "Game/Ui/BattleArrayPanel/UiBattleArraySoldierListItem.h"

#include "Game/Data/WorldMapTables.h"
#include "Game/Ui/Screen.h"

static constexpr int kCityFrame = 0, kTotalFrame = 5;
// Indexed by CityConfig::cityType, so the order counts; types 0 and 3 share a picture.
static constexpr const char* kCityPictures[] = { "common/TY_Icon_XiaoCheng.png", "common/TY_Icon_DaCheng.png",
    "common/TY_Icon_ZhongCheng.png", "common/TY_Icon_XiaoCheng.png" };

void UiBattleArraySoldierListItem::onInit()
{
    bind(txtCity, "txt_city");
    bind(txtSoldiers, "txt_soldier_count");
    bind(txtForage, "txt_forage");
    bind(imgBackground, "img_bg");
    bind(imgCity, "img_city");
}

void UiBattleArraySoldierListItem::refreshUi(const CityResource& city)
{
    gotoFrameAndPause(kCityFrame);
    const auto* config = findConfig<CityConfig>(city.cityId);
    // An unknown city leaves the row on the city frame with the texts it had.
    if (!config)
        return;
    setText(txtCity, config->name);
    showAmounts(city);
    showFrame(imgCity, PictureTable(kCityPictures)[config->cityType]);
}

void UiBattleArraySoldierListItem::refreshTotalUi(std::span<const CityResource> cities)
{
    gotoFrameAndPause(kTotalFrame);
    // Starts from zeros, so an empty span shows zero amounts.
    CityResource total;
    for (const CityResource& city : cities) {
        total.soldiers += city.soldiers;
        total.forage += city.forage;
    }
    showAmounts(total);
}

void UiBattleArraySoldierListItem::refreshBg(int index) { imgBackground->setVisible(index % 2 != 0); }

void UiBattleArraySoldierListItem::showAmounts(const CityResource& amounts)
{
    setText(txtSoldiers, shortNumber(amounts.soldiers));
    setText(txtForage, shortNumber(amounts.forage));
}
