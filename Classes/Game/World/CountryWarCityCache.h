#pragma once

#include "Game/Runtime/EntityCache.h"
#include "Game/Runtime/Singleton.h"
#include "engine/Forward.h"

class UiCountryWarCity;
struct CityConfig;

/// The widgets of the cities in view. A city that comes into view is a plain picture at first; these placeholders
/// become widgets one at a time, since each widget draws a picture of itself.
class CountryWarCityCache : public Singleton<CountryWarCityCache> {
public:
    void updateByView(const engine::Rect& rect);
    void breathe(float dt);
    /// Takes every city off the map.
    void clean();
    UiCountryWarCity* fetchItem();
    void giveBackItem(UiCountryWarCity* widget);

    int stageType = 0; // whose cities they are: 0 world map, 1 versus map

private:
    friend Singleton;
    CountryWarCityCache();
    void placeCity(int cityId);
    static void addPlaceholder(const CityConfig& city);

    engine::RefPtr<EntityCache> widgets;
    float sincePlaced = 0; // seconds
};
