#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/CountryWarSeasonPanel/CampStandings.h"

/// A place in a fixed table of standings. It is hidden until it is filled.
class StandingRow : public UiBindComponent {
public:
    void onInit() override { hide(); }
    int getItemIndex() const { return itemIndex; }
    void setItemIndex(int index) { itemIndex = index; }

private:
    int itemIndex = -1;
};

/// A camp in the war's situation.
class UiCountryWarSituationCountryItem : public StandingRow {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarSituationCountryItem.csb";

    void onInit() override;
    void refreshUi(const CampSituationInfo& camp);

protected:
    void showCounts(const CampSituationInfo& camp);

    engine::Text* txtLevel = nullptr;
    engine::ImageView* imgCountry = nullptr;

private:
    engine::Text* txtCaptures = nullptr;
    engine::Text* txtCantons = nullptr;
    engine::Text* txtEvolution = nullptr;
};

/// The same in the season's table: with its rank, and its level by name.
class UiCountryWarSeasonCountryItem : public UiCountryWarSituationCountryItem {
public:
    static constexpr const char* kLayout = "ui/countryWarSettlement/countryWarSeasonCountryItem.csb";

    void onInit() override;
    void refreshUi(int rank, const CampSituationInfo& camp);

private:
    engine::Text* txtRank = nullptr;
};

/// One of the three best players.
class UiCountryWarSituationPlayerItem : public StandingRow {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarSituationPlayerItem.csb";

    void onInit() override;
    void refreshUi();

private:
    engine::Text* txtName = nullptr;
    engine::Text* txtPost = nullptr;
    engine::Text* txtPeerage = nullptr;
    engine::Text* txtScore = nullptr;
};
