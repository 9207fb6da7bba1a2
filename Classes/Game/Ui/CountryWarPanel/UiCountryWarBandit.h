#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/CountryPointRecords.h"

/// A camp of bandits on the world map.
// Not built yet.
class UiCountryWarBandit : public UiComponent {
public:
    static UiCountryWarBandit* create()
    {
        return make<UiCountryWarBandit>("ui/countryWar/countrywarBanditAutoBatching.csb");
    }

    void setBanditPoint(const BanditPoint& record) { point = record; }
    int getPointId() const { return point.pointId; }

private:
    BanditPoint point {};
};
