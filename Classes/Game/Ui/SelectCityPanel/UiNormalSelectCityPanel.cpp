/*
 * Lets the player pick a city on the map, either to trade or to look after supplies. `selectType`
 * and `sendType` are the shared state: they decide what `bindMarker` writes on each marker and
 * which method a tap runs, so their setters end with `updateView`. The panel makes a fixed stock
 * of markers in `bindMembers` and lends them out from `freeMarkers` to the cities in view.
 * `onShow` then draws cities, roads and the player's own borders from the data at hand, and the
 * mini map is filled when the city list arrives.
 */
#include "Game/Ui/SelectCityPanel/UiNormalSelectCityPanel.h"

#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/SelectCityPanel/Kinds.h"
#include "Game/Ui/SelectCityPanel/UiCountryWarCarrayMiniMap.h"
#include "Game/Ui/TradePanel/Kinds.h"
#include "Game/Ui/TradePanel/UiTradeMainPanel.h"
#include "Game/World/CountryManager.h"
#include "Game/World/MapMessages.h"

using Panel = UiNormalSelectCityPanel;

static const RegisterUi<Panel> kRegistration(kUiNormalSelectCityPanel);

static constexpr int kNoForageText = 136, kNoSoldiersText = 137, kNoForageThereText = 255, kNoSoldiersThereText = 256,
                     kTradeTitle = 898, kSupplyTitle = 900, kSupplyHint = 960, kTradeHint = 961,
                     kNothingToTradeText = 962, kOutsideAreaText = 965;
// The upper limit of cities marked at one time, as no further markers are made later.
static constexpr int kMarkers = 32;
static constexpr int kFirstShownCity = 500;

static bool isSendType(int type) { return type == Panel::kSendForage || type == Panel::kSendSoldiers; }
// Anything but forage counts as soldiers, so callers check `isSendType` first.
static int amountOf(const PlayerCityResource& stores, int sendType)
{
    return sendType == Panel::kSendForage ? stores.forage : stores.soldiers;
}

// --- A marker

void UiNormalSelectCityItem::onInit()
{
    CityMarker::onInit();
    bind(txtHas, "txt_title_have");
    bind(txtLacks, "txt_title_no");
    bindAll(icons, { "img_city_icon_enemy", "img_city_icon_self", "img_city_icon_fort" });
}

void UiNormalSelectCityItem::loadConfig(const CityConfig& city, int, int selectType, int sendType)
{
    static constexpr engine::Color kForeignColor = kPaleGrey;
    showCity(city);
    // Markers are reused, so whatever depends on the city is hidden first. If the city is not
    // found further down, the early return leaves it hidden.
    setAllVisible({ txtHas, txtLacks }, false);
    setAllVisible(icons, false);
    if (selectType == Panel::kTradeSelect)
        for (engine::Text* title : { txtHas, txtLacks })
            setText(title, gameText(kNothingToTradeText));
    // Heroes on the march are not counted: 5 heroes of whom 2 are moving show as 3.
    setText(txtHeroes,
        heroBag().getCountryWarHeroCountByCityIdAndState(city.id, kAnyHeroState)
            - heroBag().getCountryWarHeroCountByCityIdAndState(city.id, kHeroMoving));

    const City* held = CityMapPanel::getCityById(city.id);
    if (!held)
        return;
    const bool hasStores = countryWar().checkCityResource(city.id);
    const bool isOwn = held->getStageCamp() == player().getStageCampSide();
    const auto stores = hasStores ? countryWar().getPlayerResourceByCityId(city.id) : PlayerCityResource {};
    showStores(stores.soldiers, stores.forage);
    // A city of the player's own side keeps its information even when it holds no stores.
    nodeInfo->setVisible(hasStores || isOwn);
    showOwner(isOwn);
    // The flag serves as the index: false picks the enemy's icon, true the own.
    showOneOf(icons, isOwn);
    txtLacks->setTextColor(isOwn ? kPureRed : kForeignColor);
    // With forage to be sent, a city with 0 forage and 40 soldiers shows `txtLacks` with the text
    // about forage. The other kind of store plays no part.
    if (selectType == Panel::kSupplySelect && isSendType(sendType)) {
        (amountOf(stores, sendType) > 0 ? txtHas : txtLacks)->setVisible(true);
        setText(txtLacks, gameText(sendType == Panel::kSendForage ? kNoForageText : kNoSoldiersText));
    }
}

// --- The panel

/// False at the first city that the table lacks.
static bool updateCities()
{
    for (const CountryCity& city : countryWar().cities) {
        if (!findConfig<CityConfig>(city.cityId))
            return false;
        // Carries holder and war state from the received list into the world's cities. Those
        // before a missing row stay updated when the function returns false.
        CountryManager::getInstance()->updateCityInfo(city.cityId, city.holderCamp, city.warState);
    }
    return true;
}

void UiNormalSelectCityPanel::bindMembers()
{
    CityMapPanel::bindMembers();
    selectType = kSupplySelect;
    for (int i = 0; i < kMarkers; ++i) {
        CityMarker* marker = keep(makeComponent<UiNormalSelectCityItem>());
        // The type is read at the tap, so the callbacks need no renewal when `setSelectCityType`
        // changes it.
        marker->setClickedEvent([this](const CityMarker* tapped) {
            playSound(kClickSound);
            if (selectType == kTradeSelect)
                chooseForTrade(tapped->getCityId());
            else if (selectType == kSupplySelect)
                chooseForSupply(tapped->getCityId());
        });
        freeMarkers.push_back(marker);
    }
    // The mini map is bound only when the table knows all cities of the list, which is why
    // `onRecvCityList` checks `miniMap` for null.
    if (updateCities()) {
        bindMiniMap(UiCountryWarCarrayMiniMap::kTradeType);
        focusCity(kFirstShownCity);
    }
}

void UiNormalSelectCityPanel::onShow()
{
    observe(kCityOwnerChanged, &Panel::onRefreshBound);
    // Observed before the request goes out, so that the answer cannot arrive unheard.
    observe(kCityListArrived, &Panel::onRecvCityList);
    countryWar().requestCityList();
    loadCitys();
    createRoads("countryWarSelectCityPanel/countrywar_select_line.png");
    onRefreshBound();
}

void UiNormalSelectCityPanel::onClose()
{
    CityMapPanel::onClose();
    // Emptied after the base class has closed, so that any marker handed back in the process is
    // dropped too.
    freeMarkers.clear();
}

// Only the land of the player's own camp is outlined on this map.
void UiNormalSelectCityPanel::onRefreshBound() { drawBounds(player().attributes.camp); }

void UiNormalSelectCityPanel::onRecvCityList()
{
    // No city has the id -1, so none is left out when attack marks are given.
    if (miniMap)
        miniMap->loadCity(-1);
}

void UiNormalSelectCityPanel::setSelectCityType(int type)
{
    selectType = type;
    // Title and hint can be written only once the layout exists. The type is stored in either
    // case.
    if (getRootNode() && (type == kTradeSelect || type == kSupplySelect)) {
        const bool isTrade = type == kTradeSelect;
        setText(getWidget<engine::BitmapText>("fnt_title"), gameText(isTrade ? kTradeTitle : kSupplyTitle));
        setText(getWidget<engine::Text>("txt_msg"), gameText(isTrade ? kTradeHint : kSupplyHint));
        if (isTrade)
            focusCity(CountryManager::getInstance()->getMyCapitalCityID());
    }
    updateView();
}

void UiNormalSelectCityPanel::setSendType(int type)
{
    sendType = type;
    updateView();
}

void UiNormalSelectCityPanel::focusCity(int cityId)
{
    // Jumps without animation, and a city that cannot be aimed at leaves the map where it is.
    if (const auto percents = aimAt(cityId))
        scrollView->jumpToPercent(*percents);
}

CityMarker* UiNormalSelectCityPanel::getFreeNode()
{
    // Null tells the caller that all markers are in use. Markers are taken from the front and come
    // back at the end, so the one freed last is reused last.
    if (freeMarkers.empty())
        return nullptr;
    CityMarker* marker = freeMarkers.front();
    freeMarkers.erase(freeMarkers.begin());
    return marker;
}

void UiNormalSelectCityPanel::giveBackMarker(CityMarker* marker)
{
    marker->removeFromParent();
    freeMarkers.push_back(marker);
}

void UiNormalSelectCityPanel::bindMarker(CityMarker* marker, const CityConfig& city)
{
    // The 0 fills the camp parameter, which `loadConfig` leaves unnamed and does not use.
    static_cast<UiNormalSelectCityItem*>(marker)->loadConfig(city, 0, selectType, sendType);
}

void UiNormalSelectCityPanel::chooseForTrade(int cityId)
{
    const auto* city = findConfig<CityConfig>(cityId);
    if (!city)
        return;
    // Trade is open only to cities in the area of the player's own side. The panel stays open
    // after the warning, so another city can be picked.
    if (city->area != player().getCountryWarSide())
        return showMessageWarn(kOutsideAreaText);
    closeWithAniamtionIfPosssible();
    if (auto* trade = openPanel<UiTradeMainPanel>(kUiTradeMainPanel))
        trade->setTradeInfo(1, cityId, -1);
}

void UiNormalSelectCityPanel::chooseForSupply(int cityId) const
{
    const PlayerCityResource stores = countryWar().getPlayerResourceByCityId(cityId);
    // A record with city id 0 stands for no record at all and brings no warning. One that exists
    // but holds 0 of the chosen kind does.
    if (stores.cityId != 0 && isSendType(sendType) && amountOf(stores, sendType) <= 0)
        showMessageWarn(sendType == kSendForage ? kNoForageThereText : kNoSoldiersThereText);
}
