/*
 * Declares the two level tables, each a window and its row. The shared bases bind the widgets, and
 * the derived classes differ in the config table they read.
 */
#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"

// Named only, as the rows take pointers; the source file includes the tables themselves.
struct BuildingLevelConfig;
struct CollegeLevelConfig;

// What each level gives, of a building and of a subject.

class UiLevelTableRow : public UiComponent {
public:
    void onInit() override;

protected:
    engine::Text* txtLevel = nullptr;
    // A building's level may use both texts, a subject's only the first.
    std::array<engine::Text*, 2> additions {};
};

class UiBuildingsUpgradeHelpListItem : public UiLevelTableRow {
public:
    static constexpr const char* kLayout = "ui/building/buildingUpgradeHelpListItem.csb";
    void refreshUi(const BuildingLevelConfig* level);
};

class UiBuildingTechUpgradeHelpListItem : public UiLevelTableRow {
public:
    static constexpr const char* kLayout = "ui/building/buildingTechItemUpgradeHelpListItem.csb";
    void refreshUi(const CollegeLevelConfig* level);
};

class UiLevelTablePanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;

protected:
    // Null until bindMembers has run, so the setters below check for the root node before they use
    // it.
    engine::ListView* list = nullptr;
};

class UiBuildingsUpgradeHelpPanel : public UiLevelTablePanel {
public:
    void setBuildingType(int type);
};

class UiBuildingTechUpgradeHelpPanel : public UiLevelTablePanel {
public:
    void setSubjectId(int id);
};
