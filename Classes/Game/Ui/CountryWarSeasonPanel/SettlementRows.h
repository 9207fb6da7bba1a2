#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/CountrySeasonRecords.h"

#include <span>

/// "Name[peerage], ..." in lines of seven, then six. Who has no known peerage is left out.
std::string joinLords(std::span<const CountryCupLordEntry> lords);

/// A past cup, to choose.
class UiCountryWarSettlementCupListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWarSettlement/countryWarSettlementCupListItem.csb";

    void onInit() override;
    void refreshItem(int index);
    int getRankingIndex() const { return rankingIndex; }
    void setSelected(bool isSelected);

private:
    engine::Text* txtZone = nullptr;
    engine::Text* txtCup = nullptr;
    engine::ImageView* imgFlag = nullptr;
    engine::Node* imgSelected = nullptr;
    int rankingIndex = -1;
};

/// How a camp ended the chosen cup. This row and the next two are filled once.
class UiCountryWarSettlementCampListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWarSettlement/countryWarSettlementCampListItem.csb";

    void refreshItem(int index);
};

/// Stands above the lords of a camp.
class UiCountryWarSettlementDetailListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWarSettlement/countryWarSettlementLordTitleItem.csb";

    void refreshItem(int index); // in the list of camps
};

/// All who held one post in one camp. The row is as tall as their names.
class UiCountryWarSettlementLordListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWarSettlement/countryWarSettlementLordListItem.csb";

    void refreshItem(std::span<const CountryCupLordEntry> lords, int number);
};
