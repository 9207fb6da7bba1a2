#pragma once

#include "Game/Framework/UiBindComponent.h"

#include <span>

/// A city's card: its name, picture and holder, and what it adds to the nation's development.
class UiNationOfficialCityItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationOfficialCityItem.csb";

    void onInit() override;
    void setCityConfigId(int cityId);

    /// The first cities of the table that belong to this one; the cards left over hide.
    static void showAttachedCities(std::span<UiNationOfficialCityItem* const> cards, int seatId);

private:
    engine::Text* txtName = nullptr;
    engine::Text* txtEvolution = nullptr;
    engine::ImageView* imgCamp = nullptr;
    engine::Node* imgDouble = nullptr;
};
