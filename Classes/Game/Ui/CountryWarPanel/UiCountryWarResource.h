#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/CountryPointRecords.h"

/// A resource point on the world map.
// Not built yet.
class UiCountryWarResource : public UiComponent {
public:
    static UiCountryWarResource* create()
    {
        return make<UiCountryWarResource>("ui/countryWar/countryWarCityResourceAutoBatching.csb");
    }

    void setResourcePoint(const ResourcePoint& record) { point = record; }
    int getPointId() const { return point.pointId; }
    void showFocusEffect() { }

private:
    ResourcePoint point {};
};
