#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "engine/Forward.h"

#include <functional>
#include <span>

/// A building of the city as something to tap: its two pictures, its lock, its number.
class ManorPlace : public UiBindComponent {
public:
    void onInit() override;

    virtual int getBuildingType() const { return buildingType; }
    virtual void setBuildingType(int type);
    virtual int getStationId() const { return stationId; }
    virtual void setStationId(int id) { stationId = id; }
    virtual void refreshUi() = 0;
    virtual engine::Widget* getLayoutTouch() const { return layoutTouch; }

    void setClickedEvent(std::function<void()> callback) { clickedEvent = std::move(callback); }
    void updateLockStatus();

protected:
    /// The feature that must be open for this building; -1 for none.
    virtual int getFeature() const = 0;
    virtual bool neverShowsLock() const { return false; }
    void onRefresh() { refreshUi(); }

    engine::Sprite* spBuilding = nullptr;
    engine::Sprite* spBuildingSelect = nullptr;
    engine::Text* txtLevel = nullptr; // null where the layout has none

private:
    void showLock(int feature);

    engine::Widget* layoutTouch = nullptr;
    engine::Node* imgLock = nullptr;
    std::function<void()> clickedEvent;
    int buildingType = -1;
    int stationId = 0;
};

/// One of the fifteen buildings that have no level of their own; the type is its number.
class ManorStaticBuilding : public ManorPlace {
public:
    void onInit() override;
    void refreshUi() override;

protected:
    int getFeature() const override;
    bool neverShowsLock() const override;
};

/// A finger on `area` shows the touched picture, and clicks when it does not move on.
void bindBuildingTouch(
    engine::Widget* area, engine::Sprite* normal, engine::Sprite* touched, std::function<void()> action);
