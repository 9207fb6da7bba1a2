/*
 * Fills the city markers of the destination map and the rows of a city list. For a marker,
 * `loadConfig` gathers hero count and ownership, and `showStatus` settles on at most one reason
 * why nothing can be carried from the city. The check for a way reads what the last road search
 * left in the shared city graph, so the caller has to search from the destination beforehand. A
 * list row looks its city up by id and hands a tap on to the destination map.
 */
#include "Game/Ui/SelectCityPanel/UiCountryWarSelectCityItem.h"

#include "Game/Data/CampNames.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/CountryWarPanel/WarPictures.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/SelectCityPanel/UiCountryWarSelectCityPanel.h"
#include "Game/World/RoadFounder.h"
#include "engine/draw/Sprite.h"

static constexpr int kNoStoresText = 884, kCanSendText = 885, kDestinationText = 887;
static constexpr engine::Color kGrey { 177, 177, 177, 255 }, kGreen { 21, 218, 21, 255 };
static constexpr const char* kIcons[] = { "countryWarSelectCityPanel/select_city_icon_small.png",
    "countryWarSelectCityPanel/select_city_icon_main.png", "countryWarSelectCityPanel/select_city_icon_mid.png",
    "countryWarSelectCityPanel/select_city_icon_small.png" };

// The values are indexes into `faults`, so their order has to match the names bound in `onInit`.
// `kNoFault` lies outside the array and selects no picture.
enum Fault { kNoFault = -1, kNoStores, kNoWay, kNoHeroes };

void UiCountryWarSelectCityItem::onInit()
{
    CityMarker::onInit();
    bind(txtStatus, "txt_city_res_status");
    bind(imgFlag, "img_flag_src");
    bindAll(faults, { "img_error_no_res", "img_error_no_way", "img_error_no_heros" });
    bind(imgIconBg, "img_city_icon_bg");
    bind(imgIcon, "img_city_icon");
    bind(sprIcon, "spr_city_icon");
}

void UiCountryWarSelectCityItem::loadConfig(const CityConfig& city, int camp, int destinationCityId)
{
    const int heroCount = heroBag().getCountryWarHeroCountByCityIdAndState(city.id, kHeroEncamped);
    const bool isOwn = camp == player().getCountryWarSide();
    // Comes before `showStatus`, which asks `getCityId()` for the city it is to judge.
    showCity(city);
    imgFlag->setVisible(city.id == destinationCityId);
    showIcon(city.cityType, isOwn);
    showStatus(destinationCityId, heroCount);
    setText(txtHeroes, heroCount);
    showOwner(isOwn);
}

void UiCountryWarSelectCityItem::showIcon(int cityType, bool isOwn)
{
    showFrame(imgIconBg,
        isOwn ? "countryWarSelectCityPanel/CountryWar_Img_Self.png"
              : "countryWarSelectCityPanel/CountryWar_Img_Enemy.png");
    showFrame(imgIcon, pictureOfType(kIcons, cityType));
    sprIcon->setSpriteFrame(pictureOfType(kIcons, cityType));
}

void UiCountryWarSelectCityItem::showStatus(int destinationCityId, int heroCount)
{
    const int id = getCityId();
    // Kept as a function so that the way is looked up only for a city that has stores and is not
    // the destination. A travel time of 0 means there is no way.
    const auto hasWay = [&] {
        const City *from = CityMapPanel::getCityById(id), *to = CityMapPanel::getCityById(destinationCityId);
        std::string way;
        return from && to && RoadFounder::getCityConsumeTime(from, to, way) != 0;
    };
    const bool isDestination = id == destinationCityId;
    const bool hasStores = countryWar().getCountryCityByCityId(id) && countryWar().checkCityResource(id);
    // The later checks override the missing heroes: a city with stores, no way and no heroes shows
    // `kNoWay`. The destination needs neither stores nor a way, so only missing heroes can count
    // against it.
    Fault fault = heroCount == 0 ? kNoHeroes : kNoFault;
    if (!isDestination && !hasStores)
        fault = kNoStores;
    else if (!isDestination && !hasWay())
        fault = kNoWay;

    showOneOf(faults, fault);
    nodeInfo->setVisible(fault != kNoStores);
    // A missing way or missing heroes are told by the picture alone. The text appears when all is
    // well or when there are no stores, grey in the latter case.
    txtStatus->setVisible(fault == kNoFault || fault == kNoStores);
    txtStatus->setTextColor(fault == kNoStores ? kGrey : kGreen);
    setText(txtStatus, gameText(isDestination ? kDestinationText : hasStores ? kCanSendText : kNoStoresText));
}

void UiCountryWarSelectCityListItem::onInit()
{
    bind(txtCamp, "txt_city_camp");
    bind(txtName, "txt_city_name");
    // The id is read when the tap comes, so a row that was refreshed for another city opens the
    // new one.
    bindTouchArea("layout_touch", [this] { openPanel(&UiCountryWarSelectCityPanel::focusCity, int { cityId }); });
}

void UiCountryWarSelectCityListItem::refreshUi(int newCityId)
{
    static constexpr engine::Color kOwnColor = kDimBlue;
    cityId = newCityId;
    const City* city = CityMapPanel::getCityById(cityId);
    const auto* row = findConfig<CityConfig>(cityId);
    if (!city || !row)
        return;
    // Ownership is judged by the camp on the current stage, and it decides both the text colour
    // and the animation.
    const bool isOwn = city->getStageCamp() == player().getStageCampSide();
    setText(txtName, formatted("[%s]", row->name));
    setText(txtCamp, campName(city->getStageCamp()));
    txtCamp->setTextColor(isOwn ? kOwnColor : kPureRed);
    playUiAnimation(isOwn ? "animation_self" : "animation_enemy", false);
}
