#pragma once

#include "Game/Framework/UiTemplate.h"

class UiAwardItem;

/// What the treasure box of a city holds.
class UiCountryWarCityBoxPanel : public UiTemplate {
public:
    void bindMembers() override;
    void refreshUi(int cityId, int boxLevel);

private:
    engine::BitmapText* fntCity = nullptr;
    std::array<UiAwardItem*, 5> awards {};
};
