#pragma once

#include "Game/Framework/UiBindComponent.h"

/// A note that a tap on its sign toggles, and that goes when a finger comes down anywhere.
struct TipBubble {
    void hideAtTouch();
    /// The touch that became this click has hidden it already.
    void toggle();

    engine::Node* node = nullptr;
    bool wasShown = false;
};

/// Warns when the forage in a city lasts for five hours or less.
class UiCountryWarCityForageTips : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countrywarCityForageTipsStatus.csb";
    enum Kind { kOwnStock = 0, kCityStore = 1 };

    void onInit() override;
    void onShow() override;
    void onHide() override;

    void refreshUi(int cityId, int kind);
    /// Shown and refreshed where there are soldiers to feed, else hidden. It may move behind the amount's label.
    void showFor(int soldiers, int cityId, Kind kind, const engine::Node* label = nullptr);
    void showTips() { bubble.node->setVisible(true); }
    void hideTips() { bubble.hideAtTouch(); }

private:
    float measureHours();

    engine::Text* txtConsume = nullptr;
    engine::Text* txtEmpty = nullptr;
    TipBubble bubble;
    std::pair<int, int> shown { -1, -1 }; // city and kind
    bool hasPoppedUp = false;
};

/// Who builds a city up and who pulls it down, and what comes of both.
class UiCountryWarCityBuildPointTips : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarBuildPointTips.csb";

    void onInit() override;
    void onShow() override { }
    void onHide() override { }

    void refreshTipsByCityId(int cityId);
    void hideTips() { bubble.hideAtTouch(); }

private:
    engine::Text* txtChange = nullptr;
    engine::ImageView* imgArrow = nullptr;
    std::array<engine::Text*, 4> txtFigures {};
    TipBubble bubble;
};
