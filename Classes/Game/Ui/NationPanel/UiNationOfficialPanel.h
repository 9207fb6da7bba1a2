#pragma once

#include "Game/Framework/UiTemplate.h"

class UiNationOfficialListItem;

/// The officials of a country, canton by canton, under its level and the player's own post. It opens with the player's
/// camp: an opener names another after the opening, and then where the list shall stand.
class UiNationOfficialPanel : public UiTemplate {
public:
    void setOfficialCamp(int camp) { officialCamp = camp; }
    int getOfficialCamp() const { return officialCamp; }
    /// Row 0 is the capital's; -1 is the top too.
    void setOfficialIndex(int index);
    void setOfficialCityId(int cityId);
    void setOtherOfficial();
    void refresh() override;

    /// The official camp, for the parts of the panel; 0 without a panel.
    static int shownCamp();

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onClose() override { cantonSeats.clear(); }

private:
    static constexpr int kLevels = 5;

    void showNation();
    void showOwnPost();
    void scrollToRow(int index);

    UiList<UiNationOfficialListItem>* rows = nullptr;
    engine::BitmapText* fntLevel = nullptr;
    engine::BitmapText* fntOwnPost = nullptr;
    engine::ImageView* imgCamp = nullptr;
    engine::LoadingBar* barLevel = nullptr;
    std::array<engine::Node*, kLevels> levelMarks {};
    std::array<engine::Node*, kLevels> reachedLevels {};
    std::string noPostText; // the layout's
    std::vector<int> cantonSeats; // the rows from 1 on
    int officialCamp = -1;
};
