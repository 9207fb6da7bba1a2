#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiHeroRectangeItem;

/// A hero after a battle, with the life that is left.
class UiCaptureResultHeroItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/duplicateResult/captureResultHeroItem.csb";

    void onInit() override;
    void loadData(int heroType, int grade, int level, int focus, int maxLife, int life);
    void playLevelUpEffect();

private:
    UiHeroRectangeItem* hero = nullptr;
    engine::Text* txtName = nullptr;
    engine::LoadingBar* blood = nullptr;
};
