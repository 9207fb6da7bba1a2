/*
 * Keeps city widgets only for the part of the world map near the view and reuses them from a pool.
 * updateByView gives back what has left the view and puts a light placeholder where a city has
 * come in. breathe then swaps the placeholders for real widgets a few at a time, which spreads the
 * cost over many frames. A placeholder's tag holds its city id, which is all that passes from one
 * step to the other.
 */
#include "Game/World/CountryWarCityCache.h"

#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarCity.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarMap.h"
#include "Game/World/MapMessages.h"
#include "Game/World/MapPlaces.h"
#include "engine/base/Utf8.h"
#include "engine/draw/Sprite.h"

static constexpr int kWidgetsAtStart = 60;
static constexpr float kViewMargin = 100;
static constexpr float kPlaceSeconds = 0.05f;

CountryWarCityCache::CountryWarCityCache()
{
    widgets = EntityCache::create();
    for (int i = 0; i < kWidgetsAtStart; ++i)
        widgets->getFreeEntities().emplace_back(UiCountryWarCity::create());
}

UiCountryWarCity* CountryWarCityCache::fetchItem()
{
    if (widgets->getFreeEntities().empty())
        widgets->addEntity(UiCountryWarCity::create());
    else // the one that came back last has its picture already, which the untouched ones are spared
        widgets->useEntity(widgets->getFreeEntities().back());
    // Holds for both branches as long as the pool appends to its used list, so that the widget
    // just taken is the last one.
    return static_cast<UiCountryWarCity*>(widgets->getUsedEntities().back().get());
}

void CountryWarCityCache::giveBackItem(UiCountryWarCity* widget)
{
    // updateByView passes on its lookup unchecked, so null is normal for a city without a widget.
    if (!widget)
        return;
    // The widget will serve another city later, which must not inherit this one's effects.
    widget->showFireEffect(false);
    widget->removeProtectEffect();
    widget->removeFromParent();
    widgets->freeEntity(widget);
}

static bool hasOtherHolder(const CountryCity& shown, const CountryCity& city)
{
    // Only the holder's camp and name count; a change in any other field does not by itself
    // refresh a widget in view.
    return shown.holderCamp != city.holderCamp
        || engine::fieldText(shown.holderName) != engine::fieldText(city.holderName);
}

void CountryWarCityCache::updateByView(const engine::Rect& rect)
{
    const CountryWarMap& map = *CountryWarMap::getInstance();
    // The margin lets cities just beyond the edge be ready before they scroll in.
    const engine::Rect view = widened(rect, kViewMargin);
    const int capital = CountryManager::getInstance()->getMyCapitalCityID();
    for (const CountryCity& city : countryWar().cities) {
        const auto* row = findConfig<CityConfig>(city.cityId);
        if (!row)
            continue;
        UiCountryWarCity* widget = map.getCountryWarCity(city.cityId);
        engine::Node* placeholder = map.getCountryCityTemp(city.cityId);
        // Outside the view both forms go, whether or not the swap has taken place yet.
        if (!view.containsPoint(placeOf(*row))) {
            giveBackItem(widget);
            if (placeholder)
                placeholder->removeFromParent();
        } else if (!widget) {
            if (!placeholder)
                addPlaceholder(*row);
        } else if (city.cityId == capital || hasOtherHolder(widget->getCityData(), city)) {
            // The new data has to be in the widget before the target mark is updated. The player's
            // capital gets here on every call, even with the same holder.
            widget->setCityData(city);
            widget->updateStrategyTarget();
        }
    }
}

void CountryWarCityCache::addPlaceholder(const CityConfig& city)
{
    static constexpr struct {
        const char* frame;
        engine::Vec2 offset;
        float scale;
    } kLooks[] = {
        // by the city's type
        { "countryWar/CountryWar_Btn_Build1_Normal.png", { -5.08f, 26.11f }, 1.2f },
        { "countryWar/CountryWar_Btn_Build4_Normal.png", { 0, 13.11f }, 1.08f },
        { "countryWar/CountryWar_Btn_Build2_Normal.png", { 0.92f, 19.11f }, 0.96f },
        { "countryWar/CountryWar_Btn_Build1_Normal.png", { -5.08f, 26.11f }, 1.2f },
        { "countryWar/CountryWar_Btn_Build3_Normal.png", { 5.63f, 18.66f }, 1.2f },
    };
    static constexpr int kSmallCity = 3, kPass = 4;
    const bool isKnown = city.cityType >= 0 && city.cityType < std::ssize(kLooks);
    // isslip overrides the type: a city of type 2 with isslip 1 takes entry 4. An unknown type
    // such as 7 falls back to entry 3, so the index stays within the table.
    const auto& look = kLooks[city.isslip > 0 ? kPass : isKnown ? city.cityType : kSmallCity];
    engine::Sprite* placeholder = engine::Sprite::createWithFrame(engine::frames::get(look.frame));
    placeholder->setTag(city.id);
    placeholder->setPosition(placeOf(city) + look.offset);
    placeholder->setScale(look.scale);
    CountryWarMap::getInstance()->addCityTemp(placeholder);
}

void CountryWarCityCache::breathe(float dt)
{
    sincePlaced += dt;
    // Once past the interval, each full 0.05 seconds places one city and the rest is dropped: 0.12
    // leads to two cities, and the remaining 0.02 is not carried over.
    if (sincePlaced <= kPlaceSeconds)
        return;
    // Several after a long frame: no finger can tap a placeholder.
    for (float left = std::exchange(sincePlaced, 0.0f); left >= kPlaceSeconds; left -= kPlaceSeconds) {
        engine::Node* placeholder = CountryWarMap::getInstance()->getCountryCityTempFront();
        if (!placeholder)
            return;
        // Read before the removal, which may destroy the placeholder.
        const int cityId = placeholder->getTag();
        // Goes even if placeCity then finds no data; otherwise it would stay at the front and hold
        // up all those behind it.
        placeholder->removeFromParent();
        placeCity(cityId);
    }
}

void CountryWarCityCache::placeCity(int cityId)
{
    const auto place = findPlace<CityConfig>(cityId);
    const CountryCity* city = countryWar().getStageCountryCityById(cityId, stageType);
    // Checked before a widget is taken from the pool, so that none is marked as used without being
    // on the map.
    if (!place || !city)
        return;
    UiCountryWarCity* widget = fetchItem();
    widget->setTag(cityId);
    CountryWarMap::getInstance()->addCity(widget);
    // Sent when the widget is on the map with its tag, but before its position and data are set; a
    // listener should not rely on those yet.
    post(kCityWidgetPlaced, &cityId);
    widget->setPosition(*place);
    widget->setStageType(stageType);
    widget->setCityData(*city);
    // Brings the graph in line with the data just shown, which may post a change of owner.
    CountryManager::getInstance()->updateCityInfo(cityId, city->holderCamp, city->warState);
    widget->updateStrategyTarget();
}

void CountryWarCityCache::clean()
{
    sincePlaced = 0;
    // giveBackItem takes the widget out of this list, so the loop reads the front anew each time
    // instead of iterating.
    while (!widgets->getUsedEntities().empty())
        giveBackItem(static_cast<UiCountryWarCity*>(widgets->getUsedEntities().front().get()));
    // Comes after the loop above, when every widget is back in the free list, so none is missed.
    // The widgets themselves stay for reuse.
    for (const auto& widget : widgets->getFreeEntities())
        static_cast<UiCountryWarCity*>(widget.get())->dropCache();
    while (engine::Node* placeholder = CountryWarMap::getInstance()->getCountryCityTempFront())
        placeholder->removeFromParent();
}
