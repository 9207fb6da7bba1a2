/*
 * Declares the panel that sends groups to a city, along with the state behind its list. The rows
 * report to it through GroupChoicePanel, and the slot boxes end up in the same onGroupSelected.
 * What is offered, what is picked and the distances belong together: they are rebuilt or dropped
 * by refresh and emptied when the panel closes.
 */
#pragma once

#include "Game/Ui/CountryWarPanel/DispatchRules.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMoveHeroListItem.h"

#include <algorithm>

/// Sends idle groups from their cities to another one.
class UiCountryWarMovePanel : public GroupChoicePanel {
public:
    using sort_type = GroupOrder;

    /// Modes 1 and 3 allow sending; any other only shows the list.
    void setCityData(int targetCityId, int dispatchMode);
    void setSortType(sort_type type);
    void refresh() override;

    // With 0 here, the limit on heroes that a row checks before a tap does not apply to this
    // panel.
    int getSelectedCount() const override { return 0; } // groups are picked whole
    void onHeroSelected(int, bool) override { }
    void onGroupSelected(int position, bool on) override;
    void onCheckBoxSelected(int position) { onGroupSelected(position, true); }
    void onCheckBoxUnSelected(int position) { onGroupSelected(position, false); }
    // Answers from the distances of the last list made in coin order; the other orders do not
    // renew them.
    int getCityDistance(int city) const { return distanceIn(distances, city); }

private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void bindSlots();
    void onHide() override;
    void onClose() override;

    void listGroups();
    void fillRow(UiCountryWarMoveHeroListItem* row, int position) const;
    bool isPicked(int position) const { return std::ranges::count(picked, position) > 0; }
    void pickAll(bool on);
    void showPicks();
    void toggleSlots();
    void send(int modeWord);

    UiList<UiCountryWarMoveHeroListItem>* rows = nullptr;
    std::array<engine::Text*, kMaxSentGroups> slotNames {};
    std::array<engine::CheckBox*, kMaxSentGroups> slotBoxes {};
    std::array<engine::CheckBox*, 3> orderBoxes {};
    engine::Node* imgSlots = nullptr;
    engine::Widget* btnAll = nullptr;
    engine::Widget* btnNone = nullptr;
    engine::Text* txtCount = nullptr;
    engine::Text* txtTotal = nullptr;
    engine::Text* txtCity = nullptr;

    // Below 0 there is no target yet, and refresh leaves the list alone.
    int cityId = -1;
    int mode = -1;
    sort_type order = kCoinOrder;
    std::vector<OfferedGroup> groups;
    std::vector<CityDistanceInfo> distances;
    std::vector<int> picked; // positions, in the order of picking
};
