#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/CountryPointRecords.h"

/// The badge of a resource point's or a bandit band's level. Answers the level that it shows, 1 to 10.
int showPointLevel(engine::ImageView* badge, int level);

/// A resource point on the world map: what it yields, and who gathers there.
class UiCountryWarResource : public UiComponent {
public:
    static UiCountryWarResource* create()
    {
        return make<UiCountryWarResource>("ui/countryWar/countryWarCityResourceAutoBatching.csb");
    }
    void onInit() override;
    void cleanup() override;

    void setResourcePoint(const ResourcePoint& point);
    int getPointId() const { return pointData.pointId; }
    void showFocusEffect();
    engine::Widget* getTouchLWidget() const; // the button that shows, or null
    void onClickedBtn(int = 0) const;

    void breathe(float) { }
    void active() { }
    void destroy() { }

private:
    void refreshUi();
    void showOccupant();

    std::array<engine::Widget*, 4> kindButtons {};
    std::array<engine::Node*, 10> stars {};
    engine::Text* txtOccupant = nullptr;
    engine::Node* nodeOccupant = nullptr;
    engine::ImageView* imgPlate = nullptr;
    engine::Node* imgSelf = nullptr;
    engine::ImageView* imgHero = nullptr;
    engine::Node* imgTaken = nullptr;
    engine::ImageView* imgFlag = nullptr;
    engine::ImageView* imgLevel = nullptr;
    engine::Node* nodeFight = nullptr;
    ResourcePoint pointData {};
};
