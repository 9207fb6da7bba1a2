#pragma once

#include "Game/Ui/CountryWarCityPanel/CityPreviewPanel.h"

/// The player's camp at a city: the groups that he can command there come first.
class UiCountryWarCityEncampPreviewPanel : public CityPreviewPanel {
public:
    static constexpr GroupOrder kOrder { 1, 999, 999, 999, 999, 999, 2 };

private:
    void loadUiTypeConfiguration() override
    {
        setStyle({ .background = kBgBlur, .open = kOpenPop, .close = kCloseAtOnce });
    }
    void bindMembers() override;
    void refreshUi() override;
    void handleBtnDispatchHeroClick() const;

    engine::Widget* btnResources = nullptr;
};
