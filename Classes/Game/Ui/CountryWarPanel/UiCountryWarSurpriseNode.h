#pragma once

#include "Game/Framework/UiBindComponent.h"

/// Names the city in which a surprise waits, and takes the player there.
class UiCountryWarSurpriseNode : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/commomEffect/btnCountryWarSurprise.csb";

    void onInit() override;
    /// With -1 for all three it hides.
    void bindData(int city, int level, int end);

private:
    void refreshTimer();
    void goThere() const;

    engine::Text* txtCity = nullptr;
    engine::Text* txtLeftTime = nullptr;
    int cityId = -1;
    int boxLevel = -1;
    int endTime = -1;
    int stageType = 0;
};
