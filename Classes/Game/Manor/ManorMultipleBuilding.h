/*
 * Keeps a resource building's type, station and widgets, while its level and work stay with the
 * city and are fetched through getEntry.
 */
#pragma once

#include "Game/Framework/UiComponent.h"
#include "engine/Forward.h"

// The bare name is enough to declare getEntry; whoever calls it needs the full type.
struct BuildingEntry;

/// A resource building on one of the fields. A tap collects what waits, else it opens the building's window.
class ManorMultipleBuilding : public UiComponent {
public:
    static ManorMultipleBuilding* create(const std::string& layout) { return make<ManorMultipleBuilding>(layout); }

    void onInit() override;
    // Comes after creation and before anything else useful: until then the type is -1.
    void setBuildingType(int type, int station);
    int getBuildingType() const { return buildingType; }
    int getStationId() const { return stationId; }
    engine::Widget* getLayoutTouch() const { return layoutTouch; }
    // Replaces an earlier callback. It runs when a tap finds no receive button showing.
    void setClickedEvent(std::function<void()> callback) { clickedEvent = std::move(callback); }
    void refreshUi();
    void showBuildingInfo() const;

private:
    BuildingEntry getEntry() const;
    void onRefresh() { refreshUi(); }
    void onRecvResource();
    void showUpgrade();
    void onTouched();
    void onFree();
    void onHelp();
    void collect();
    void playCollection(int amount);
    void announceCollection(engine::Vec2 worldPoint) const;

    std::function<void()> clickedEvent;
    int buildingType = -1;
    int stationId = 0;
    // The level that name and picture were last set for; -1 before the first drawing.
    int drawnLevel = -1;

    // This and the widgets below belong to the layout and are filled in onInit.
    engine::Node* btnFree = nullptr;
    engine::Node* btnHelp = nullptr;
    engine::Node* btnReceive = nullptr;
    engine::Text* txtTime = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::Text* txtLeftFreeTime = nullptr;
    engine::Node* imgUpgrading = nullptr;
    engine::Sprite* spBuilding = nullptr;
    engine::Sprite* spBuildingSelect = nullptr;
    engine::Node* nodeTask = nullptr;
    engine::Node* nodeFreeTime = nullptr;
    engine::LoadingBar* barLeftTime = nullptr;
    engine::Widget* layoutTouch = nullptr;
};
