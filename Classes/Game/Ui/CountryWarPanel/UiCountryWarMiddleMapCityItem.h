#pragma once

#include "Game/Framework/UiComponent.h"

/// Where the middle map draws a place of the world. Its borders go by the size of its picture instead.
inline constexpr engine::Vec2 kMiddleMapScale { 0.1261726f, 0.12606293f };

/// A city on the middle map.
class UiCountryWarMiddleMapCityItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarMiddleMapCityItem.csb";

    void onInit() override;
    void setCityId(int id) { cityId = id; }
    int getCityId() const { return cityId; }
    void updateCityItem();
    void updateCityName(float) { }

private:
    engine::Text* txtName = nullptr;
    engine::Node* nodeCity = nullptr;
    int cityId = -1;
};
