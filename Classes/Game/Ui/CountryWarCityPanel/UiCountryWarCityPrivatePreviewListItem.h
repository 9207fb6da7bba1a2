#pragma once

#include "Game/Framework/UiComponent.h"

class UiCountryWarCityPrivateSetHeroItem;
struct CountryEncampInfo;

struct CountryWarPrivateSetGroupItemData {
    int index = 0; // into the handler's list of the player's groups
    int order = 0; // the smallest comes first
};

/// One of the player's groups in a city, with its modes and its revival.
class UiCountryWarCityPrivatePreviewListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarCityPrivatePreviewListItem.csb";

    void onInit() override;
    void onClose() override { reset(); }
    void bindData(const CountryWarPrivateSetGroupItemData& item, bool showBlood);
    int getGroupID() const { return groupId; }
    void setGroupID(int id) { groupId = id; }
    UiCountryWarCityPrivateSetHeroItem* getItem(int index) const; // null beyond the five
    void reset();

private:
    void showHeroes(const CountryEncampInfo& group, bool showBlood);
    void showState(const CountryEncampInfo& group);
    void refreshTimer();

    engine::Text* txtName = nullptr;
    engine::Text* txtPower = nullptr;
    engine::Text* txtArmy = nullptr;
    engine::Text* txtStatus = nullptr;
    engine::Text* txtTimer = nullptr;
    engine::ImageView* imgState = nullptr;
    std::array<UiCountryWarCityPrivateSetHeroItem*, 5> cells {};
    engine::Node* nodeModes = nullptr;
    std::array<engine::Widget*, 2> btnModes {}; // in the open, hidden
    std::array<engine::Widget*, 2> btnEndModes {};
    engine::Widget* btnRevive = nullptr;

    int groupId = 0;
    int endTime = 0; // 0 for none
};

/// The same, as wide as the camp's list.
class UiCountryWarCityEncampPreviewListItem : public UiCountryWarCityPrivatePreviewListItem {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarCityEncampPreviewListItem.csb";
};
