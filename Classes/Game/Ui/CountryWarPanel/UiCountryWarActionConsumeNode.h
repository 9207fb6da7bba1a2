#pragma once

#include "Game/Ui/CountryWarCityPanel/CityTips.h"

enum country_action_type { kCaptureAction = 0, kGarrisonAction = 1, kFreeAction = 2 };

/// The forage that an action in a city costs, against what the player keeps there.
class UiCountryWarActionConsumeNode : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarActionConsumeNode.csb";

    void onInit() override;
    void setCityId(int id) { cityId = id; }
    void setActionType(country_action_type type);
    int getActionConsume() const { return cost; }
    /// Says so when the forage is not enough.
    bool checkConsume(int = 0) const;

private:
    void onTopTouchEvent();

    engine::Text* txtForage = nullptr;
    engine::Node* imgTips = nullptr;
    TipBubble bubble;
    engine::Widget* layoutTouch = nullptr;
    int cityId = -1;
    int cost = 0;
};
