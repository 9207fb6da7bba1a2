#pragma once

#include "Game/Framework/UiTemplate.h"

struct CountryAwardEntry;
class UiCountrywarAwardRankListItem;

/// The players behind a ranking award: a tab for each camp, in the order of their places.
class UiCountrywarAwardRankingPanel : public UiTemplate {
public:
    /// Asks for the ranking of this award, if it has one.
    void setAwardStyle(const CountryAwardEntry* entry);
    void onClickedTab(int tab);

private:
    static constexpr int kTabCount = 8;

    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onRanking();

    UiTabs* tabs = nullptr;
    std::array<engine::Text*, kTabCount> tabLabels {};
    UiList<UiCountrywarAwardRankListItem>* rows = nullptr;
    std::array<int, kTabCount> campOfTab {}; // 0 for none
};
