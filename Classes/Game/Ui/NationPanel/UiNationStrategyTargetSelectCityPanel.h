#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/World/RoadFounder.h"

#include <map>

class UiNationStrategyTargetSelectCityListItem;

/// An official picks the target of one strategy slot from a list of cities, which a touch on the small map beside it
/// orders by their distance. It shows itself when the cities have come.
class UiNationStrategyTargetSelectCityPanel : public UiTemplate {
public:
    enum Button { kPublish, kClose };

    virtual int getUnitType() const { return slot; }
    virtual void setUnitType(int unit) { slot = unit; }
    /// The frame starts at this city, or at the most urgent for 0, unless the player has put it somewhere.
    void refreshPanel(int cityId);
    void setCitySelected(int cityId, bool on);
    bool isCitySelected(int cityId) const { return selectedCityId > 0 && cityId == selectedCityId; }
    bool isCityInCamera(int cityId) const;
    void onClickedBtn(int button);
    void onClickedTab(int type);
    void setVisibleAreaPos(engine::Vec2 point);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onClose() override { markers.clear(); }

private:
    void bindMap();
    void onRecieveCityList();
    void loadCitys();
    void drawBounds(const std::vector<Outline>& outlines, int camp);
    void refreshTabCityIdList();
    void refreshStrategyProperty(int type);
    void refreshVisibleArea(int cityId);
    void orderByDistance(engine::Vec2 point);
    void clearSelectedCitys();
    void showCityBlink(int cityId, bool on);
    void createSelectCityEffect(engine::Vec2 place, int cityId);
    static void destroySelectCityEffect(engine::Node* layer, int cityId);
    engine::Sprite* findMarker(int cityId) const;

    UiList<UiNationStrategyTargetSelectCityListItem>* rows = nullptr;
    UiTabs* tabs = nullptr;
    engine::Text* txtNoTarget = nullptr;
    engine::Text* txtBonus = nullptr;
    engine::Button* btnPublish = nullptr;
    engine::Widget* map = nullptr;
    engine::Node* imgOwnCamp = nullptr;
    engine::Node* cityLayer = nullptr;
    engine::DrawNode* viewFrame = nullptr;
    std::array<engine::DrawNode*, 8> borders {}; // of camps 1 to 8
    std::array<engine::DrawNode*, 8> areas {};
    std::map<int, engine::Sprite*> markers; // by city
    engine::Size frameSize;
    engine::Vec2 ratio; // the map's size over the world's
    engine::Vec2 savedCentre; // zero for none
    std::vector<int> candidates; // as they are listed
    int selectedCityId = 0;
    int strategyType = -1;
    int slot = -1;
};
