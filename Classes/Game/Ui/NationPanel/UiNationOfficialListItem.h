#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

class UiNationOfficialCityItem;
class UiNationOfficialPlayerItem;

/// What a post brings its holder.
class UiNationOfficialAttributeTip : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationOfficialAwardTip.csb";

    void onInit() override;
    void updateInfo(int officialType);

private:
    engine::BitmapText* fntTitle = nullptr;
    engine::ImageView* imgPost = nullptr;
    engine::Text* txtAward = nullptr;
    std::array<engine::Text*, 4> txtAttributes {};
};

/// The seats of the capital (row 0) or of one canton, between its cities and what the posts bring.
class UiNationOfficialListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationOfficialListItem.csb";

    void onInit() override;
    void setCityId(int id) { cityId = id; } // of a canton's seat
    void refresh();
    void refreshCapital();
    void refreshCanton();

private:
    void showAround(int frame, int seatId, int highestPost);

    engine::BitmapText* fntCity = nullptr;
    UiBindComponent* chart = nullptr;
    UiNationOfficialCityItem* city = nullptr;
    std::array<UiNationOfficialCityItem*, 2> attachedCities {};
    std::array<UiNationOfficialPlayerItem*, 8> seats {};
    std::array<UiNationOfficialAttributeTip*, 3> tips {};
    int cityId = 0;
};
