#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Protocol/CountryTroopRecords.h"

class UiCountryWarTocampItem;

/// The troops that camp at one city: those of other camps, of the player's camp, and his own. It shows itself when
/// their list arrives.
class UiCountryWarTocampPanel : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarToCampPanel.csb";

    void onInit() override;
    void onHide() override;

private:
    enum Tab { kOtherCamps, kOwnCamp, kOwn, kTabCount };

    void receiveCityEncamp(const std::vector<CountryEncampInfo>& arrived);
    void showTab(int chosen);
    void refreshList();
    bool belongsToTab(const CountryEncampInfo& encamp) const;

    std::array<engine::Widget*, kTabCount> tabButtons {};
    std::array<engine::Node*, kTabCount> imgNormals {};
    std::array<engine::Node*, kTabCount> imgSelects {};
    UiList<UiCountryWarTocampItem>* rows = nullptr;
    std::vector<CountryEncampInfo> encamps;
    std::vector<CountryEncampInfo> shownEncamps;
    int tab = kOtherCamps;
};
