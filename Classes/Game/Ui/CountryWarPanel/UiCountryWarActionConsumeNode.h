#pragma once

#include "Game/Framework/UiBindComponent.h"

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
    void toggleBubble();

    engine::Text* txtForage = nullptr;
    engine::Node* imgTips = nullptr;
    engine::Node* imgBubble = nullptr;
    engine::Widget* layoutTouch = nullptr;
    int cityId = -1;
    int cost = 0;
    bool wasBubbleShown = false; // when the last touch began
};
