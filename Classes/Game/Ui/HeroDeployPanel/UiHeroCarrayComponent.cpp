/*
 * Lets the player choose how much forage and how many soldiers travel between two cities, and
 * sends the order. An item holds the chosen count and the source city's stock; slider and buttons
 * pass their wishes through limitCount, and refreshItem then reports the change to the component,
 * which works out what both cities would have. requestTransfer checks everything once more before
 * it sends, and the accepted answer closes the windows.
 */
#include "Game/Ui/HeroDeployPanel/UiHeroCarrayComponent.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/Columns.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/TeamRequests.h"
#include "Game/Ui/Common/Resources/UiFixedWidthDynamicResourceItem.h"
#include "Game/Ui/Screen.h"
#include "Game/World/CountryManager.h"

static constexpr int kNothingText = 889;
static constexpr int kNoPropText = 1527;
static constexpr int kArmyEconomy = 2; // forage and soldiers
static constexpr float kPropsX = 322;
// Indexed by resource type, like the items and the labels.
static constexpr const char* kIcons[] = { "common/TY_icon_forge.png", "common/TY_Icon_soldier_Bing.png" };

static int countProps() { return propBag().getItemCount(kTransferTicket); }

// Any type but forage is read as soldiers.
static int stockOf(const PlayerCityResource& city, int type) { return type == kForage ? city.forage : city.soldiers; }

// --- One resource

void UiHeroCarrayItem::onInit()
{
    bind(txtName, "txt_res_name");
    bind(imgIcon, "img_type_icon");
    bindPart(amounts, "dynamic_res_item");
    amounts->copyProperties(getWidget<engine::Text>("txt_value"));
    amounts->setAlignLeft(true);
    bindClick(btnAdd, "btn_add", [this] { tryAddValue(); });
    bindHold("btn_add", [this] { tryAddValue(); });
    bindClick(btnMinus, "btn_minus", [this] { tryMinusValue(); });
    bindHold("btn_minus", [this] { tryMinusValue(); });
    bind(slider, "slider");
    slider->setPercent(0);
    slider->addEventListener([this](engine::Slider*, engine::Slider::Event event) {
        if (event != engine::Slider::kPercentChanged)
            return;
        // Half of a stock of 1234 gives 617, which limitCount takes down to 600. The slider isn't
        // moved to match, so it stays under the finger.
        count = limitCount(truncate(static_cast<float>(slider->getPercent()) / 100 * static_cast<float>(maximum)));
        refreshItem();
    });
    observe(kCityResourcesChanged, &UiHeroCarrayItem::onRecvCityResourceUpdated);
}

void UiHeroCarrayItem::setResType(int type, int city)
{
    resType = type;
    cityId = city;
    setStock(stockOf(countryWar().getPlayerResourceByCityId(city), type));
    showFrame(imgIcon, PictureTable(kIcons)[type]);
    // The forage takes its name from the money table; for soldiers the text is left alone.
    if (const MoneyConfig* forage = HelperUtils::getMoneyConfigByEconomyType(kArmyEconomy, 0);
        forage && type == kForage)
        setText(txtName, forage->moneyname);
}

// Does not call onValueChanged, so whoever sets the stock has to bring the totals up to date, as
// refreshUi does. With no stock the slider and both buttons are off.
void UiHeroCarrayItem::setStock(int stock)
{
    count = maximum = stock;
    amounts->setValues(count, maximum, false);
    slider->setPercent(100);
    for (engine::Widget* control : std::initializer_list<engine::Widget*> { slider, btnAdd, btnMinus })
        control->setEnabled(stock != 0);
}

// With a maximum of 1234 and a step of 100, a wish for 1180 gives 1100, while 1210 is within the
// last 34 and gives 1234. Negative wishes end at 0, and a maximum of 0 always gives 0.
int UiHeroCarrayItem::limitCount(int wanted) const
{
    const int capped = std::min(maximum, wanted);
    if (maximum - capped < maximum % step)
        return maximum;
    return std::min(std::max(capped / step * step, 0), maximum);
}

void UiHeroCarrayItem::tryAddValue() { stepTo(count + step); }
// A partial step goes first: 1234 drops to 1200, and the next press to 1100.
void UiHeroCarrayItem::tryMinusValue() { stepTo(count - (count % step != 0 ? count % step : step)); }

void UiHeroCarrayItem::stepTo(int wanted)
{
    count = limitCount(wanted);
    refreshItem();
    // Unlike a pull at the slider, a button press has to move the slider to the new count.
    slider->setPercent(percentOf(count, maximum));
}

// count must be final before this runs, because the callback reads it through getResCount.
void UiHeroCarrayItem::refreshItem()
{
    amounts->setValues(count, maximum, false);
    if (onValueChanged)
        onValueChanged();
    updateSliderBarPosition();
}

void UiHeroCarrayItem::updateSliderBarPosition()
{
    const bool hasStock = maximum > 0;
    // With a stock of 60 the step shrinks to 60. An empty stock must not change it, since
    // limitCount divides by the step.
    if (hasStock)
        step = std::min(step, maximum);
    else
        slider->setPercent(0);
    slider->setEnabled(hasStock);
    btnAdd->setEnabled(hasStock && count < maximum);
    btnMinus->setEnabled(hasStock && count > 0);
}

// Follows the forage alone. The chosen amount is kept as far as the new stock allows, and cityId 0
// means that nothing is known of the city.
void UiHeroCarrayItem::onRecvCityResourceUpdated()
{
    const PlayerCityResource city = countryWar().getPlayerResourceByCityId(cityId);
    if (resType != kForage || city.cityId == 0)
        return;
    maximum = city.forage;
    count = std::min(amounts->getLeftValue(), maximum);
    amounts->setValues(count, maximum, false);
    // Rounds up, so that 1 of 1234 still shows as 1 percent instead of 0. The long long keeps the
    // product from overflowing.
    slider->setPercent(maximum > 0 ? static_cast<int>((count * 100LL + maximum - 1) / maximum) : 0);
}

// --- The whole order

/// The formation panel, and the choice of the city under it.
static void transferAddSuccess()
{
    popPanel();
    popPanel();
}

void UiHeroCarrayComponent::onInit()
{
    // Forage stands before soldiers in both lists, because sliderValueChanged uses the resource
    // type as the index.
    bindAll(txtLeftBehind, { "txt_src_forage_count", "txt_src_soldier_count" });
    bindAll(txtArriving, { "txt_dest_forage_count", "txt_dest_soldier_count" });
    bind(txtTotalPrice, "txt_total_price");
    bind(txtProps, "txt_transfer_count");
    bind(fntSource, "fnt_srcCity");
    bind(fntDestination, "fnt_dstCity");
    bindParts(items, "carray_item_%d");
    for (UiHeroCarrayItem* item : items)
        item->setValueChangedEvent([this] { sliderValueChanged(); });
    observe(kTransferAccepted, transferAddSuccess);
}

void UiHeroCarrayComponent::bindData(int source, int destination)
{
    srcCityId = source;
    dstCityId = destination;
    const auto* from = findConfig<CityConfig>(source);
    // The names change together or not at all: both cities must be in the table.
    if (const auto* to = findConfig<CityConfig>(destination); from && to) {
        setText(fntSource, from->name);
        setText(fntDestination, to->name);
    }
    refreshUi();
}

// The items take their stock first, as the totals are worked out from their counts.
void UiHeroCarrayComponent::refreshUi()
{
    setSrcCityID(srcCityId);
    sliderValueChanged();
}

void UiHeroCarrayComponent::setSrcCityID(int cityId)
{
    srcCityId = cityId;
    for (int type = 0; type < std::ssize(items); ++type)
        items[type]->setResType(type, cityId);
}

// If 1200 are taken from 5000 to a city with 300, the labels stand for 3800 and 1500. Nothing is
// redrawn unless both cities are known.
void UiHeroCarrayComponent::sliderValueChanged()
{
    const PlayerCityResource source = countryWar().getPlayerResourceByCityId(srcCityId);
    const PlayerCityResource destination = countryWar().getPlayerResourceByCityId(dstCityId);
    if (source.cityId < 1 || destination.cityId < 1)
        return;
    for (int type = 0; type < std::ssize(items); ++type) {
        const int carried = items[type]->getResCount();
        setText(txtLeftBehind[type], shortNumber(stockOf(source, type) - carried));
        setText(txtArriving[type], shortNumber(stockOf(destination, type) + carried));
    }
    txtTotalPrice->setVisible(false);
    txtProps->setPositionX(kPropsX);
    // A transfer costs one ticket; the second number is how many the player has.
    setText(txtProps, formatted("1 / %d", countProps()));
}

// The checks run from the city's state to the load, and the first that fails ends the request. The
// city's state and a missing source end it without a message from here.
void UiHeroCarrayComponent::requestTransfer()
{
    if (!CountryManager::getInstance()->isCountryWarStateResTranferable(dstCityId))
        return;
    if (user().getDeployCount() < 1)
        return showMessageWarn(kEmptyFormationText);
    if (countProps() < 1)
        return showMessageWarn(kNoPropText);
    const PlayerCityResource source = countryWar().getPlayerResourceByCityId(srcCityId);
    if (source.cityId == 0)
        return;
    // The stock may have fallen since the amounts were chosen, and the soldiers' item doesn't
    // follow such updates, so the load is cut to what the city has now.
    const int load[] = { std::min(items[kForage]->getResCount(), source.forage),
        std::min(items[kSoldiers]->getResCount(), source.soldiers) };
    if (load[0] == 0 && load[1] == 0)
        return showMessageWarn(kNothingText);
    DeployedHero team[5] {};
    const int count = copyTeam(kCarryMission, team);
    countryWar().requestCountryResourceTransfer(srcCityId, dstCityId, load, count, team);
    beginWait();
}
