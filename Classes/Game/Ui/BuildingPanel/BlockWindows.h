#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiTemplate.h"

class UiBuildingUpgradeInfoComponent;

/// Base of the pages that hold the upgrade block of one building.
class UiBuildingBlockPage : public UiBindComponent {
public:
    virtual void refreshUi();

protected:
    void bindBlock(int buildingType, std::string_view name = "building_upgrade_info_comp");

private:
    UiBuildingUpgradeInfoComponent* block = nullptr;
};

/// Base of the windows that hold such a page and no more. It is the page's block that hears the news.
class UiBuildingBlockWindow : public UiTemplate {
public:
    void loadUiTypeConfiguration() override;
    void refresh() override;

protected:
    template <class Page> void bindWindow(std::string_view pageName)
    {
        bindClose();
        hold(page, bindPart<Page>(pageName));
    }

private:
    UiBuildingBlockPage* page = nullptr;
};

class UiBuildingLeaguePage : public UiBuildingBlockPage {
public:
    static constexpr const char* kLayout = "ui/building/buildingLeaguePage.csb";
    void onInit() override;
};

class UiBuildingLeaguePanel : public UiBuildingBlockWindow {
public:
    void bindMembers() override { bindWindow<UiBuildingLeaguePage>("leaguePage"); }
};

class UiBuildingEmbassyPage : public UiBuildingBlockPage {
public:
    static constexpr const char* kLayout = "ui/building/buildingEmbassyPage.csb";
    void onInit() override;
};

class UiBuildingEmbassyPanel : public UiBuildingBlockWindow {
public:
    void bindMembers() override { bindWindow<UiBuildingEmbassyPage>("embassyPage"); }
};

/// It also leads to the trade hall, by wood, stone or iron.
class UiBuildingTradePage : public UiBuildingBlockPage {
public:
    static constexpr const char* kLayout = "ui/building/buildingTradePage.csb";
    void onInit() override;
    void onShow() override { refreshUi(); }
};

class UiBuildingTradePanel : public UiBuildingBlockWindow {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override { bindWindow<UiBuildingTradePage>("tradePage"); }
};
