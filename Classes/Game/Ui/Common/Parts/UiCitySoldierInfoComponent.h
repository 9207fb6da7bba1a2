#pragma once

#include "Game/Framework/UiBindComponent.h"

/// How well a city's soldiers are fed. A tap opens the explanation, the next touch anywhere closes it.
class UiCitySoldierInfoComponent : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/soldierInfoItem.csb";

    void onInit() override;
    void refreshUi(int cityId);
    void showTips() { imgTips->setVisible(true); }
    void hideTips() { imgTips->setVisible(false); }

private:
    void onScreenTouched();

    engine::Node* imgTips = nullptr;
    bool wasOpen = false; // when the finger came
    int percent = -1;
};
