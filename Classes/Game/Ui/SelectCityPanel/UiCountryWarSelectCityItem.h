#pragma once

#include "Game/Ui/SelectCityPanel/CityMapPanel.h"

/// A city of the destination map: whether something can be carried from it, and why not.
class UiCountryWarSelectCityItem : public CityMarker {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarSelectCityItem.csb";

    void onInit() override;
    /// The way is read from the last search, which has to start at the destination.
    void loadConfig(const CityConfig& city, int camp, int destinationCityId);
    void showSrcFlag() { imgFlag->setVisible(true); }

private:
    void showIcon(int cityType, bool isOwn);
    void showStatus(int destinationCityId, int heroCount);

    engine::Text* txtStatus = nullptr;
    engine::Node* imgFlag = nullptr;
    std::array<engine::Node*, 3> faults {};
    engine::ImageView* imgIconBg = nullptr;
    engine::ImageView* imgIcon = nullptr;
    engine::Sprite* sprIcon = nullptr;
};

/// A city in a list, with its country. A tap shows it on the destination map.
class UiCountryWarSelectCityListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarSelectCityListItem.csb";

    void onInit() override;
    void refreshUi(int newCityId);

private:
    engine::Text* txtCamp = nullptr;
    engine::Text* txtName = nullptr;
    int cityId = -1;
};
