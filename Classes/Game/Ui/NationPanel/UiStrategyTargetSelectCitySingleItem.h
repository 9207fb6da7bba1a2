#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

/// A city that can become a strategy's target. A tap chooses it, or lets it go.
class UiStrategyTargetSelectCitySingleItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationStrategyTargetCitySelectSingleItem.csb";

    void onInit() override;
    void setCityID(int id);
    int getCityID() const { return cityId; }
    void setSelected(bool selected);
    bool getSelected() const { return isSelected; }
    /// Whether the frame on the small map holds the city.
    void setInCamera(bool isInside);

private:
    engine::Text* txtName = nullptr;
    engine::Node* markChosen = nullptr;
    std::array<engine::Node*, 2> backgrounds {}; // outside, inside the frame
    UiBindComponent* picture = nullptr;
    int cityId = -1;
    bool isSelected = false;
};

class UiNationStrategyTargetSelectCityListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationStrategyTargetCitySelectListItem.csb";
    void onInit() override { bindParts(cells, "item_%d"); }

    std::array<UiStrategyTargetSelectCitySingleItem*, 4> cells {};
};

/// Swells to this scale and shrinks to 1, twice.
engine::Action* pulseTwice(float scale);
