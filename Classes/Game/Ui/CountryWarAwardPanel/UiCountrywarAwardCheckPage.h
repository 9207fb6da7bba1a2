#pragma once

#include "Game/Framework/UiComponent.h"

class UiCountrywarAwardCheckListItem;

/// Where the vouchers of the country war are exchanged for goods. Each style of offers has a tab.
class UiCountrywarAwardCheckPage : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/task/countryAwardCheckPage.csb";

    void onInit() override;
    void refreshPage(int style); // from 1
    void refreshBtnRP();

private:
    static constexpr int kStyles = 5;

    std::array<engine::Widget*, kStyles> tabs {};
    std::array<engine::Node*, kStyles> dots {};
    UiList<UiCountrywarAwardCheckListItem>* rows = nullptr;
    std::vector<int> goodsIds;
    int currentStyle = 0;
};
