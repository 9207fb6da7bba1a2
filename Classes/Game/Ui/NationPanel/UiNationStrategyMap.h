/*
 * Declares the panel on which a touched city becomes the target of a strategy slot. A city's
 * marker hands its id to openCityOp, and the menu hands the city and the chosen type to
 * selectCityOp. Both look up the open panel when they are clicked and do nothing if there is none.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/World/RoadFounder.h"

#include <map>

class UiNationStrategyMapCityItem;
class UiNationStrategyMapCityItemOp;

/// Sets the target of a strategy slot on a map of all cities and roads.
class UiNationStrategyMap : public UiTemplate {
public:
    void setUnitType(int unit) { slot = unit; }
    void openCityOp(int cityId);
    void selectCityOp(int cityId, int type);

protected:
    void loadUiTypeConfiguration() override;
    void onInit() override;
    void bindMembers() override;
    void onShow() override;
    // These are bare pointers to nodes, so they are dropped with the closing and none is left over
    // for the next opening.
    void onClose() override { markers.clear(); }

private:
    void bindMap();
    void refreshBaseInfo();
    void showStrategySet();
    void updateCityItem();
    void createRoads();
    void drawTerritories();
    void drawBounds(const std::vector<Outline>& outlines, int camp);
    void onMapTouched();
    void publish();
    static const City* getCityById(int cityId);

    engine::Text* txtChoice = nullptr;
    engine::Text* txtBonus = nullptr;
    engine::Node* sprBonus = nullptr;
    engine::Node* imgChoice = nullptr;
    engine::Button* btnPublish = nullptr;
    // The slots that have a target
    std::array<engine::Node*, 3> setRows {};
    std::array<engine::ImageView*, 3> setFlags {};
    std::array<engine::Text*, 3> setTexts {};
    engine::Node* roadLayer = nullptr;
    std::array<engine::DrawNode*, 8> territories {}; // of camps 1 to 8
    UiNationStrategyMapCityItemOp* menu = nullptr;
    std::map<int, UiNationStrategyMapCityItem*> markers; // by city
    engine::Vec2 territoryScale;
    int slot = -1;
    int chosenCityId = 0;
    int chosenType = -1;
};
