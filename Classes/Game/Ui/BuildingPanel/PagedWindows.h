#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Manor/BuildingWindow.h"

class UiBuildingBuildPage;
class UiBuildingInfoComponent;
class UiBuildingPoliticPage;
class UiBuildingResourcePage;
class UiBuildingTradePage;
struct BuildingTypeConfig;

/// Base of the windows that choose one page for their building; the build page while it does not stand yet.
class UiBuildingPagedWindow : public UiTemplate, public BuildingWindow {
public:
    void bindMembers() override;
    void onShow() override;

    virtual int getBuildingType() const { return buildingType; }
    /// Of a building that stands once.
    virtual void setBuildingType(int type);
    virtual int getStationId() const { return stationId; }
    virtual void setStationId(int field);
    void showBuildingInfo(int type, int field);
    void refreshUi();

protected:
    virtual void hideAllPages();
    /// For the page that is not told at each drawing.
    virtual void passOnType(int type) = 0;
    virtual void showPageOf(const BuildingTypeConfig& type, int entryIndex) = 0;
    void showResourcePage();

    UiBuildingResourcePage* resourcePage = nullptr;

private:
    UiBuildingBuildPage* buildPage = nullptr;
    int buildingType = -1;
    int stationId = 0;
};

/// The window of a field.
class UiBuildingResourcePanel : public UiBuildingPagedWindow {
public:
    void loadUiTypeConfiguration() override;
    void saveRunningData() override { saved = { getBuildingType(), getStationId() }; }
    void revertRunningData() override { showBuildingInfo(saved.first, saved.second); }
    void showBuilding(int type, int station) override { showBuildingInfo(type, station); }

private:
    void passOnType(int type) override;
    void showPageOf(const BuildingTypeConfig&, int) override { showResourcePage(); }

    std::pair<int, int> saved { -1, 0 }; // type and field
};

/// A building's name, its level and the way to its upgrade.
class UiBuildingPlainPage : public UiBindComponent {
public:
    void onInit() override;
    virtual int getEntryIndex() const { return entryIndex; }
    virtual void setEntryIndex(int index);
    int getBuildingType() const;
    void refreshUi();

private:
    UiBuildingInfoComponent* header = nullptr;
    int entryIndex = -1;
};

class UiBuildingChallengePage : public UiBuildingPlainPage {
public:
    static constexpr const char* kLayout = "ui/building/buildingChallengePage.csb";
};

class UiBuildingAssistPage : public UiBuildingPlainPage {
public:
    static constexpr const char* kLayout = "ui/building/buildingAssistPage.csb";
};

/// The window of any building that has none of its own. The style of its type chooses the page.
class UiBuildingsPanel : public UiBuildingPagedWindow {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onHide() override;
    void showBuilding(int type, int /*station*/) override { setBuildingType(type); }

private:
    void hideAllPages() override;
    void passOnType(int type) override;
    void showPageOf(const BuildingTypeConfig& type, int entryIndex) override;

    UiBuildingPoliticPage* politicPage = nullptr;
    UiBuildingChallengePage* challengePage = nullptr;
    UiBuildingAssistPage* assistPage = nullptr;
    UiBuildingTradePage* tradePage = nullptr;
};
