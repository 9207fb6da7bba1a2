#pragma once

#include "Game/Framework/UiTemplate.h"

struct CountryCupLordEntry;
class UiCountryWarSettlementCupListItem;

/// The hall of past cups: how the camps ended each, and who held their posts.
class UiCountryWarSettlementPanel : public UiTemplate {
public:
    void selectRankingItem(int index);
    static std::vector<CountryCupLordEntry> getCupLordEntryList(int camp, int officialType);

private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onCups();
    void onCamps();
    void onLords();
    void addLordsOf(int campIndex);

    UiList<UiCountryWarSettlementCupListItem>* cups = nullptr;
    engine::Node* blankPage = nullptr;
    // The heading and the two lists hang below each other in one scroll view.
    engine::ScrollView* scroll = nullptr;
    engine::Node* content = nullptr;
    engine::Node* heading = nullptr;
    engine::ListView* listCamps = nullptr;
    engine::ListView* listLords = nullptr;
    int selectedCup = -1;
};
