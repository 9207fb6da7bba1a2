#pragma once

#include "Game/Framework/UiBindComponent.h"

/// The head of every building's page: its picture, its level, and the way to the table of levels.
class UiBuildingInfoComponent : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/building/buildingInfoComponent.csb";

    void onInit() override;
    /// Without such a building: the picture of level 1, and no level.
    void setBuildingType(int type, int stationId);
    void setEntryIndex(int index);

private:
    engine::ImageView* imgIcon = nullptr;
    engine::Text* txtLevel = nullptr;
    int buildingType = -1;
};

/// A line of a building's values. Its host fills it.
class UiBuildingValueRow : public UiBindComponent {
public:
    static constexpr const char* kLayout = "";

    void onInit() override;
    engine::ImageView* getIcon(); // not on every page

    engine::Text* title = nullptr;
    engine::Text* value = nullptr;
};

/// Shows a frame at its own size; the image stays as it is when no loaded sheet has it.
void showLoadedFrame(engine::ImageView* image, const std::string& name);
/// The same for the "Icon" of a building's level.
void showBuildingIcon(engine::ImageView* image, const std::string& icon);
