#pragma once

#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMoveHeroListItem.h"

#include <algorithm>
#include <set>

struct HeroEntry;

/// Brings groups that are cut off from the capital home, at a price for each hero.
class UiCountryWarEscapePanel : public GroupChoicePanel {
public:
    struct CityEncampTroop {
        int cityId = 0;
        std::vector<int> heroIds;
    };
    /// Files the hero under his city, unless that is the capital.
    static void addAHeroInCity(const HeroEntry& hero, std::vector<CityEncampTroop>& troops);
    static bool IsThereTrapedHeros();

    void refreshHeroList(); // drops what was picked
    int getSelectedCount() const override { return static_cast<int>(pickedHeroes.size()); }
    void onHeroSelected(int heroId, bool on) override;
    void onGroupSelected(int position, bool on) override;

private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;
    void onShow() override
    {
        if (pickedRows.empty())
            refreshHeroList();
    }
    void onHide() override { pickedRows.clear(); }

    bool isPicked(int position) const { return std::ranges::count(pickedRows, position) > 0; }
    int getCost() const;
    void showPicks();
    void escape();

    UiList<UiCountryWarMoveHeroListItem>* rows = nullptr;
    engine::Widget* btnOk = nullptr;
    engine::Text* txtCount = nullptr;
    engine::Text* txtCost = nullptr;

    std::vector<CountryEncampInfo> groups; // copies: the handler's list may change meanwhile
    std::set<int> pickedHeroes;
    std::vector<int> pickedRows; // in the order of picking
};
