#pragma once

#include "Game/Framework/UiBindComponent.h"

/// Sends a line of soldiers towards a strategy target: a row for each target, a button for each kind of line.
class UiCountryWarSoldierLinePanel : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countrywarSoldierLineItem.csb";

    void onInit() override;
    void onShow() override;

private:
    static constexpr int kTargets = 3;
    static constexpr int kKinds = 3;

    void refreshRows();
    void recount();

    std::array<engine::Widget*, static_cast<size_t>(kTargets* kKinds)> buttons {};
    std::array<engine::Node*, kTargets> rows {};
    std::array<engine::ImageView*, kTargets> imgTypes {};
    std::array<engine::Text*, kTargets> txtCities {};
};
