#pragma once

#include "Game/Framework/UiComponent.h"

/// The treasure box over a city of the world map. It counts down to the end of the surprise, and then goes.
class UiCountryWarCityTreasureEffect : public UiComponent {
public:
    static UiCountryWarCityTreasureEffect* create();
    void onInit() override;
    void setCityId(int id);

private:
    void onRefreshTimer();

    engine::Text* txtLeftTime = nullptr;
    int cityId = -1;
};

/// Victory or loss, over a city of the versus map.
class UiCountryWarCityResult : public UiComponent {
public:
    static UiCountryWarCityResult* create(bool win);
};
