#pragma once

#include "Game/Framework/UiTemplate.h"

class UiCountryWarHeroBarListItem;

/// The player's groups on the world map, on a page for each thing that they may be doing.
class UiCountryWarHeroListPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;
    void onShow() override;
    void onHide() override;

    void onClickedBtn(int index); // a page, or behind them the close button
    void setPageType(int page);

private:
    static constexpr int kPageCount = 9;

    void refreshList();
    void onRecvListViewRefresh() { setPageType(pageType); }

    std::array<engine::Widget*, kPageCount> tabs {};
    std::array<engine::Node*, kPageCount> imgCounts {};
    std::array<engine::Text*, kPageCount> txtCounts {};
    engine::Text* txtTotal = nullptr;
    engine::Text* txtEmpty = nullptr;
    UiList<UiCountryWarHeroBarListItem>* rows = nullptr;
    std::vector<int> groupIndexes; // into the handler's list
    int pageType = -1; // stays for the next opening
};
